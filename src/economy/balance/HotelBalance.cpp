/*
 * Maps the balance file of each hotel to a HotelBalance and checks the numbers in it. The Describe
 * functions tie the JSON keys to the fields, while Check covers the rules that span several
 * fields, such as list lengths that must match the number of prestiges. HotelsInOrder is the list
 * that RegisterHotelBalances walks, and ReadHotelBalance loads one hotel on request. Reading and
 * registering build their key with the same helper, so both mean the same file.
 */
#include "economy/balance/HotelBalance.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/ConfigTypes.h"
#include "engine/data/Records.h"

namespace game {

namespace {

// Hotel_1 gives "Hotel_1/Balance". The enum name is part of the key, so renaming a hotel in the
// enum also means renaming its folder.
std::string KeyOf(HotelId hotel) { return fmt::format("{}/Balance", engine::ToName(hotel)); }

}  // namespace

// The quoted names here and in the functions below are the keys that designers write in the
// balance files, so changing one means changing the files of all hotels.
void HotelBalance::Level::Describe(engine::Fields<Level>& fields) {
  fields.Add<&Level::stars>("stars").Add<&Level::reward>("reward").Add<&Level::tokens>("tokens");
}

void HotelBalance::Prestige::Describe(engine::Fields<Prestige>& fields) {
  fields.Add<&Prestige::scalers>("scalers").Add<&Prestige::reward>("reward").Add<&Prestige::tokens>("tokens");
}

void HotelBalance::Room::Describe(engine::Fields<Room>& fields) {
  fields.Add<&Room::level>("level").Add<&Room::rent>("rent").Add<&Room::tips>("tips");
  fields.Add<&Room::isPremium>("isPremium");
}

void HotelBalance::Service::Describe(engine::Fields<Service>& fields) {
  fields.Add<&Service::kind>("kind").Add<&Service::pays>("pays").Add<&Service::chance>("chance");
  fields.Add<&Service::every>("every").Add<&Service::pack>("pack");
}

void HotelBalance::Wish::Describe(engine::Fields<Wish>& fields) {
  fields.Add<&Wish::tips>("tips").Add<&Wish::tokens>("tokens").Add<&Wish::stars>("stars").Add<&Wish::pause>("pause");
}

void HotelBalance::IncomeUpgrade::Describe(engine::Fields<IncomeUpgrade>& fields) {
  fields.Add<&IncomeUpgrade::price>("price").Add<&IncomeUpgrade::income>("income");
}

void HotelBalance::Staff::Describe(engine::Fields<Staff>& fields) {
  fields.Add<&Staff::speed>("speed").Add<&Staff::cleaning>("cleaning");
  fields.Add<&Staff::items>("items").Add<&Staff::crew>("crew");
}

void HotelBalance::Object::Describe(engine::Fields<Object>& fields) {
  // Required() follows each field it applies to. Only goods may be left out, because not every
  // object asks the player to bring items.
  fields.Add<&Object::id>("id").Required().Add<&Object::kind>("kind").Required();
  fields.Add<&Object::from>("from").Required().Add<&Object::price>("price").Required();
  fields.Add<&Object::goods>("goods");
}

void HotelBalance::Describe(engine::Fields<HotelBalance>& fields) {
  fields.Add<&HotelBalance::levels>("levels")
      .Add<&HotelBalance::prestige>("prestige")
      .Add<&HotelBalance::rooms>("rooms")
      .Add<&HotelBalance::services>("services")
      .Add<&HotelBalance::wish>("wish")
      .Add<&HotelBalance::vipTips>("vipTips")
      .Add<&HotelBalance::billValue>("billValue")
      .Add<&HotelBalance::stars>("stars")
      .Add<&HotelBalance::passiveIncome>("passiveIncome")
      .Add<&HotelBalance::incomeUpgrades>("incomeUpgrades")
      .Add<&HotelBalance::cleaners>("cleaners")
      .Add<&HotelBalance::suppliers>("suppliers")
      .Add<&HotelBalance::waiters>("waiters")
      .Add<&HotelBalance::objects>("objects");
}

// Adds each broken rule to the log and goes on, so that one run can show a designer several
// mistakes. Later checks therefore can't assume that earlier ones held.
void HotelBalance::Check(engine::ReadLog& log) const {
  constexpr std::size_t kPrestiges = 3;
  const auto need = [&log](bool holds, std::string place, std::string_view text) {
    if (!holds) log.errors.push_back({std::move(place), std::string(text)});
  };
  // The count must match exactly, because these lists are read by prestige or step. An empty list
  // passes only when the expected count is 0.
  const auto areAboveZero = [](const auto& numbers, std::size_t count) {
    return numbers.size() == count && std::ranges::all_of(numbers, [](auto number) { return number > 0; });
  };
  // Two entries and not three: prestige 0 is the starting point and has no factor of its own.
  need(areAboveZero(prestige.scalers, kPrestiges - 1) && areAboveZero(prestige.tokens, kPrestiges - 1), "/prestige",
       "needs a factor and tokens for each of the two steps to the next prestige, all above 0");
  need(prestige.reward > 0 && vipTips > 0 && billValue > 0, "", "needs prestige reward, vipTips, billValue > 0");
  need(!levels.empty(), "/levels", "a hotel needs levels");
  for (std::size_t i = 0; i < levels.size(); ++i) {
    const std::string place = fmt::format("/levels/{}", i);
    // The first level is compared with 0. With stars of 10, 25 and 25 the third level is reported,
    // as 25 is not more than 25.
    need(levels[i].stars > (i ? levels[i - 1].stars : 0), place, "each level needs more stars than the last");
    need(areAboveZero(levels[i].reward, kPrestiges) && areAboveZero(levels[i].tokens, kPrestiges), place,
         "needs a reward and tokens for each of the three prestiges, all above 0");
  }
  for (std::size_t i = 0; i < rooms.size(); ++i) {
    need(rooms[i].rent > 0 && rooms[i].tips > 0, fmt::format("/rooms/{}", i), "needs rent and tips above 0");
  }
  for (std::size_t i = 0; i < services.size(); ++i) {
    // Guests of these two kinds arrive on a timer, so an interval of 0 would leave no time between
    // them. Other kinds may leave "every" at 0.
    const bool comeByThemselves =
        services[i].kind == UpgradeEventType::Parking || services[i].kind == UpgradeEventType::Bar;
    need(!comeByThemselves || services[i].every > 0, fmt::format("/services/{}", i),
         "needs \"every\", the time between two guests, above 0");
  }
  for (std::size_t i = 0; i < objects.size(); ++i) {
    // The binding names all members of Object in the order of their declaration, so adding or
    // moving a member there means changing this line too.
    const auto& [id, kind, from, price, goods] = objects[i];
    const std::string place = fmt::format("/objects/{}", i);
    const auto* starsOfKind = stars.Find(kind);
    // The star list is shared by all objects of a kind, so it may be longer than this object's
    // steps: three entries also serve an object with two steps.
    need(starsOfKind && starsOfKind->size() >= from.size(), place, "\"stars\" has too few steps for its kind");
    need(price.size() == kPrestiges, place, "needs prices for exactly three prestiges");
    for (const std::vector<int>& steps : price) {
      const bool isFirst = id == "Zone_1" || id == "Zone_1.Room_01";  // both exist from the start
      // A first step that costs 0 is accepted only for these two ids, and only if it costs 0 at
      // prestige 0 as well.
      const bool isGiven = isFirst && !steps.empty() && price[0][0] == 0 && steps[0] == 0;
      // A given first step is left out of both the list and the count. For Zone_1 with three steps
      // priced 0, 50 and 80, the values 50 and 80 are checked against a count of 2. The
      // parentheses matter: braces would make a vector of two iterators.
      need(areAboveZero(std::vector(steps.begin() + isGiven, steps.end()), from.size() - isGiven), place,
           "needs a price for each step at each prestige, all above 0");
    }
  }
}

const std::vector<HotelId>& HotelsInOrder() {
  using enum HotelId;
  // Built on the first call and kept until the program ends, so callers may hold on to the
  // reference. A hotel that is not listed here is not registered with the content checker.
  static const std::vector hotels = {Hotel_1, Hotel_2, Hotel_3, Hotel_4,  Hotel_6, Hotel_Halloween,
                                     Hotel_7, Hotel_8, Hotel_9, Hotel_10, Hotel_11};
  return hotels;
}

void RegisterHotelBalances() {
  for (const HotelId hotel : HotelsInOrder()) engine::RegisterConfig<HotelBalance>(KeyOf(hotel));
}

// Nothing is cached here: each call reads the asset into a new record, so a caller that needs the
// numbers again should keep the result.
HotelBalance ReadHotelBalance(HotelId hotel) {
  HotelBalance balance;
  engine::App::Get().assets.Read(KeyOf(hotel), balance);
  return balance;
}

}  // namespace game
