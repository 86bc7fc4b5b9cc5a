/*
 * Plays the choice of a room's design in a running hotel, from the price tag or a direct Upgrade
 * call up to the new level. Guesthouse fills the wallet and finds the room; a test then gets the
 * level paid, waits for the popup with the cards, presses a button on one and reads back level,
 * money, stars or preferences. The popup opens some time after the payment, so Card needs a Choice
 * that was waited for, while Choose waits by itself. Until a design is taken the room stays at
 * level 1, and several tests interrupt the flow at that point.
 */
#include <doctest/doctest.h>

#include <ranges>

#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "engine/prefs/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"
#include "hotel/guests/Reception.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Furniture.h"
#include "hotel/rooms/RedFadeHandler.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/engine/ui/Touch.h"
#include "tests/hotel/Inn.h"
#include "ui/Input2DListener.h"
#include "ui/MessagePopup.h"
#include "ui/Popup.h"

using namespace game;
using game::Currency;
using tests::Inn;

namespace {

constexpr const char* kRoom = "Zone_1.Room_01";
// Key of the mark for a paid level whose design is still to be chosen, here
// PendingUpgrade_Zone_1.Room_01_Hotel_1. It holds 1 while the choice is owed and 0 once it was
// made.
const std::string kPending = std::string("PendingUpgrade_") + kRoom + "_Hotel_1";

/// The first room, and a player with enough money for its second level.
struct Guesthouse : Inn {
  // Inn is built before room, so what the callback stores is in place when the upgrader is looked
  // up. The test's own change runs last and can override the money and data set before it; an
  // empty function is skipped.
  explicit Guesthouse(const std::function<void()>& change = {})
      : Inn([&] {
          The<Wallet>().SetValue(Currency::Dollar, 200);
          The<Wallet>().SetValue(Currency::Gem, 20);
          CurrencyData::SetWasHardButtonUnlocked(true);
          tests::GiveCleanerAndThirdRoom();
          if (change) change();
        }),
        room(dynamic_cast<RoomUpgrader&>(*FindUpgrader(*hotel, kRoom))) {}

  void StandOnTag() {
    REQUIRE(run.Until("it is for sale", 600, [&] { return room.activateZone->IsShown(); }));
    Wait(1);
    StandAt(room.activateZone->GetNode().Position());
  }
  PopupManager& Popups() const { return The<UIController>().PopupManager(); }
  // Searches the open popups afresh at each call, so a choice that was closed and came back is
  // found again. Null means that no choice is open, and the tests check for that too.
  PopupBase* Choice() const {
    for (const auto& popup : Popups().ActivePopups()) {
      if (popup->PopupType() == PopupType::SeveralOptionsPopup) return popup.Get();
    }
    return nullptr;
  }
  // Dereferences Choice() unchecked: call it only while the choice is open. The number counts from
  // 0 in the order of the cells.
  engine::Node& Card(int number) const { return *Choice()->GetNode().Find("Board/Cells")->Children()[number]; }
  void Choose(int number) {
    REQUIRE(run.Until("the choice is there", 900, [&] { return Choice() != nullptr; }));
    Wait(1);
    // Which button a card shows depends on the design and the player, so the first active one of
    // the three is pressed and the others are left alone.
    for (const char* name : {"Free", "Advert", "Gems"}) {
      engine::Node* button = Card(number).Find(name);
      if (button->IsActive()) return button->Need<engine::Button>().onClick.Raise();
    }
  }
  float Money() const { return The<Wallet>().GetValue(Currency::Dollar); }

  RoomUpgrader& room;
};

}  // namespace

TEST_CASE("a design brings the stars that its card has promised, and the next guest pays as much") {
  // A room takes its second level once, so each design gets a house of its own.
  for (int design = 0; design < 3; ++design) {
    CAPTURE(design);
    Guesthouse house;
    house.StandOnTag();
    REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
    // The texts are copied now, because the cards belong to the popup and can't be read after the
    // choice.
    const std::string promise = house.Card(design).Find("Money/Amount")->Need<engine::Text>().text;  // "x1.8"
    const int promised = std::stoi(house.Card(design).Find("Stars/Amount")->Need<engine::Text>().text);
    const int stars = The<HotelData>().startsCount;
    house.Choose(design);
    CHECK(house.run.Until("the room has its design", 900, [&] { return house.room.Level() == 2; }));
    const StackOfMoney& till = *house.hotel->reseption->stack;
    // The till has to be empty, or the amount checked below would not be the payment of one guest.
    REQUIRE(till.CurrentValue() == 0);
    house.StandAt({-6.8f, 0, 9.5f});
    CHECK(house.run.Until("a guest has paid", 1200, [&] { return till.CurrentValue() > 0; }));
    // A guest pays 10 times the multiplier: for "x1.8" substr(1) leaves "1.8", and the till must
    // hold 18.
    CHECK(till.CurrentValue() == doctest::Approx(10 * std::stof(promise.substr(1))));
    CHECK(The<HotelData>().startsCount == stars + promised);
  }
}

TEST_CASE("nobody walks away from a choice, and no tag takes money meanwhile") {
  Guesthouse house;
  house.StandOnTag();
  REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
  house.Wait(0.5);
  CHECK(The<UIController>().InputManager().AreTouchesBlocked());
  const float before = house.Money();
  // Puts the player on another room's tag while the choice is open. Nothing may be paid there, so
  // the balance is compared exactly.
  house.StandAt(FindUpgrader(*house.hotel, "Zone_1.Room_02")->activateZone->GetNode().Position());
  house.Wait(3);
  CHECK(house.Money() == before);
  CHECK(house.room.Level() == 1);
  house.Choose(0);
  house.Wait(3);
  CHECK(house.room.Level() == 2);
  CHECK(!The<UIController>().InputManager().AreTouchesBlocked());
  // The player still stands on the second tag, which takes his money now that the choice is over.
  // This proves that the tag was payable and that the choice held it back before.
  CHECK(house.Money() < before);
}

TEST_CASE("the cards of a choice stay in sight, though the window changes its shape while they come") {
  Guesthouse house;
  house.StandOnTag();
  REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
  house.Wait(0.5);
  // Half a second after the choice has opened its cards are still on their way. The position is
  // measured one second later, so a target worked out for the former shape would show up here.
  house.run.app.renderer.Resize(1200, 600);
  house.Wait(1);
  const auto& board = house.Choice()->GetNode().Find("Board")->Need<engine::Rectangle>();
  CHECK(board.LowerLeftInset().y == doctest::Approx(74));
}

TEST_CASE("designs are seen in their own colours, also where somebody sleeps or supplies are short") {
  Guesthouse house;
  auto& apartment = dynamic_cast<Apartment&>(*house.room.LinkedObject());
  // Two things can darken the room: the last LightOff node, or a red tint with an alpha above 0.
  // The handler for the red one may be absent, hence the null check.
  const auto isVeiled = [&] {
    const auto* red = apartment.GetNode().GetBelow<RedFadeHandler>();
    return apartment.LightOff.back()->IsActiveSelf() ||
           (red && red->GetNode().GetBelow<engine::ModelView>()->tint.a > 0);
  };
  SUBCASE("night") { apartment.SetBusy(); }
  SUBCASE("no electricity") { apartment.SetFadeActive(true, true); }
  house.StandOnTag();
  // Without a veil at the start, the check during the choice would pass for a room that was never
  // dark.
  CHECK(isVeiled());
  REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
  house.Wait(1);
  CHECK(!isVeiled());
  house.Choose(0);
  house.Wait(1);
  CHECK(isVeiled());
}

TEST_CASE("a guest who sleeps while a design is chosen never hovers in the air or loses his blanket") {
  Guesthouse house;
  dynamic_cast<Apartment&>(*house.room.LinkedObject()).SetBusy();
  // Exactly one bed may exist: two would mean that the old and the new design overlap, none that
  // the guest lies on nothing. Its model, its blanket and its height of 0 are checked together.
  const auto isInBed = [&] {
    const auto beds = house.room.GetNode().GetAllBelow<Bed>();
    return beds.size() == 1 && beds[0]->GetNode().Need<engine::ModelView>().IsEnabled() &&
           beds[0]->blanket->IsActive() && beds[0]->GetNode().Position().y == doctest::Approx(0);
  };
  house.StandOnTag();
  int without = 0;
  // Looks after every single frame, since a bed that is gone for one frame while designs are
  // swapped would slip through a longer wait. Each bad frame adds 1 to without.
  const auto count = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      house.run.Step(1);
      without += !isInBed();
    }
  };
  count(300);
  REQUIRE(house.Choice());
  // A click on the picture previews design 1 without taking it; design 2 is taken afterwards, so
  // the bed goes through both kinds of swap.
  house.Card(1).Find("Picture")->Need<engine::Button>().onClick.Raise();
  count(60);
  house.Choose(2);
  count(60);
  CHECK(without == 0);
}

TEST_CASE("a choice of designs waits for a popup that is open already, and doesn't close it") {
  Guesthouse house;
  const auto answer = Ask(Problem{Problem::MessageType::Internet});
  house.Wait(1);
  house.room.Upgrade(false, false);  // as when gems pay for it
  house.Wait(2);
  // An answer that is not set shows that the first popup is still waiting for the player.
  CHECK(!answer.IsSet());
  CHECK(!house.Choice());
  CHECK(house.hotel->worldCamera->GetNode().IsActive());
  // The choice isn't open yet, so the first active popup is the one asked above. Closing it makes
  // way for the choice, which Choose waits for.
  house.Popups().ActivePopups()[0]->Close();
  house.Choose(1);
  CHECK(house.run.Until("the room has its design", 900, [&] { return house.room.Level() == 2; }));
}

TEST_CASE("a design that is chosen after the room was fully upgraded adds no further level") {
  Guesthouse house;
  house.StandOnTag();
  REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
  house.room.ForceFullUpgrade();
  // Read after the forced upgrade and before the late choice, so that one level too many would be
  // noticed.
  const int top = house.room.Level();
  house.Choose(0);
  house.Wait(2);
  CHECK(house.room.Level() == top);
}

TEST_CASE("a player who leaves the hotel before the choice has come finds it at the next visit") {
  Guesthouse house;
  Ask(Problem{Problem::MessageType::Internet});
  house.Wait(1);
  house.room.Upgrade(false, false);
  The<GameStateService>().SetState(GameStateType::Loading);
  // Drops the popup that held the choice back, after the state has changed. The choice must not
  // use the gap to open outside the hotel.
  house.Popups().DropAll();
  house.Wait(2);
  CHECK(!house.Choice());
  CHECK(house.hotel->worldCamera->GetNode().IsActive());
  // The mark outlives the visit. What a new start makes of it is tested below with a preference
  // set by hand.
  CHECK(engine::App::Get().preferences.GetInt(kPending) == 1);
}

TEST_CASE("while a design is chosen the hidden HUD can't be touched, and however the choice ends it can be again") {
  Guesthouse house;
  engine::Node& screens = *The<UIController>().GetNode().Find("Screens/Root");
  const auto& hud = tests::AddWidget<engine::TouchTarget>(screens, "Hud", {200, 200}, {0, 900});
  // Asks the interface what a touch at the widget's place would hit, so anything that covers or
  // blocks the widget counts as not touchable.
  const auto canTouch = [&] { return house.run.app.interface.TargetAt(tests::PixelAt({0, 900})).target == &hud; };
  CHECK(canTouch());
  house.StandOnTag();
  REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
  house.Wait(1);
  CHECK(!canTouch());
  SUBCASE("chosen") { house.Choose(0); }
  SUBCASE("on the map") {
    The<GameStateService>().SetState(GameStateType::Map);
    house.Popups().CloseAll();
  }
  // The hotel goes away with the choice still unanswered. Only the interface is used after this,
  // because house.room refers to something inside the destroyed hotel.
  SUBCASE("in another hotel") {
    house.Popups().DropAll();
    engine::Destroy(house.hotel->GetNode());
  }
  // The second room's choice waits behind the first. The HUD must stay out of reach between the
  // two and come back after the last.
  SUBCASE("after another room") {
    dynamic_cast<RoomUpgrader&>(*FindUpgrader(*house.hotel, "Zone_1.Room_03")).Upgrade(false, false);
    house.Choose(0);
    house.Wait(1);
    CHECK(!canTouch());
    house.Choose(0);
  }
  // InsteadOf pushes the open choice aside rather than queueing behind it. The HUD stays blocked
  // meanwhile, and the choice returns when the urgent popup closes.
  SUBCASE("after something more urgent") {
    const auto answer = Ask(Problem{Problem::MessageType::Internet}, Opening::InsteadOf);
    house.Wait(1);
    CHECK(!house.Choice());
    CHECK(!canTouch());
    house.Popups().ActivePopups()[0]->Close();
    house.Choose(0);
  }
  house.Wait(1);
  CHECK(canTouch());
}

TEST_CASE("a choice that the map has closed comes back with the hotel") {
  Guesthouse house;
  house.StandOnTag();
  REQUIRE(house.run.Until("the choice is there", 900, [&] { return house.Choice() != nullptr; }));
  house.Wait(1);
  The<GameStateService>().SetState(GameStateType::Map);
  house.Popups().CloseAll();
  house.Wait(2);
  // Closing the popup from outside counts as no choice: the level stays owed and no design is
  // picked for the player.
  CHECK(house.room.Level() == 1);
  CHECK(house.hotel->worldCamera->GetNode().IsActive());
  The<GameStateService>().SetState(GameStateType::Ingame);
  house.Choose(1);
  CHECK(house.run.Until("the room has its design", 900, [&] { return house.room.Level() == 2; }));
}

TEST_CASE("a level that was paid when the game ended is chosen at the next start, and costs nothing more") {
  bool isFirstLevelSaved = true;  // not for a room that came with the hotel
  SUBCASE("a bought room") {}
  SUBCASE("a room that came with the hotel") { isFirstLevelSaved = false; }
  // Sets up what a game that ended between payment and choice leaves behind: the mark is set and
  // the costs are paid off, but the second level is missing.
  Guesthouse house([=] {
    engine::App::Get().preferences.SetInt(kPending, 1);
    if (isFirstLevelSaved) The<HotelData>().UnlockItem(kRoom);
    if (isFirstLevelSaved) The<HotelData>().UpgradeRoom(kRoom, 1, 0);
    for (game::Cost& cost : GetRoomUnlockData(kRoom)->costs | std::views::take(2)) cost.SetAllPrice(0);
  });
  CHECK(house.room.Level() == 1);
  house.Choose(2);
  CHECK(house.run.Until("the room has its design", 900, [&] { return house.room.Level() == 2; }));
  CHECK(The<HotelData>().GetRoomUpgrades(kRoom)->usedItemsSequence.back() == 2);
  // The full 200 from the start are still there, so the level was not charged a second time.
  CHECK(house.Money() == 200);
  CHECK(engine::App::Get().preferences.GetInt(kPending) == 0);
}

TEST_CASE("where no designs are offered a paid level comes at once") {
  // The options are cleared before the hotel starts, so the paid level finds no designs and has to
  // come without a popup.
  Guesthouse house([] { The<RoomUpgradeData>().roomUpgradeOptions.clear(); });
  house.StandOnTag();
  CHECK(house.run.Until("the level comes", 300, [&] { return house.room.Level() == 2; }));
  CHECK(house.Popups().ActivePopups().empty());
}
