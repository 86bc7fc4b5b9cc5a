/*
 * Exercises conditions and the trackers built on them by changing game data or raising events by
 * hand and then counting how often they tell their listeners. A stub condition with a settable
 * answer isolates the composed conditions and the scene switch, while the other cases run against
 * a test game with its own saved progress. Counters subscribe to a condition or a tracker, so each
 * expected number depends on what was raised after the counter was built. Conditions may tell
 * again while they hold, whereas a tracker tells once.
 */
#include "hotel/Conditions.h"

#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/ItemDisabler.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "engine/data/Records.h"
#include "hotel/ConditionTracker.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "tests/support/TestGame.h"

using namespace game;
using game::HotelId;
using tests::TestGame;

namespace {

// Answers with a settable value and counts how often it was asked. IsTrue is const, so the count
// goes through a const_cast, which is legal because these objects are created non-const. Changing
// isTrue raises no event.
struct Fixed : ICondition {
  bool isTrue;
  int asked = 0;
  explicit Fixed(bool isTrue) : isTrue(isTrue) {}
  std::shared_ptr<ICondition> Copy() const override { return std::make_shared<Fixed>(isTrue); }
  bool IsTrue() const override {
    ++const_cast<Fixed*>(this)->asked;
    return isTrue;
  }
  void Initialize() override {}
  void Deinitialize() override {}
};

// The subscribed lambda keeps a pointer to this object, so a Count must stay where it was built
// and exist for as long as its source may raise the event.
struct Count {
  explicit Count(ICondition& condition) {
    condition.OnConditionFullfiled.Add([this](ICondition&) { ++times; });
  }
  explicit Count(ConditionTracker& tracker) {
    tracker.OnConditionFulFilled.Add([this](ConditionTracker&) { ++times; });
  }
  int times = 0;
};

// Takes the info by value and as auto: the hotel is set on a copy, and decltype keeps the concrete
// info type instead of slicing it to a base.
std::shared_ptr<ConditionTracker> Track(TestGame& game, auto info, HotelId hotel) {
  info.hotel = hotel;
  return ConditionTracker::CreateNewTracker(game.hotels, std::make_shared<decltype(info)>(info));
}

UpgradeLevelReachedConditionInfo ObjectLevel(std::string id, int level) {
  UpgradeLevelReachedConditionInfo info;
  info.id = std::move(id);
  info.level = level;
  return info;
}

HotelLevelReachedConditionInfo HotelLevel(int level) {
  HotelLevelReachedConditionInfo info;
  info.level = level;
  return info;
}

}  // namespace

TEST_CASE("composed conditions ask all their parts and tell when a part's change decides") {
  const auto yes = std::make_shared<Fixed>(true);
  const auto no = std::make_shared<Fixed>(false);
  AndCondition both;
  // With no parts, "and" is true and "or" below is false.
  CHECK(both.IsTrue());
  both.conditions = {no, yes};
  CHECK(!both.IsTrue());
  // The false part comes first, so stopping at it would give a count of 1. Both parts are asked
  // even though the first already decides.
  CHECK(no->asked + yes->asked == 2);

  OrCondition either;
  CHECK(!either.IsTrue());
  either.conditions = {no, yes};
  const Count told(either), toldBoth(both);
  either.Initialize();
  both.Initialize();
  // The part that raises the event still answers false. The "or" holds through its other part and
  // tells, the "and" doesn't hold and stays silent.
  no->OnConditionFullfiled.Raise(*no);
  CHECK(told.times == 1);
  CHECK(toldBoth.times == 0);
  either.Deinitialize();
  no->OnConditionFullfiled.Raise(*no);
  CHECK(told.times == 1);

  // The copy is deep: its parts are new objects, and the listener that toldBoth added to the
  // original isn't carried over.
  const auto copy = std::dynamic_pointer_cast<AndCondition>(both.Copy());
  CHECK(copy->conditions[1] != yes);
  CHECK(copy->OnConditionFullfiled.IsEmpty());
}

TEST_CASE("conditions on money, objects and hotel levels follow the open hotel") {
  TestGame game;
  game.data->FindHotel(HotelId::Hotel_1)->prestigeLevel = 2;
  game.data->FindHotel(HotelId::Hotel_1)->upgradeLevel = 4;
  game.OpenHotel(HotelId::Hotel_1, {"Bar"});

  std::shared_ptr<ICondition> money;
  REQUIRE(engine::FromJson(R"({"kind": "EnoughMoney", "moneyAmount": {"currency": "Gem", "value": 100}})", money));
  money->Initialize();
  const Count rich(*money);
  The<Wallet>().SetValue(game::Currency::Gem, 99);
  The<Wallet>().SetValue(game::Currency::Gem, 100);
  The<Wallet>().SetValue(game::Currency::Dollar, 1);
  // 99 gems fall short of 100, and 100 are just enough. The change in dollars tells once more,
  // since the gems still suffice.
  CHECK(rich.times == 2);

  IsLevelReachedCondition bar(&game.Upgrader("Bar"), 3);
  bar.Initialize();
  const Count bars(bar);
  for (const int level : {2, 3, 4}) game.Upgrade("Bar", level);
  // Level 2 is below the asked 3, while 3 and 4 both tell: a bare condition repeats itself as long
  // as it holds.
  CHECK(bars.times == 2);

  HotelLevelReachedCondition hotelLevel(5);
  hotelLevel.Initialize();
  // The saved prestige level 2 is counted in, so the asked level 5 is reported as 25, the same
  // number that the upgrade event below carries.
  CHECK(hotelLevel.Level() == 25);
  CHECK(!hotelLevel.IsTrue());
  const Count levels(hotelLevel);
  game.data->UpdateHotelLevel(HotelId::Hotel_1, 1);
  The<GameEventSystem>().Emit(5);
  // Neither the change in the saved data nor an event of another kind makes the condition tell. It
  // takes an UpgradeHotelEvent.
  CHECK(levels.times == 0);
  The<GameEventSystem>().Emit(game::UpgradeHotelEvent{"Hotel_1", 25});
  CHECK(levels.times == 1);
}

TEST_CASE("a tracker tells once when its condition becomes true, and not after the hotel has closed") {
  TestGame game;
  game.OpenHotel(HotelId::Hotel_1, {"Bar", "Pool"});
  const auto bar = Track(game, ObjectLevel("Bar", 2), HotelId::Hotel_1);
  const auto pool = Track(game, ObjectLevel("Pool", 1), HotelId::Hotel_1);
  const Count bars(*bar), pools(*pool);
  for (const int level : {1, 2, 3}) game.Upgrade("Bar", level);
  // Level 2 fulfils the tracker, and level 3 adds no second call.
  CHECK(bars.times == 1);
  CHECK(bar->IsFulFilled());
  CHECK(!pool->IsFulFilled());

  const engine::Ref<game::BaseUpgrader> upgrader = &game.Upgrader("Pool");
  game.hotels.OnHotelClosed.Raise(*game.session);
  // Level 1 is what this tracker waits for, but it has stopped listening once the hotel closed.
  game.Upgrade("Pool", 1);
  CHECK(pools.times == 0);

  // An unknown object is logged and still yields a tracker, which isn't fulfilled. Only missing
  // info yields no tracker at all.
  const auto missing = Track(game, ObjectLevel("Spa", 1), HotelId::Hotel_1);
  CHECK(game.run.log.Count("upgrader Spa not found in hotel: Hotel_1") == 1);
  CHECK(!missing->IsFulFilled());
  CHECK(!ConditionTracker::CreateNewTracker(game.hotels, nullptr));
}

TEST_CASE("a tracker of a hotel that is not open judges by that hotel's saved progress") {
  TestGame game;
  game.OpenHotel(HotelId::Hotel_1);
  const auto tracker = Track(game, HotelLevel(3), HotelId::Hotel_1);
  CHECK(!tracker->IsFulFilled());
  game.CloseHotel();
  game.data->UpdateHotelLevel(HotelId::Hotel_2, 9);
  game.OpenHotel(HotelId::Hotel_2);
  // Hotel_2 is open and has had its level updated with 9, which must not count for a tracker of
  // Hotel_1.
  CHECK(!tracker->IsFulFilled());
  game.data->UpdateHotelLevel(HotelId::Hotel_1, 3);
  CHECK(tracker->IsFulFilled());
}

TEST_CASE("a later prestige fulfils conditions on levels, but not those on unlocked objects") {
  TestGame game;
  game.data->FindHotel(HotelId::Hotel_2)->prestigeLevel = 1;
  // Prestige 1 alone is enough for level 9. The unlocked object below has to be in the saved list
  // itself.
  CHECK(Track(game, HotelLevel(9), HotelId::Hotel_2)->IsFulFilled());
  ObjectUnlockedConditionInfo unlocked;
  unlocked.id = "Zone_2";
  const auto tracker = Track(game, unlocked, HotelId::Hotel_2);
  CHECK(!tracker->IsFulFilled());
  game.data->FindHotel(HotelId::Hotel_2)->unlockItems = {"Zone_2"};
  CHECK(tracker->IsFulFilled());
}

TEST_CASE("a part of the scene shows itself once its condition holds") {
  tests::TestRun run;
  const auto condition = std::make_shared<Fixed>(false);
  engine::Node& part = run.scene.CreateNode("Part");
  const engine::Ref<ItemDisabler> disabler = run.Place<ItemDisabler>("Switch", {}, [&](ItemDisabler& made) {
    made.rootForDisable = part;
    made.condition = condition;
  });
  run.Step(2);
  CHECK(!part.IsActive());
  disabler->GetNode().SetActive(false);
  // Turning the switch off and on must not lose the wait for the condition.
  disabler->GetNode().SetActive(true);
  run.Step(2);
  // No event is raised here, so the disabler can notice only by asking again. The checks place
  // that later than 10 and at most 22 frames after the change.
  condition->isTrue = true;
  run.Step(10);
  CHECK(!part.IsActive());
  run.Step(12);
  CHECK(part.IsActive());
  CHECK(disabler.IsDestroyed());
}
