#pragma once

#include <vector>

#include "economy/Cost.h"
#include "economy/SupplyType.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Text.h"
#include "ui/LocalizationKeys.h"

namespace game {
struct TessomGameConfig;

/// Where an icon is shown: each place may have a drawing of its own.
// clang-format off
#define UI_CURRENCY_PLACEMENTS(X)                                                                                      \
  X(None, 0) X(Hud, 1) X(StarsPopup, 2) X(HotelStatsPopup, 3) X(Prestige, 4) X(ItemFlight, 5) X(OfferPopup, 6)         \
  X(UpgradeRoomPopup, 7) X(PlusIcon, 8) X(Claim, 9) X(PlainIcon, 10) X(SoftOffer1, 11) X(SoftOffer2, 12)               \
  X(SoftOffer3, 13) X(Floor, 14) X(BattlePassPopup, 15) X(BattlePassPurchase, 16) X(CascadingAwards, 17)               \
  X(InappPopups, 18) X(CascadingAwardsProgressBar, 19) X(CascadingAwardsGrandReward, 20) X(ModularEvent, 21)           \
  X(DailyBankReward, 22) X(ModularEventPoint, 23) X(RewardsMarathon, 24) X(MultiOfferPopup, 25)                        \
  X(EndlessOfferPopup, 26) X(Lottery, 27) X(LotteryShop, 28) X(LotteryProgressBar, 29)
// clang-format on
ENGINE_ENUM(CurrencyPlacementType, UI_CURRENCY_PLACEMENTS)

/// How currencies look, from content/config/CurrencyData.json, and what gems buy, from the remote values.
class CurrencyData {
 public:
  struct CurrencyIcons {
    Currency cur = Currency::Dollar;
    engine::SpriteRef icon;
    static void Describe(engine::Fields<CurrencyIcons>& fields);
  };
  /// Which icon each currency has in these placements.
  struct CurrencyIconByPlacement {
    std::vector<CurrencyPlacementType> placements;
    std::vector<CurrencyIcons> icons;
    static void Describe(engine::Fields<CurrencyIconByPlacement>& fields);
  };
  struct ResourceIconInfo {
    SupplyType type = SupplyType::None;
    engine::SpriteRef icon;
    static void Describe(engine::Fields<ResourceIconInfo>& fields);
  };
  struct CurrencyColor {
    Currency currency = Currency::Dollar;
    engine::Color color;
    static void Describe(engine::Fields<CurrencyColor>& fields);
  };
  struct CurrencyMaterial {
    Currency currency = Currency::Dollar;
    engine::TextMaterial mat;
    static void Describe(engine::Fields<CurrencyMaterial>& fields);
  };
  struct CurrencyDescription {
    Currency currencyType = Currency::Dollar;
    LocalizationKeys localizedDescription;
    static void Describe(engine::Fields<CurrencyDescription>& fields);
  };
  struct CurrencyExchangeRate {
    Price currency;       // what is bought
    Price exchangePrice;  // what it costs
    static void Describe(engine::Fields<CurrencyExchangeRate>& fields);
  };
  struct TransferItemsExchangeRate {
    TransferableItemSet itemSet;
    Price exchangePrice;
    static void Describe(engine::Fields<TransferItemsExchangeRate>& fields);
  };
  struct Borders {
    int x = 0, y = 0;
  };

  std::vector<CurrencyIconByPlacement> currencyByPlacement;
  std::vector<ResourceIconInfo> resourcesIcons;
  std::vector<CurrencyColor> currencyColors;
  std::vector<Currency> softCurrencies;  // the hotels' own currencies
  std::vector<CurrencyMaterial> currencyMaterials;
  std::vector<CurrencyDescription> currencyDescriptions;
  std::vector<Currency> currenciesSorting;  // the order in which rewards are listed
  std::vector<Currency> eventCurrencies;
  engine::Color notEnoughResourcesColor;
  engine::TextMaterial notEnoughHardFontMaterial;  // for a gem price that the player can't pay
  engine::TextMaterial notEnoughHardFontMaterialEvent;
  std::vector<CurrencyExchangeRate> exchangeRates;
  std::vector<TransferItemsExchangeRate> transferItemsExchangeRates;

  // For the migration of old saves.
  Borders hardCompensationBorders;
  float hardUpgradeMigrationPrice = 0;
  float migrationSoftMultiplier = 0;
  float chinaMigrationSoftMultiplier = 0;
  float tiketsMigrationMultiplier = 1;

  static void Describe(engine::Fields<CurrencyData>& fields);

  /// Applies the remote values; called only at the start. A broken value is logged and changes nothing.
  void FillRemoteBalance(const TessomGameConfig& config);

  bool IsSoftCurrency(Currency currency) const;
  bool IsEventCurrency(Currency currency) const;
  /// Empty when the currency has no icon for this placement.
  engine::SpriteRef GetCurrencyIconByPlacement(CurrencyPlacementType placement, Currency cur) const;
  engine::SpriteRef GetResourceIcon(SupplyType type) const;
  /// A currency that isn't listed gets the first colour and material, and no description.
  engine::Color GetCurrencyColor(Currency currency) const;
  const engine::TextMaterial& GetCurrencyMaterial(Currency currency) const;
  LocalizationKeys GetCurrencyDescription(Currency currency) const;

  const CurrencyExchangeRate* GetCurrencyExchangeRate(Currency toBuy, Currency buyWith) const;
  /// Rounded, and never less than 1. Throws when there is no such rate, so that nothing is given away.
  Price GetCurrencyExchangePrice(const Price& toBuy, Currency buyWith) const;
  const TransferItemsExchangeRate* GetTransferItemExchangeRate(TransferableItemType toBuy, Currency buyWith) const;
  Price GetTransferItemExchangePrice(const TransferableItemSet& toBuy, Currency buyWith) const;

  /// Sorted by `currenciesSorting`; currencies that aren't in there follow, in their present order.
  void SortCurrencyItems(std::vector<Price>& prices) const;

  /// Whether the player has been shown the buttons that cost gems; stored.
  static bool WasHardButtonUnlocked();
  static void SetWasHardButtonUnlocked(bool wasUnlocked);

 private:
  /// Replaces all rates: what the document doesn't name can't be bought any more. A broken document changes nothing.
  void SetExchangeRates(const std::string& document);
};

}  // namespace game
