// Plays the game without its music and tells how loud each kind of sound was when it began: SoundBench [SECONDS]
#include <SDL_mixer.h>
#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <vector>

#include "app/Boot.h"
#include "app/GameTypes.h"
#include "app/sim/Bot.h"
#include "engine/App.h"
#include "engine/audio/Mixer.h"
#include "engine/desktop/SoundCard.h"
#include "engine/prefs/Preferences.h"
#include "engine/scene/Scene.h"
#include "hotel/GameSession.h"
#include "kit/Kit.h"
#include "ui/SoundWrapper.h"

namespace {

constexpr std::size_t kFrames = engine::Mixer::kFramesPerSecond / 60;  // of sound, in each of the game

struct Heard {
  game::SoundType type;
  std::size_t sample;  // at which it began
};

struct Recording {
  std::vector<engine::Mixer::Frame> samples;
  std::vector<Heard> sounds;

  int Peak(std::size_t from, std::size_t count) const {
    int peak = 0;
    for (std::size_t i = from; i < std::min(from + count, samples.size()); ++i) {
      peak = std::max({peak, std::abs(int{samples[i].left}), std::abs(int{samples[i].right})});
    }
    return peak;
  }
};

Recording Play(double seconds) {
  Recording heard;
  game::RegisterGameTypes();
  engine::AppSetup setup;
  setup.audio = std::make_unique<engine::SoundCard>();
  auto& mixer = *static_cast<engine::Mixer*>(Mix_GetMusicHookData());
  Mix_HookMusic(nullptr, nullptr);  // the samples are ours
  engine::App app(std::move(setup));
  app.preferences.SetInt("IsMusicEnabled", 0);
  const kit::Kit kit({});
  const game::Boot boot;
  sim::Bot bot;
  std::set<std::uint64_t> known;
  for (int frame = 0; frame < seconds * 60; ++frame) {
    if (boot.IsRunning()) bot.Play();
    app.Step();
    for (const auto& root : app.scenes.Kept().Roots()) {
      for (const auto* sound : root->GetAllBelow<game::SoundWrapper>()) {
        if (known.insert(sound->Id()).second) heard.sounds.push_back({sound->Type(), heard.samples.size()});
      }
    }
    heard.samples.resize(heard.samples.size() + kFrames);
    mixer.Fill(std::span(heard.samples).last(kFrames));
    const timespec rest{0, 2'000'000};  // files are decoded meanwhile
    nanosleep(&rest, nullptr);
  }
  return heard;
}

}  // namespace

int main(int count, char** words) {
  const Recording heard = Play(count > 1 ? std::atof(words[1]) : 300);
  std::map<std::string, std::vector<int>> peaks;
  for (const Heard& sound : heard.sounds) {
    peaks[std::string(engine::ToName(sound.type))].push_back(heard.Peak(sound.sample, kFrames * 30));
  }
  fmt::print("the highest of all samples is {} of 32767\n", heard.Peak(0, heard.samples.size()));
  for (auto& [name, values] : peaks) {
    std::ranges::sort(values);
    fmt::print("{:28} {:4} times, peak {:5} to {:5}\n", name, values.size(), values.front(), values.back());
  }
}
