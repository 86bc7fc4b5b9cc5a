/*
 * Turns the authored balance of each hotel into the records the game works with. An Author reads
 * one balance, puts the hotel's currency on prices, rents and tips and fills one RemoteData; the
 * hotel's offer and its passive income upgrades come from the same Author. Results are appended,
 * so they stand in the order of HotelsInOrder. Entries missing where `at` is used and services of
 * an unknown kind throw instead of leaving half a record.
 */
#include "economy/balance/AuthoredBalance.h"

#include "economy/balance/HotelBalance.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/RemoteData.h"

namespace game {

namespace {

/// Builds the records of one hotel, in its currency.
class Author {
 public:
  Author(HotelId id, game::Currency money) : _balance(ReadHotelBalance(id)), _money(money) { _data.id = id; }

  Price VipTips() const { return Money(_balance.vipTips); }
  const std::vector<HotelBalance::IncomeUpgrade>& IncomeUpgrades() const { return _balance.incomeUpgrades; }
  // May run once for an Author, since the finished record is moved out. VipTips and IncomeUpgrades
  // read the balance, which stays, so they work afterwards too.
  RemoteData Write() {
    WriteRewards();
    WriteServices();
    WriteStaff();
    WritePrices();
    return std::move(_data);
  }

 private:
  Price Money(int amount) const { return {_money, static_cast<float>(amount)}; }
  static Price Tokens(int amount) { return {game::Currency::Token, static_cast<float>(amount)}; }

  void WriteRewards() {
    const auto& [scalers, reward, tokens] = _balance.prestige;
    _data.prestigeScalers = scalers;
    _data.prestigeUpgradeRewardSoft = Money(reward);
    for (const int count : tokens) _data.prestigeUpgradeReward.push_back(Tokens(count));
    for (const HotelBalance::Level& level : _balance.levels) {
      HotelLevelInfoNew info{level.stars, {}};
      for (std::size_t prestige = 0; prestige < level.reward.size(); ++prestige) {
        // One reward for each prestige, money and tokens in the same cost. `at` throws when a
        // level lists fewer token counts than money amounts.
        info.reachReward.push_back({{Money(level.reward[prestige]), Tokens(level.tokens.at(prestige))}, {}});
      }
      _data.hotelStarsInfoByPrestige.push_back(std::move(info));
    }
    for (const auto& [kind, stars] : _balance.stars) {
      // Levels are numbered from 1 by position: stars of 2 and 3 become level 1 with 2 and level 2
      // with 3.
      int level = 1;
      for (const int count : stars) _data.upgradeEventsRewardInfo.push_back({kind, level++, count});
    }
    for (const auto& [kind, incomes] : _balance.passiveIncome) {
      int level = 1;
      for (const float income : incomes) _data.passiveIncomeInfo.push_back({kind, level++, income});
    }
  }

  void WriteServices() {
    // Any rows that a new RemoteData brings along would otherwise stand before the authored ones.
    _data.roomIncomeData.clear();
    for (const HotelBalance::Room& room : _balance.rooms) {
      _data.roomIncomeData.push_back({room.level, Money(room.rent), Money(room.tips), room.isPremium});
    }
    _data.moneyCountInStack = _balance.billValue;
    _data.wishTips = Money(_balance.wish.tips);
    _data.wishFullfillTokensReward = _balance.wish.tokens;
    _data.wishFullfillStarsReward = _balance.wish.stars;
    _data.nextWishCountdown = _balance.wish.pause;
    for (const HotelBalance::Service& service : _balance.services) WriteService(service);
  }

  void WriteService(const HotelBalance::Service& service) {
    // For services that guests choose by chance. Parking and the bar get a pause between arrivals
    // instead.
    const auto write = [&service](auto& reward, float& chance) {
      reward = service.pays;
      chance = service.chance;
    };
    switch (service.kind) {
      case UpgradeEventType::Toilet: write(_data.toiletUseReward, _data.customerWantToiletPossibility); break;
      // Both kinds fill the same two fields, so if a hotel lists both, the later one in its
      // services counts.
      case UpgradeEventType::Vending:
      case UpgradeEventType::Coffee: write(_data.vendingUseReward, _data.customerWantVendingPossibility); break;
      case UpgradeEventType::Restaurant:
        write(_data.restaurantServeReward, _data.customerWantRestaurantPossibility);
        break;
      case UpgradeEventType::FireZone:
        write(_data.fireplaceUseReward, _data.customerWantFireplacePossibility);
        // A pack of 4 is stored as 3; the mats and towels below follow the same rule.
        _data.logsForOneLog = service.pack - 1;
        break;
      case UpgradeEventType::StoneGarden:
        write(_data.gardeneUseReward, _data.customerWantGardenPossibility);
        _data.matForOneMat = service.pack - 1;
        break;
      case UpgradeEventType::Pool:
        write(_data.poolUseReward, _data.customerWantPoolPossibility);
        _data.towelsForOneTowel = service.pack - 1;
        break;
      case UpgradeEventType::Parking:
        _data.parkingCarServeReward = service.pays;
        _data.parkingCarArrivalCooldown = service.every;
        break;
      case UpgradeEventType::Bar:
        _data.barServeReward = service.pays;
        _data.barClientArrivalCooldown = service.every;
        break;
      default: throw std::runtime_error(fmt::format("{} is no service", engine::ToName(service.kind)));
    }
  }

  void WriteStaff() {
    _data.cleanerUpgradeSpeedData.clear();
    for (const HotelBalance::Staff& staff : _balance.cleaners) {
      _data.cleanerUpgradeSpeedData.push_back({staff.speed, staff.cleaning});
    }
    const auto payInOwnMoney = [this](auto& rows) {
      // Each row must already hold a price. Its amount stays, and only the currency changes.
      for (auto& row : rows) row.cost.prices.at(0).currency = _money;
    };
    payInOwnMoney(_data.cleanerUpgradeSpeedData);
    payInOwnMoney(_data.conciergeUpgradeSpeedData);
    payInOwnMoney(_data.conciergePrice);
    payInOwnMoney(_data.cleanerPrice);
    _data.costCollectMoneyConcierge.prices.at(0).currency = _money;
    _data.costCollectMoneyCleaner.prices.at(0).currency = _money;
    // Copied after the steps above, so that the pool cleaners get both the authored speeds and the
    // hotel's currency.
    _data.poolCleanerUpgradeData = _data.cleanerUpgradeSpeedData;
    for (const HotelBalance::Staff& staff : _balance.suppliers) {
      _data.supplierUpgradeData.push_back({staff.speed, staff.items, staff.crew});
    }
    for (const HotelBalance::Staff& staff : _balance.waiters) {
      _data.waiterUpgradeData.push_back({staff.speed, staff.items, staff.crew});
    }
  }

  void WritePrices() {
    // One list for each of three prestiges; a fourth price list of an object makes `at` throw
    // below.
    _data.pricesByPrestige.resize(3);
    for (const HotelBalance::Object& object : _balance.objects) {
      // Counts the steps that cost nothing at the first prestige: prices of 0, 0 and 50 give 2.
      const auto gifts = object.price.empty() ? 0 : std::ranges::count(object.price[0], 0);
      _data.objects.push_back({object.id, object.kind, object.from, static_cast<int>(gifts)});
      for (std::size_t prestige = 0; prestige < object.price.size(); ++prestige) {
        CostData costs{object.id, {}};
        for (const int price : object.price[prestige]) costs.costs.push_back({{Money(price)}, {}});
        // Goods are asked for with the first step only, at each prestige. An object with goods but
        // an empty price list throws here.
        for (const auto& [item, count] : object.goods) costs.costs.at(0).transferItems.push_back({item, count});
        _data.pricesByPrestige.at(prestige).prices.push_back(std::move(costs));
      }
    }
  }

  const HotelBalance _balance;
  game::Currency _money;
  RemoteData _data;
};

}  // namespace

void ReadAuthoredBalance(HotelBalances& balances, IngameOfferData& offers, HotelsData& hotels) {
  for (const HotelId id : HotelsInOrder()) {
    Author author(id, hotels.GetCurrencyByHotel(id));
    balances.all.push_back(author.Write());
    // Starts from the offer shared by all hotels; the id and the tips are then set for this one.
    IngameOfferData::IngameOfferInfo& offer = offers.ingameOfferInfoByHotel.emplace_back(offers.everyHotel);
    offer.id = id;
    offer.vipTips = author.VipTips();
    hotels.AddPassiveIncomeUpgrades(id, author.IncomeUpgrades());
  }
}

}  // namespace game
