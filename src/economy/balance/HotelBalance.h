#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/TransferableItemType.h"
#include "economy/UpgradeEventType.h"
#include "engine/data/Fields.h"

namespace game {

/// The numbers of one hotel as a designer writes them, in content/hotels/NAME/config/Balance.json. The game reads them
/// once, into its own records (RemoteData and others).
struct HotelBalance {
  struct Level {
    int stars = 0;            // the total needed to reach this level
    std::vector<int> reward;  // in the hotel's money, at prestige 0, 1 and 2
    std::vector<int> tokens;
    static void Describe(engine::Fields<Level>& fields);
  };
  struct Prestige {
    std::vector<float> scalers;  // multipliers of what guests pay at prestige 1 and 2
    int reward = 0;
    std::vector<int> tokens;
    static void Describe(engine::Fields<Prestige>& fields);
  };
  struct Room {
    int level = 1, rent = 0, tips = 0;
    bool isPremium = false;  // a design paid by advert or gems
    static void Describe(engine::Fields<Room>& fields);
  };
  struct Service {
    UpgradeEventType kind{};
    int pays = 0;
    float chance = 0;  // the probability that a guest wants this service
    int every = 0;     // seconds between clients (parking and bar only)
    int pack = 1;      // how many guests one delivered item serves (pool, fire zone and stone garden only)
    static void Describe(engine::Fields<Service>& fields);
  };
  struct Wish {
    int tips = 0, tokens = 0, stars = 0;
    int pause = 0;  // seconds after a wish before the next one can come
    static void Describe(engine::Fields<Wish>& fields);
  };
  struct IncomeUpgrade {
    int price = 0;
    float income = 0;  // per second
    static void Describe(engine::Fields<IncomeUpgrade>& fields);
  };
  struct Staff {
    float speed = 4;     // metres per second
    float cleaning = 1;  // spots per second
    int items = 1;       // how many are carried at once
    int crew = 1;
    static void Describe(engine::Fields<Staff>& fields);
  };
  struct Object {
    std::string id;
    UpgradeEventType kind{};
    std::vector<int> from;                                // displayed hotel level from which each step can be bought
    std::vector<std::vector<int>> price;                  // of each step, at prestige 0, 1 and 2
    engine::OrderedMap<TransferableItemType, int> goods;  // items that the player must bring for the first step
    static void Describe(engine::Fields<Object>& fields);
  };

  std::vector<Level> levels;  // from level 2 up
  Prestige prestige;
  std::vector<Room> rooms;
  std::vector<Service> services;
  Wish wish;
  int vipTips = 0;
  int billValue = 0;
  engine::OrderedMap<UpgradeEventType, std::vector<int>> stars;            // for each step of an object of that kind
  engine::OrderedMap<UpgradeEventType, std::vector<float>> passiveIncome;  // per second, by level
  std::vector<IncomeUpgrade> incomeUpgrades;
  std::vector<Staff> cleaners, suppliers, waiters;  // by level
  std::vector<Object> objects;

  static void Describe(engine::Fields<HotelBalance>& fields);
  /// Logs values that would break the game.
  void Check(engine::ReadLog& log) const;
};

/// The hotels in their order on the map; the seasonal hotel comes before `Hotel_7`.
const std::vector<HotelId>& HotelsInOrder();

HotelBalance ReadHotelBalance(HotelId hotel);

/// Tells the content checker about the balance files.
void RegisterHotelBalances();

}  // namespace game
