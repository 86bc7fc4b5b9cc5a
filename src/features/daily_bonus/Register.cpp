#include "economy/store/ShopCards.h"
#include "engine/data/ConfigTypes.h"
#include "features/daily_bonus/BankCard.h"
#include "features/daily_bonus/BankLesson.h"
#include "features/daily_bonus/HappyHour.h"
#include "hotel/Feature.h"

/// What there is once a day for coming by: the happy hour, and small gifts in the shop.
namespace game::daily_bonus {

void Register(Feature& feature) {
  engine::RegisterConfig<DailyBonusesData>("DailyBonuses");
  RegisterPopup<DailyBonusPopup>("DailyBonusPopup", "Popups/HappyHour", PopupType::DailyBonusPopup);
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
}

}  // namespace game::daily_bonus
