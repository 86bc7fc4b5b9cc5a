/*
 * Holds gem prices, starting money and a few shared settings, and looks them up by placement or
 * currency. Describe covers only the part that comes from the config file. Gem prices and starting
 * money enter through FillRemote, so GetHardPriceForPlacement has nothing to return until that has
 * run.
 */
#include "economy/balance/GamePrices.h"

#include <nlohmann/json.hpp>

#include "core/Collections.h"
#include "core/EnumText.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/data/Records.h"

namespace game {

void GamePrices::FillRemote(const TessomGameConfig& config) {
  const auto setGems = [this](const std::string& name, const engine::Json& row) {
    const int gems = engine::ReadJson<int>(row);
    // The range check and the name lookup both come before FindOrAddRow, so a rejected row neither
    // changes a price nor leaves a new entry at 0 gems.
    limits::kPrice.Check(gems);
    const auto placement = NeedEnum<HardPricePointType>(name);
    FindOrAddRow<&HardValueBySpendPlacement::placement>(hardPlacementsValues, placement).value = gems;
  };
  ForEachRow(config.hardPricesBalance, "Exception filling hard prices balance: ", setGems);
  Attempt("Exception filling initial amount of money: ", [&] {
    if (config.initialCurrenciesAmount.empty()) return;
    const auto amounts = engine::ParseJson<engine::OrderedMap<std::string, int>>(config.initialCurrenciesAmount);
    // The list is built aside and moved in last, so one bad name or amount keeps the whole
    // previous starting money and not a mix of both.
    std::vector<Price> money;
    for (const auto& [name, amount] : amounts) {
      limits::kStock.Check(amount);
      FindOrAddRow<&Price::currency>(money, NeedEnum<Currency>(name)).value = static_cast<float>(amount);
    }
    initializAmountOfMoney = std::move(money);
  });
}

int GamePrices::GetHardPriceForPlacement(HardPricePointType placement) const {
  const auto* row = FindRow<&HardValueBySpendPlacement::placement>(hardPlacementsValues, placement);
  if (!row) throw std::runtime_error("no gem price for " + std::string(engine::ToName(placement)));
  return row->value;
}

LocalizationKeys GamePrices::GetEndlessOfferLocalizationByCurrency(game::Currency currency) const {
  const auto* row = FindRow<&LocalizationByCurrency::currency>(endlessOfferLocalizations, currency);
  // Unlike a missing gem price, a currency without a row is no error here: the caller gets default
  // keys.
  return row ? row->key : LocalizationKeys();
}
LocalizationKeys GamePrices::GetLotteryShopLocalizationByCurrency(game::Currency currency) const {
  const auto* row = FindRow<&LocalizationByCurrency::currency>(lotteryShopLocalizations, currency);
  return row ? row->key : LocalizationKeys();
}

void GamePrices::LocalizationByCurrency::Describe(engine::Fields<LocalizationByCurrency>& fields) {
  fields.Add<&LocalizationByCurrency::key>("key").Add<&LocalizationByCurrency::currency>("currency");
}
void GamePrices::Describe(engine::Fields<GamePrices>& fields) {
  fields.Add<&GamePrices::timeToWithdrawMoney>("timeToWithdrawMoney")
      .Add<&GamePrices::goalsPriority>("goalsPriority")
      .Add<&GamePrices::endlessOfferLocalizations>("endlessOfferLocalizations")
      .Add<&GamePrices::lotteryShopLocalizations>("lotteryShopLocalizations");
}

}  // namespace game
