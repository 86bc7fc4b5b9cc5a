/*
 * Puts different kinds of zones into a small physics scene, walks persons in and out, and checks
 * which events the zones raise and when. Each test builds its own Floor, which owns the app and
 * counts the zone's events. In and Out move a person and take one step, and Wait lets further
 * steps pass. Most timing checks stand a little before and a little after the expected moment
 * instead of on it. The later tests add a ring indicator, a joystick and the interface to the same
 * floor.
 */
#include <doctest/doctest.h>

#include "app/GameTypes.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/upgrades/CircleFillZone.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/StendZone.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

using namespace game;

namespace {

// The order of the fields matters: scene comes from app, and the references player and worker are
// bound through Person, which already uses scene. The event handlers hold this, so a Floor has to
// stay where it was built.
template <class Zone>
struct Floor {
  engine::App app;
  engine::Scene& scene = app.scenes.Create("Hotel");
  Zone* zone = nullptr;
  int activated = 0, stopped = 0, entered = 0;
  engine::Node &player, &worker;

  Floor() : player(Person("player")), worker(Person("worker")) {
    app.physics.LetMeet("Body", "Zone");
    engine::Node& node = scene.CreateNode("zone");
    node.Add<engine::Collider>().layer = "Zone";
    zone = &node.Add<Zone>();
    zone->OnActivated.Add([this] { ++activated; });
    zone->OnStopActivate.Add([this] { ++stopped; });
    zone->OnZoneEntered.Add([this] { ++entered; });
    player.Add<game::PlayerCharacter>();
    // One step with both persons still at x = 10, so each test starts with an empty zone.
    app.Step();
  }
  engine::Node& Person(const char* name) {
    engine::Node& node = scene.CreateNode(name);
    node.SetPosition({10, 0, 0});
    node.Add<engine::Collider>().layer = "Body";
    node.Add<InteractionWithZone>();
    return node;
  }
  // Sixty steps make a second. Adding one half before the cut keeps a product such as 113.9999
  // from losing a step: 1.9 seconds are 114 steps.
  void Wait(double seconds) {
    for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5); ++i) app.Step();
  }
  void In(engine::Node& who) {
    who.SetPosition({0, 0, 0});
    app.Step();
  }
  void Out(engine::Node& who) {
    who.SetPosition({10, 0, 0});
    app.Step();
  }
};

}  // namespace

// With the default delay and time the zone is silent after 115 steps (one from In, 114 from Wait)
// and has fired after 127, so the moment lies around two seconds.
TEST_CASE("a zone fires after its delay and its time, and goes on where it was stopped") {
  Floor<ActivateZone> floor;
  floor.In(floor.worker);
  CHECK(floor.zone->IsActivated);
  floor.Wait(1.9);
  CHECK(floor.activated == 0);
  floor.Wait(0.2);
  CHECK(floor.activated == 1);
  CHECK(!floor.zone->IsActivated);
  floor.Out(floor.worker);

  // Without a delay only the filling time counts. The first visit gives 19 steps and the second
  // 46; the zone fires in the second because the progress of the first was kept during the three
  // seconds outside.
  floor.zone->delay = 0;
  floor.In(floor.worker);
  floor.Wait(0.3);
  floor.Out(floor.worker);
  floor.Wait(3);
  CHECK(floor.activated == 1);
  floor.In(floor.worker);
  floor.Wait(0.75);  // less than its whole time
  CHECK(floor.activated == 2);
}

TEST_CASE("a zone counts who is inside, and knows whom it serves") {
  Floor<ActivateZone> floor;
  floor.In(floor.worker);
  floor.Wait(0.5);
  floor.In(floor.player);
  CHECK(floor.entered == 2);
  CHECK(floor.zone->CharactersCount() == 2);
  CHECK(floor.zone->HasPlayer());
  floor.Out(floor.worker);
  // The player is still inside. Stopping is reported when the last person leaves, not the first.
  CHECK(floor.stopped == 0);
  // About 129 steps have passed since the worker came, but only 98 since the player did. A restart
  // at the player's arrival would leave the zone short of the two seconds it needs.
  floor.Wait(1.6);
  CHECK(floor.activated == 1);  // coming and going didn't restart it
  floor.Out(floor.player);
  CHECK(floor.stopped == 1);

  // From here a worker isn't counted, and neither is a player whose interaction is blocked on
  // entering. After the block is lifted the player walks out and in again to be counted.
  floor.zone->isForPlayerOnly = true;
  floor.In(floor.worker);
  CHECK(floor.zone->CharactersCount() == 0);
  floor.player.Need<InteractionWithZone>().BlockInteraction(true);
  floor.In(floor.player);
  CHECK(floor.zone->CharactersCount() == 0);
  floor.player.Need<InteractionWithZone>().BlockInteraction(false);
  floor.Out(floor.player);
  floor.In(floor.player);
  // A person who is destroyed inside never walks out, yet must not stay in the count. The
  // reference floor.player isn't used after this.
  engine::Destroy(floor.player);
  floor.app.Step();
  CHECK(floor.zone->CharactersCount() == 0);
}

TEST_CASE("a simple zone reads as activated until everybody has left") {
  Floor<SimpleInteractiveZone> floor;
  floor.In(floor.worker);
  floor.Wait(2.1);
  CHECK(floor.activated == 1);
  // The ActivateZone of the first test already reads as not activated at this point, with the
  // worker still inside.
  CHECK(floor.zone->IsActivated);
  floor.Out(floor.worker);
  CHECK(!floor.zone->IsActivated);
}

TEST_CASE("a ring empties when it is left early and fires once a visit") {
  Floor<CircleFillZone> floor;
  engine::Node& ring = floor.scene.CreateNode("ring");
  auto& indicator = ring.Add<game::Indicator>();
  indicator.mask = ring.Add<engine::Image>();
  floor.zone->indicator = indicator;
  floor.zone->delay = 0;
  const auto fill = [&] { return indicator.mask->fillAmount; };

  floor.In(floor.worker);
  floor.Wait(0.5);
  const float half = fill();
  CHECK(indicator.InProcess());
  // The ring drains gradually: after a tenth of a second it holds less than before, but not
  // nothing, so the next visit can go on from the rest.
  floor.Out(floor.worker);
  floor.Wait(0.1);
  CHECK(fill() < half);
  const float left = fill();
  floor.In(floor.worker);
  floor.Wait(0.05);
  CHECK(fill() >= left * 0.8f);  // caught before it was empty
  floor.Wait(2);
  CHECK(floor.activated == 1);
  CHECK(fill() == 1);
  // Staying on a full ring doesn't fire again. It takes a leave, here long enough for the ring to
  // drain to 0, and a new visit.
  floor.Wait(3);
  CHECK(floor.activated == 1);
  floor.Out(floor.worker);
  floor.Wait(1.2);
  CHECK(fill() == 0);
  floor.In(floor.worker);
  floor.Wait(1.2);
  CHECK(floor.activated == 2);
}

TEST_CASE("a ring for players who stand still waits until the joystick is released") {
  Floor<CircleFillZone> floor;
  game::GameStateService gameState;
  gameState.SetState(game::GameStateType::Ingame);
  auto& input = floor.scene.CreateNode("input").Add<game::Input2DListener>();
  floor.player.Add<engine::CharacterController>();
  auto& movement = floor.player.Add<game::PlayerMovement>();
  movement.Initialize(input, gameState, nullptr);
  floor.player.Need<game::PlayerCharacter>().movement = movement;
  floor.zone->useOnlyWhenStopped = true;
  floor.zone->delay = 0;

  // A pointer that is down means the joystick is held, so the player counts as moving and two
  // seconds in the zone bring nothing.
  input.OnPointerDown({100, 100});
  floor.In(floor.player);
  floor.Wait(2);
  CHECK(floor.activated == 0);
  input.OnPointerUp({100, 100});
  floor.Wait(0.5);
  CHECK(floor.zone->IsActivated);
  // Pressing again before the ring is full ends the activation without firing.
  input.OnPointerDown({100, 100});
  floor.Wait(2);
  CHECK(!floor.zone->IsActivated);
  CHECK(floor.activated == 0);
  input.OnPointerUp({100, 100});
  floor.Wait(1.2);
  CHECK(floor.activated == 1);
  // A short pull of the joystick after the zone has fired isn't a new visit: the player never
  // left, so the count stays at one.
  input.OnPointerDown({100, 100});
  floor.Wait(0.1);
  input.OnPointerUp({100, 100});
  floor.Wait(3);
  CHECK(floor.activated == 1);
}

TEST_CASE("a stand opens its popup and takes it away again") {
  game::RegisterGameTypes();
  const engine::LogCapture log;  // the popup misses its texts here
  Floor<StendZone> floor;
  floor.app.assets.Clone(*floor.app.assets.ReadPrefab("Ui/Root"), floor.scene.CreateNode("interface"));
  const game::PopupManager& popups = The<UIController>().PopupManager();
  floor.zone->popupType = game::PopupType::MessagePopup;
  // A popup may still be in progress before it is active, so either list counts as asked for.
  const auto isAskedFor = [&] { return !popups.PopupsInProgress().empty() || !popups.ActivePopups().empty(); };
  floor.In(floor.worker);
  floor.Wait(1.9);
  CHECK(!isAskedFor());
  floor.Wait(0.2);
  CHECK(isAskedFor());
  floor.Out(floor.worker);
  floor.Wait(1);
  CHECK(!isAskedFor());
}
