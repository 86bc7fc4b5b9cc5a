/*
 * Answers lookups about currencies from lists that Describe binds to JSON keys, and prices
 * purchases with exchange rates that arrive separately. FillRemoteBalance takes the remote config
 * and hands its rate document to SetExchangeRates, which splits the rows into rates for currencies
 * and rates for transferable items. The price methods find a rate by the pair of what is bought
 * and what pays, then scale it to the amount wanted. They throw until a matching rate has been
 * loaded, so the remote values must be applied before anything is priced.
 */
#include "economy/CurrencyData.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

namespace {

constexpr const char* kHardButtonKey = "WasHardButtonUnlocked";

// One row of the remote rate document. The target stays a string because it may name either a
// Currency or a TransferableItemType. SetExchangeRates unpacks the fields by position, so their
// order matters.
struct RemoteExchangeRate {
  Currency currencyFrom = Currency::Gem;
  std::string currencyTo;
  float priceForOne = 0;
  static void Describe(engine::Fields<RemoteExchangeRate>& fields) {
    fields.Add<&RemoteExchangeRate::currencyFrom>("currencyFrom")
        .Add<&RemoteExchangeRate::currencyTo>("currencyTo")
        .Add<&RemoteExchangeRate::priceForOne>("priceForOne");
  }
};

}  // namespace

void CurrencyData::FillRemoteBalance(const TessomGameConfig& config) {
  constexpr std::string_view problem = "Exception filling currency balance: ";
  hardUpgradeMigrationPrice = config.hardUpgradeMigrationPrice;
  migrationSoftMultiplier = config.migrationSoftMultiplier;
  chinaMigrationSoftMultiplier = config.chinaMigrationSoftMultiplier;
  // The borders and the rates are attempted separately, so a broken value in one doesn't keep the
  // other from being applied.
  Attempt(problem, [&] {
    const Cells borders = Cells::Split(config.compensationBorders, ':');
    limits::kTokens.Check(borders.Whole(0));
    // With "20:-1" only the 20 is checked, and {20, -1} is stored. The assignment comes after both
    // checks, so a border out of range leaves the old pair in place.
    if (borders.Whole(1) >= 0) limits::kTokens.Check(borders.Whole(1));  // negative: no upper border
    hardCompensationBorders = {borders.Whole(0), borders.Whole(1)};
  });
  Attempt(problem, [&] {
    // An empty document keeps the present rates instead of clearing them.
    if (!config.exchangeRates.empty()) SetExchangeRates(config.exchangeRates);
  });
}

void CurrencyData::SetExchangeRates(const std::string& document) {
  // Rows are gathered in local lists, so that an exception from parsing or from a price out of
  // limits leaves both old lists whole.
  std::vector<CurrencyExchangeRate> currencies;
  std::vector<TransferItemsExchangeRate> items;
  for (const auto& [from, to, price] : engine::ParseJson<std::vector<RemoteExchangeRate>>(document)) {
    limits::kExchange.Check(price);
    // Each rate is stored for one unit: a row from Gem to Ticket with price 5 becomes {Ticket, 1}
    // for {Gem, 5}. The name is tried in both enums, and a row whose name is in neither is dropped
    // without an error.
    if (const auto currency = engine::FromName<Currency>(to)) currencies.push_back({{*currency, 1}, {from, price}});
    if (const auto item = engine::FromName<TransferableItemType>(to)) items.push_back({{*item, 1}, {from, price}});
  }
  exchangeRates = std::move(currencies);
  transferItemsExchangeRates = std::move(items);
}

bool CurrencyData::IsSoftCurrency(Currency currency) const { return Contains(softCurrencies, currency); }
bool CurrencyData::IsEventCurrency(Currency currency) const { return Contains(eventCurrencies, currency); }

engine::SpriteRef CurrencyData::GetCurrencyIconByPlacement(CurrencyPlacementType placement, Currency cur) const {
  // Only the first row that lists the placement counts. If it has no icon for the currency, later
  // rows with the same placement aren't tried.
  const auto row = std::ranges::find_if(
      currencyByPlacement, [placement](const auto& candidate) { return Contains(candidate.placements, placement); });
  if (row == currencyByPlacement.end()) return {};
  const auto* icon = FindRow<&CurrencyIcons::cur>(row->icons, cur);
  return icon ? icon->icon : engine::SpriteRef();
}

engine::SpriteRef CurrencyData::GetResourceIcon(SupplyType type) const {
  const auto* row = FindRow<&ResourceIconInfo::type>(resourcesIcons, type);
  return row ? row->icon : engine::SpriteRef();
}

engine::Color CurrencyData::GetCurrencyColor(Currency currency) const {
  const auto* row = FindRow<&CurrencyColor::currency>(currencyColors, currency);
  // The fallback needs at least one row: at(0) throws when the list is empty.
  return row ? row->color : currencyColors.at(0).color;
}

const engine::TextMaterial& CurrencyData::GetCurrencyMaterial(Currency currency) const {
  const auto* row = FindRow<&CurrencyMaterial::currency>(currencyMaterials, currency);
  // The result refers to an element of the list, so it is valid only while currencyMaterials stays
  // unchanged.
  return row ? row->mat : currencyMaterials.at(0).mat;
}

LocalizationKeys CurrencyData::GetCurrencyDescription(Currency currency) const {
  const auto* row = FindRow<&CurrencyDescription::currencyType>(currencyDescriptions, currency);
  return row ? row->localizedDescription : LocalizationKeys();
}

// Returns the first match, so with duplicate rows the earlier one wins. The pointer leads into
// exchangeRates and dangles once SetExchangeRates replaces that list.
const CurrencyData::CurrencyExchangeRate* CurrencyData::GetCurrencyExchangeRate(Currency toBuy,
                                                                                Currency buyWith) const {
  for (const CurrencyExchangeRate& rate : exchangeRates) {
    if (rate.currency.currency == toBuy && rate.exchangePrice.currency == buyWith) return &rate;
  }
  return nullptr;
}

Price CurrencyData::GetCurrencyExchangePrice(const Price& toBuy, Currency buyWith) const {
  const CurrencyExchangeRate* rate = GetCurrencyExchangeRate(toBuy.currency, buyWith);
  if (!rate) throw std::runtime_error("no exchange rate for " + toBuy.ToString());
  // At 0.5 gems for one, 3 units give 1.5 and cost 2, while 5 units give 2.5 and also cost 2,
  // because halves go to the even number. One unit gives 0.5, which rounds to 0 and is raised to 1
  // below.
  const double price = engine::RoundHalfEven(toBuy.value * rate->exchangePrice.value / rate->currency.value);
  return {buyWith, std::max(1.0f, static_cast<float>(price))};
}

const CurrencyData::TransferItemsExchangeRate* CurrencyData::GetTransferItemExchangeRate(TransferableItemType toBuy,
                                                                                         Currency buyWith) const {
  for (const TransferItemsExchangeRate& rate : transferItemsExchangeRates) {
    if (rate.itemSet.type == toBuy && rate.exchangePrice.currency == buyWith) return &rate;
  }
  return nullptr;
}

Price CurrencyData::GetTransferItemExchangePrice(const TransferableItemSet& toBuy, Currency buyWith) const {
  const TransferItemsExchangeRate* rate = GetTransferItemExchangeRate(toBuy.type, buyWith);
  if (!rate) throw std::runtime_error("no exchange rate for " + toBuy.ToString());
  // Unlike currency prices, this one isn't rounded and may be 0: 3 items at 0.5 each cost 1.5.
  const float price =
      rate->exchangePrice.value * static_cast<float>(toBuy.value) / static_cast<float>(rate->itemSet.value);
  return {buyWith, std::max(0.0f, price)};
}

void CurrencyData::SortCurrencyItems(std::vector<Price>& prices) const {
  // The sort key is the iterator that find returns. A currency that isn't listed yields the end
  // iterator, which compares greater than any position, and the stable sort keeps such entries in
  // order. With the sorting {Gem, Ticket}, the prices Dollar, Ticket, Gem become Gem, Ticket,
  // Dollar.
  std::ranges::stable_sort(prices, {},
                           [this](const Price& price) { return std::ranges::find(currenciesSorting, price.currency); });
}

// The flag is kept as an integer, where true is written as 1 and any other number reads as false.
bool CurrencyData::WasHardButtonUnlocked() { return CloudPlayerPrefs::GetInt(kHardButtonKey) == 1; }
void CurrencyData::SetWasHardButtonUnlocked(bool wasUnlocked) { CloudPlayerPrefs::SetInt(kHardButtonKey, wasUnlocked); }

void CurrencyData::CurrencyIcons::Describe(engine::Fields<CurrencyIcons>& fields) {
  fields.Add<&CurrencyIcons::cur>("cur").Add<&CurrencyIcons::icon>("icon");
}
void CurrencyData::CurrencyIconByPlacement::Describe(engine::Fields<CurrencyIconByPlacement>& fields) {
  fields.Add<&CurrencyIconByPlacement::placements>("placements").Add<&CurrencyIconByPlacement::icons>("icons");
}
void CurrencyData::ResourceIconInfo::Describe(engine::Fields<ResourceIconInfo>& fields) {
  fields.Add<&ResourceIconInfo::type>("type").Add<&ResourceIconInfo::icon>("icon");
}
void CurrencyData::CurrencyColor::Describe(engine::Fields<CurrencyColor>& fields) {
  fields.Add<&CurrencyColor::currency>("currency").Add<&CurrencyColor::color>("color");
}
void CurrencyData::CurrencyMaterial::Describe(engine::Fields<CurrencyMaterial>& fields) {
  fields.Add<&CurrencyMaterial::currency>("currency").Add<&CurrencyMaterial::mat>("mat");
}
void CurrencyData::CurrencyDescription::Describe(engine::Fields<CurrencyDescription>& fields) {
  // These two keys begin with a capital, unlike the member names, and have to match the data
  // exactly.
  fields.Add<&CurrencyDescription::currencyType>("CurrencyType")
      .Add<&CurrencyDescription::localizedDescription>("LocalizedDescription");
}
void CurrencyData::CurrencyExchangeRate::Describe(engine::Fields<CurrencyExchangeRate>& fields) {
  fields.Add<&CurrencyExchangeRate::currency>("currency").Add<&CurrencyExchangeRate::exchangePrice>("exchangePrice");
}
void CurrencyData::TransferItemsExchangeRate::Describe(engine::Fields<TransferItemsExchangeRate>& fields) {
  fields.Add<&TransferItemsExchangeRate::itemSet>("itemSet").Add<&TransferItemsExchangeRate::exchangePrice>(
      "exchangePrice");
}

// The rates, the borders and three of the migration numbers are left out here, since
// FillRemoteBalance sets them. Of the migration values only tiketsMigrationMultiplier is read with
// the lists.
void CurrencyData::Describe(engine::Fields<CurrencyData>& fields) {
  fields.Add<&CurrencyData::currencyByPlacement>("currencyByPlacement")
      .Add<&CurrencyData::resourcesIcons>("resourcesIcons")
      .Add<&CurrencyData::currencyColors>("currencyColors")
      .Add<&CurrencyData::softCurrencies>("softCurrencies")
      .Add<&CurrencyData::currencyMaterials>("currencyMaterials")
      .Add<&CurrencyData::currencyDescriptions>("currencyDescriptions")
      .Add<&CurrencyData::currenciesSorting>("currenciesSorting")
      .Add<&CurrencyData::eventCurrencies>("eventCurrencies")
      .Add<&CurrencyData::notEnoughResourcesColor>("notEnoughResourcesColor")
      .Add<&CurrencyData::notEnoughHardFontMaterial>("notEnoughHardFontMaterial")
      .Add<&CurrencyData::notEnoughHardFontMaterialEvent>("notEnoughHardFontMaterialEvent")
      .Add<&CurrencyData::tiketsMigrationMultiplier>("tiketsMigrationMultiplier");
}

}  // namespace game
