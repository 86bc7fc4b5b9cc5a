/*
 * Decides whether a hotel's next prestige can be offered, and carries the offer through from
 * question to payment. `OfferPrestige` calls `MakeOffer` twice, once for the amounts shown and
 * once for those paid. Both calls must come before the prestige goes up, because the reward is
 * read for the current one.
 */
#include "hotel/HotelStats.h"

#include <cmath>

#include "core/GameEventSystem.h"
#include "economy/CurrencyData.h"
#include "economy/MoneySourceTarget.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "hotel/tutorial/TutorialService.h"
#include "ui/Popup.h"

namespace game {

namespace {

/// Includes the money that waits in the hotel, which is lost when it starts anew.
PrestigeOffer MakeOffer(HotelId hotel) {
  const GameData& game = The<GameData>();
  PrestigeOffer offer{hotel};
  // Tokens go to one price, any other currency to the other. A second reward of the same kind
  // would replace the first.
  for (const Price& reward : GetPrestigeUpgradeRewardByLevel(hotel, game.GetHotelPrestige(hotel))) {
    (reward.currency == Currency::Token ? offer.tokens : offer.money) = reward;
  }
  // Waiting income of 120.7 adds 120.
  offer.money.value += std::floor(game.GetAllHotelIncome(hotel));
  return offer;
}

}  // namespace

bool IsPrestigeOffered(HotelId hotel) {
  const bool isKnown = The<TutorialService>().WasTutorialCompleted(TutorialStateNew::PrestigeUpgrade);
  return The<GameData>().CanUpgradePrestige(hotel) && (isKnown || Remote().arePrestigesEnabled == 1);
}

engine::Task<bool> OfferPrestige(HotelId hotel) {
  GameData& game = The<GameData>();
  const PrestigeOffer::Answer answer = co_await Ask(MakeOffer(hotel), Opening::InsteadOf);
  // Tested again, since the conditions may have changed while the popup was open.
  if (!answer.isAccepted || !game.CanUpgradePrestige(hotel)) {
    if (answer.popup) answer.popup->Close();
    co_return false;
  }
  const PrestigeOffer offer = MakeOffer(hotel);  // the hotel may have earned more while the popup was open
  const std::string place = PlaceOf(MoneySourceTarget::Prestige_Upgrade);
  const auto money = The<Wallet>().Accrue(offer.money, {.place = place, .from = answer.moneyRoot, .iconScale = 1.2f});
  const auto tokens =
      The<Wallet>().Accrue(offer.tokens, {.place = place, .from = answer.tokensRoot, .iconScale = 1.2f});
  game.UpHotelPrestige(hotel);
  The<GameEventSystem>().Emit(UpHotelPrestigeEvent{hotel});
  // The prestige is already raised and announced; only the closing of the popup waits for the
  // payments.
  co_await money;
  co_await tokens;
  if (answer.popup) answer.popup->Close();
  co_return true;
}

}  // namespace game
