/*
 * Turns an animator file into a controller that many animators can share, because nothing in it
 * changes once it is built. Names of parameters, clips and parts become indexes and pointers on
 * loading, and an unknown parameter or clip throws there, not while playing. `MakeClip` gathers
 * the tracks, `MakeState` ties clips to conditions, and `PoseOf` later samples a clip at a given
 * time.
 */
#include "engine/anim/AnimatorController.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/App.h"
#include "engine/assets/Assets.h"

namespace engine {

namespace {

vec3 MixValues(vec3 a, vec3 b, float share) { return a + (b - a) * share; }
quat MixValues(const quat& a, const quat& b, float share) {
  // A quaternion and its negative are the same turn; flipping the sign makes the mix take the
  // shorter way round.
  const float sign = glm::dot(a, b) < 0 ? -1.0f : 1.0f;
  return glm::normalize(a * (1 - share) + b * (share * sign));  // nlerp: good enough for small angles, and quicker
}

// Needs at least one key. Times before the first or after the last key get that key's value. With
// keys at 0.5 and 1.5, a time of 0.75 gives the ease a share of 0.25.
template <class T>
T Sample(const std::vector<ClipKey<T>>& keys, float time, Ease ease) {
  if (time <= keys.front().at) return keys.front().value;
  for (std::size_t i = 1; i < keys.size(); ++i) {
    if (time >= keys[i].at) continue;
    const auto& from = keys[i - 1];
    return MixValues(from.value, keys[i].value, Apply(ease, (time - from.at) / (keys[i].at - from.at)));
  }
  return keys.back().value;
}

template <class T, class Make>
std::vector<ClipKey<T>> MakeKeys(const std::vector<std::vector<float>>& data, std::size_t size, Make make) {
  std::vector<ClipKey<T>> keys;
  for (const auto& key : data) {
    if (key.size() != size) throw std::runtime_error(fmt::format("a key of a clip needs {} numbers", size));
    // Equal times are refused too, so `Sample` never divides by 0.
    if (!keys.empty() && key[0] <= keys.back().at) throw std::runtime_error("keys of a clip must go forward in time");
    keys.push_back({key[0], make(key)});
  }
  return keys;
}

vec3 ToVector(const std::vector<float>& key) { return {key[1], key[2], key[3]}; }

std::string_view Trim(std::string_view text) {
  const auto from = text.find_first_not_of(' ');
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(' ') + 1 - from);
}

}  // namespace

// `isThere` can't be mixed, so it switches halfway.
PartPose Mix(const PartPose& a, const PartPose& b, float share) {
  return {MixValues(a.move, b.move, share), MixValues(a.turn, b.turn, share), MixValues(a.scale, b.scale, share),
          share < 0.5f ? a.isThere : b.isThere};
}

// The weak pointers let animators share a controller and let it go with the last of them; the next
// call then reads the file again. A failed load leaves an empty entry, so it is retried as well.
std::shared_ptr<const AnimatorController> AnimatorController::Load(const std::string& key) {
  static std::map<std::string, std::weak_ptr<const AnimatorController>> loaded;
  if (auto known = loaded[key].lock()) return known;
  AnimatorData data;
  App::Get().assets.Read("animators/" + key, data);
  auto made = std::make_shared<const AnimatorController>(data);
  loaded[key] = made;
  return made;
}

// The order matters: states look up parameters by index and point into `_clips`, so both must be
// complete before the first state is made, and `_clips` must not change afterwards.
AnimatorController::AnimatorController(const AnimatorData& data) {
  const auto add = [this](const std::vector<std::string>& names, Animator::Kind kind) {
    for (const std::string& name : names) parameters.push_back({name, ParameterId(name).hash, kind});
  };
  add(data.floats, Animator::Kind::Float);
  add(data.ints, Animator::Kind::Int);
  add(data.bools, Animator::Kind::Bool);
  add(data.triggers, Animator::Kind::Trigger);
  for (const auto& [name, clip] : data.clips) _clips[name] = MakeClip(clip);
  for (const auto& layer : data.layers) {
    auto& states = layers.emplace_back();
    for (const StateData& state : layer) states.push_back(MakeState(state));
  }
}

AnimatorClip AnimatorController::MakeClip(const ClipData& data) {
  // Written as a negation so that NaN is refused too; times are later divided by the length.
  if (!(data.length > 0)) throw std::runtime_error("a clip needs a length above 0");
  AnimatorClip clip{data.length, data.isOnce, {}, data.events, {}};
  for (const auto& [name, from] : data.parts) {
    ClipTrack track{TakePart(name),
                    from.ease,
                    MakeKeys<vec3>(from.move, 4, ToVector),
                    MakeKeys<vec3>(from.scale, 4, ToVector),
                    MakeKeys<quat>(from.turn, 4, [](const auto& key) { return FromEuler(ToVector(key)); }),
                    MakeKeys<bool>(from.active, 2, [](const auto& key) { return key[1] > 0.5f; })};
    int& channels = parts[track.part].channels;
    if (!track.move.empty()) channels |= Move;
    if (!track.turn.empty()) channels |= Turn;
    if (!track.scale.empty()) channels |= Scale;
    if (!track.active.empty()) channels |= Active;
    // Sized for the parts known so far. Clips made later may add more, which is why `PoseOf`
    // treats an index past the end as no track.
    clip.trackOf.resize(parts.size(), -1);
    clip.trackOf[track.part] = static_cast<int>(clip.tracks.size());
    clip.tracks.push_back(std::move(track));
  }
  return clip;
}

int AnimatorController::TakePart(const std::string& name) {
  const auto it = std::ranges::find(parts, name, &Part::name);
  if (it != parts.end()) return static_cast<int>(it - parts.begin());
  parts.push_back({name});
  return static_cast<int>(parts.size()) - 1;
}

AnimatorController::State AnimatorController::MakeState(const StateData& data) const {
  State state{.name = data.name, .speed = data.speed, .fade = data.fade};
  for (const std::string& text : data.when) {
    const Condition condition = MakeCondition(text);
    // A condition on a trigger makes the state a triggered one, which plays a single round and
    // uses the trigger up on entering.
    if (parameters[condition.parameter].kind == Animator::Kind::Trigger) state.trigger = condition.parameter;
    state.when.push_back(condition);
  }
  const auto add = [&](const std::string& name, float at) {
    const AnimatorClip* clip = _clips.Find(name);
    if (!clip) throw std::runtime_error(fmt::format("the state '{}' plays an unknown clip '{}'", data.name, name));
    state.clips.push_back({clip, at});
    state.isStill &= clip->IsStill();
    for (const ClipTrack& track : clip->tracks) {
      if (std::ranges::find(state.parts, track.part) == state.parts.end()) state.parts.push_back(track.part);
    }
  };
  if (!data.clip.empty()) add(data.clip, 0);
  for (const auto& [name, at] : data.blend) add(name, at);
  if (!data.blendBy.empty()) state.blendBy = FindParameter(data.blendBy);
  // `Animator::Play` walks the clips upwards and relies on this order.
  std::ranges::sort(state.clips, {}, &State::Blended::at);
  return state;
}

// The index is valid in an animator's own parameters too, since it copies the list in this order.
int AnimatorController::FindParameter(std::string_view name) const {
  const auto it = std::ranges::find(parameters, name, &Animator::Parameter::name);
  if (it == parameters.end()) throw std::runtime_error(fmt::format("there is no parameter '{}'", name));
  return static_cast<int>(it - parameters.begin());
}

// "isOpen" becomes isOpen != 0, "!isOpen" becomes isOpen == 0, and "speed > 0.5" compares `speed`
// with 0.5. A sign such as ">=" is refused, because "= 0.5" isn't a number.
AnimatorController::Condition AnimatorController::MakeCondition(const std::string& text) const {
  using Test = Condition::Test;
  if (text.starts_with('!')) return {FindParameter(Trim(text).substr(1)), Test::Equal, 0};
  const auto sign = text.find_first_of("<>=");
  if (sign == text.npos) return {FindParameter(Trim(text)), Test::Different, 0};
  const std::string_view number = Trim(std::string_view(text).substr(sign + 1));
  double value = 0;
  if (std::from_chars(number.data(), number.data() + number.size(), value).ec != std::errc()) {
    throw std::runtime_error(fmt::format("the condition '{}' must compare with a number", text));
  }
  const Test test = text[sign] == '>' ? Test::Above : text[sign] == '<' ? Test::Below : Test::Equal;
  return {FindParameter(Trim(std::string_view(text).substr(0, sign))), test, value};
}

bool AnimatorController::Condition::Holds(const std::vector<Animator::Parameter>& parameters) const {
  const double now = parameters[parameter].value;
  switch (test) {
    case Test::Above: return now > value;
    case Test::Below: return now < value;
    case Test::Equal: return now == value;
    case Test::Different: return now != value;
  }
  return false;
}

// A single key gives the same value at any time, but an `active` key after 0 leaves the part as at
// rest until then, so it counts as a change. Events rule a clip out because a resting animator
// wouldn't raise them.
bool AnimatorClip::IsStill() const {
  return events.empty() && std::ranges::all_of(tracks, [](const ClipTrack& track) {
           const bool appears = std::ranges::any_of(track.active, [](const auto& key) { return key.at > 0; });
           return std::max({track.move.size(), track.turn.size(), track.scale.size()}) <= 1 && !appears;
         });
}

PartPose AnimatorClip::PoseOf(int part, float time) const {
  const int track = part < static_cast<int>(trackOf.size()) ? trackOf[part] : -1;
  return track < 0 ? PartPose() : tracks[track].At(time);
}

PartPose ClipTrack::At(float time) const {
  PartPose pose;
  if (!move.empty()) pose.move = Sample(move, time, ease);
  if (!turn.empty()) pose.turn = Sample(turn, time, ease);
  if (!scale.empty()) pose.scale = Sample(scale, time, ease);
  // The last key at or before `time` wins; before the first, `isThere` stays unset.
  for (const auto& key : active) {
    if (key.at <= time) pose.isThere = key.value;
  }
  return pose;
}

}  // namespace engine
