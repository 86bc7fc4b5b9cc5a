#include "economy/balance/RemoteBalanceFiller.h"

#include <algorithm>
#include <chrono>

#include "core/EnumText.h"
#include "core/LowerCase.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/RemoteTables.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

namespace {

struct RemotePrices {
  std::string id;
  std::vector<std::string> prices;  // one a step
  static void Describe(engine::Fields<RemotePrices>& fields) {
    fields.Add<&RemotePrices::id>("id").Add<&RemotePrices::prices>("prices");
  }
};

struct RemoteNeeds {
  int prestige = 0;
  std::vector<std::vector<int>> amountsByLevel;  // pairs of type and amount, then the level
  static void Describe(engine::Fields<RemoteNeeds>& fields) {
    fields.Add<&RemoteNeeds::prestige>("pr").Add<&RemoteNeeds::amountsByLevel>("amByLvl");
  }
};

/// False for an empty document, which is fine. Throws when it can't be read.
template <class T>
bool ReadDocument(const std::string& document, T& value) {
  std::string problem;
  if (document.empty()) return false;
  if (!engine::FromJson(document, value, &problem)) throw std::runtime_error(problem);
  return true;
}

RemoteData* FindHotel(std::vector<RemoteData>& hotels, HotelId id) {
  const auto found = std::ranges::find(hotels, id, &RemoteData::id);
  return found == hotels.end() ? nullptr : &*found;
}

// --- Prices ---

/// "820;toiletpaper;3": money of the hotel, then pairs of a currency or an item and an amount.
game::Cost ParseCost(const std::string& text, game::Currency money) {
  const Cells cells = Cells::Split(text, ';');
  game::Cost cost;
  cost.prices.push_back({money, static_cast<float>(cells.Whole(0))});
  for (std::size_t i = 1; i + 1 < cells.Count(); i += 2) {
    const int amount = cells.Whole(i + 1);
    if (const auto currency = ParseEnum<game::Currency>(cells.Text(i))) {
      cost.prices.push_back({*currency, static_cast<float>(amount)});
    } else if (const auto item = ParseEnum<TransferableItemType>(cells.Text(i), LetterCase::Ignored)) {
      cost.transferItems.push_back({*item, amount});
    }
  }
  return cost;
}

/// Prices that the remote cost doesn't name stay; carried items are replaced altogether.
void Overwrite(game::Cost& cost, game::Cost remote) {
  if (cost.prices.size() < remote.prices.size()) cost.prices.resize(remote.prices.size());
  std::ranges::copy(remote.prices, cost.prices.begin());
  cost.transferItems = std::move(remote.transferItems);
}

void FillPrices(RemoteData& hotel, std::size_t prestige, RemotePrices remote, game::Currency money) {
  auto& prices = hotel.pricesByPrestige.at(prestige).prices;
  const auto isSame = [&remote](const CostData& data) { return ToLower(data.id) == remote.id; };
  const auto found = std::ranges::find_if(prices, isSame);
  if (found == prices.end()) return;
  while (remote.prices.size() < found->costs.size()) remote.prices.insert(remote.prices.begin(), "0");
  std::vector<game::Cost> costs;  // all of them first: half a broken entry would give steps away
  for (std::size_t step = 0; step < found->costs.size(); ++step) costs.push_back(ParseCost(remote.prices[step], money));
  for (std::size_t step = 0; step < costs.size(); ++step) Overwrite(found->costs[step], std::move(costs[step]));
}

void FillAllPrices(std::vector<RemoteData>& hotels, const std::string& document, const HotelsData& hotelsData) {
  engine::OrderedMap<std::string, std::vector<std::vector<RemotePrices>>> byHotel;
  if (!ReadDocument(document, byHotel)) return;
  for (const auto& [name, lists] : byHotel) {
    const auto id = ParseEnum<HotelId>(name);
    if (!id) throw std::runtime_error(fmt::format("there is no hotel {}", name));
    RemoteData* hotel = FindHotel(hotels, *id);
    if (!hotel) continue;
    for (std::size_t prestige = 0; prestige < lists.size(); ++prestige) {
      for (const RemotePrices& prices : lists[prestige]) {
        FillPrices(*hotel, prestige, prices, hotelsData.GetCurrencyByHotel(*id));
      }
    }
  }
}

// --- Water and electricity ---

ResourcesConditionInfoByLevel ParseLevelNeeds(const std::vector<int>& row) {
  if (row.empty()) throw std::runtime_error("a row without a level");
  ResourcesConditionInfoByLevel needs{.level = row.back()};
  for (std::size_t i = 0; i + 2 < row.size(); i += 2) {
    const ResourceAmount amount{static_cast<SupplyType>(row[i]), row[i + 1]};
    const bool isKnown = std::ranges::count(needs.infos, amount.type, &ResourceAmount::type) > 0;
    (isKnown ? needs.infosVip : needs.infos).push_back(amount);
  }
  return needs;
}

std::vector<ResourceInfoByPrestige> ParseNeeds(
    const engine::OrderedMap<std::string, std::vector<RemoteNeeds>>& objects) {
  std::vector<ResourceInfoByPrestige> byPrestige;
  for (const auto& [id, records] : objects) {
    for (const RemoteNeeds& record : records) {
      ResourceUnlockConditionInfo info{id, {}};
      for (const auto& row : record.amountsByLevel) info.conditions.push_back(ParseLevelNeeds(row));
      auto group = std::ranges::find(byPrestige, record.prestige, &ResourceInfoByPrestige::prestige);
      if (group == byPrestige.end()) group = byPrestige.insert(group, {record.prestige, {}});
      group->infos.push_back(std::move(info));
    }
  }
  return byPrestige;
}

/// Runs one step; when it fails, says so and goes on.
template <class Step>
void Guard(std::string_view problem, Step step) {
  try {
    step();
  } catch (const std::exception& error) {
    engine::LogInfo("{}{}", problem, error.what());
  }
}

}  // namespace

void FillResourcesRequirments(std::vector<RemoteData>& hotels, const std::string& document) {
  constexpr std::string_view problem = "Exception while extracting resources requirments: ";
  engine::OrderedMap<std::string, engine::OrderedMap<std::string, std::vector<RemoteNeeds>>> byHotel;
  Guard(problem, [&] { ReadDocument(document, byHotel); });
  for (const auto& [name, objects] : byHotel) {
    Guard(problem, [&] {
      const auto id = ParseEnum<HotelId>(name);
      RemoteData* hotel = id ? FindHotel(hotels, *id) : nullptr;
      if (hotel) hotel->resourcesConditions = ParseNeeds(objects);
    });
  }
}

void FillBalance(std::vector<RemoteData>& hotels, IngameOfferData& offers, const TessomGameConfig& config,
                 HotelsData& hotelsData) {
  const auto start = std::chrono::steady_clock::now();
  Guard("Exception, problem filling prices: ", [&] { FillAllPrices(hotels, config.pricesBalance, hotelsData); });

  RemoteTables tables(hotels, offers, hotelsData);
  Guard("Exception, problem filling custom balance: ", [&] {
    engine::OrderedMap<std::string, std::vector<std::vector<std::string>>> rows;
    if (ReadDocument(config.customBalance, rows)) tables.Apply(rows);
  });
  FillResourcesRequirments(hotels, config.resourcesRequirments);
  Guard("Exception, problem filling offers: ", [&] { offers.FillRemoteBalance(tables.VipTips(), hotelsData, config); });
  hotelsData.FillRemoteData(tables.IncomeUpgrades());

  const std::chrono::duration<double, std::milli> elapsed = std::chrono::steady_clock::now() - start;
  engine::LogInfo("Time elapsed: {:.0f}", elapsed.count());
}

}  // namespace game
