#include <doctest/doctest.h>

#include "engine/physics/Physics.h"
#include "hotel/CabinsRoomController.h"
#include "hotel/Customer.h"
#include "hotel/StorageRoom.h"
#include "hotel/StorageShelf.h"
#include "player/CharacterCarryHandler.h"
#include "player/ItemsHoldersInteractionHandler.h"
#include "player/PlayerCharacter.h"
#include "player/TargetAmountHolder.h"
#include "progression/UnlockZone.h"
#include "tests/hotel/Inn.h"
#include "ui/Wallet.h"

using player::TransferableItemType;

TEST_CASE("the player fetches paper for a toilet that ran out, and for the price of a new wing") {
  tests::Inn inn([](startup::GameData& data) {
    for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet"}) data.UnlockItem(id);
    data.currentHotel->upgradeLevel = 2;
    data.wallet->AddCurrency(ui::Currency::Dollar, 5000);
  });
  player::CharacterCarryHandler& hands = *inn.hotel->playerCharacter->carryHandler;
  const auto paperInHands = [&] { return hands.holder->CurrentBoxesCount(); };
  const auto standAtHolder = [&](const player::ItemsHolderBase& holder) {
    inn.StandAt(holder.interactionHandler->GetNode().GetBelow<engine::Collider>()->WorldBounds().Center() *
                engine::vec3(1, 0, 1));
  };
  const hotel::StorageRoom& storage = *inn.hotel->storages[0];
  REQUIRE(storage.IsUnlocked());
  const auto fetch = [&] {
    standAtHolder(*storage.Shelves()[0]);
    CHECK(inn.run.Until("hands are full", 600, [&] { return paperInHands() == hands.holder->MaxItemsCount(); }));
  };

  fetch();
  hotel::BaseCabin* cabin = inn.hotel->GetNode().GetBelow<hotel::BaseCabin>();
  cabin->SetState(hotel::BaseCabin::State::OutOfResource);
  const int before = paperInHands();
  standAtHolder(*cabin->resourceHolder);
  CHECK(inn.run.Until("the cabin opens", 120, [&] { return cabin->CurrentState() == hotel::BaseCabin::State::Empty; }));
  inn.Wait(1);
  CHECK(paperInHands() == before - 1);

  progression::BaseUpgrader& wing = *inn.hotel->FindUpgrader("Zone_3");
  const auto price = wing.NextUpgradeCost();
  REQUIRE(price->transferItems == std::vector<ui::TransferableItemSet>{{TransferableItemType::ToiletPaper, 3}});
  for (int way = 0; way < 3 && !wing.IsUnlocked(); ++way) {
    fetch();
    inn.StandAt(wing.PriceZone()->GetNode().Position());
    inn.Wait(6);
  }
  CHECK(wing.IsUnlocked());
  CHECK(inn.run.log.CountErrors() == 0);
}
