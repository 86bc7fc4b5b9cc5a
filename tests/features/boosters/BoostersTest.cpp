/*
 * Follows a booster from its offer on the HUD, through the advert that pays for it, to its end,
 * including a change of hotel on the way. `Offers` sets up two hotels with one kind of booster and
 * short delays, drags a finger to make the player move, and records each `BoosterUsedEvent` that
 * it hears. The cases compare this record with the HUD and with the flag for doubled income. Time
 * is counted in steps, 60 to a second.
 */
#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "economy/BoosterUsedEvent.h"
#include "economy/ReactiveData.h"
#include "hotel/GameSession.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/money/IncomeBooster.h"
#include "tests/engine/ui/Touch.h"
#include "tests/support/StartedGame.h"
#include "ui/UIController.h"

using namespace game;

namespace {

/// The second hotel, where nothing but one kind of booster is offered.
struct Offers {
  tests::StartedGame game{{}, R"({"areTimeBoostersEnabled": 1})"};
  std::vector<bool> used;  // true when a booster begins, false when it ends

  explicit Offers(TimeLimitedOfferType booster) {
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    // Both hotels are changed while the game is still in another one, so the short delays hold
    // from the moment of arrival.
    for (const HotelId hotel : {HotelId::Hotel_2, HotelId::Hotel_3}) {
      auto& settings = *The<IngameOfferData>().FindHotel(hotel);
      settings.offersSequence = {booster};
      settings.sessionStartDelay = settings.betweenBoostersDelay = 2;
    }
    // Listens anew in each hotel that is loaded. If the listener of the former hotel were still
    // there, the record in the first case would hold doubles.
    game.Hotels().OnHotelLoaded.Add({game.Hotels(), [this](GameSession&) {
                                       The<GameEventSystem>().Listener.Add([this](const IEvent& evt) {
                                         const auto* change = evt.As<BoosterUsedEvent>();
                                         if (change) used.push_back(change->wasUsed);
                                       });
                                     }});
    Travel(HotelId::Hotel_2);
  }
  void Travel(HotelId hotel) { REQUIRE(game.Travel(hotel)); }
  void Wait(int seconds) { game.Step(seconds * 60); }
  // Drags the finger by 100 canvas units and holds it for half a second, since offers appear while
  // the player is moving.
  void Run() {
    tests::Press({0, -600});
    tests::Move({0, -500});
    game.Step(30);
    tests::Release({0, -500});
  }
  bool IsShown(NotificationType type) const { return HudScreen::FindOpen()->IsNotificationSet(type); }
  engine::Button& Tile(NotificationType type) const {
    for (auto* tile : HudScreen::FindOpen()->GetNode().GetAllBelow<NotificationWithTimer>()) {
      if (tile->type == type) return tile->GetNode().Need<engine::Button>();
    }
    throw std::runtime_error("not on the HUD");
  }
  void Take(NotificationType offer) {
    // A hasty double click must still open a single popup.
    for (int i = 0; i < 2; ++i) Tile(offer).onClick.Raise();
    Wait(2);
    const auto& popups = The<UIController>().PopupManager().ActivePopups();
    REQUIRE(popups.size() == 1);
    auto& advert = *popups[0]->GetNode().GetBelow<RewardedButton>();
    for (int i = 0; i < 2; ++i) advert.GetNode().Need<engine::Button>().onClick.Raise();
    // Waits for the first entry of `used`, so this proves nothing once an earlier booster has left
    // one.
    REQUIRE(game.Until([&] { return !used.empty(); }));
  }
};

bool IsIncomeDoubled() { return The<ReactiveData>().PremiumIncomeActive.Value(); }

}  // namespace

TEST_CASE("a booster is offered while the player is moving, and once taken it goes on in the next hotel") {
  Offers offers(TimeLimitedOfferType::IncomeBoost);
  // The delays are 2 seconds, so after 5 the offer is due and lacks only the movement.
  offers.Wait(5);
  CHECK(!offers.IsShown(NotificationType::IncomeBoostOffer));
  offers.Run();
  CHECK(offers.IsShown(NotificationType::IncomeBoostOffer));
  offers.Take(NotificationType::IncomeBoostOffer);
  CHECK(IsIncomeDoubled());
  offers.Wait(60);
  CHECK(offers.used == std::vector{true});
  CHECK(offers.IsShown(NotificationType::IncomeBoost));
  CHECK(!offers.IsShown(NotificationType::IncomeBoostOffer));

  offers.Travel(HotelId::Hotel_3);
  offers.Wait(1);
  CHECK(IsIncomeDoubled());
  offers.Wait(50);
  CHECK(IsIncomeDoubled());
  // The booster was still on 1 + 50 = 51 seconds after the arrival, and has to be over at 63.
  offers.Wait(12);
  CHECK(!IsIncomeDoubled());
  CHECK(!offers.IsShown(NotificationType::IncomeBoost));
  // The second `true` is the start in the new hotel; no end is recorded for the journey.
  CHECK(offers.used == std::vector{true, true, false});
}

TEST_CASE("an ignored offer of a booster disappears, and a taken booster ends in a hotel that offers none") {
  Offers offers(TimeLimitedOfferType::IncomeBoost);
  offers.Wait(3);
  offers.Run();
  // Untouched for 61 seconds, the offer goes; the 3 seconds after that exceed the delay, so a new
  // one is due.
  offers.Wait(61);
  CHECK(!offers.IsShown(NotificationType::IncomeBoostOffer));
  offers.Wait(3);
  offers.Run();
  offers.Take(NotificationType::IncomeBoostOffer);
  CHECK(IsIncomeDoubled());
  // Emptied before the journey, so that the running booster finds no place in the next hotel's
  // sequence.
  The<IngameOfferData>().FindHotel(HotelId::Hotel_3)->offersSequence.clear();
  offers.Travel(HotelId::Hotel_3);
  CHECK(!IsIncomeDoubled());
}

TEST_CASE("while income is doubled already, the booster for the staff is offered again and again") {
  Offers offers(TimeLimitedOfferType::IncomeBoost);
  The<IngameOfferData>().FindHotel(HotelId::Hotel_3)->offersSequence = {TimeLimitedOfferType::IncomeBoost,
                                                                        TimeLimitedOfferType::WorkersBoost};
  offers.Travel(HotelId::Hotel_3);
  const auto income = PremiumIncome::Begin();
  for (int i = 0; i < 2; ++i) {
    offers.Wait(3);
    offers.Run();
    // The income booster comes first in the sequence, yet is passed over in both rounds.
    CHECK(offers.IsShown(NotificationType::WorkersBoostOffer));
    offers.Wait(61);
  }
}
