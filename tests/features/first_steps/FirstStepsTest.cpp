/*
 * Plays the lessons of the first hotel with its real scenes, from saves whose record of completed
 * lessons is set by the test. Evening writes that record before the game begins, then the tests
 * buy upgrades directly, wait for the lesson that should follow and look at what is for sale or
 * where the arrow stands. Several games in a row use one save folder, so purchases carry over from
 * one to the next while the lessons known are chosen anew for each.
 */
#include <doctest/doctest.h>

#include <algorithm>

#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/assets/Assets.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Hotel.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/BaseCabin.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using enum TutorialStateNew;

namespace {

constexpr const char* kFirstRoom = "Zone_1.Room_02";

/// The game with its real first hotel, played on from a save.
struct Evening : tests::StartedGame {
  explicit Evening(const tests::TemporaryFolder& save, const std::string& known) : StartedGame(save.path) {
    // Set before the first step, so that the hotel and whatever follows are built from the assets.
    app.scenes.build = [this](const std::string& name) { return app.assets.BuildScene(name); };
    // An empty list deletes the key instead of storing an empty text. That is the state of a new
    // player, and also of a save made before there were lessons.
    known.empty() ? app.preferences.Delete("TutorialCompletedStates")
                  : app.preferences.SetText("TutorialCompletedStates", known);
    REQUIRE(Until([this] { return IsPlaying(); }));
  }
  std::vector<std::string> TagsForSale() const {
    std::vector<std::string> ids;
    // Zones exist in the hotel even while they are hidden, so only those shown count as for sale.
    for (const UnlockZone* zone : Session().Hotel->GetNode().GetAllBelow<UnlockZone>()) {
      if (zone->IsShown()) ids.push_back(zone->TargetId());
    }
    return ids;
  }
  TutorialStateNew Lesson() const { return The<TutorialService>().CurrentTutorialState(); }
};

// Fills the hands up to their limit with copies of one item, so that nothing else can be picked up
// until they are emptied. The copies are made under the node of the hands and added together at
// the end.
void FillHands(TransferableItemType item) {
  CharacterItemsHolder& hands = *The<GameSession>().Hotel->playerCharacter->carryHandler->holder;
  engine::Assets& assets = engine::App::Get().assets;
  std::vector<ItemToCarry*> items;
  while (std::ssize(items) < hands.MaxItemsCount()) {
    items.push_back(
        &assets.Clone(*assets.ReadPrefab(StorageShelf::ItemPath(item)), hands.GetNode()).Need<ItemToCarry>());
  }
  hands.ForceAddItems(items);
}

// Stores the value as the level of the first hotel and then announces it. The order matters to
// listeners that look the level up when the event reaches them.
void RaiseLevel(int by) {
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, by);
  The<GameEventSystem>().Emit(UpgradeHotelEvent{"Hotel_1", by});
}

}  // namespace

TEST_CASE("a new player can only buy the room that he is shown, and learns each step once") {
  const tests::TemporaryFolder save;
  {
    Evening first(save, "");
    // Nothing may be for sale before the first customer is served.
    CHECK(first.TagsForSale().empty());
    CHECK(first.Until([&] { return first.Lesson() == FirstCustomerServe; }));
  }
  {
    Evening served(save, "[1]");
    CHECK(served.Until([&] { return served.Lesson() == BuyNewRoom; }));
    CHECK(served.Until([&] { return !served.TagsForSale().empty(); }));
    // While the lesson runs, the other zones are held back. Buying this room releases them, which
    // is why more than two are shown right after the upgrade.
    CHECK(served.TagsForSale() == std::vector<std::string>{kFirstRoom});
    FindUpgrader(served.Session(), kFirstRoom)->Upgrade(false, false);
    CHECK(served.TagsForSale().size() > 2);
    CHECK(served.Until([&] { return served.Lesson() == SecondCustomerServe; }));
  }
  // A save from before there were lessons.
  Evening late(save, "");
  // The record of lessons is deleted again, but the rooms bought earlier are in the save. The
  // service has to conclude from them that the early lessons are done and begin with a later one.
  CHECK(late.Until([&] { return late.Lesson() != None; }));
  CHECK(late.Lesson() == GoalButtonUse);
  for (const TutorialStateNew step : {FirstCustomerServe, BuyNewRoom, SecondCustomerServe}) {
    CHECK(The<TutorialService>().WasTutorialCompleted(step));
  }
}

TEST_CASE("a player who has paid for a wing with goods isn't taught how") {
  const tests::TemporaryFolder save;
  // The list leaves out the lesson about the wing, so it would begin if the wing were shown and
  // not yet paid for.
  Evening evening(save, "[1,3,4,5,8,13]");
  RaiseLevel(2);
  for (const char* id : {"Zone_2", "Zone_2.Toilet"}) FindUpgrader(evening.Session(), id)->Upgrade(false, false);
  BaseUpgrader& wing = *FindUpgrader(evening.Session(), "Zone_3");
  // The wing is offered only after the level and the two purchases above, so its zone has to be
  // shown before the test can go on.
  CHECK(evening.Until([&] { return wing.activateZone->IsShown(); }));
  SUBCASE("nor one who does so during the lesson") {
    CHECK(evening.Until([&] { return evening.Lesson() == ResourceZoneUnlockShowTutorial; }));
  }
  wing.Upgrade(false, false);
  CHECK(evening.Until([&] { return evening.Lesson() != ResourceZoneUnlockShowTutorial; }));
  // Paying for the wing ends the lesson and also records it as completed, so it can't come back at
  // a later start.
  CHECK(The<TutorialService>().WasTutorialCompleted(ResourceZoneUnlockShowTutorial));
}

TEST_CASE("arrows lead to what fills the first washroom, also after a restart, and the second hotel gives a room") {
  const tests::TemporaryFolder save;
  std::string known = "[1,3,4,8,13]";
  {
    Evening purchase(save, known);
    RaiseLevel(2);
    FindUpgrader(purchase.Session(), "Zone_2")->Upgrade(false, false);
    FindUpgrader(purchase.Session(), "Zone_2.Toilet")->Upgrade(false, false);
    CHECK(purchase.Until([&] { return purchase.Lesson() == ToiletFill; }));
    CHECK(purchase.Until([&] { return purchase.Session().Hotel->GetNode().Find("TutorialArrow") != nullptr; }));
    CHECK(!The<TutorialService>().IsPlayerHeld());  // other lessons and offers may come before he has been there
    // Evening overwrites the stored record with the list it is given. Taking the list from this
    // game carries over what was learned here, as a real restart would.
    known = purchase.app.preferences.GetText("TutorialCompletedStates");
  }
  Evening evening(save, known);
  engine::Node& hotel = evening.Session().Hotel->GetNode();
  // One cabin without supplies is enough to call the washroom empty, so the lesson goes on until
  // they are all filled.
  const auto isEmpty = [&] {
    const auto cabins = FindUpgrader(evening.Session(), "Zone_2.Toilet")->GetNode().GetAllBelow<BaseCabin>();
    return std::ranges::any_of(cabins,
                               [](const auto* c) { return c->CurrentState() == BaseCabin::State::OutOfResource; });
  };
  CHECK(isEmpty());
  CHECK(evening.Until([&] { return evening.Lesson() == ToiletFill; }));
  FillHands(TransferableItemType::Pillow);  // that he has to get rid of first
  // The player is put wherever the arrow points, step after step. With full hands it has to lead
  // him first to a place where he can drop the pillows and then on to the supplies and the cabins.
  // There may be no arrow for a moment between two targets, and he stays where he is then.
  CHECK(evening.Until([&] {
    const engine::Node* arrow = hotel.Find("TutorialArrow");
    if (arrow) evening.Session().Hotel->playerCharacter->GetNode().SetPosition(arrow->Position());
    return !isEmpty();
  }));
  CHECK(evening.Until([&] { return !hotel.Find("TutorialArrow"); }));
  CHECK(The<TutorialService>().WasTutorialCompleted(ToiletFill));
  // The wing that is paid for with goods was revealed before the restart.
  CHECK(evening.Until([&] { return evening.Lesson() == ResourceZoneUnlockShowTutorial; }));

  REQUIRE(evening.Travel(HotelId::Hotel_2));
  // The room is locked on arrival and is unlocked by the lesson itself, without a purchase by the
  // test.
  const BaseUpgrader* room = FindUpgrader(evening.Session(), "Zone_1.Room_01");
  CHECK(!room->IsUnlocked());
  CHECK(evening.Until([&] { return evening.Lesson() == SecondHotelShow; }));
  CHECK(evening.Until([&] { return room->IsUnlocked(); }));
  const int stars = The<HotelData>().startsCount;
  CHECK(stars > 0);
  // Going away and coming back mustn't give the room or its stars a second time, so the count has
  // to be the same and the room still unlocked.
  REQUIRE(evening.Travel(HotelId::Hotel_1));
  REQUIRE(evening.Travel(HotelId::Hotel_2));
  CHECK(The<HotelData>().startsCount == stars);
  CHECK(FindUpgrader(evening.Session(), "Zone_1.Room_01")->IsUnlocked());
}
