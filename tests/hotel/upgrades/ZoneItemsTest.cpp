/*
 * Checks how an unlock zone takes carried goods as payment. ZoneForItems sets up a zone and a
 * player far from it, then Bring fills his hands and puts him on the zone, and Leave takes him
 * off. The test shares the Cost object with the zone, so Due reads what is still missing while the
 * zone counts it down.
 */
#include <doctest/doctest.h>

#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RoomUpgradeData.h"
#include "hotel/upgrades/UnlockZone.h"
#include "tests/hotel/player/Storage.h"
#include "tests/support/Services.h"

using namespace game;
using enum game::TransferableItemType;
using game::TransferableItemSet;

namespace {

/// An unlock zone that asks for carried items, and a player who brings them.
struct ZoneForItems : tests::Storage {
  std::shared_ptr<game::Cost> cost = std::make_shared<game::Cost>();
  UnlockZone& zone;
  game::CharacterCarryHandler& hands;
  engine::Node& player;
  int unlocked = 0;
  std::string told;

  explicit ZoneForItems(std::vector<TransferableItemSet> items, float price = 0)
      : zone(MakeZone()), hands(AddPlayer(tests::kFarAway)), player(*hands.GetNode().Parent()) {
    // The services and the cost have to be ready before Initialize, and the listeners are added
    // before it too, so that they hear everything from the first frame on.
    The<RoomUpgradeData>().unlockZoneItemsReceiver = engine::PrefabRef("Hotel/ZoneItemsReceiver");
    tests::Provide<GameStateService>(std::make_shared<GameStateService>());
    The<GameStateService>().SetState(game::GameStateType::Ingame);
    cost->prices = {{game::Currency::Dollar, price}};
    cost->transferItems = std::move(items);
    zone.OnUnlock.Add([this](std::string) { ++unlocked; });
    zone.OnItemsTransferEnded.Add([this](game::TransferableItemType type, int amount, int left) {
      told = fmt::format("{} {} {}", engine::ToName(type), amount, left);
    });
    zone.Initialize(cost, nullptr, {}, {});
    zone.Show(true);
    run.Step(3);
  }
  UnlockZone& MakeZone() {
    engine::Node& node = session->GetNode().CreateChild("parent").CreateChild("zone");
    // Collider and layer are set up before the zone is added to the same node.
    node.Add<engine::Collider>().layer = "Zone";
    auto& made = node.Add<UnlockZone>();
    made.isForPlayerOnly = true;
    return made;
  }
  void Bring(const std::vector<game::TransferableItemType>& items) {
    Fill(*hands.holder, items);
    player.SetPosition({0.2f, 0, 0});
  }
  void Leave() {
    player.SetPosition(tests::kFarAway);
    run.Step(2);
  }
  int Due() const { return cost->transferItems[0].value; }
};

}  // namespace

TEST_CASE("items that were brought to a zone stay paid, and the last one opens it") {
  ZoneForItems game({{Towel, 3}});
  game.Bring({Towel, Towel});
  game.Wait(1.5);
  CHECK(game.Due() == 1);
  // The last number is what he still holds of that kind: 0 now. On the second visit 1 of 3 towels
  // is taken, which gives "Towel 1 2", and with the can 3 boxes stay in his hands.
  CHECK(game.told == "Towel 2 0");
  CHECK(game.unlocked == 0);
  game.Leave();
  game.Bring({Can, Towel, Towel, Towel});
  game.Wait(1.5);
  CHECK(game.Due() == 0);
  CHECK(game.unlocked == 1);
  CHECK(game.told == "Towel 1 2");
  CHECK(game.hands.holder->CurrentBoxesCount() == 3);
  game.Leave();
  game.Bring({});
  game.Wait(1);
  // Stepping on a zone that is already paid must not report it a second time.
  CHECK(game.unlocked == 1);
}

TEST_CASE("items alone don't open a zone that costs money, too") {
  ZoneForItems game({{Towel, 1}}, 5);
  game.Bring({Towel});
  game.Wait(1.5);
  CHECK(game.Due() == 0);
  CHECK(game.unlocked == 0);
}

TEST_CASE("an item in the air is paid when the zone is hidden, changed or closed with its hotel") {
  const auto launch = [](ZoneForItems& game) {
    game.Bring({Towel});
    REQUIRE(game.run.Until("it has set off", 30, [&] { return game.hands.holder->CurrentBoxesCount() == 0; }));
    // The towel has left his hands but isn't counted yet. The subcases end the flight in this
    // state, and it must count exactly once, from 3 to 2.
    CHECK(game.Due() == 3);
  };
  SUBCASE("hidden") {
    ZoneForItems game({{Towel, 3}});
    launch(game);
    game.zone.Hide();
    game.Wait(1);
    CHECK(game.Due() == 2);
  }
  SUBCASE("initialised anew") {
    ZoneForItems game({{Towel, 3}});
    launch(game);
    game.zone.Initialize(game.cost, nullptr, {}, {});
    // Settled within the call itself. The check after another second shows that the flight doesn't
    // pay again.
    CHECK(game.Due() == 2);
    game.Wait(1);
    CHECK(game.Due() == 2);
  }
  SUBCASE("closed") {
    ZoneForItems game({{Towel, 3}});
    launch(game);
    game.zone.Deinitialize();
    CHECK(game.Due() == 2);
    game.CloseHotel();
    game.run.Step(90);
    CHECK(game.Due() == 2);
    CHECK(game.Errors() == 0);
  }
}

TEST_CASE("the number of items that a zone still needs can be lowered from outside") {
  ZoneForItems game({{Towel, 30}});
  game.zone.ForceSetResourcesValue({{Towel, 1}});
  // Naming an item that the cost doesn't contain throws. The lowered number stays, so one of the
  // two towels opens the zone and the other is kept.
  CHECK_THROWS(game.zone.ForceSetResourcesValue({{Can, 1}}));
  game.Bring({Towel, Towel});
  game.Wait(1.5);
  CHECK(game.unlocked == 1);
  CHECK(game.hands.holder->CurrentBoxesCount() == 1);
}
