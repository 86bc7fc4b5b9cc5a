/*
 * Plays the upgrade rules of a whole hotel: what is offered for sale, how standing on a tag pays
 * for it, what must wait for a hotel level, and which of these the camera shows. A case builds an
 * Inn, often with a callback that fills the wallet and the saved progress first. It then moves the
 * player with StandAt, lets frames pass with Wait, Step or Until, and reads the outcome from the
 * upgraders, the Wallet and HotelData. The services reached through The are shared by the game and
 * the test, so a value set there in mid-case acts on the running hotel.
 */
#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/model/ModelView.h"
#include "engine/prefs/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "hotel/money/Bills.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "hotel/upgrades/LockedZone.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/UpgradeUnlockVisualHandler.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"
#include "ui/OpensPopup.h"
#include "ui/PopupManager.h"
#include "ui/UIController.h"

using namespace game;
using game::Currency;
using game::HotelId;
using tests::Inn;

namespace {

constexpr const char* kRoom = "Zone_1.Room_02";  // 30, 140, and from hotel level 2 on 280 dollars

/// The room at a level, with the designs chosen so far.
auto WithRoom(std::vector<int> designs, float money = 0) {
  // Captures by copy, since the returned function runs after the parameters are gone. Designs {0,
  // 2} give two passes: level 1 with design 0 while nothing is saved, then level 2 with design 2.
  // An empty list only sets the money.
  return [=]() {
    The<Wallet>().SetValue(Currency::Dollar, money);
    for (const int design : designs) {
      const auto* saved = The<HotelData>().GetRoomUpgrades(kRoom);
      The<HotelData>().UnlockItem(kRoom);
      The<HotelData>().UpgradeRoom(kRoom, saved ? saved->roomLevel + 1 : 1, design);
    }
  };
}

/// Gives everything whose second level comes before that of the room.
void GiveOthersOfWing() {
  // Room_01 has to be unlocked and given its first level here, before the loop takes it and
  // Room_03 to the second.
  tests::GiveCleanerAndThirdRoom();
  The<HotelData>().UnlockItem("Zone_1.Room_01");
  The<HotelData>().UpgradeRoom("Zone_1.Room_01", 1, 0);
  for (const char* room : {"Zone_1.Room_01", "Zone_1.Room_03"}) The<HotelData>().UpgradeRoom(room, 2, 0);
}

// A wrong type throws std::bad_cast, which ends the case at once instead of letting it go on with
// a bad reference. Ask for BaseUpgrader where the upgrader needn't be that of a room.
template <class Upgrader = RoomUpgrader>
Upgrader& Find(const Inn& inn, const char* id = kRoom) {
  return dynamic_cast<Upgrader&>(*FindUpgrader(*inn.hotel, id));
}
game::Apartment& ApartmentOf(const RoomUpgrader& upgrader) {
  return dynamic_cast<game::Apartment&>(*upgrader.LinkedObject());
}
// An upgrader may have no zone at all, which counts as not offered.
bool IsOffered(const BaseUpgrader& upgrader) { return upgrader.activateZone && upgrader.activateZone->IsShown(); }
/// The hotel level on the sign that stands in place of the zone.
std::string Sign(const BaseUpgrader& upgrader) {
  // Without a LockedZone below the upgrader the text is empty, so comparing with "" checks that no
  // sign is there.
  const auto* zone = upgrader.GetNode().GetBelow<LockedZone>();
  return zone ? zone->starsText->text : "";
}
void RaiseHotel() {
  // The level is raised in the data first, because the event carries the value that is read back
  // from there.
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, 1);
  The<GameEventSystem>().Emit(UpgradeHotelEvent{"Hotel_1", The<GameData>().GetHotelLevel(HotelId::Hotel_1, true)});
}
float Dollars() { return The<Wallet>().GetValue(Currency::Dollar); }
bool CanUseZones(const Inn& inn) {
  // Looks at the player's own zone interaction, which is blocked as a whole, and not at a single
  // zone.
  return !inn.hotel->playerCharacter->GetNode().GetBelow<InteractionWithZone>()->InteractionIsBlocked();
}

}  // namespace

TEST_CASE("saved levels are there again, with the designs that were chosen") {
  Inn inn(WithRoom({0, 2}));
  const RoomUpgrader& room = Find(inn);
  CHECK(room.Level() == 2);
  CHECK(room.IsPremium());
  // Names of all active looks are joined, so a second look left on would show up as "Look1Look23"
  // and fail the check.
  std::string seen;
  for (const char* look : {"Look1", "Look21", "Look22", "Look23", "Look31"}) {
    if (room.GetNode().Find(look)->IsActive()) seen += look;
  }
  CHECK(seen == "Look23");
  CHECK(The<HotelData>().startsCount == 4 + 7);  // objects that cost nothing give no stars
}

TEST_CASE("stars that reach further levels at the start raise the hotel and pay each of them") {
  Inn inn([]() {
    The<Wallet>().SetValue(Currency::Dollar, 0);
    The<HotelData>().startsCount = 67;
  });
  CHECK(The<GameData>().GetHotelLevel(HotelId::Hotel_1, false) == 2);
  // Both sums must arrive, 1400 in all: paying only for the last level reached would leave 800.
  // The stars themselves are not used up by this.
  CHECK(Dollars() == 600 + 800);
  CHECK(The<HotelData>().startsCount == 67);
}

// Follows one payment in two parts. The price is 30: the first 10 dollars leave 20 due, and of the
// 500 that come later only these 20 are taken, which leaves 480.
TEST_CASE("a part that was paid stays paid over a restart, and a bought room is offered its next level") {
  Inn inn([] {
    GiveOthersOfWing();
    WithRoom({}, 10)();
  });
  RoomUpgrader& room = Find(inn);
  CHECK(inn.run.Until("it is for sale", 600, [&] { return IsOffered(room); }));
  inn.Wait(1);
  inn.StandAt(room.activateZone->GetNode().Position());
  inn.Wait(2);
  CHECK(Dollars() == 0);
  // Reads the saved text into a separate object, as a restart would, while the running hotel stays
  // untouched.
  The<GameData>().Save();
  game::SavedGameData later;
  engine::FromJson(engine::App::Get().preferences.GetText("savedGame"), later);
  const auto& unpaid = later.FindHotel(HotelId::Hotel_1)->unlockedData;
  // The projection compares the id of each saved cost with the room's. The result is used without
  // a check, so the room must still be listed as not fully paid.
  const auto saved = std::ranges::find(unpaid, kRoom, [](const auto& cost) { return cost->id; });
  CHECK((*saved)->costs[0].prices[0].value == 20);

  inn.StandAt({0, 0, 5});
  inn.Wait(0.5);
  The<Wallet>().SetValue(Currency::Dollar, 500);
  inn.StandAt(room.activateZone->GetNode().Position());
  CHECK(inn.run.Until("it is bought", 200, [&] { return room.Level() == 1; }));
  CHECK(Dollars() == 480);
  CHECK(The<HotelData>().GetRoomUpgrades(kRoom)->roomLevel == 1);
  // Buying blocks the player's use of zones. Each subcase below ends the wait for the next zone in
  // another way, and the check at the end of the case runs after every one of them, so that no way
  // leaves him blocked.
  CHECK(!CanUseZones(inn));
  SUBCASE("the zone comes") {
    // A zone that is shown may not be ready to sell yet, so CanUpgrade is awaited too before the
    // price of the second level is read.
    CHECK(inn.run.Until("the next level is offered", 600, [&] { return IsOffered(room) && room.CanUpgrade(); }));
    CHECK(room.activateZone->Cost()->prices[0].value == 140);
  }
  SUBCASE("it is hidden again while it grows") {
    CHECK(inn.run.Until("it grows", 600, [&] { return IsOffered(room); }));
    room.activateZone->Hide();
  }
  SUBCASE("he walks away before it comes") {
    inn.StandAt({0, 0, 5});
    // Walking away must lift the block within two frames, long before the zone would come.
    inn.run.Step(2);
    CHECK(CanUseZones(inn));
  }
  SUBCASE("its room is gone before") { engine::Destroy(room.GetNode()); }
  CHECK(inn.run.Until("the player can use zones", 600, [&] { return CanUseZones(inn); }));
}

TEST_CASE("a new room comes piece by piece, and is whole in the end, whatever else is shown meanwhile") {
  Inn inn;
  RoomUpgrader& room = Find(inn);
  const engine::Node& look = *room.GetNode().Find("Look1");
  const auto stands = [&] {
    // Puts position and scale of each direct child into one flat list, so that a single comparison
    // finds any piece that was left shifted or shrunk.
    std::vector<engine::vec3> all;
    for (const auto& piece : look.Children()) all.insert(all.end(), {piece->LocalPosition(), piece->LocalScale()});
    return all;
  };
  const auto seen = [&] {
    return std::ranges::count_if(look.GetAllBelow<engine::ModelView>(), &engine::ModelView::IsActive);
  };
  // Taken before the upgrade starts to move the pieces, as the layout they must return to.
  const auto whole = stands();
  room.Upgrade(false, false);
  inn.run.Step(2);
  // Counted two frames in, when only the first pieces can be seen. At least three more must be
  // visible at the end, which fails if the room appears all at once.
  const auto first = seen();
  inn.Wait(0.2);
  // Doctest runs the case once for each subcase, so this empty one provides the run without any
  // disturbance.
  SUBCASE("nothing else") {}
  // Switches to another design and back while the pieces are still coming, which must not freeze
  // them halfway.
  SUBCASE("another design") {
    room.ShowOption(1, 1, false);
    room.ShowOption(1, 0, false);
  }
  SUBCASE("the room is hidden") {
    room.GetNode().SetActive(false);
    inn.Wait(0.2);
    room.GetNode().SetActive(true);
  }
  inn.Wait(1);
  CHECK(stands() == whole);
  CHECK(seen() > first + 2);
}

TEST_CASE("rewards are measured by the dearest thing for sale, or else by the last room") {
  Inn inn(WithRoom({0, 0}));
  inn.Wait(1);
  float dearest = 0;
  for (const auto& upgrader : inn.hotel->UpgradableObjects) {
    // Wings are left out of the comparison, so a dear one on offer must not raise the rewards.
    const bool isForSale = IsOffered(*upgrader) && upgrader->upgradeEventType != UpgradeEventType::Zone;
    if (isForSale) dearest = std::max(dearest, upgrader->activateZone->Cost()->MaxValue());
  }
  // Makes sure that something was for sale, as the next check would otherwise compare with 0.
  CHECK(dearest > 0);
  CHECK(CalculateMaxPrice(*inn.hotel) == dearest);
  // Takes everything off sale, which leaves only the fallback. The room stands at its second
  // level, and 140 is what that level costs.
  for (const auto& upgrader : inn.hotel->UpgradableObjects) upgrader->SetWasLastUpgradeUnlocked(false);
  CHECK(CalculateMaxPrice(*inn.hotel) == 140);
}

TEST_CASE("a level that the hotel isn't ready for shows a sign, then its zone") {
  Inn inn(WithRoom({0, 0}));
  const RoomUpgrader& room = Find(inn);
  inn.Wait(1);
  CHECK(!IsOffered(room));
  CHECK(Sign(room) == "2");

  // The sign appears when the player comes by, and explains itself in a popup when he stops there. That popup keeps no
  // other one waiting.
  const auto& popups = The<UIController>().PopupManager();
  const auto& sign = *room.GetNode().GetBelow<LockedZone>();
  const engine::vec3 place = sign.GetNode().Position();
  CHECK(sign.nextLevelSign->Scale().x == 0);
  inn.StandAt(place);
  // A quarter of a second is enough for the sign to grow to full size, but he leaves before the
  // popup is due, and none may come later.
  inn.Wait(0.25);
  CHECK(sign.nextLevelSign->Scale().x == doctest::Approx(1));
  inn.StandAt({0, 0, 5});
  inn.Wait(1);
  CHECK(popups.ActivePopups().empty());
  inn.StandAt(place);
  inn.Wait(1);
  REQUIRE(popups.ActivePopups().size() == 1);
  // Opened on top of the sign's popup. Both are active at once, so the second entry in the list is
  // the one closed next, and walking off closes the first.
  OpenPopup(PopupType::SettingsPopup);
  inn.Wait(0.5);
  CHECK(popups.ActivePopups().size() == 2);
  popups.ActivePopups()[1]->Close();
  inn.StandAt({0, 0, 5});
  inn.Wait(1);
  CHECK(popups.ActivePopups().empty());
  // Once the hotel has the level, the zone takes the place of the sign, and Sign finds no
  // LockedZone any more.
  RaiseHotel();
  CHECK(inn.run.Until("it is for sale", 1200, [&] { return IsOffered(room); }));
  inn.Wait(1);
  CHECK(Sign(room) == "");
}

TEST_CASE("in a corridor a tag takes money only from a player who has a third of his ring on it") {
  Inn inn([] {
    tests::GiveCleanerAndThirdRoom();
    WithRoom({0, 0})();
  });
  inn.Wait(4);
  const BaseUpgrader& room = Find(inn, "Zone_1.Room_01");
  REQUIRE(IsOffered(room));
  const engine::Bounds tag = room.activateZone->triggerZone->WorldBounds();
  // Sets the height to zero, so that the player is placed on the floor and not at the middle of
  // the trigger's box.
  const engine::vec3 middle = tag.Center() * engine::vec3(1, 0, 1);
  for (const engine::vec3 side : {engine::vec3(1, 0, 0), {0, 0, 1}, {0, 0, -1}}) {
    for (const auto& [fromEdge, money] : {std::pair(0.2f, 1000.0f), {0.25f, 1000}, {0.2f, 10}}) {
      CAPTURE(side.x);
      CAPTURE(side.z);
      CAPTURE(fromEdge);
      CAPTURE(money);
      // Of the three pairs only 0.2 with 1000 dollars is meant: 0.25 is too far from the tag, and
      // 10 dollars don't cover the price.
      const bool isMeant = fromEdge < 0.215f && money > 10;  // whoever can't pay all of it hardly means to
      inn.StandAt({0, 0, 5});
      inn.Wait(0.2);
      // Set anew in each pass, since a pass that pays leaves less than it began with.
      The<Wallet>().SetValue(Currency::Dollar, money);
      // Multiplying by the side keeps just one axis. For side (0, 0, -1) and a tag 1 deep, 0.5 +
      // 0.2 puts him 0.7 from the middle along -z, with no shift along x.
      inn.StandAt(middle + side * (tag.Size() / 2.0f + fromEdge));
      inn.Wait(1);
      CHECK(Dollars() == money);  // he may have stopped for something else
      CHECK(room.activateZone->GetNode().Find("Tag/Above")->IsActive() == isMeant);
      // Brings his stay to 2.2 seconds. The money has to be whole after the first second and
      // smaller now, so the delay lies between the two.
      inn.Wait(1.2);
      CHECK((Dollars() < money) == isMeant);
      // Only the poor player goes on from here. He gets 1000 dollars without moving, and the same
      // delay has to start from that moment.
      if (money > 10) continue;
      The<Wallet>().SetValue(Currency::Dollar, 1000);
      inn.Wait(1);
      CHECK(Dollars() == 1000);  // he has just got it, and sees the price first
      inn.Wait(1.2);
      CHECK(Dollars() < 1000);
    }
  }
}

TEST_CASE("in a corridor one tag comes after the other, and some wait for a level of the hotel, too") {
  Inn inn([] {
    tests::GiveCleanerAndThirdRoom();
    WithRoom({0, 0})();
  });
  inn.Wait(4);
  CHECK(IsOffered(Find(inn, "Zone_1.Room_01")));
  // The cleaner's training comes after the third level of the room, and from the third level of the hotel on.
  const auto& cleaner = Find<BaseUpgrader>(inn, "Zone_1.Cleaner");
  // Neither zone nor sign may show while the room's third level is missing. The sign comes only
  // when the hotel level is all that is left to wait for.
  CHECK(!IsOffered(cleaner));
  CHECK(Sign(cleaner).empty());
  Find(inn).Upgrade(true, true);
  inn.Wait(1);
  CHECK(Sign(cleaner) == "3");
  // A new hotel is at its first level, so it takes two raises to reach the 3 on the sign.
  RaiseHotel();
  RaiseHotel();
  CHECK(inn.run.Until("it is for sale", 1200, [&] { return IsOffered(cleaner); }));
}

TEST_CASE("a tag that appears under the player with a new hotel level takes nothing until he has moved") {
  Inn inn(WithRoom({0, 0}));
  const RoomUpgrader& room = Find(inn);
  const auto money = [] { return The<Wallet>().GetValue(Currency::Dollar); };
  The<Wallet>().SetValue(Currency::Dollar, 10);
  // The zone has its place before it is shown, so the player can be put there in advance.
  const engine::vec3 place = room.activateZone->GetNode().Position();
  inn.StandAt(place + engine::vec3(0.3f, 0, 0));
  RaiseHotel();
  REQUIRE(inn.run.Until("it is for sale", 1200, [&] { return IsOffered(room); }));
  // Twice as long as the two seconds that are enough further down, after he has left the tag and
  // come back.
  inn.Wait(4);
  // All of his 10 dollars would be gone if the tag had charged him, since the third level costs
  // 280.
  CHECK(money() == 10);
  inn.StandAt({0, 0, 5});
  inn.Wait(0.5);
  inn.StandAt(place);
  inn.Wait(2);
  CHECK(money() == 0);
}

TEST_CASE("only what needs the hotel's next level shows a sign") {
  Inn inn;
  const auto signs = [&] {
    std::string seen;
    for (const LockedZone* zone : inn.hotel->GetNode().GetAllBelow<LockedZone>()) {
      // A sign and its trigger must be on or off together. A "?" in the text marks a zone where
      // they differ and makes the comparison fail.
      if (zone->nextLevelSign->IsActive() != zone->triggerZone->IsEnabled()) seen += "?";
      // Equal numbers in a row are written once: signs 2, 2, 2 give "2", while a 3 among them
      // would give "23" or the like.
      if (zone->nextLevelSign->IsActive() && !seen.ends_with(zone->starsText->text)) seen += zone->starsText->text;
    }
    return seen;
  };
  inn.Wait(3);
  CHECK(signs() == "2");
  RaiseHotel();
  inn.Wait(3);
  CHECK(signs() == "3");
}

TEST_CASE("the price is shown above a player who stands on its tag") {
  Inn inn([] { The<Wallet>().SetValue(Currency::Dollar, 10); });
  const BaseUpgrader& room = Find(inn, "Zone_1.Room_02");
  CHECK(inn.run.Until("it is for sale", 600, [&] { return IsOffered(room); }));
  inn.Wait(1);
  const engine::Node& price = *room.activateZone->GetNode().Find("Tag/Above");
  CHECK(!price.IsActive());
  inn.StandAt(room.activateZone->GetNode().Position());
  inn.Wait(2);
  CHECK(price.IsActive());
  // He had 10 of the 30 dollars, so the tag shows the 20 still due and not the full price.
  CHECK(price.Find("Row/Price")->Need<engine::Text>().text == "20");
  CHECK(price.Scale().x == doctest::Approx(engine::Canvas::kUnit));  // however small the tag is
  CHECK(price.Position().y > 3);                                     // over the signs at doors
  // Half the tag's size, so that the offsets count from its edge: with half.x at 1 he stands 1.1,
  // 1.3 and 0 from the middle.
  const engine::vec3 half = room.activateZone->triggerZone->WorldBounds().Size() / 2.0f;
  for (const float aside : {half.x + 0.1f, half.x + 0.3f, 0.0f}) {  // his money has ended, but he is still there
    inn.StandAt(room.activateZone->GetNode().Position() + engine::vec3(aside, 0, 0));
    inn.Wait(0.2);
    CHECK(price.IsActive());
  }
  inn.StandAt({0, 0, 5});
  inn.Wait(0.2);
  CHECK(!price.IsActive());
}

TEST_CASE("a tag takes money wherever the player stands on it, and shows its price at once") {
  Inn inn;
  const BaseUpgrader& room = Find(inn, "Zone_1.Room_02");
  REQUIRE(inn.run.Until("it is for sale", 600, [&] { return IsOffered(room); }));
  inn.Wait(1);
  const engine::vec3 tag = room.activateZone->GetNode().Position();
  const engine::Node& price = *room.activateZone->GetNode().Find("Tag/Above");
  // Its corners, the floor hidden by the wall in front of it, and the spot just inside the door.
  for (const engine::vec3 way : {engine::vec3(0.85f, 0, 0.95f), {-0.85f, 0, -0.95f}, {0, 0, -1.6f}, {1.3f, 0, -1}}) {
    CAPTURE(way.x);
    CAPTURE(way.z);
    // Two dollars are too few to buy the room: four spots take at most 8 of the 30, so the tag is
    // still there for each following one.
    The<Wallet>().SetValue(Currency::Dollar, 2);
    inn.StandAt(tag + way);
    // The price must be up after two frames, well before the money starts to go.
    inn.run.Step(2);
    CHECK(price.IsActive());
    inn.Wait(0.8);
    CHECK(Dollars() < 2);
    inn.StandAt({0, 0, 5});
    inn.Wait(0.2);
  }
  The<Wallet>().SetValue(Currency::Dollar, 2);
  // Here he stays for 2 seconds, longer than at the spots above, and must keep both dollars.
  inn.StandAt(tag + engine::vec3(2.5f, 0, -1));  // outside the door
  inn.Wait(2);
  CHECK(Dollars() == 2);
}

TEST_CASE(
    "where bills keep flying in, a tag takes money from a player who stays, not from one who only collects them") {
  Inn inn([] { The<Wallet>().SetValue(Currency::Dollar, 1000); });
  const BaseUpgrader& room = Find(inn);
  REQUIRE(inn.run.Until("it is for sale", 600, [&] { return IsOffered(room); }));
  inn.Wait(1);
  const engine::vec3 tag = room.activateZone->GetNode().Position();
  inn.StandAt(tag);
  const auto wait = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      // Drops money on the tag at frames 0, 20, 40 and so on, six times in 120 frames, so that he
      // keeps collecting while he stands there.
      if (frame % 20 == 0) inn.hotel->bills->DropFixedMoney({.price = {Currency::Dollar, 1}, .from = tag}, 3);
      inn.run.Step();
    }
    // The cost is asked for at each call, because the amount due shrinks as he pays.
    return room.NextUpgradeCost()->prices[0].value;
  };
  const float price = wait(120);
  // After 120 frames nothing has been paid. Another 60 show that bills which keep coming delay the
  // payment but don't prevent it.
  CHECK(price == 30);
  CHECK(wait(60) < price);
}

TEST_CASE("a room that was given all its levels is for sale no more, and shows what belongs to the last one") {
  Inn inn(WithRoom({}));
  RoomUpgrader& room = Find(inn);
  REQUIRE(inn.run.Until("it is for sale", 600, [&] { return IsOffered(room); }));
  room.ForceFullUpgrade();
  inn.Wait(1);
  CHECK(room.IsFullyUpgraded());
  CHECK(!IsOffered(room));
  for (const auto& row : room.itemsToUnlockByLevel) {
    // Rows of lower levels have to be switched off as well, so the items of earlier levels don't
    // stand among those of the third.
    for (const auto& item : row.upgradeItems[0].objectsToEnable) CHECK(item->IsActive() == (row.level == 3));
  }
}

TEST_CASE("a wing that was paid too early comes with its hotel level, and gives its stars once") {
  Inn inn([]() {
    The<Wallet>().SetValue(Currency::Dollar, 2000);
    engine::App::Get().preferences.SetInt("WasLastUpgradeUnlockedZone_2_Hotel_1", 1);  // by an older balance
  });
  const RoomUpgrader& wing = Find(inn, "Zone_2");
  REQUIRE(IsOffered(wing));
  const int stars = The<HotelData>().startsCount;
  // Worked out before he steps on the tag, as paying lowers the amount in the cost itself.
  const float left = Dollars() - wing.NextUpgradeCost()->prices[0].value;
  inn.StandAt(wing.activateZone->GetNode().Position());
  inn.Wait(4);
  CHECK(Dollars() == left);
  // Paid in full, the wing still doesn't open: it has given its 8 stars but keeps level 0 behind a
  // sign. The raise then opens it without a second payment or more stars.
  CHECK(wing.Level() == 0);
  CHECK(Sign(wing) == "2");
  CHECK(The<HotelData>().startsCount == stars + 8);
  RaiseHotel();
  CHECK(inn.run.Until("it opens", 1200, [&] { return wing.Level() == 1; }));
  inn.Wait(2);
  CHECK(The<HotelData>().startsCount == stars + 8);
  CHECK(Dollars() == left);
}

TEST_CASE("the player chooses the design of a further level, the room stays empty until then") {
  Inn inn([] {
    GiveOthersOfWing();
    WithRoom({0}, 200)();
  });
  RoomUpgrader& room = Find(inn);
  const game::Apartment& apartment = ApartmentOf(room);
  CHECK(inn.run.Until("it is for sale", 600, [&] { return IsOffered(room); }));
  inn.Wait(1);
  inn.StandAt(room.activateZone->GetNode().Position());
  CHECK(inn.run.Until("the room is prepared", 900, [&] { return apartment.IsBlocked(); }));
  // The price is paid, yet the level is granted only when the popup is answered or closed.
  CHECK(room.Level() == 1);
  const auto& popups = The<UIController>().PopupManager();
  REQUIRE(popups.ActivePopups().size() == 1);
  inn.Wait(1);
  const engine::Camera& camera = *inn.hotel->roomUpgradeCamera;
  REQUIRE(camera.GetNode().IsActive());
  const engine::vec3 seen = camera.WorldToViewport(room.GetNode().Position());
  // Viewport coordinates run from 0 to 1, so the room has to be centred across and a little over
  // the middle in height.
  CHECK(std::abs(seen.x - 0.5f) < 0.02f);
  CHECK(std::abs(seen.y - 0.65f) < 0.1f);  // above the popup
  // No layer in common means that this camera doesn't draw the player.
  CHECK((inn.hotel->playerCharacter->GetNode().layers & camera.layers) == 0);
  // Stays 0 when the popup is closed without a choice: the level that was paid then comes with the
  // first design.
  int design = 0;
  SUBCASE("chosen") {
    design = 2;
    popups.ActivePopups()[0]
        ->GetNode()
        .Find("Board/Cells")
        ->Children()[2]
        ->Find("Free")
        ->Need<engine::Button>()
        .onClick.Raise();
  }
  SUBCASE("closed by somebody else") { popups.ActivePopups()[0]->Close(); }
  inn.Wait(1);
  CHECK(room.Level() == 2);
  CHECK(The<HotelData>().GetRoomUpgrades(kRoom)->usedItemsSequence == std::vector{0, design});
  CHECK(!apartment.IsBlocked());
  CHECK(inn.hotel->worldCamera->GetNode().IsActive());
}

TEST_CASE("a price that an older release took for a design that was never chosen is given back, once") {
  Inn inn([]() {
    WithRoom({0}, 5)();
    engine::App::Get().preferences.SetInt(std::string("PendingUpgrade_") + kRoom, 1);  // as older releases wrote it
  });
  // 5 dollars of his own and the 140 of the second level, while the room remains at its first.
  CHECK(Dollars() == 145);
  CHECK(Find(inn).Level() == 1);
  CHECK(engine::App::Get().preferences.GetInt(std::string("PendingUpgrade_") + kRoom + "_Hotel_1") == 0);
}

TEST_CASE("the first room of a new wing is for sale, however the camera shows it") {
  for (const std::string remote : {R"({"showNearestUpgrade": 0})", R"({"showNearestUpgrade": 1})"}) {
    CAPTURE(remote);
    Inn inn;
    inn.kit.publisher.SetRemoteDocument(remote);
    // The wing needs the second hotel level, so this comes before it is opened by hand below.
    RaiseHotel();
    inn.Wait(5);
    inn.StandAt({0, 0, 5});
    FindUpgrader(*inn.hotel, "Zone_2")->Upgrade(false, false);
    CHECK(inn.run.Until("its first room is for sale", 900, [&] { return IsOffered(Find(inn, "Zone_2.Room_01")); }));
  }
}

TEST_CASE("the camera shows wings first, then the elevator, then the rest, and of many hints only the nearest") {
  Inn inn;
  inn.Wait(5);
  UpgradeUnlockVisualHandler& shows = *inn.hotel->visualUnlockHandler;
  // Flights that belong to the start have to end first, or they would mix with the order checked
  // below.
  REQUIRE(inn.run.Until("it rests", 1200, [&] { return !shows.HasTasks(); }));
  std::string seen;
  const auto place = [&](float z) { return engine::Ref(inn.run.Place<engine::Collider>("spot", {0, 0, z}).GetNode()); };
  SUBCASE("upgrades") {
    const auto ask = [&](UpgradeEventType type, bool isSeen) {
      The<GameEventSystem>().Emit(ShowUpgradeUnlockEvent{
          [target = place(50)] { return target; }, [&seen, type] { seen += std::string(engine::ToName(type)) + " "; },
          0.5f, type, [isSeen] { return isSeen; }, nullptr});
    };
    ask(UpgradeEventType::Room, false);
    ask(UpgradeEventType::Zone, false);
    ask(UpgradeEventType::Elevator, false);
    ask(UpgradeEventType::Toilet, true);
    // Checked right after the events were sent: what is already in sight is reported at once and
    // doesn't wait for the others, though it was asked for last.
    CHECK(seen == "Toilet ");
    CHECK(inn.run.Until("all are shown", 600, [&] { return !shows.HasTasks(); }));
    CHECK(seen == "Toilet Zone Elevator Room ");
  }
  SUBCASE("what comes into sight on the way needs no flight of its own") {
    bool isThere = false;
    double since = 0;
    for (const char* name : {"first ", "second "}) {
      The<GameEventSystem>().Emit(ShowUpgradeUnlockEvent{[target = place(50)] { return target; },
                                                         [&, name] {
                                                           seen += name;
                                                           // Only the first report sets the time. It also makes
                                                           // isThere true, which is how the second request
                                                           // learns that its target is in sight.
                                                           if (!isThere) since = engine::App::Get().time.now;
                                                           isThere = true;
                                                         },
                                                         0.5f, UpgradeEventType::Room, [&] { return isThere; },
                                                         nullptr});
    }
    CHECK(inn.run.Until("the first is shown", 300, [&] { return isThere; }));
    inn.Wait(0.5);
    CHECK(seen == "first second ");
    CHECK(inn.run.Until("it rests", 300, [&] { return !shows.HasTasks(); }));
    CHECK(engine::App::Get().time.now - since > 0.65);  // its tag has grown, and the price could be read
  }
  SUBCASE("what is for sale, once") {
    BaseUpgrader& room = *FindUpgrader(*inn.hotel, "Zone_1.Room_03");
    REQUIRE(IsOffered(room));
    // The second request for the same upgrade must start no flight.
    for (const bool isNew : {true, false}) {
      room.SetShouldPreviewUpgrade(true);
      CHECK(shows.HasTasks() == isNew);
      CHECK(inn.run.Until("it rests", 600, [&] { return !shows.HasTasks(); }));
    }
  }
  SUBCASE("hints") {
    // From z = 5 the spots 30, 9, 60, 7 and 14 are 25, 4, 55, 2 and 9 away, so the three nearest
    // are 7, 9 and 14, shown in that order.
    std::string expected = "7 9 14 ";
    SUBCASE("the nearest") {}
    SUBCASE("none of them is left out") {
      kit::Kit::Get().publisher.SetRemoteDocument(R"({"hotelInitialPreviewPointsCount": -2})");
      // With this setting all five are shown, in the order in which they were asked for.
      expected = "30 9 60 7 14 ";
    }
    inn.StandAt({0, 0, 5});
    for (const int z : {30, 9, 60, 7, 14}) {
      The<GameEventSystem>().Emit(SimpleShowEvent{.target = place(static_cast<float>(z)),
                                                  .onShown = [&seen, z] { seen += std::to_string(z) + " "; },
                                                  .canBeQueued = true});
    }
    CHECK(inn.run.Until("all are shown", 600, [&] { return !shows.HasTasks(); }));
    CHECK(seen == expected);
  }
  // Holds after each subcase: the camera of the flights is switched off when there is nothing left
  // to show.
  CHECK(!shows.upgradeCamera->GetNode().IsActive());
}
