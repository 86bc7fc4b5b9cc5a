/*
 * Follows the goods that the player carries by hand. The first test walks him from the shelf to a
 * toilet that ran out and then to the price of a wing, and watches whether a load in his hands
 * keeps popups waiting. The second checks how much paper wings cost for a player whose save is
 * older than such prices. Both set the saved data before the hotel is made.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/physics/Physics.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Moments.h"
#include "hotel/guests/Customer.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/upgrades/ResourcesPriceDiscountHandler.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"
#include "tests/support/Services.h"
#include "ui/UIController.h"

using game::TransferableItemType;

TEST_CASE("the player fetches paper for a toilet that ran out, and for the price of a new wing") {
  tests::Inn inn([]() {
    for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet"}) game::The<game::HotelData>().UnlockItem(id);
    game::The<game::HotelData>().upgradeLevel = 2;
    // An empty list, so the wing below costs the full 3 papers.
    game::ResourcesZoneUnlockSharedSaves::HotelsWithBaseResourcesDiscount.Set("[]");  // no discount for old saves
    game::The<game::Wallet>().Accrue({game::Currency::Dollar, 5000}, {});
  });
  game::CharacterCarryHandler& hands = *inn.hotel->playerCharacter->carryHandler;
  const auto paperInHands = [&] { return hands.holder->CurrentBoxesCount(); };
  // Stands in the middle of the holder's collider, with the height set to 0 so that he stays on
  // the floor.
  const auto standAtHolder = [&](const game::ItemsHolderBase& holder) {
    inn.StandAt(holder.interactionHandler->GetNode().GetBelow<engine::Collider>()->WorldBounds().Center() *
                engine::vec3(1, 0, 1));
  };
  const game::StorageRoom& storage = *inn.hotel->storages[0];
  REQUIRE(storage.IsUnlocked());
  const engine::vec3 ring = storage.Shelves()[0]->GetNode().Find("Reach/Ring")->Position();
  // `beforeRing` moves him back along z from the middle of the ring; 0 is right on it.
  const auto fetch = [&](float beforeRing) {
    inn.StandAt(ring - engine::vec3(0, 0, beforeRing));
    CHECK(inn.run.Until("hands are full", 600, [&] { return paperInHands() == hands.holder->MaxItemsCount(); }));
  };

  // Has to come first, because the events service below is handed the shared time service.
  tests::ProvideNew<game::TimeService>();
  game::GameEventsService turns(inn.hotels, game::The<game::UIController>().PopupManager(),
                                game::ServiceLocator<game::TimeService>::Shared(),
                                game::ServiceLocator<game::GameStateService>::Shared());
  const game::Moments moments(turns);
  CHECK(moments.IsCalm());
  fetch(0);
  // Full hands count as being busy, but only for `loadForgotten` seconds.
  CHECK(!moments.IsCalm());
  inn.Wait(moments.pace.loadForgotten + 1);
  CHECK(moments.IsCalm());  // popups no longer wait for a load that he has forgotten
  game::BaseCabin* cabin = inn.hotel->GetNode().GetBelow<game::BaseCabin>();
  cabin->SetState(game::BaseCabin::State::OutOfResource);
  const int before = paperInHands();
  standAtHolder(*cabin->resourceHolder);
  CHECK(inn.run.Until("the cabin opens", 120, [&] { return cabin->CurrentState() == game::BaseCabin::State::Empty; }));
  inn.Wait(1);
  // The cabin takes one paper and no more, and the rest stays in his hands.
  CHECK(paperInHands() == before - 1);

  game::BaseUpgrader& wing = *FindUpgrader(*inn.hotel, "Zone_3");
  const auto price = wing.NextUpgradeCost();
  REQUIRE(price->transferItems == std::vector<game::TransferableItemSet>{{TransferableItemType::ToiletPaper, 3}});
  // One load may not cover the price, so he may walk up to three times. The limit lets the test
  // fail at the check below instead of running on forever.
  for (int way = 0; way < 3 && !wing.IsUnlocked(); ++way) {
    fetch(0.75f);  // his own ring covers half of it
    inn.StandAt(wing.PriceZone()->GetNode().Position());
    inn.Wait(6);
  }
  CHECK(wing.IsUnlocked());
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("a player who came far before wings cost goods gets the one in sight for little, and two more for less") {
  tests::Inn inn([]() {
    game::The<game::GameData>().UnlockHotel(game::HotelId::Hotel_2);
    for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet"}) game::The<game::HotelData>().UnlockItem(id);
    game::The<game::HotelData>().upgradeLevel = 2;
    engine::App::Get().preferences.SetInt("WasLastUpgradeUnlockedZone_3_Hotel_1", 1);  // he has seen its tag
  });
  const auto paperFor = [&](const char* wing) {
    return FindUpgrader(*inn.hotel, wing)->NextUpgradeCost()->transferItems.front().value;
  };
  // Announces the wing as the next one on offer, and reads the price afterwards, since the
  // announcement is what lowers it.
  const auto reveal = [&](const char* wing) {
    game::The<game::GameEventSystem>().Emit(game::ItemUpgradeUnlockedEvent{*FindUpgrader(*inn.hotel, wing)});
    return paperFor(wing);
  };
  CHECK(paperFor("Zone_3") == 1);  // instead of 3
  CHECK(reveal("Zone_4") == 1);    // instead of 5
  CHECK(reveal("Zone_5") == 2);    // instead of 6
  // Announcing the same wing again neither lowers it further nor counts as another wing.
  CHECK(reveal("Zone_5") == 2);
  // Zone_3, Zone_4 and Zone_5 have used up the lower prices, so this one costs the full amount.
  CHECK(reveal("Zone_6") == 8);
}
