/*
 * Plays sounds through the sound service against a small catalogue and follows them by their
 * SoundWrapper. Play gives null when it refuses. The cases cover limits per type, the end and
 * destruction of sounds, switching off, fading, the change of music and sounds with a place. Steps
 * matter throughout: clips load, volumes move and finished sounds are cleared while the run
 * advances.
 */
#include <doctest/doctest.h>

#include "core/TimeService.h"
#include "engine/audio/AudioDevice.h"
#include "engine/prefs/Preferences.h"
#include "tests/support/Services.h"
#include "tests/support/TestRun.h"
#include "ui/Feedback.h"
#include "ui/SoundService.h"
#include "ui/Ticking.h"

using namespace game;

namespace {

struct Sounds {
  // The order of the members counts: the run has to exist before the services, and the service is
  // built from the time service above it.
  tests::TestRun run;
  game::TimeService time;
  SoundService service{time, MakeData()};

  Sounds() { run.Step(3); }  // the clips are loaded then

  // Static, so that a test can change the catalogue before it builds a service of its own.
  static std::shared_ptr<SoundData> MakeData() {
    const auto data = std::make_shared<SoundData>();
    const auto add = [&](SoundType type, SoundCategory category, const char* clip, bool isLoop, bool allowMultiple) {
      // All sounds have a volume of 0.5, the highest value that the volume checks below expect.
      data->infos.push_back({type, category, engine::SoundRef(clip), 0.5f, isLoop, allowMultiple});
    };
    add(SoundType::counter, SoundCategory::Sound, "counter", false, true);
    add(SoundType::timer, SoundCategory::Sound, "timer", true, false);
    add(SoundType::bg_music, SoundCategory::Music, "bg_music", true, false);
    add(SoundType::lottery_music, SoundCategory::Music, "lottery_music", true, false);
    data->hotelThemes = {{game::HotelId::Hotel_Halloween, SoundType::bg_music_halloween}};
    return data;
  }
};

}  // namespace

TEST_CASE("sounds are limited in number, end, and may play again") {
  Sounds sounds;
  SoundService& service = sounds.service;
  CHECK_FALSE(service.Play(SoundType::None));
  CHECK_FALSE(service.Play(SoundType::level_up));  // not in the catalogue
  for (int i = 0; i < 3; ++i) CHECK(service.Play(SoundType::counter));
  // Refused by number: counter may play several times at once, but three are playing already.
  CHECK_FALSE(service.Play(SoundType::counter));
  sounds.run.Step(10);
  CHECK(service.Play(SoundType::counter));

  const engine::Ref<SoundWrapper> timer = service.Play(SoundType::timer);
  CHECK(timer->IsPlaying());
  CHECK_FALSE(service.Play(SoundType::timer));
  service.Stop(timer.Get());
  // Nothing of this type is playing, and the call does no harm.
  service.Stop(SoundType::lottery_music);
  // A stopped sound keeps its place until the service has updated, so a single-play type can't
  // restart in the same moment.
  CHECK_FALSE(service.Play(SoundType::timer));
  service.ForceUpdate();
  CHECK(service.Play(SoundType::timer));
  sounds.run.Step();
  // The reference still points to the first timer sound, whose node is gone after a step.
  CHECK_FALSE(timer);
}

TEST_CASE("a sound that nobody holds on to ends, even when it is a loop") {
  Sounds sounds;
  // The shared pointer has an empty owner, so it points to the service without ever deleting it.
  // The service remains a member of sounds.
  tests::Provide<SoundService>({std::shared_ptr<void>(), &sounds.service});
  PlaySound(SoundType::timer);
  const engine::Ref<SoundWrapper> timer = sounds.run.app.scenes.FindAnywhere<SoundWrapper>();
  REQUIRE(timer);
  // Ten seconds at most. The clip loops, so it wouldn't end by itself.
  CHECK(sounds.run.Until("it has ended", 600, [&] { return !timer; }));
}

TEST_CASE("a sound that was destroyed with the node it was attached to can play again") {
  Sounds sounds;
  engine::Node& roach = sounds.run.scene.CreateNode("roach");
  SoundWrapper* sound = sounds.service.Play(SoundType::timer);
  // Under the roach, the sound is destroyed along with it and not through the service.
  sound->GetNode().SetParent(&roach);
  Destroy(roach);
  sounds.run.Step(2);
  // timer may play just once at a time, so this succeeds only if the service has noticed that the
  // first one is gone.
  CHECK(sounds.service.Play(SoundType::timer));
  CHECK(sounds.run.log.CountErrors() == 0);
}

TEST_CASE("several timers that run out share one ticking sound, which lasts as long as any of them") {
  Sounds sounds;
  tests::Provide<SoundService>({std::shared_ptr<void>(), &sounds.service});
  const auto isHeard = [&] { return sounds.run.app.scenes.FindAnywhere<SoundWrapper>() != nullptr; };
  Ticking first, second;
  first.Set(true);
  second.Set(true);
  CHECK(isHeard());
  // second still wants the sound, so it must go on.
  first.Set(false);
  for (int frame = 0; frame < 3; ++frame) {
    // Set is repeated in each frame, as a running timer would do.
    second.Set(true);
    sounds.run.Step();
  }
  CHECK(isHeard());
  second.Set(false);
  sounds.run.Step(2);
  CHECK(!isHeard());
}

TEST_CASE("switched off, music goes on unheard and sounds don't play") {
  Sounds sounds;
  SoundService& service = sounds.service;
  service.ChangeMusicAvailability(false);
  service.ChangeSoundAvailability(false);
  CHECK_FALSE(service.Play(SoundType::counter));
  // The second argument lets the sound start although sounds are off, but unheard.
  CHECK(service.Play(SoundType::timer, true)->Volume() == 0);
  const SoundWrapper* music = service.Play(SoundType::bg_music);
  CHECK(music->Volume() == 0);
  // Raising the level must not make switched-off music audible, neither at once nor during the
  // fade.
  service.UpdateCategotyLevel(SoundCategory::Music, 1);
  sounds.run.Step(30);
  CHECK(music->Volume() == 0);
  service.ChangeMusicAvailability(true);
  // The same sound is still there and is heard at once, without a fade.
  CHECK(music->Volume() == 0.5f);
  CHECK(sounds.run.app.preferences.GetInt("IsMusicEnabled") == 1);
  // The default of 1 makes the check fail if nothing was stored.
  CHECK(sounds.run.app.preferences.GetInt("IsSoundEnabled", 1) == 0);
}

TEST_CASE("a category is lowered and comes back, never above a sound's own volume") {
  Sounds sounds;
  const SoundWrapper* music = sounds.service.Play(SoundType::bg_music);
  sounds.service.UpdateCategotyLevel(SoundCategory::Music, 0.2f);
  sounds.run.Step(9);
  // 0.15 s into the fade the volume is between 0.5 and 0.2.
  CHECK(music->Volume() > 0.2f);
  CHECK(music->Volume() < 0.5f);
  sounds.run.Step(12);
  // The level is a ceiling and not a factor: 0.2 x 0.5 would give 0.1. Likewise a level of 1
  // brings back 0.5 and no more.
  CHECK(music->Volume() == 0.2f);
  sounds.service.UpdateCategotyLevel(SoundCategory::Music, 1);
  sounds.run.Step(21);
  CHECK(music->Volume() == 0.5f);
}

TEST_CASE("music changes: at once out of silence, else after the old one has faded, the last wish counts") {
  Sounds sounds;
  SoundService& service = sounds.service;
  // Nothing is playing, so there is nothing to fade and the music starts within the call.
  service.ChangeBackgroundMusic(SoundType::bg_music);
  CHECK(service.GetActiveMusicType() == SoundType::bg_music);

  service.ChangeBackgroundMusic(SoundType::lottery_music);
  sounds.run.Step(20);
  // The old music counts as active until it has faded, which takes between 20 and 30 steps.
  CHECK(service.GetActiveMusicType() == SoundType::bg_music);
  sounds.run.Step(10);
  CHECK(service.GetActiveMusicType() == SoundType::lottery_music);

  service.ChangeBackgroundMusic(SoundType::bg_music);
  sounds.run.Step(10);
  // Comes while lottery_music is still fading out in favour of bg_music. The later wish replaces
  // the earlier one, and the volume returns to its full 0.5.
  service.ChangeBackgroundMusic(SoundType::lottery_music);
  sounds.run.Step(60);
  CHECK(service.GetActiveMusicType() == SoundType::lottery_music);
  const SoundWrapper* music = sounds.run.app.scenes.FindAnywhere<SoundWrapper>();
  CHECK(music->Type() == SoundType::lottery_music);
  CHECK(music->Volume() == 0.5f);
}

TEST_CASE("a sound in the world needs an open hotel, and plays only inside the picture") {
  Sounds sounds;
  // Refused because HotelCamera isn't set yet.
  CHECK_FALSE(sounds.service.PlayAtPosition(SoundType::counter, {0, 0, 10}));
  sounds.service.HotelCamera = sounds.run.Place<engine::Camera>("camera", {0, 0, 0});
  SoundWrapper* sound = sounds.service.PlayAtPosition(SoundType::counter, {0, 0, 10});
  REQUIRE(sound);
  CHECK(sound->GetNode().Position() == engine::vec3(0, 0, 10));
  // 50 to the side at a distance of 10 is far outside the picture of a camera at the origin.
  CHECK_FALSE(sounds.service.PlayAtPosition(SoundType::counter, {50, 0, 10}));
}

TEST_CASE("the catalogue of the game has every sound, and music for each hotel") {
  tests::TestRun run;
  SoundData data;
  run.app.assets.Read("SoundData", data);
  for (const engine::EnumEntry& entry : TableOf(SoundType::None).Entries()) {
    CAPTURE(entry.name);
    // Compares two truths: each type needs an entry, and None, value 0, must not have one.
    CHECK((data.GetAudio(static_cast<SoundType>(entry.value)) != nullptr) == (entry.value != 0));
  }
  CHECK(data.GetMusicByHotel(game::HotelId::Hotel_Halloween) == SoundType::bg_music_halloween);
  CHECK(data.GetMusicByHotel(game::HotelId::Hotel_1) == SoundType::bg_music);
  CHECK(run.log.CountErrors() == 0);
}

TEST_CASE("a sound waits for its clip, only one that was given a place fades with the distance") {
  tests::TestRun run;
  game::TimeService time;
  const auto data = Sounds::MakeData();
  // Marks all sounds as 3D to show that the mark alone doesn't make a sound positional.
  for (SoundInfo& info : data->infos) info.is3DSound = true;
  SoundService service{time, data};
  const auto source = [](const SoundWrapper& sound) { return &sound.GetNode().Need<engine::AudioSource>(); };
  SoundWrapper& early = *service.Play(SoundType::timer);
  CHECK(early.IsPlaying());
  // The wrapper counts as playing while its source is still silent, waiting for the clip.
  // ForceUpdate must not take that silence for the end of the sound.
  CHECK(!source(early)->IsPlaying());
  service.ForceUpdate();
  run.Step(3);
  CHECK(source(early)->IsPlaying());
  CHECK(!source(early)->isPositional);
  service.HotelCamera = run.Place<engine::Camera>("camera", {0, 0, 0});
  CHECK(source(*service.PlayAtPosition(SoundType::counter, {0, 0, 10}))->isPositional);
}
