/*
 * Checks what happens when a player can't pay all that a tag asks for: popups that offer other
 * ways to pay, and when these open and close. PoorGuest starts with 10 dollars and 50 gems and
 * waits until the cleaner is for sale. The cases step on and off its tag, look for a popup with
 * Open and click in it with Press.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/progress/HotelData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"
#include "ui/Popup.h"

using namespace game;

namespace {

/// A player with 10 dollars before the tag of something dearer.
struct PoorGuest : tests::Inn {
  BaseUpgrader& cleaner;

  PoorGuest()
      : Inn([] {
          The<Wallet>().SetValue(Currency::Dollar, 10);
          The<Wallet>().SetValue(Currency::Gem, 50);
          The<HotelData>().upgradeLevel = 1;
        }),
        cleaner(*FindUpgrader(*hotel, "Zone_1.Cleaner")) {
    // The zone must be shown before StepOn makes sense, so each case begins with the tag in place.
    REQUIRE(run.Until("it is for sale", 600, [&] { return cleaner.activateZone->IsShown(); }));
    Wait(1);
  }
  void StepOn() { StandAt(cleaner.activateZone->GetNode().Position()); }
  void StepOff() { StandAt(cleaner.activateZone->GetNode().Position() + engine::vec3(0, 0, -4)); }
  PopupBase* Open(PopupType type) const {
    for (const auto& popup : The<UIController>().PopupManager().ActivePopups()) {
      // A popup that is on its way out counts as closed, though the manager still lists it.
      if (popup && popup->PopupType() == type && !popup->IsHiding()) return popup.Get();
    }
    return nullptr;
  }
  void Press(PopupType type, std::string_view button) {
    // Raises the click directly. Open gives null for a popup that isn't there, so callers make
    // sure of it with REQUIRE first.
    Open(type)->GetNode().Find(button)->Need<engine::Button>().onClick.Raise();
  }
};

}  // namespace

TEST_CASE("a player who runs out of money on a tag is offered the rest for gems, for as long as he stands there") {
  PoorGuest guest;
  constexpr auto kOffer = PopupType::UnlockZoneOfferPopup;
  guest.StepOn();
  guest.Wait(2);
  REQUIRE(guest.Open(kOffer));
  SUBCASE("he buys it") {
    guest.Press(kOffer, "Bubble/Card/Buy");
    guest.Wait(4);
    CHECK(guest.cleaner.Level() == 1);
    CHECK(The<Wallet>().GetValue(Currency::Gem) < 50);
  }
  SUBCASE("he walks off") {
    guest.StepOff();
    guest.Wait(1);
    CHECK(guest.cleaner.Level() == 0);
  }
  // Applies to both subcases: the offer goes when it has been bought and when he walks off.
  CHECK(!guest.Open(kOffer));
}

TEST_CASE("nothing is offered for gems when only gems are missing") {
  PoorGuest guest;
  const auto cost = std::make_shared<Cost>(Cost{{{Currency::Dollar, 5}, {Currency::Gem, 500}}, {}});
  guest.cleaner.activateZone->Initialize(cost, nullptr, {}, {});
  guest.StepOn();
  guest.Wait(3);
  // All that he can pay is taken first: 5 of his 10 dollars, and his 50 gems, which leave 450 of
  // 500.
  CHECK(cost->prices == std::vector<Price>{{Currency::Dollar, 0}, {Currency::Gem, 450}});
  CHECK(!guest.Open(PopupType::UnlockZoneOfferPopup));
}

TEST_CASE("a player held up on a tag pays nothing until he has had time to walk on") {
  PoorGuest guest;
  const auto money = [] { return The<Wallet>().GetValue(Currency::Dollar); };
  guest.StepOn();
  for (int i = 0; i < 120; ++i) {
    // Repeated in every frame, so that touch stays off for all 120 of them, whatever else sets it.
    The<UIController>().SetGameTouchState(false);  // the camera shows him something else
    guest.run.Step();
  }
  The<UIController>().SetGameTouchState(true);
  guest.Wait(0.3);
  // The time spent without control doesn't count as standing there: 0.3 seconds after he regains
  // it he still has everything, and after a full second he is paying.
  CHECK(money() == 10);
  guest.Wait(0.7);
  CHECK(money() < 10);
}

TEST_CASE("a tag that needs goods says which, and however fast the player steps on and off, no popup stays open") {
  PoorGuest guest;
  constexpr auto kPanel = PopupType::ZoneUnlockResourcesInfoPopup;
  const auto cost = guest.cleaner.NextUpgradeCost();
  // Changes the zone's cost in place before he steps on. Dollars and goods are then both due,
  // which makes two cells in the panel.
  cost->transferItems = {{TransferableItemType::ToiletPaper, 3}};
  guest.StepOn();
  guest.Wait(2);
  REQUIRE(guest.Open(kPanel));
  CHECK(guest.Open(kPanel)->GetNode().Find("Bubble/Card/Cells")->Children().size() == 2);
  SUBCASE("gems pay for all of it") {
    guest.Press(kPanel, "Bubble/Card/Ways/Gems");
    guest.Wait(4);
    CHECK(guest.cleaner.Level() == 1);
  }
  SUBCASE("an advert pays a part of it") {
    const float before = cost->prices[0].value;
    guest.Press(kPanel, "Bubble/Card/Ways/Advert/Button");
    CHECK(guest.run.Until("it is paid", 3600, [&] { return cost->prices[0].value < before; }));
    CHECK(guest.cleaner.Level() == 0);
    guest.StepOff();
    guest.Wait(1);
  }
  SUBCASE("he can't stand still") {
    // Each round lasts 24 frames, from 1 off and 23 on the tag to 23 off and 1 on, so he leaves
    // and returns at many stages of the panel's opening and closing.
    for (int frames = 1; frames < 24; ++frames) {
      guest.StepOff();
      guest.run.Step(frames);
      guest.StepOn();
      guest.run.Step(24 - frames);
    }
    guest.StepOff();
    guest.Wait(1);
  }
  CHECK(!guest.Open(kPanel));
}

TEST_CASE("the game can end while a tag shows what it needs, even if its price still changes then") {
  PoorGuest guest;
  constexpr auto kPanel = PopupType::ZoneUnlockResourcesInfoPopup;
  guest.cleaner.NextUpgradeCost()->transferItems = {{TransferableItemType::ToiletPaper, 3}};
  guest.StepOn();
  guest.Wait(2);
  REQUIRE(guest.Open(kPanel));
  // Takes the panel away without closing it, as the end of the game does. The price update that
  // follows must cope with a popup that is gone and log no error.
  engine::Destroy(guest.Open(kPanel)->GetNode());
  guest.cleaner.activateZone->onValuesUpdatedEvent.Raise();  // as when a paying player is taken off it
  guest.run.Step();
  CHECK(guest.run.log.CountErrors() == 0);
}
