/*
 * Drives the vibration service, the effect service and the effect prefabs through TestRun, whose
 * steps are a sixtieth of a second each. Refusals are read from return values, effects are
 * followed through weak references that turn false when the node goes, and the run's log must stay
 * free of errors.
 */
#include <doctest/doctest.h>

#include "engine/effects/ParticleSystem.h"
#include "tests/support/TestRun.h"
#include "ui/VfxService.h"
#include "ui/VibrationService.h"

using namespace game;

TEST_CASE("vibrations keep their distance, and a refused one changes nothing") {
  tests::TestRun run;
  VibrationService service;
  CHECK(service.PlayVibration(HapticType::LightImpact));
  run.Step(3);  // 0.05 s
  CHECK_FALSE(service.PlayVibration(HapticType::LightImpact));
  run.Step(2);
  // Five steps, 0.083 s, after the first vibration. Had the refusal at step 3 restarted the wait,
  // just 0.033 s would have passed and this would be refused too.
  CHECK(service.PlayVibration(HapticType::LightImpact));

  run.Step(60);
  CHECK(service.PlayVibration(HapticType::Selection, 1));
  run.Step(30);
  CHECK_FALSE(service.PlayVibration(HapticType::Selection, 1));
  CHECK(service.PlayVibration(HapticType::Success, 1));
  run.Step(42);
  // The one-second distance counts per type: 72 steps have passed since the last accepted
  // Selection, though just 42 since Success.
  CHECK(service.PlayVibration(HapticType::Selection, 1));

  run.Step(60);
  service.UpdateVibrationState(false);
  CHECK_FALSE(service.PlayVibration(HapticType::Selection));
  service.UpdateVibrationState(true);
  CHECK(service.PlayVibration(HapticType::Selection));
}

TEST_CASE("an effect arrives at its place, and nothing remains of one whose parent is gone") {
  tests::TestRun run;
  VfxService service;
  engine::Node& parent = run.scene.CreateNode("parent");
  parent.SetPosition({1, 0, 0});
  engine::Ref<engine::Node> effect;
  service.PlayLocalVfx(VfxType::StarsPoof, parent, {0, 2, 0}, [&](engine::Node* made) { effect = made; });
  // The effect is delivered by callback in a later step, not by the call itself.
  CHECK_FALSE(effect);
  REQUIRE(run.Until("the effect is there", 30, [&] { return static_cast<bool>(effect); }));
  CHECK(effect->Position() == engine::vec3(1, 2, 0));
  CHECK(effect->Parent() == &parent);
  CHECK(run.Until("the effect has ended", 200, [&] { return !effect; }));

  service.PlayVfx(VfxType::StarsPoof, {0, 0, 0});  // no hotel is open
  service.PlayVfx(VfxType::StarsPoof, parent);
  Destroy(parent);
  // The parent is gone before a step can deliver the effect that was asked for it.
  run.app.scenes.BuryDestroyed();
  run.Step(10);
  CHECK_FALSE(run.app.scenes.FindAnywhere<engine::ParticleSystem>());
  CHECK(run.log.CountErrors() == 0);
}

TEST_CASE("every effect can be created") {
  tests::TestRun run;
  for (const engine::EnumEntry& entry : TableOf(VfxType::None).Entries()) {
    // Value 0 is None, which has no prefab.
    if (entry.value == 0) continue;
    CAPTURE(entry.name);
    const auto prefab = run.app.assets.ReadPrefab("Vfx/" + std::string(entry.name));
    CHECK(run.app.assets.Clone(*prefab, run.scene.CreateNode("place")).GetBelow<engine::ParticleSystem>());
  }
  run.Step(60);
  CHECK(run.log.CountErrors() == 0);
}
