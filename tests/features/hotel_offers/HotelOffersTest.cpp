/*
 * Tests offers that appear in the hotel near the player: a vehicle to ride for a while, or a sum
 * of money. House builds a test inn with its progress set beforehand, starts the controller and
 * records the analytics events. The cases move the player, let time pass and count the offers that
 * wait, and Answer accepts or declines one in its popup. Offers are looked up again after waits,
 * because they come, move and vanish on their own.
 */
#include <doctest/doctest.h>

#include "core/TimeService.h"
#include "economy/ModularEventConfig.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "features/hotel_offers/HotelOffersController.h"
#include "hotel/OfferPopup.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/money/Money.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"
#include "tests/support/Services.h"

using namespace game;

namespace {

constexpr engine::vec3 kLobby{2, 0, 8}, kDoor{-7, 0, 3};  // each near one place for offers

/// The first hotel with its first wing open, and what it has to offer.
struct House {
  explicit House(int level)
      : inn([level] {
          // Handed to Inn's constructor and not done in the body below, where the hotel already
          // exists.
          tests::ProvideNew<TimeService>();
          The<HotelData>().upgradeLevel = level;
          The<HotelData>().UnlockItem("Zone_1");
        }),
        news(inn.Record<AnalyticsRewardOfferEvent>()) {
    tests::Provide<PlayerService>(inn.players);
    inn.players->TransportController().SetSession(inn.session.Get());
    inn.StandAt(kLobby);
    inn.hotel->GetNode().GetBelow<hotel_offers::HotelOffersController>()->Initialize(*inn.session);
  }

  std::vector<OfferPoint*> Waiting(bool isVehicle) const {
    std::vector<OfferPoint*> waiting = inn.hotel->GetNode().GetAllBelow<OfferPoint>();
    // An offer with a CharacterTransport below it counts as a vehicle, any other as money; those
    // of the kind not asked for are dropped.
    std::erase_if(waiting, [isVehicle](const OfferPoint* offer) {
      return (offer->GetNode().GetBelow<CharacterTransport>() != nullptr) != isVehicle;
    });
    return waiting;
  }
  // Gives the last of the active popups, or null if none is open.
  static PopupBase* Popup() {
    const auto& open = The<UIController>().PopupManager().ActivePopups();
    return open.empty() ? nullptr : open.back().Get();
  }
  // A no leaves the player standing at the offer, which doesn't ask again while he stays, so the
  // tests move him away before the next Answer.
  void Answer(const OfferPoint& offer, bool isYes) {
    inn.StandAt(offer.GetNode().Position());
    REQUIRE(inn.run.Until("he is asked", 200, [] { return Popup() != nullptr; }));
    if (!isYes) return Popup()->Close();
    auto& button = *Popup()->GetNode().GetBelow<RewardedButtonWithCurrency>();
    button.onClick.Raise(button, true);
  }

  // Has to stay before news: members are initialised in this order, and news refers to a record
  // that inn provides.
  tests::Inn inn;
  std::vector<AnalyticsRewardOfferEvent>& news;
};

}  // namespace

TEST_CASE("a new wing brings a vehicle, which waits near the player and takes him for a while") {
  House house(2);
  tests::Inn& inn = house.inn;
  const PlayerTransportController& vehicles = inn.players->TransportController();
  inn.Wait(1);
  CHECK(house.Waiting(true).empty());

  FindUpgrader(*inn.hotel, "Zone_3")->Upgrade(true, false);
  CHECK(The<GameData>().GetUnlockedTransport() == std::vector{TransportType::Segway});
  inn.Wait(30);
  REQUIRE(house.Waiting(true).size() == 1);
  const OfferPoint& offer = *house.Waiting(true)[0];
  const engine::vec3 place = offer.GetNode().Position();
  CHECK(glm::distance(place, kLobby) < 8);

  house.Answer(offer, false);
  inn.Wait(30);
  REQUIRE(house.Waiting(true).size() == 1);  // it isn't taken away while he stands there
  CHECK(!vehicles.ActiveTransport());
  inn.StandAt(kLobby);
  inn.Wait(0.5);
  house.Answer(*house.Waiting(true)[0], true);
  inn.Wait(2);
  REQUIRE(vehicles.ActiveTransport());
  CHECK(vehicles.ActiveTransport()->Type == TransportType::Segway);
  CHECK(house.Waiting(true).empty());
  // The ride ends between the two checks: 2 + 55 = 57 after the answer he still rides, and 57 + 8
  // = 65 after it he doesn't.
  inn.Wait(55);
  CHECK(vehicles.ActiveTransport());
  CHECK(house.Waiting(true).empty());
  inn.Wait(8);
  CHECK(!vehicles.ActiveTransport());
  CHECK(house.Waiting(true).empty());  // not under his feet
  inn.StandAt(kLobby);
  CHECK(inn.run.Until("the next one comes", 600, [&house] { return house.Waiting(true).size() == 1; }));

  The<GameData>().SetPremiumActive(true);  // premium players ride without adverts
  inn.StandAt(house.Waiting(true)[0]->GetNode().Position());
  REQUIRE(inn.run.Until("he is asked", 200, [] { return House::Popup() != nullptr; }));
  // Answer can't be used here, as it presses the button for an advert, which this popup lacks.
  CHECK(!House::Popup()->GetNode().GetBelow<RewardedButton>());
  House::Popup()->GetNode().Find("Card/Content/Free")->Need<engine::Button>().onClick.Raise();
  inn.Wait(2);
  CHECK(vehicles.ActiveTransport());
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("money appears near the player, comes after him, and is his for an advert") {
  House house(1);
  tests::Inn& inn = house.inn;
  inn.Wait(20);
  CHECK(house.Waiting(false).empty());
  inn.Wait(10);
  REQUIRE(house.Waiting(false).size() == 1);
  const engine::vec3 first = house.Waiting(false)[0]->GetNode().Position();
  const float amount = house.news.back().price, price = FindHighestPrice(*inn.hotel);
  CHECK(price > 0);
  const float share = The<IngameOfferData>().GetHotelScaler(HotelId::Hotel_1, 0,
                                                            The<GameData>().GetHotelLevel(HotelId::Hotel_1, false));
  // Together the three checks leave one value, share * price rounded up to a multiple of 50. For
  // 1210 that is 1250, as 1200 is too low and 1300 isn't below 1260.
  CHECK(amount >= share * price);
  CHECK(amount < share * price + 50);
  CHECK(std::fmod(amount, 50) == 0);

  inn.StandAt(kDoor);
  inn.Wait(10);
  CHECK(house.Waiting(false)[0]->GetNode().Position() == first);  // it doesn't follow each of his steps
  // 10 after his move the money is still at its first place; by 40 it must have come near the
  // door.
  inn.Wait(30);
  REQUIRE(house.Waiting(false).size() == 1);
  CHECK(glm::distance(house.Waiting(false)[0]->GetNode().Position(), kDoor) < 8);

  house.Answer(*house.Waiting(false)[0], false);
  inn.Wait(5);
  CHECK(house.Waiting(false).size() == 1);
  CHECK(!House::Popup());
  inn.StandAt(kDoor);
  inn.Wait(0.5);
  // The event begins while the offer is already waiting, so its points can't have been settled
  // when the offer appeared.
  The<ReactiveData>().ActiveModularEventConfig.SetValue(std::make_shared<ModularEventConfig>(
      ModularEventConfig{.victoryPoints = Currency::EventPointsChristmas, .eventPointsCountInOffers = 5}));
  The<Wallet>().SetValue(Currency::EventPointsChristmas, 1);
  int points = 0;
  The<ReactiveData>().AddEventPoints.SubscribeWithSkip(
      [&points](CollectedEventPointsData gain) { points += gain.additionalCount; });
  house.Answer(*house.Waiting(false)[0], true);
  CHECK(House::Popup()->GetNode().Find("Card/Content/Stage/EventPoints")->IsActiveSelf());
  CHECK(points == 5);
  CHECK(house.news.back().state == RewardOfferState::OfferGet);
  // Summed right after the answer, with no wait in which he could pick bills up. Money from other
  // sources is left out.
  float dropped = 0;
  for (const Money* bill : inn.hotel->GetNode().GetAllBelow<Money>()) {
    if (bill->Source == MoneySourceTarget::Instant_Offer) dropped += bill->Value();
  }
  CHECK(dropped == amount);
  inn.StandAt(kDoor);
  inn.Wait(20);
  CHECK(house.Waiting(false).empty());
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("only one offer is in view at a time") {
  House house(2);
  FindUpgrader(*house.inn.hotel, "Zone_3")->Upgrade(true, false);
  house.inn.Wait(60);
  REQUIRE(house.Waiting(true).size() == 1);
  REQUIRE(house.Waiting(false).size() == 1);
  const engine::vec3 way = house.Waiting(true)[0]->GetNode().Position() - house.Waiting(false)[0]->GetNode().Position();
  // Enough distance along one axis will do: an offset of 11 in x and 0 in z passes, 4 and 12
  // fails. Height doesn't count.
  CHECK((std::abs(way.x) > 10 || std::abs(way.z) > 20));
}
