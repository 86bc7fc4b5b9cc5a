/*
 * Plays the visits of guests who want something special: the invited one, who asks for a room and
 * throws tips, and the ordinary one, who wishes for an item from the storage room. OpenHouse sets
 * up progress and short timings before the tests move the player with StandAt and force a guest to
 * come. What follows is read from the controllers' states, from recorded events and from the bills
 * lying in the hotel. Two of the tests also ask when the lesson about wishes may start.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelBalance.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "hotel/guests/GuestLessons.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/OrderBubble.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/money/Bills.h"
#include "hotel/money/Money.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/upgrades/ActivateZone.h"
#include "tests/hotel/Inn.h"
#include "ui/UIController.h"

using namespace game;

namespace {

// Places for StandAt: at the first the player works at the desk, at the second he is too far off
// to look after a special guest.
constexpr engine::vec3 kBehindDesk{-6.8f, 0, 9.5f}, kAway{8, 0, 44};

/// A few rooms and the storage, at the hotel level from which guests have wishes.
void OpenHouse() {
  for (const char* id : {"Zone_1", "Zone_2", "Storage", "Zone_1.Room_01", "Zone_1.Room_02", "Zone_2.Room_03"}) {
    The<HotelData>().UnlockItem(id);
  }
  for (const char* id : {"Zone_1.Room_01", "Zone_1.Room_02", "Zone_2.Room_03"}) {
    The<HotelData>().UpgradeRoom(id, 1, 0);
  }
  The<HotelData>().upgradeLevel = 3;
  // Changes the shared offer data in place. The stay of 20 seconds is what the time limits in the
  // first test are built on.
  auto& offers = *The<IngameOfferData>().FindHotel(HotelId::Hotel_1);
  offers.vipComeDelay = 5;
  offers.vipStayDuration = 20;
}

// Gives the last of the open popups, or null if there is none, so it can serve as a condition in
// Until.
PopupBase* OpenPopup() {
  const auto& open = The<UIController>().PopupManager().ActivePopups();
  return open.empty() ? nullptr : open.back().Get();
}

// Adds up only the bills of one source, so what other guests have paid doesn't disturb the result.
float Worth(const tests::Inn& inn, MoneySourceTarget source) {
  float sum = 0;
  for (const Money* bill : inn.hotel->GetNode().GetAllBelow<Money>()) {
    if (bill->Source == source) sum += bill->Value();
  }
  return sum;
}

}  // namespace

TEST_CASE("a special guest pays for a room, waits only so long, and the next one comes whatever happens") {
  // What the player does once the guest waits. Thinks leaves the popup open for a long time and
  // then closes it, which counts as a no.
  enum class Player { IsAway, SaysNo, Thinks, SaysYes };
  struct Case {
    std::string name;
    Player player;
    bool vanishes;
    double until;  // seconds after his arrival by which he must be gone
    bool pays;
  };
  // A stay of 20 seconds gives the limit of 21. An open popup holds the guest longer: after 28
  // seconds he still waits, and he has to be gone by 31.
  for (const Case& test :
       {Case{"nobody looks after him", Player::IsAway, false, 21, false},
        Case{"he isn't welcome", Player::SaysNo, false, 21, false},
        Case{"the player takes his time", Player::Thinks, false, 31, false},
        Case{"he is welcome", Player::SaysYes, false, 60, true}, Case{"he vanishes", Player::IsAway, true, 2, false}}) {
    CAPTURE(test.name);
    tests::Inn inn(OpenHouse);
    inn.hotels.OnHotelLoaded.Raise(*inn.session);
    // The skin raises the tips. Without it, the bill further down would not be above the usual
    // one.
    REQUIRE(inn.players->SkinController().ApplySkin(PlayerSkinType::PlayerSkinRedManager));
    const auto& vips = inn.hotel->vipController;
    // Makes a condition for Until. The state is captured by value because the parameter is gone by
    // the time the condition runs.
    const auto is = [&](VipClientState state) { return [&vips, state] { return vips->CurrentVipState() == state; }; };
    REQUIRE(vips->CanShowVip());
    // The player has to be away before the guest arrives, or he might be asked about him too
    // early.
    inn.StandAt(kAway);
    vips->ForceSendVip();
    CHECK(inn.run.Until("he has come", 600, is(VipClientState::Wait)));
    // Recording begins only after the arrival, so the first entry is the step out of Wait:
    // GoToRoom if he was accepted, something else if not.
    auto& states = inn.Record<OnVipCustomerStateChanged>();
    const double since = inn.run.app.time.now;
    // Nothing tells the controller of this; it has to notice by itself and be free for the next
    // guest.
    if (test.vanishes) engine::Destroy(vips->Vip()->GetNode());
    if (test.player != Player::IsAway) {
      inn.StandAt(vips->Vip()->zone->GetNode().Position());
      CHECK(inn.run.Until("he is asked for", 120, [] { return OpenPopup() != nullptr; }));
      if (test.player == Player::Thinks) inn.Wait(28);
      CHECK(vips->CurrentVipState() == VipClientState::Wait);
      if (test.player == Player::SaysYes) {
        auto& button = *OpenPopup()->GetNode().GetBelow<RewardedButtonWithCurrency>();
        // Raises the event that follows a successful click, so the test depends on neither an
        // advert nor a balance.
        button.onClick.Raise(button, true);
      } else {
        OpenPopup()->Close();
      }
      inn.Wait(0.5);
      // Steps out of the guest's zone, so that the rest of the visit runs without the player.
      inn.StandAt(kAway);
    }
    CHECK(inn.run.Until("he is gone", 4000, is(VipClientState::None)));
    CHECK(inn.run.app.time.now - since <= test.until);
    const auto usual = static_cast<float>(ReadHotelBalance(HotelId::Hotel_1).vipTips);
    // The worth of one thrown bill, with the bonus of the skin included. Each tip found below must
    // match it exactly.
    const float bill = inn.hotel->bills->CheckServeReward(usual);
    CHECK(bill > usual);  // for what the player wears
    for (const Money* thrown : inn.hotel->GetNode().GetAllBelow<Money>()) {
      if (thrown->Source == MoneySourceTarget::Tips_Vip) CHECK(thrown->Value() == bill);
    }
    // Five bills or more are the sign of a guest who got his room; in the other cases the sum has
    // to stay below that.
    CHECK((Worth(inn, MoneySourceTarget::Tips_Vip) >= 5 * bill) == test.pays);
    CHECK((states.front().newState == VipClientState::GoToRoom) == test.pays);
    // Nobody forces this one to come, so the controller must have started its delay again, even
    // after a guest who vanished.
    CHECK(inn.run.Until("the next one comes", 1000, is(VipClientState::Wait)));
    CHECK(inn.run.log.CountErrors() == 0);
  }
}

TEST_CASE("a special guest cut short by the end of the game comes again, and throws the tips that he still owes") {
  // Plays one game that starts with the given number of tips already thrown; a negative number
  // leaves the entry unset. The result is the number of bills thrown in this game: their sum
  // divided by the worth of one, rounded because the sum is a float.
  const auto stay = [](int thrownBefore) {
    tests::Inn inn([=] {
      OpenHouse();
      // Zero is not the same as unset: with 0 the guest still owes all his tips, without an entry
      // he owes none.
      if (thrownBefore >= 0) TipsOfInvited(HotelId::Hotel_1).Set(thrownBefore);
    });
    const auto& vips = inn.hotel->vipController;
    auto& states = inn.Record<OnVipCustomerStateChanged>();
    inn.StandAt(kAway);
    vips->ForceSendVip();
    REQUIRE(inn.run.Until("he is gone", 9000, [&] { return vips->CurrentVipState() == VipClientState::None; }));
    // The entry must be gone after the stay, or the next start of the game would pay for it once
    // more.
    CHECK(!TipsOfInvited(HotelId::Hotel_1).IsSet());
    // He had been let in before the game ended, so he must not walk to a room as a new guest
    // would.
    CHECK(std::ranges::none_of(states, [](const auto& each) { return each.newState == VipClientState::GoToRoom; }));
    const float bill = ReadHotelBalance(HotelId::Hotel_1).vipTips;
    return static_cast<int>(std::lround(Worth(inn, MoneySourceTarget::Tips_Vip) / bill));
  };
  const int all = stay(0);
  CHECK(all >= 5);
  // If all were 10, a guest who had thrown 4 would owe 6, and 5 to 7 would pass.
  CHECK(std::abs(stay(4) - (all - 4)) <= 1);  // his room may be another one
  CHECK(stay(-1) == 0);
}

TEST_CASE("nobody is taught about wishes while the time of a special guest runs out") {
  tests::Inn inn(OpenHouse);
  inn.StandAt(kBehindDesk);
  const SpecialGuestServe lesson;
  const auto canBegin = [&lesson] { return lesson.CanLaunch(); };
  // The lesson has to be possible first, or the check after the special guest is sent would prove
  // nothing.
  CHECK(inn.run.Until("somebody works at the desk", 600, canBegin));
  inn.hotel->vipController->ForceSendVip();
  // No time passes after the call, so the guest blocks the lesson from the moment he is sent.
  CHECK_FALSE(lesson.CanLaunch());
}

TEST_CASE("a guest wishes for something, gets it from the storage room and pays, or is gone") {
  for (const bool vanishes : {false, true}) {
    CAPTURE(vanishes);
    tests::Inn inn(OpenHouse);
    const auto& wishes = inn.hotel->wishesController;
    REQUIRE(wishes->CanShowWish());
    auto& news = inn.Record<GuestWishEvent>();
    // Stars are compared as a difference, as the hotel may have some from the start. Tokens are
    // compared as they are.
    const int stars = The<HotelData>().startsCount;
    inn.StandAt(kBehindDesk);
    inn.Wait(30);
    CHECK(news.empty());  // not before the player has learned what to do
    // A guest needs a clean room before he can stay and wish for something.
    for (const auto& room : inn.hotel->Rooms->UnlockedApartments()) room->ForceSetClean();
    wishes->ForceSendNextCustomer();
    REQUIRE(inn.run.Until("somebody has a wish", 3000, [&] { return !wishes->IsFree(); }));
    CHECK(wishes->WishedType() == TransferableItemType::Pillow);  // guests ask for the bear only later
    const engine::Ref<Customer> guest = wishes->CustomerWithWish();
    The<HotelData>().prestigeLevel = 1;  // from there on a wish brings tokens, too
    // The first event names the shelf. Its node is kept so that it can be looked at again when the
    // wish is over.
    const engine::Ref<engine::Node> shelf = news[0].targetShelf->interactionHandler->GetNode();
    CHECK(shelf->IsActive());
    CHECK(guest->GetNode().GetBelow<OrderBubble>() != nullptr);

    if (vanishes) {
      engine::Destroy(guest->GetNode());
    } else {
      inn.Wait(60);
      CHECK(wishes->CustomerWithWish() == guest.Get());  // he waits
      // Standing at the shelf picks up the item, and standing next to the guest hands it over. The
      // order matters, since the player starts with nothing to give.
      inn.StandAt(shelf->Position());
      inn.Wait(2);
      inn.StandAt(guest->GetNode().Position());
    }
    CHECK(inn.run.Until("his wish is over", 120, [&] { return wishes->IsFree(); }));
    // Leaves a moment for the shelf, the bubble and the pointer to disappear.
    inn.Wait(0.3);
    CHECK(!shelf->IsActive());
    CHECK(inn.hotel->GetNode().GetBelow<OrderBubble>() == nullptr);
    CHECK(inn.hotel->GetNode().Get<TargetPointer>()->Newest() == nullptr);
    // A guest who vanished brings no money, tokens or stars, but all signs of his wish have to go
    // just the same.
    CHECK(Worth(inn, MoneySourceTarget::Guest_Wish) == (vanishes ? 0 : GetGuestReward().value));
    CHECK(The<Wallet>().GetValue(Currency::Token) == (vanishes ? 0 : The<RemoteData>().wishFullfillTokensReward));
    CHECK(The<HotelData>().startsCount - stars == (vanishes ? 0 : The<RemoteData>().wishFullfillStarsReward));
    CHECK(inn.run.log.CountErrors() == 0);
  }
}

TEST_CASE("without wishes the shelf for them never appears") {
  tests::Inn inn([] {
    OpenHouse();
    // The level starts too low for wishes and rises in the running game, so the shelf gets a real
    // occasion to appear.
    The<HotelData>().upgradeLevel = 0;
    kit::Kit::Get().publisher.SetRemoteDocument(R"({"areGuestsWishesEnabled": 0})");
  });
  The<HotelData>().upgradeLevel = 3;
  inn.Wait(2);
  // The argument is needed to find inactive shelves too; the hidden ones are those that matter
  // here.
  for (const StorageShelf* shelf : inn.hotel->GetNode().GetAllBelow<StorageShelf>(true)) {
    if (shelf->itemType == TransferableItemType::Pillow) CHECK(!shelf->GetNode().IsActive());
  }
}

TEST_CASE("guests of a hotel that has begun anew have wishes as soon as its storage room is open") {
  tests::Inn inn([] {
    OpenHouse();
    HotelData& hotel = The<HotelData>();
    hotel.prestigeLevel = 1;
    hotel.upgradeLevel = 0;
    // Takes back one unlock of OpenHouse, so that the storage room is the only thing still in the
    // way of wishes.
    std::erase(hotel.unlockItems, "Storage");
  });
  inn.StandAt(kBehindDesk);
  const SpecialGuestServe lesson;
  const auto canBegin = [&lesson] { return lesson.CanLaunch(); };
  inn.Wait(5);
  CHECK(!canBegin());  // it would wait for a guest who can't have a wish
  // The level is still 0 here. After a new beginning the open room is enough, without the level
  // that a first hotel needs.
  inn.hotel->storages[0]->ForceUnlock();
  CHECK(inn.run.Until("wishes can be taught", 600, canBegin));
  const auto& wishes = inn.hotel->wishesController;
  wishes->ForceSendNextCustomer();
  CHECK(inn.run.Until("somebody has a wish", 3000, [&] { return !wishes->IsFree(); }));
}
