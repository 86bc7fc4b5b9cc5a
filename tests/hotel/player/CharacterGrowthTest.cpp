/*
 * Checks what levels do for the character, both as numbers from the stats controller and as
 * measured in play. House opens an inn, optionally with a saved record, and measures walking
 * speed, cleaning time and carrying capacity by letting the character do these things. The other
 * tests buy levels with tokens, read the saved text back, and load old or broken records.
 * Preferences and services are reached through global accessors, so a test that needs two houses
 * in turn closes the first one's scope before it builds the second.
 */
#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "economy/Wallet.h"
#include "economy/balance/PlayerData.h"
#include "economy/progress/HotelData.h"
#include "engine/input/Pointer.h"
#include "engine/prefs/Preferences.h"
#include "hotel/money/Bills.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/PlayerAbility.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/player/PlayerStatsController.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "tests/hotel/Inn.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

using namespace game;

namespace {

constexpr const char* kSavedKey = "PlayerSavedStats";

/// An open house whose character has its skills.
struct House : tests::Inn {
  // The saved text and the extra setup run in the callback handed to Inn, thus before the hotel is
  // announced as loaded in the body. The callback holds both parameters by reference and is good
  // for the construction only.
  explicit House(const std::string& saved = "", const std::function<void()>& more = {})
      : Inn([&] {
          if (!saved.empty()) engine::App::Get().preferences.SetText(kSavedKey, saved);
          if (more) more();
        }) {
    hotels.OnHotelLoaded.Raise(*session);
  }
  PlayerStatsController& Stats() const { return players->StatsController(); }
  std::string Saved() { return run.app.preferences.GetText(kSavedKey); }
  static void SetTokens(float amount) { The<Wallet>().SetValue(Currency::Token, amount); }
  static float Tokens() { return The<Wallet>().GetValue(Currency::Token); }

  /// Metres a second, once it walks.
  float Walk() {
    StandAt({-5, 0, 12});  // nothing stands in the way to the right
    Input2DListener& input = The<UIController>().InputManager();
    // The finger is pressed at the listener as well as through the pointer, and the release
    // further down does both again, so that the next measurement starts without a touch.
    input.OnPointerDown({300, 300});
    run.app.pointer.Push({engine::Pointer::Event::Kind::Down, {300, 300}});
    run.Step();
    run.app.pointer.Push({engine::Pointer::Event::Kind::Move, {400, 300}});
    // The first half second lets the character get up to speed and isn't measured. If he then
    // covers 2 metres in the second half, the result is 4 metres a second.
    Wait(0.5);
    const float from = hotel->playerCharacter->GetNode().Position().x;
    Wait(0.5);
    const float way = hotel->playerCharacter->GetNode().Position().x - from;
    run.app.pointer.Push({engine::Pointer::Event::Kind::Up, {400, 300}});
    input.OnPointerUp(input.LastPoint());
    run.Step();
    return way / 0.5f;
  }
  /// Seconds that cleaning a spot takes, without the delay before it begins.
  double Clean() {
    CleaningZone& spot = *hotel->Rooms->UnlockedApartments().at(0)->GetCleaningZones().at(0);
    StandAt({0, 0, 5});
    // He waits elsewhere while the spot gets dirty, so the count begins with his arrival.
    run.Step(2);
    spot.SetDirty();
    StandAt(spot.GetNode().Position());
    int steps = 0;
    // Stops after 600 steps, ten seconds, so a spot that never gets ready can't hang the test.
    // With 60 steps a second, 90 steps and a delay of 0.5 give 1 second.
    for (; steps < 600 && !spot.IsReady(); ++steps) run.Step();
    return steps / 60.0 - spot.delay;
  }
  /// Packs that fit into the hands.
  int Carry() {
    const ItemsHolderBase& shelf = *hotel->storages.at(0)->Shelves().at(0);
    CharacterCarryHandler& hands = *hotel->playerCharacter->carryHandler;
    // The middle of the shelf's collider is where items are handed out; multiplying by (1, 0, 1)
    // puts the point on the ground.
    StandAt(shelf.interactionHandler->GetNode().GetBelow<engine::Collider>()->WorldBounds().Center() *
            engine::vec3(1, 0, 1));
    Wait(5);
    return hands.holder->CurrentBoxesCount();
  }
};

}  // namespace

TEST_CASE("the character is as fast, strong and good at cleaning as his levels promise") {
  // Both houses open with the same zones and room, so that the measurements differ by the
  // character's level alone.
  const auto openStorage = [] {
    for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet"}) The<HotelData>().UnlockItem(id);
    engine::App::Get().preferences.SetInt("LastState_Zone_1.Room_01_Hotel_1", 1);
  };
  const auto measure = [](House& house) { return std::tuple(house.Walk(), house.Clean(), house.Carry()); };
  float walked = 0, promisedSpeed = 0, promisedBroom = 0;
  double cleaned = 0;
  int carried = 0;
  {
    House beginner("", openStorage);
    std::tie(walked, cleaned, carried) = measure(beginner);
  }
  House house("", openStorage);
  house.SetTokens(1000);
  for (int i = 0; i < 10; ++i) CHECK(house.Stats().TryUpdateLevel());
  promisedSpeed = house.Stats().GetStatAddedValue(PlayerStatsType::Speed);
  // The ability's value is a percentage: 10 becomes a share of 0.1.
  promisedBroom = house.Stats().GetAbilityValueOnLevel(PlayerAbilityType::CleaningSpeed, 10) / 100;
  REQUIRE(promisedSpeed > 0.05f);
  REQUIRE(promisedBroom == doctest::Approx(0.1));
  const auto [fasterWalk, fasterBroom, strongerArms] = measure(house);
  CHECK(fasterWalk / walked == doctest::Approx(1 + promisedSpeed).epsilon(0.005));
  // Cleaning is measured as time, so the quotient is the other way round than for walking: a share
  // of 0.1 turns 1.1 seconds into 1.
  CHECK(cleaned / fasterBroom == doctest::Approx(1 + promisedBroom).epsilon(0.04));  // one frame is 2 %
  CHECK(strongerArms == carried + 1);

  const PlayerCleaningHandler& broom = house.hotel->playerCharacter->CleaningHandler();
  CHECK(broom.CleaningSound() == SoundType::broom_swift);
  // Going back to the start has to reach the running character as well, both in the sound of his
  // broom and in his pace.
  house.Stats().ResetLevel();
  CHECK(broom.CleaningSound() == SoundType::cleaning_process);
  CHECK(house.Walk() == doctest::Approx(walked).epsilon(0.005));
}

TEST_CASE("a character whom guests like gets more tips") {
  House house;
  house.SetTokens(10000);
  const float before = house.hotel->bills->CheckTipsReward(100);
  // Read anew at each call, because the level rises in the loop below. A value of 20 would turn a
  // tip of 10 into 12.
  const auto promised = [&] {
    return house.Stats().GetAbilityValueOnLevel(PlayerAbilityType::TipsIncome, house.Stats().Level());
  };
  while (house.Stats().GetAbilityLevel(PlayerAbilityType::TipsIncome) < 2) REQUIRE(house.Stats().TryUpdateLevel());
  CHECK(house.hotel->bills->CheckTipsReward(100) == doctest::Approx(before * (1 + promised() / 100)));
}

TEST_CASE("tokens buy levels, and levels bring abilities") {
  House house;
  PlayerStatsController& stats = house.Stats();
  CHECK(house.Saved() == R"({"level":0,"abilities":[]})");
  auto& levels = house.Record<OnPlayerLevelUpdatedEvent>();
  // The price of four levels together is exactly 25, the first being free, so one token less
  // reaches just three.
  house.SetTokens(24);
  CHECK(stats.GetAvailableUpgradesCount() == 3);
  house.SetTokens(25);
  CHECK(stats.GetAvailableUpgradesCount() == 4);
  CHECK(stats.TryUpdateLevel());  // the first is a gift
  CHECK(house.Tokens() == 25);
  CHECK(house.Saved() == R"({"level":1,"abilities":[]})");
  // The second level costs 5 of the 25 tokens and brings the first ability, which is why the saved
  // list is no longer empty.
  CHECK(stats.TryUpdateLevel());
  CHECK(house.Tokens() == 20);
  CHECK(house.Saved() == R"({"level":2,"abilities":[{"type":3,"level":1}]})");
  REQUIRE(levels.size() == 2);
  CHECK(levels[1].upgradeInfo.perk == "TipsIncome");
  CHECK(levels[1].upgradeInfo.perkAmount == 20);
  // The event states the perk in per cent, the stat as a share: 20 against 0.2.
  CHECK(stats.GetStatAddedValue(PlayerStatsType::TipsIncome) == doctest::Approx(0.2));

  // Too few tokens for the third level must leave both the level and the balance untouched.
  house.SetTokens(7);
  CHECK(!stats.TryUpdateLevel());
  CHECK(stats.Level() == 2);
  CHECK(house.Tokens() == 7);

  // More levels than there are stop at the last one. From there on there is no price and nothing
  // to buy.
  stats.LevelUp(100);
  CHECK(stats.IsMaxLevel());
  CHECK(!stats.GetNextUpgradePrice());
  CHECK(stats.GetAvailableUpgradesCount() == 0);
  CHECK(!stats.TryUpdateLevel());
  CHECK(stats.GetStatAddedValue(PlayerStatsType::Income) == doctest::Approx(1));
  // The scaler is one plus the added value, so an addition of 1 doubles the income.
  CHECK(GetStatScaler(PlayerStatsType::Income, The<PlayerData>()) == doctest::Approx(2));
  CHECK(stats.GetAbilityLevel(PlayerAbilityType::Magnet) == 3);
}

TEST_CASE("an old save gets its levels at once, as far as its tokens reach") {
  // The inner function keeps its own copy of the target, because House calls it after this lambda
  // has returned.
  const auto withTarget = [](int target) {
    return [target] { engine::App::Get().preferences.SetInt("TargetMigrationPlayerLevel", target); };
  };
  struct Case {
    const char* name;
    int target;
    float tokens;
    int level;
    float left;
  };
  // Target, tokens, level reached and tokens left. Five levels cost 184, so 200 leave 16, while 25
  // pay for four and leave nothing. With a target of 0 an ordinary upgrade takes place, the free
  // first level. With 2 tokens the second level, at 5, is out of reach.
  const Case cases[] = {
      {"all of them", 5, 200, 5, 16},
      {"fewer tokens", 5, 25, 4, 0},
      {"none is no target", 0, 25, 1, 25},
      {"only the gift", 3, 2, 1, 2},
  };
  for (const Case& c : cases) {
    CAPTURE(c.name);
    House house("", withTarget(c.target));
    house.SetTokens(c.tokens);
    house.Stats().RecalculateMigrationLevel();
    // A single upgrade covers the whole way to the target, and the target is gone afterwards, so
    // that it can't be applied twice.
    CHECK(house.Stats().TryUpdateLevel());
    CHECK(house.Stats().Level() == c.level);
    CHECK(house.Tokens() == c.left);
    CHECK(!house.Stats().TargetMigrationPlayerLevel());
  }
}

TEST_CASE("a spoiled record of the character is kept aside, and play goes on") {
  {
    House house("{\"level\":oops");
    CHECK(house.Stats().Level() == 0);
    // The text is copied unchanged under a second key, since the next save goes to the usual one.
    CHECK(house.run.app.preferences.GetText("PlayerSavedStats_unreadable") == "{\"level\":oops");
    CHECK(house.Stats().TryUpdateLevel());
  }
  // The record lacks an ability that its level brings by now, and has an unknown one.
  House known(R"({"level":13,"abilities":[{"type":3,"level":1},{"type":77,"level":2}]})");
  // Magnet is missing in the record and comes from level 13, at its first level. The entry of type
  // 77 doesn't keep the rest from being loaded.
  CHECK(known.Stats().GetAbilityLevel(PlayerAbilityType::Magnet) == 1);
  CHECK(known.Stats().FindAbility(PlayerAbilityType::CleaningRadius));
}

TEST_CASE("an ability that was out of sight when its hotel closed is seen in the next") {
  House house;
  house.Stats().LevelUp(100);
  const PlayerCharacter& man = *house.hotel->playerCharacter;
  // Counts the character's direct children that are switched on themselves, whatever the state of
  // their parents.
  const auto countSeen = [&] {
    return std::ranges::count_if(man.GetNode().Children(), [](const auto& child) { return child->IsActiveSelf(); });
  };
  house.Wait(3);
  const auto outside = countSeen();
  house.Stats().FindAbility(PlayerAbilityType::CleaningRadius)->SetHidden(true);
  // Loading the same session again stands for the next hotel. The ability hidden just before must
  // not stay hidden, or its ring would be missing from the count.
  house.hotels.OnHotelLoaded.Raise(*house.session);
  house.StandAt(house.hotel->Rooms->UnlockedApartments().at(0)->GetCleaningZones().at(0)->GetNode().Position());
  house.Wait(3);
  CHECK(countSeen() == outside + 1);  // the ring of the ability
}

TEST_CASE("a hotel may close while a character with abilities stands in one of its rooms") {
  House house;
  house.Stats().LevelUp(100);
  const PlayerCharacter& man = *house.hotel->playerCharacter;
  house.StandAt(house.hotel->Rooms->UnlockedApartments().at(0)->GetCleaningZones().at(0)->GetNode().Position());
  house.Wait(1);
  REQUIRE(!man.EnteredRooms().empty());
  // The closing is announced while he is still in the room; he leaves it afterwards, with the
  // hotel already closed.
  house.hotels.OnHotelClosed.Raise(*house.session);
  house.StandAt({-5, 0, 12});  // the end of a scene lets him leave the room, too
  house.Wait(1);
  CHECK(man.EnteredRooms().empty());
}
