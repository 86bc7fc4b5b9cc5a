#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "core/ICondition.h"
#include "economy/ConditionInfo.h"
#include "economy/Cost.h"
#include "economy/balance/HotelBalance.h"
#include "engine/assets/Assets.h"
#include "ui/LocalizationKeys.h"

namespace game {

struct TessomGameConfig;

// clang-format off
/// Features with an unlock condition; the names are keys of the remote document.
#define STARTUP_FEATURES(X)                                                                                            \
  X(None, 0) X(PiggyBank, 1) X(VipCustomer, 2) X(PlayerUpgrade, 3) X(CascadeEvent, 4) X(DailyIncomeBooster, 5)         \
  X(DailyBankRewards, 6) X(CascadeEndGame, 7) X(ModularEventEndGame, 8) X(ModularEvent, 9) X(MultiOffer, 10)           \
  X(RewardsMarathon, 11) X(EndlessOffer, 12) X(GoalPointer, 13) X(HardButtonUnlock, 14)
/// Upgrades of a hotel's offline income; stored by number.
#define STARTUP_INCOME_UPGRADES(X)                                                                                     \
  X(None, 0) X(upgrade_1, 1) X(upgrade_2, 2) X(upgrade_3, 3) X(upgrade_4, 4) X(upgrade_5, 5) X(upgrade_6, 6)           \
  X(upgrade_7, 7) X(upgrade_8, 8) X(upgrade_9, 9) X(upgrade_10, 10) X(upgrade_11, 11) X(upgrade_12, 12)                \
  X(upgrade_13, 13) X(upgrade_14, 14) X(upgrade_15, 15) X(upgrade_16, 16) X(upgrade_17, 17) X(upgrade_18, 18)          \
  X(upgrade_19, 19) X(upgrade_20, 20) X(upgrade_21, 21) X(upgrade_22, 22) X(upgrade_23, 23) X(upgrade_24, 24)          \
  X(upgrade_25, 25) X(upgrade_26, 26) X(upgrade_27, 27) X(upgrade_28, 28) X(upgrade_29, 29) X(upgrade_30, 30)          \
  X(upgrade_31, 31) X(upgrade_32, 32) X(upgrade_33, 33) X(upgrade_34, 34) X(upgrade_35, 35) X(upgrade_36, 36)          \
  X(upgrade_37, 37) X(upgrade_38, 38) X(upgrade_39, 39) X(upgrade_40, 40) X(upgrade_41, 41) X(upgrade_42, 42)          \
  X(upgrade_43, 43) X(upgrade_44, 44) X(upgrade_45, 45) X(upgrade_46, 46) X(upgrade_47, 47) X(upgrade_48, 48)          \
  X(upgrade_49, 49) X(upgrade_50, 50) X(upgrade_51, 51) X(upgrade_52, 52) X(upgrade_53, 53) X(upgrade_54, 54)          \
  X(upgrade_55, 55) X(upgrade_56, 56) X(upgrade_57, 57) X(upgrade_58, 58) X(upgrade_59, 59) X(upgrade_60, 60)
/// How the shop marks a product.
#define STARTUP_MARKERS(X) X(none, 0) X(shop_popular, 1) X(shop_best_value, 2)
// clang-format on
ENGINE_ENUM(FeatureType, STARTUP_FEATURES)
ENGINE_ENUM(PassiveIncomeUpgradeType, STARTUP_INCOME_UPGRADES)
ENGINE_ENUM(MarkerType, STARTUP_MARKERS)

/// All hotels, from content/config/HotelsData.json.
class HotelsData {
 public:
  struct HotelLocationInfo {
    HotelId id = HotelId::None;
    engine::SpriteRef icon;
    engine::SpriteRef resultIcon;
    LocalizationKeys description;
    static void Describe(engine::Fields<HotelLocationInfo>& fields);
  };
  struct MainCurrencyByHotel {
    HotelId id = HotelId::None;
    game::Currency currency = game::Currency::Dollar;
    static void Describe(engine::Fields<MainCurrencyByHotel>& fields);
  };
  struct PassiveIncomeUpgradeInfo {
    PassiveIncomeUpgradeType type = PassiveIncomeUpgradeType::None;
    LocalizationKeys key;
    Price cost;
    float incomeReward = 0;  // per second
  };
  struct PassiveInfoByHotel {
    HotelId id = HotelId::None;
    std::vector<PassiveIncomeUpgradeInfo> infos;
  };
  struct ElevatorUnlockConditionByHotel {
    HotelId id = HotelId::None;
    std::shared_ptr<ICondition> unlockCondition;
    static void Describe(engine::Fields<ElevatorUnlockConditionByHotel>& fields);
  };
  /// A content bundle to download once a condition is met.
  struct LoadConditionInfo {
    std::string bundle;
    std::shared_ptr<ConditionInfo> condition;
    static void Describe(engine::Fields<LoadConditionInfo>& fields);
  };
  struct HotelFeatureUnlockInfo {
    FeatureType featureType = FeatureType::None;
    std::shared_ptr<ConditionInfo> condition;
    static void Describe(engine::Fields<HotelFeatureUnlockInfo>& fields);
  };
  struct ProductMarker {
    std::string productId;
    MarkerType marker = MarkerType::none;
    static void Describe(engine::Fields<ProductMarker>& fields);
  };
  std::vector<HotelLocationInfo> infos;
  std::vector<HotelId> hotelsSequence;  // the order in which they follow each other
  int hotelIncomeLimitToNotify = 3000;
  std::vector<int> hotelAccumulationLimits = {5000, 15000, 30000};  // of offline income, by prestige
  std::vector<LocalizationKeys> passiveIncomeUpgradeNames;          // of "upgrade_1" and so on, the same in all hotels
  std::vector<PassiveInfoByHotel> passiveIncomeUpgradesInfos;
  std::vector<MainCurrencyByHotel> currecyForHotel;
  std::vector<ElevatorUnlockConditionByHotel> elevatorsConditions;
  std::vector<LoadConditionInfo> bundlesLoadInfoForHotels;
  std::vector<HotelFeatureUnlockInfo> featuresConditions;
  std::vector<ProductMarker> productMarkers;

  static void Describe(engine::Fields<HotelsData>& fields);

  /// Applies the remote values; called only at the start. A document that can't be read is logged and changes nothing,
  /// except that the unlock conditions before a broken one still apply.
  void FillRemote(const TessomGameConfig& config);
  /// Adds upgrades whose token prices and rewards come from the hotel's balance.
  void AddPassiveIncomeUpgrades(HotelId hotel, const std::vector<HotelBalance::IncomeUpgrade>& upgrades);
  PassiveIncomeUpgradeInfo* FindPassiveIncomeUpgrade(HotelId hotel, PassiveIncomeUpgradeType type);

  /// `Dollar` for a hotel without a currency of its own.
  game::Currency GetCurrencyByHotel(HotelId id) const;
  const HotelLocationInfo* GetHotelInfo(HotelId id) const;
  engine::SpriteRef GetHotelResultIcon(HotelId id) const;
  /// `None` after the last one.
  HotelId GetSubsequentHotel(HotelId currentHotelId) const;
  int GetHotelLimitByPrestige(int prestige) const;
  /// For a hotel without a condition, returns one that is never met.
  std::shared_ptr<ICondition> GetElevatorConditionByHotel(HotelId id) const;
  /// Null when the feature has no condition.
  std::shared_ptr<ConditionInfo> GetUnlockConditionByFeature(FeatureType feature) const;
  MarkerType GetProductMarker(const std::string& productId) const;

  /// The upgrades of a hotel's offline income: those still to buy, or all.
  std::vector<PassiveIncomeUpgradeInfo> GetPassiveIncomeUpgradeInfos(HotelId hotel, bool all) const;
  std::vector<PassiveIncomeUpgradeInfo> GetUsedPassiveUpgrades(HotelId hotel) const;
  void SetPassiveGradeUsed(HotelId hotel, PassiveIncomeUpgradeType type);

  /// "Hotel_1.5" is level 5 of the hotel, counted from 0, and "Hotel_1.Zone_2.Toilet_1" level 1 of the object
  /// "Zone_2.Toilet": levels have one digit. Throws when there is no dot, or no digit at the end.
  static std::shared_ptr<ConditionInfo> DeserializeOpenCondition(const std::string& condition);
};

/// From the name in any letter case, or from the number; `None` for anything else.
HotelId HotelIdFromString(const std::string& value);

}  // namespace game
