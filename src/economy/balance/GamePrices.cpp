#include "economy/balance/GamePrices.h"

#include <algorithm>

#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

namespace {

/// A JSON object of names and whole numbers; throws for anything else.
template <class E>
engine::OrderedMap<E, int> ReadAmounts(const std::string& text) {
  engine::OrderedMap<E, int> amounts;
  std::string problem;
  if (!engine::FromJson(text, amounts, &problem)) throw std::runtime_error(problem);
  return amounts;
}

LocalizationKeys FindKey(const std::vector<GamePrices::LocalizationByCurrency>& rows, game::Currency currency) {
  const auto found = std::ranges::find(rows, currency, &GamePrices::LocalizationByCurrency::currency);
  return found == rows.end() ? LocalizationKeys() : found->key;
}

}  // namespace

void GamePrices::FillRemote(const TessomGameConfig& config) {
  try {
    const auto amounts = ReadAmounts<HardPricePointType>(config.hardPricesBalance);
    hardPlacementsValues.clear();
    for (const auto& [placement, gems] : amounts) hardPlacementsValues.push_back({gems, placement});
  } catch (const std::exception&) {
    engine::LogError("Exception filling hard prices balance");
  }
  try {
    const auto amounts = ReadAmounts<game::Currency>(config.initialCurrenciesAmount);
    initializAmountOfMoney.clear();
    for (const auto& [currency, amount] : amounts) {
      initializAmountOfMoney.push_back({currency, static_cast<float>(amount)});
    }
  } catch (const std::exception&) {
    engine::LogError("Exception filling initial amount of money");
  }
}

int GamePrices::GetHardPriceForPlacement(HardPricePointType placement) const {
  const auto found = std::ranges::find(hardPlacementsValues, placement, &HardValueBySpendPlacement::placement);
  if (found == hardPlacementsValues.end()) {
    throw std::runtime_error("no gem price for " + std::string(engine::ToName(placement)));
  }
  return found->value;
}

LocalizationKeys GamePrices::GetEndlessOfferLocalizationByCurrency(game::Currency currency) const {
  return FindKey(endlessOfferLocalizations, currency);
}
LocalizationKeys GamePrices::GetLotteryShopLocalizationByCurrency(game::Currency currency) const {
  return FindKey(lotteryShopLocalizations, currency);
}

void GamePrices::HardValueBySpendPlacement::Describe(engine::Fields<HardValueBySpendPlacement>& fields) {
  fields.Add<&HardValueBySpendPlacement::value>("value").Add<&HardValueBySpendPlacement::placement>("placement");
}
void GamePrices::LocalizationByCurrency::Describe(engine::Fields<LocalizationByCurrency>& fields) {
  fields.Add<&LocalizationByCurrency::key>("key").Add<&LocalizationByCurrency::currency>("currency");
}
void GamePrices::Describe(engine::Fields<GamePrices>& fields) {
  fields.Add<&GamePrices::initializAmountOfMoney>("initializAmountOfMoney")
      .Add<&GamePrices::hardPlacementsValues>("hardPlacementsValues")
      .Add<&GamePrices::timeToWithdrawMoney>("timeToWithdrawMoney")
      .Add<&GamePrices::goalsPriority>("goalsPriority")
      .Add<&GamePrices::endlessOfferLocalizations>("endlessOfferLocalizations")
      .Add<&GamePrices::lotteryShopLocalizations>("lotteryShopLocalizations");
}

}  // namespace game
