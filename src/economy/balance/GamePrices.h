#pragma once

#include <vector>

#include "economy/Cost.h"
#include "economy/UpgradeEventType.h"
#include "ui/LocalizationKeys.h"

namespace game {

struct TessomGameConfig;

/// What can be paid with gems in place of an advert; the names are keys of the remote document.
// clang-format off
#define STARTUP_GEM_PRICES(X)                                                                                          \
  X(None, 0) X(instant_offer_price, 1) X(transport_offer_price, 2) X(lvl_up_price, 3) X(upgrade_room_price, 4)         \
  X(price_unlock_zone_offer, 5) X(vip_customer_price, 6) X(map_income_collect_price, 7) X(daily_bonus_price, 8)        \
  X(event_instant_offer_price, 9) X(multi_offer_rw, 10) X(general_rw_price, 11)
// clang-format on
ENGINE_ENUM(HardPricePointType, STARTUP_GEM_PRICES)

/// The prices and amounts that belong to no single feature: from content/config/GameData.json, gem prices and starting
/// money from content/remote/.
struct GamePrices {
  struct HardValueBySpendPlacement {
    int value = 0;  // gems
    HardPricePointType placement = HardPricePointType::None;
  };
  struct LocalizationByCurrency {
    LocalizationKeys key;
    game::Currency currency = game::Currency::Dollar;
    static void Describe(engine::Fields<LocalizationByCurrency>& fields);
  };

  std::vector<Price> initializAmountOfMoney;
  std::vector<HardValueBySpendPlacement> hardPlacementsValues;
  int timeToWithdrawMoney = 1;                  // an unlock zone drains its largest price in at most so many seconds
  std::vector<UpgradeEventType> goalsPriority;  // the goal hint's order of kinds; kinds not listed come first
  std::vector<LocalizationByCurrency> endlessOfferLocalizations;
  std::vector<LocalizationByCurrency> lotteryShopLocalizations;

  static void Describe(engine::Fields<GamePrices>& fields);
  /// Replaces gem prices one by one, so that none goes missing, and the starting money as a whole. Values that can't be
  /// read change nothing.
  void FillRemote(const TessomGameConfig& config);

  /// Throws for a placement without a price, so that nothing is given away.
  int GetHardPriceForPlacement(HardPricePointType placement) const;
  LocalizationKeys GetEndlessOfferLocalizationByCurrency(game::Currency currency) const;
  LocalizationKeys GetLotteryShopLocalizationByCurrency(game::Currency currency) const;
};

}  // namespace game
