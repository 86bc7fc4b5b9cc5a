#include "economy/store/ShopCards.h"
#include "engine/data/ConfigTypes.h"
#include "features/daily_bonus/BankCard.h"
#include "features/daily_bonus/BankLesson.h"
#include "features/daily_bonus/HappyHour.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"

/// What the player gets for coming back each day: the happy hour (an income booster), and small gifts in the shop.
namespace game::daily_bonus {

namespace {

/// Makes the happy hour due again from today's reset time on, unless one was taken since the start of the game.
const DailyBonus* ResetCooldown() {
  const DailyBonus* bonus = The<DailyBonuses>().Find(DailyBonusType::IncomeBooster);
  if (bonus) The<DailyIncomeBooster>().SetNextResetTime(*bonus, -1);
  return bonus;
}

void PresentNow() {
  auto& hotel = The<GameSession>();
  const DailyBonus* bonus = ResetCooldown();
  const bool isOnItsWay = The<GameEventsService>().IsEventSheduled(GameEventType::DailyBonus, hotel);
  if (bonus && !isOnItsWay) OfferHappyHourNow(hotel, *bonus).Detach();
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<DailyBonusesData>("DailyBonuses");
  RegisterPopup<DailyBonusPopup>("DailyBonusPopup", "Popups/HappyHour");
  engine::RegisterComponent<DailyRewardBankCell>("DailyRewardBankCell");
  engine::RegisterComponent<DailyRewardBankCard>("DailyRewardBankCard");
  RegisterShopCard({InAppShopItemType::BankDailyBonus, "Shop/DailyOffers",
                    [] { return !The<DailyBankRewardsProvider>().GetRewards().empty(); },
                    [] { return The<DailyBankRewardsProvider>().FreeRewardAvailable(); }});
  RegisterLesson<DailyBankBonusTutorial>(TutorialStateNew::DailyBankBonus);
  feature.Service<DailyBonuses>();
  feature.Service<DailyIncomeBooster>();
  feature.Service<DailyBankRewardsProvider>();
  feature.WhenHotelOpens(OpenDailyBank);
  feature.WhenHotelOpens(PresentHappyHour);
  feature.ForDevelopersInHotel({{"PresentNow", PresentNow}});
  feature.ForDevelopers(
      {{"ResetCooldown", ResetCooldown}, {"ClearClaimRecord", [] { The<DailyBankRewardsProvider>().ForgetClaims(); }}});
}

}  // namespace game::daily_bonus
