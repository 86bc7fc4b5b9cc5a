/*
 * Mixes all voices into one stream of 16-bit frames. Play and KeepOnly set which voices there are
 * and how loud they should become, and Fill moves each towards that while adding it up. The public
 * methods take the same lock, so they may run on different threads; ReadAhead and AddTo rely on
 * Fill holding it.
 */
#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float kRamp = 1.0f / (0.02f * Mixer::kFramesPerSecond);  // a full change of volume takes 20 ms
constexpr double kLastNotes = 0.25 * Mixer::kFramesPerSecond;

// One step per frame. The last step lands exactly on 0, which the comparisons with 0 below depend
// on.
float Approach(float now, float target) { return now + std::clamp(target - now, -kRamp, kRamp); }

/// Soft clipping: the loudest values are compressed instead of cut off.
std::int16_t Limit(float value) {
  // Values up to the knee pass unchanged; 30000 becomes about 29200. The result stays within 16
  // bits however many voices add up.
  constexpr float knee = 24000, rest = 32767 - knee;
  const float size = std::abs(value);
  const float limited = size <= knee ? size : knee + rest * std::tanh((size - knee) / rest);
  return static_cast<std::int16_t>(std::copysign(limited, value));
}

}  // namespace

void Mixer::Play(const Sound& sound) {
  const std::scoped_lock guard(_lock);
  const auto it = std::ranges::find(_voices, sound.number, &Voice::number);
  if (it != _voices.end()) {
    // A known number only gets new settings; its position and current volume stay, so the change
    // is smooth.
    static_cast<Sound&>(*it) = sound;
    return;
  }
  Voice voice{sound};
  // A new voice starts at its full volume, without a ramp that would soften its beginning.
  voice.leftNow = sound.left;
  voice.rightNow = sound.right;
  // A short sound begun during a pause is not heard later. It stays listed as over, so that
  // further calls with its number do not start it.
  voice.isOver = _isPaused && !sound.isLooping;
  _voices.push_back(std::move(voice));
}

void Mixer::KeepOnly(std::span<const std::uint64_t> numbers) {
  const std::scoped_lock guard(_lock);
  const auto isKept = [&](const Voice& voice) { return std::ranges::find(numbers, voice.number) != numbers.end(); };
  const bool isSilent = _share == 0;
  // Voices that cannot be heard are removed at once; the others have to fade first.
  std::erase_if(_voices, [&](const Voice& voice) { return (voice.isOver || isSilent) && !isKept(voice); });
  for (Voice& voice : _voices) {
    if (isKept(voice)) continue;
    const double left =
        static_cast<double>(voice.stream ? voice.stream->Length() : voice.samples->size()) - voice.place;
    // A sound in its last quarter of a second may finish by itself. At pitch 2 it uses up frames
    // twice as fast, so twice as many count.
    if (!voice.isLooping && left <= kLastNotes * voice.pitch) continue;
    voice.left = voice.right = 0;
    voice.isEnding = true;
  }
}

void Mixer::SetPaused(bool isPaused) {
  const std::scoped_lock guard(_lock);
  _isPaused = isPaused;
}

void Mixer::Fill(std::span<Frame> output) {
  const std::scoped_lock guard(_lock);
  // Once faded out, voices no longer move on, and they continue from the same position after the
  // pause.
  if (_isPaused && _share == 0) return (void)std::ranges::fill(output, Frame());
  _sum.assign(output.size(), {});
  for (Voice& voice : _voices) {
    if (!voice.isOver) voice.isOver = !AddTo(_sum, voice);
  }
  for (std::size_t i = 0; i < output.size(); ++i) {
    _share = Approach(_share, _isPaused ? 0 : 1);
    output[i] = {Limit(_sum[i].left * _share), Limit(_sum[i].right * _share)};
  }
}

void Mixer::ReadAhead(Voice& voice, std::size_t frames) {
  const auto first = static_cast<std::size_t>(voice.place);
  // Two more frames cover the rounding down and the neighbour needed for interpolation: from
  // 100.5, 512 frames at pitch 1 need those from 100 to 613.
  const auto end = static_cast<std::size_t>(voice.place + static_cast<double>(frames) * voice.pitch) + 2;
  // Frames before the current position are dropped, but not more than there are.
  const std::size_t heard = std::min(first - voice.aheadFrom, voice.ahead.size());
  voice.ahead.erase(voice.ahead.begin(), voice.ahead.begin() + static_cast<std::ptrdiff_t>(heard));
  voice.aheadFrom += heard;
  const std::size_t known = voice.aheadFrom + voice.ahead.size();
  if (end > known) voice.stream->Read(voice.ahead, end - known);
}

bool Mixer::AddTo(std::vector<Sum>& sum, Voice& voice) {
  if (voice.stream) ReadAhead(voice, sum.size());
  const Samples& samples = voice.stream ? voice.ahead : *voice.samples;
  const bool beginsAnew = voice.isLooping && !voice.stream;
  const auto length = static_cast<double>(voice.aheadFrom + samples.size());
  for (Sum& frame : sum) {
    if (voice.place >= length) {
      if (!beginsAnew) return false;
      // Keeps the fraction, so a loop has no jump: 1000.25 in a clip of 1000 frames becomes 0.25.
      voice.place = std::fmod(voice.place, length);
    }
    const auto whole = static_cast<std::size_t>(voice.place);
    const std::size_t at = whole - voice.aheadFrom;
    // The last frame blends into the first in a loop, and otherwise into itself.
    const Frame &a = samples[at], &b = samples[at + 1 < samples.size() ? at + 1 : beginsAnew ? 0 : at];
    const auto share = static_cast<float>(voice.place - static_cast<double>(whole));
    voice.leftNow = Approach(voice.leftNow, voice.left);
    voice.rightNow = Approach(voice.rightNow, voice.right);
    frame.left += std::lerp(static_cast<float>(a.left), static_cast<float>(b.left), share) * voice.leftNow;
    frame.right += std::lerp(static_cast<float>(a.right), static_cast<float>(b.right), share) * voice.rightNow;
    voice.place += voice.pitch;
  }
  // False tells Fill that the voice is over, here because its fade has reached silence on both
  // sides.
  return !(voice.isEnding && voice.leftNow == 0 && voice.rightNow == 0);
}

}  // namespace engine
