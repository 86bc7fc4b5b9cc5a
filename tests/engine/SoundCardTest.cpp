#include "engine/desktop/SoundCard.h"

#include <SDL_mixer.h>
#include <doctest/doctest.h>

#include <cstdlib>

#include "engine/App.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"

using namespace engine;

/// Only the first sounds of a process can go wrong here, so `tests/first_sounds` starts many processes.
TEST_CASE("eight sounds at once are all decoded") {
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  const LogCapture log;
  {
    AppSetup setup;
    setup.clock = std::make_unique<SystemClock>();  // nobody waits for a decoder before the next one starts
    setup.audio = std::make_unique<SoundCard>();
    App app(std::move(setup));
    Scene& scene = app.scenes.Create("Test");
    for (const char* name :
         {"button", "counter", "level_up", "gas_loop", "elf_death", "gem_flight", "car_motion", "cash_register"}) {
      auto& source = scene.CreateNode(name).Add<AudioSource>();
      source.clip = ReadSoundClip(std::string("content/sounds/") + name + ".ogg");
      source.Play();
    }
    app.Step();
  }  // the engine ends once all are decoded
  CHECK(log.Lines().empty());
}

TEST_CASE("when a sound card ends, the sound library forgets its mixer, which the next card's thread would call") {
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  {
    const SoundCard card;
    REQUIRE(Mix_GetMusicHookData());
  }
  CHECK(!Mix_GetMusicHookData());
}
