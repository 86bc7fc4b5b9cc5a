/*
 * Applies the server's prices, tables, supply needs and offer rewards to the balances in the
 * target. FillBalance runs the four steps in turn; prices and needs are read here, the other two
 * are handed on. For these two, ForEachRow passes JSON to small row structs, which are parsed
 * completely into local values before anything is written to the hotel's RemoteData. A bad value
 * makes the parsing throw, and ForEachRow turns that into a log line.
 */
#include "economy/balance/RemoteBalanceFiller.h"

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>

#include "core/EnumText.h"
#include "core/LowerCase.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/RemoteTables.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

namespace {

struct RemotePrices {
  std::string id;
  std::vector<std::string> prices;  // one for each upgrade step
  static void Describe(engine::Fields<RemotePrices>& fields) {
    fields.Add<&RemotePrices::id>("id").Add<&RemotePrices::prices>("prices");
  }
};

struct RemoteNeeds {
  int prestige = 0;
  std::vector<std::vector<int>> amountsByLevel;  // each row: pairs of supply type and amount, then the level
  static void Describe(engine::Fields<RemoteNeeds>& fields) {
    fields.Add<&RemoteNeeds::prestige>("pr").Add<&RemoteNeeds::amountsByLevel>("amByLvl");
  }
};

// --- Prices ---

/// "820;toiletpaper;3": an amount of the hotel's money, then pairs of a currency or item and its amount. The first
/// amount may be 0 only with `mayBeFree`, which is set for steps that were free already.
Cost ParseCost(const std::string& text, Currency money, bool mayBeFree) {
  // In "820;toiletpaper;3", cell 0 becomes 820 of `money`; cell 1 is tried as a currency, then as
  // an item, and cell 2 is its amount. The amount must be a number even if the name turns out to
  // be neither.
  const Cells cells = Cells::Split(text, ';');
  Cost cost;
  const int price = cells.Whole(0);
  if (price != 0 || !mayBeFree) limits::kPrice.Check(price);
  cost.prices.push_back({money, static_cast<float>(price)});
  for (std::size_t i = 1; i + 1 < cells.Count(); i += 2) {
    const int amount = cells.Whole(i + 1);
    if (const auto currency = ParseEnum<Currency>(cells.Text(i))) {
      cost.prices.push_back({*currency, static_cast<float>(limits::kPrice.Check(amount))});
    } else if (const auto item = ParseEnum<TransferableItemType>(cells.Text(i), LetterCase::Ignored)) {
      limits::kAmount.Check(amount);
      cost.transferItems.push_back({*item, amount});
    }
  }
  return cost;
}

/// Prices beyond those in the remote cost stay; carried items are replaced altogether.
void Overwrite(Cost& cost, Cost remote) {
  // Prices are matched by position, not by currency, and the list may grow here but never shrinks.
  if (cost.prices.size() < remote.prices.size()) cost.prices.resize(remote.prices.size());
  std::ranges::copy(remote.prices, cost.prices.begin());
  cost.transferItems = std::move(remote.transferItems);
}

void FillPrices(PricesForPrestige& prices, const RemotePrices& remote, Currency money) {
  // Only the authored id is put in lower case, so the remote id has to arrive in lower case to
  // match. An object that this prestige doesn't list is passed over without a log line.
  const auto isSame = [&remote](const CostData& data) { return ToLower(data.id) == remote.id; };
  const auto found = std::ranges::find_if(prices.prices, isSame);
  if (found == prices.prices.end()) return;
  // An empty list would otherwise leave out every step and so set all their first prices to 0.
  if (remote.prices.empty()) throw std::runtime_error(fmt::format("{} has no prices", remote.id));
  std::vector<Cost>& costs = found->costs;
  // A list shorter than the number of steps leaves out the first ones, which are then free. All prices are read before
  // any is applied: otherwise a list with an error further on would still make those steps free.
  const std::size_t given = costs.size() - std::min(costs.size(), remote.prices.size());
  // With 5 steps and 3 prices, `given` is 2: steps 0 and 1 get a price of 0, step 2 takes the
  // first price and step 4 the third. With more prices than steps, `given` is 0 and the surplus at
  // the end is ignored.
  std::vector<Cost> read(given, Cost{{{money, 0}}, {}});
  for (std::size_t step = given; step < costs.size(); ++step) {
    read.push_back(ParseCost(remote.prices[step - given], money, costs[step].IsZero()));
  }
  for (std::size_t step = 0; step < costs.size(); ++step) Overwrite(costs[step], std::move(read[step]));
}

// Each hotel has a list whose position is the prestige, and each entry holds rows of RemotePrices.
// A prestige that the balance lacks makes `at` throw, which ends this hotel's entry; the lower
// prestiges stay filled.
void FillAllPrices(const RemoteTarget& target, const std::string& document) {
  constexpr std::string_view problem = "Exception, problem filling prices: ";
  ForEachRow(document, problem, [&](const std::string& name, const engine::Json& lists) {
    RemoteData& balance = target.balances.Need(name);
    const Currency money = target.hotels.GetCurrencyByHotel(balance.id);
    for (std::size_t prestige = 0; prestige < lists.size(); ++prestige) {
      PricesForPrestige& prices = balance.pricesByPrestige.at(prestige);
      ForEachRow(lists[prestige], problem, [&](const std::string&, const engine::Json& row) {
        FillPrices(prices, engine::ReadJson<RemotePrices>(row), money);
      });
    }
  });
}

// --- Water and electricity ---

ResourcesConditionInfoByLevel ParseLevelNeeds(const std::vector<int>& row) {
  if (row.empty()) throw std::runtime_error("a row without a level");
  ResourcesConditionInfoByLevel needs{.level = row.back()};
  limits::kLevel.Check(needs.level + 1);
  // The row {a, 5, b, 3, a, 8, 4} means level 4 with 5 of a and 3 of b; the second a goes to
  // `infosVip`, with 8. A row with only a level gives empty needs.
  for (std::size_t i = 0; i + 2 < row.size(); i += 2) {
    const ResourceAmount amount{static_cast<SupplyType>(row[i]), row[i + 1]};
    // The cast accepts any number, so a missing name is what shows that it stands for no supply.
    if (engine::ToName(amount.type).empty()) throw std::runtime_error(fmt::format("{} is no kind of supply", row[i]));
    limits::kSupply.Check(amount.amount);
    const bool isKnown = std::ranges::count(needs.infos, amount.type, &ResourceAmount::type) > 0;
    (isKnown ? needs.infosVip : needs.infos).push_back(amount);
  }
  return needs;
}

void AddNeeds(std::vector<ResourceInfoByPrestige>& all, const std::string& object, const RemoteNeeds& remote) {
  limits::kPrestige.Check(remote.prestige);
  ResourceUnlockConditionInfo info{object, {}};
  for (const auto& row : remote.amountsByLevel) info.conditions.push_back(ParseLevelNeeds(row));
  // Groups appear in the order in which their prestiges turn up, so they are found by number, not
  // by index. The result of `insert` is needed because inserting makes the old iterator invalid.
  auto group = std::ranges::find(all, remote.prestige, &ResourceInfoByPrestige::prestige);
  if (group == all.end()) group = all.insert(group, {remote.prestige, {}});
  group->infos.push_back(std::move(info));
}

}  // namespace

void FillResourcesRequirments(HotelBalances& balances, const std::string& document) {
  using NeedsByObject = engine::OrderedMap<std::string, std::vector<RemoteNeeds>>;
  constexpr std::string_view problem = "Exception while extracting resources requirments: ";
  ForEachRow(document, problem, [&](const std::string& name, const engine::Json& objects) {
    RemoteData& balance = balances.Need(name);
    // Collected apart from the balance: if any record throws, the assignment below isn't reached
    // and the hotel keeps its former needs.
    std::vector<ResourceInfoByPrestige> needs;
    for (const auto& [id, records] : engine::ReadJson<NeedsByObject>(objects)) {
      for (const RemoteNeeds& record : records) AddNeeds(needs, id, record);
    }
    balance.resourcesConditions = std::move(needs);
  });
}

// The first three steps catch the exceptions of their own documents, so one that can't be parsed
// doesn't stop the next. The time is logged in whole milliseconds.
void FillBalance(const RemoteTarget& target, const TessomGameConfig& config) {
  const auto start = std::chrono::steady_clock::now();
  FillAllPrices(target, config.pricesBalance);
  ApplyRemoteTables(config.customBalance, target);
  FillResourcesRequirments(target.balances, config.resourcesRequirments);
  target.offers.FillRewards(config.softOfferBalance);
  const std::chrono::duration<double, std::milli> elapsed = std::chrono::steady_clock::now() - start;
  engine::LogInfo("Time elapsed: {:.0f}", elapsed.count());
}

}  // namespace game
