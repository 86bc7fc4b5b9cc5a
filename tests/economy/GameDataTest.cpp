/*
 * Checks what the player's progress becomes across starts: how new, damaged, old and newer saves
 * are read, how levels, prestige and premium are counted, and what hotels earn while nobody plays.
 * A TestGame is started as soon as it exists, so game.data and the services can be used at once,
 * and Load starts it again from a given text. Records changed directly reach the preferences only
 * after Dirty and then Save. The income cases work with two stored times, when a hotel was left
 * and when the game was last saved, and move a virtual clock instead of waiting.
 */
#include "economy/progress/GameData.h"

#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/IncomeCalculator.h"
#include "economy/progress/SaveCheck.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/StoredMoney.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "hotel/BaseObject.h"
#include "tests/support/Services.h"
#include "tests/support/TestGame.h"

using namespace game;
using enum HotelId;
using engine::TimeSpan;
using game::BaseObject;
using game::TransportType;
using game::UpgradeEventType;
using tests::TestGame;

namespace {

// Returns the stored text and not the records in memory, so a changed record shows here after
// Dirty and Save.
std::string Saved(const TestGame& game) { return game.run.app.preferences.GetText("savedGame"); }

/// A new start with this saved game.
void Load(TestGame& game, const std::string& savedGame) {
  // Start reads the save from the preferences, so the text has to be there first.
  game.run.app.preferences.SetText("savedGame", savedGame);
  game.Start();
}

}  // namespace

TEST_CASE("a new player starts in the first hotel, and the game is written at once") {
  TestGame game;
  CHECK(game.data->CurrentHotelId() == Hotel_1);
  CHECK(game.data->GetUnlockedHotels() == std::vector{Hotel_1});
  // The comparison covers the beginning of the text, so it also pins the order in which the fields
  // are written.
  CHECK(Saved(game).starts_with(R"({"unlockedHotels":[1],"HotelData":[{"version":1,"Id":1,)"));
  const std::string before = Saved(game);
  // The record is changed without GameData knowing, so the first Save has nothing to write and the
  // text stays the same until Dirty is called.
  The<HotelData>().startsCount = 3;
  game.data->Save();
  CHECK(Saved(game) == before);
  game.data->Dirty();
  game.data->Save();
  CHECK(Saved(game) != before);
}

TEST_CASE("a saved game that can't be read is kept, and the game starts all the same") {
  TestGame game;
  game.run.app.preferences.SetText("currentHotelId", "Hotel_99");
  Load(game, R"({"unlockedHotels":[1,2],)");
  // The text is kept under a key of its own, because the new game is written to "savedGame" at
  // once and would overwrite it.
  CHECK(game.run.app.preferences.GetText("savedGame_unreadable") == R"({"unlockedHotels":[1,2],)");
  CHECK(game.run.log.Count("can't be read") == 1);
  CHECK(game.data->CurrentHotelId() == Hotel_1);
}

TEST_CASE("only the unreadable parts of a saved game are lost, and its old text is kept") {
  TestGame game;
  // The damage is of several kinds: a text among numbers, a number in place of a list, a list as
  // an ID, a count too large for 32 bits, an empty record and an object as the skin. Each value is
  // dropped by itself while its neighbours survive, as conciergeLevel 2 beside the oversized count
  // shows.
  const std::string old = R"({"unlockedHotels":[1,"x",3],"HotelData":[{"Id":1,"StartsCount":7,"unlockItems":5},)"
                          R"({"Id":[],"StartsCount":8},{"Id":3,"StartsCount":99999999999,"conciergeLevel":2},null],)"
                          R"("playerSkin":{},"isPremiumEnabled":1})";
  Load(game, old);
  GameData& data = *game.data;
  CHECK(data.GetUnlockedHotels() == std::vector{Hotel_1, Hotel_3});
  CHECK(data.FindHotel(Hotel_1)->startsCount == 7);
  CHECK(data.FindHotel(Hotel_2)->startsCount == 8);  // a record without an ID goes to the first hotel without a record
  CHECK(data.FindHotel(Hotel_3)->startsCount == 0);
  CHECK(data.FindHotel(Hotel_3)->conciergeLevel == 2);
  // Loading fills the list up to one record for each of the eleven hotels, and the null entry adds
  // none.
  CHECK(data.savedGameData->hotelData.size() == 11);
  CHECK(data.IsPremiumEnabled());
  CHECK(game.run.app.preferences.GetText("savedGame_unreadable") == old);
  // A loss is logged with the path to the value, its indexes counted from 0, so
  // /HotelData/2/StartsCount is in the third record.
  for (const char* place : {"/unlockedHotels/1", "/HotelData/0/unlockItems", "/HotelData/1/Id",
                            "/HotelData/2/StartsCount", "/playerSkin"}) {
    CAPTURE(std::string(place));
    CHECK(game.run.log.Count(place) == 1);
  }
}

TEST_CASE("a prestige and levels that no hotel has are brought into range") {
  TestGame game;
  Load(game,
       R"({"HotelData":[{"Id":1,"PrestigeLevel":40,"UpgradeLevel":-3},{"Id":2,"PrestigeLevel":2,"UpgradeLevel":11}]})");
  CHECK(game.data->FindHotel(Hotel_1)->prestigeLevel == 2);
  CHECK(game.data->FindHotel(Hotel_1)->upgradeLevel == 0);
  CHECK(game.data->FindHotel(Hotel_2)->prestigeLevel == 2);
  CHECK(game.data->FindHotel(Hotel_2)->upgradeLevel == 10);
  // Three of the four values are out of range: 40 becomes 2, -3 becomes 0 and 11 becomes 10. A
  // prestige of 2 is the highest allowed and stays.
  CHECK(game.run.log.Count("it becomes") == 3);
}

TEST_CASE("one wholly unreadable record makes the whole save return to its last copy, money included") {
  for (const char* record : {"savedGame", "BattlePassSave"}) {
    CAPTURE(record);
    TestGame game;
    engine::Preferences& store = game.run.app.preferences;
    store.SetText("BattlePassSave", R"({"HotelTracks":[]})");
    store.SetFloat("Dollar", 5);
    // This first Flush writes the whole save with 5 dollars. The second one below writes the
    // damaged save with 9 and turns the first into the last copy.
    store.Flush();
    store.SetFloat("Dollar", 9);
    const std::string whole = store.GetText(record);
    // Without its last two characters the JSON isn't closed any more, which makes the record
    // unreadable as a whole.
    store.SetText(record, whole.substr(0, whole.size() - 2));
    store.Flush();
    // True is kept for a save from a newer release, so a return to the copy gives false.
    CHECK(!CheckSave());
    // The money has to go back together with the progress. Otherwise the player would keep 9
    // dollars beside records from the time when there were 5.
    CHECK(store.GetFloat("Dollar") == 5);
    CHECK(store.GetText(record) == whole);
    // The damaged file is set aside under another name, still with its 9 dollars, before the copy
    // takes its place.
    CHECK(game.run.saveFolder.Read("preferences.json.broken").find("9.0") != std::string::npos);
  }
}

TEST_CASE("a save without a saved game is replaced by its last copy, but only when that has one") {
  TestGame game;
  engine::Preferences& store = game.run.app.preferences;
  const std::string saved = store.GetText("savedGame");
  store.Flush();
  store.Delete("savedGame");
  store.Flush();
  CheckSave();
  CHECK(store.GetText("savedGame") == saved);
  // Two flushes without the record push the last good copy out. Then neither file has a saved
  // game, and going back would gain nothing; "sound" tells the two files apart, and 1 means that
  // the newer one stayed.
  for (int i = 0; i < 2; ++i) {
    store.Delete("savedGame");
    store.SetInt("sound", i);
    store.Flush();
  }
  CheckSave();
  CHECK(store.GetInt("sound") == 1);
}

TEST_CASE("a healthy save isn't called damaged, even when a text in it looks like a broken record") {
  TestGame game;
  engine::Preferences& store = game.run.app.preferences;
  // The text opens like a JSON list without being one, as a broken record would, but it is an
  // ordinary text and must not cause a return to the copy.
  store.SetText("Note", "[later]");
  CHECK(store.Flush());
  store = engine::Preferences(game.run.saveFolder.path / "preferences.json");  // as the next start reads it
  CHECK(!IsSaveDamaged());
}

TEST_CASE("a game saved by a newer release is copied aside before it is played on") {
  TestGame game;
  engine::Preferences& store = game.run.app.preferences;
  // The order of the pairs matters: 1_10_0 is reported the first time and not again. Versions are
  // compared as numbers, since as text "1_10_0" would come before "1_7_0". A version that can't be
  // read counts as not newer.
  for (const auto& [version, isNewer] :
       {std::pair("1_7_0", false), {"1_10_0", true}, {"1_10_0", false}, {"x", false}}) {
    store.SetText("SaveVersion", version);
    store.Flush();
    CHECK(CheckSave() == isNewer);
  }
  CHECK(game.run.saveFolder.Read("preferences.json.1_10_0").find("1_10_0") != std::string::npos);
}

TEST_CASE("the seasonal hotel goes with its season, unless the player unlocked it") {
  TestGame game;
  // doctest runs the case once for each subcase, so both loads begin with a fresh game that has
  // the seasonal hotel as its current one.
  game.run.app.preferences.SetText("currentHotelId", "Hotel_Halloween");
  SUBCASE("the season gave it") {
    Load(game, R"({"unlockedHotels":[1,5],"HotelData":[{"Id":5,"StartsCount":9}]})");
    CHECK(game.data->GetUnlockedHotels() == std::vector{Hotel_1});
    CHECK(game.data->CurrentHotelId() == Hotel_1);
    CHECK(game.data->savedGameData->hotelData.back()->id == Hotel_Halloween);
    // Its record remains in the list but starts over: the 9 from the save is gone, so the next
    // season begins from nothing.
    CHECK(game.data->FindHotel(Hotel_Halloween)->startsCount == 0);
  }
  SUBCASE("the player unlocked it") {
    // The spelling of this key belongs to the saved format. Changing it would take the hotel away
    // from players who unlocked it.
    Load(game, R"({"unlockedHotels":[1,5],"wasHalloweenUnlockedManualy":1})");
    CHECK(game.data->CurrentHotelId() == Hotel_Halloween);
  }
}

TEST_CASE("vehicles that old releases stored by hotel join the player's list, and none is lost") {
  TestGame game;
  // The number 3 stands in both lists and counts once, so {2, 3} and {3, 7, 8} make four vehicles.
  Load(game, R"({"HotelData":[{"Id":1,"unlockedTransport":[2,3]}],"unlockedTransport":[3,7,8]})");
  using enum TransportType;
  CHECK(game.data->GetUnlockedTransport() == std::vector{Carpet, Segway, Fan, Pony});
  // The hotel's old list is cleared once it has been merged, and the second start finds the same
  // four vehicles.
  CHECK(!The<HotelData>().unlockedTransport);
  game.Start();
  CHECK(game.data->GetUnlockedTransport().size() == 4);
}

TEST_CASE("the full level of a hotel counts its prestiges, and each level has its number of stars") {
  TestGame game;
  GameData& data = *game.data;
  data.FindHotel(Hotel_2)->prestigeLevel = 2;
  data.FindHotel(Hotel_2)->upgradeLevel = 3;
  // A prestige is worth ten levels: 2 * 10 + 3 = 23. The maximum lies one above the last level, 10
  // + 1 = 11, which makes 2 * 10 + 11 = 31 when prestiges count.
  CHECK(data.GetHotelLevel(Hotel_2, true) == 23);
  CHECK(data.GetHotelMaxLevel(Hotel_2, true) == 31);
  CHECK(data.GetHotelMaxLevel(Hotel_2, false) == 11);
  // Level 23 counted in full is level 3 at prestige 2, hence the same 2400 stars. Levels outside
  // the table, 99 and -1, take the number at the nearer end.
  const struct {
    int level;
    bool full;
    int stars;
  } targets[] = {{3, false, 2400}, {23, true, 2400}, {99, false, 3000}, {-1, false, 2100}};
  for (const auto& target : targets) {
    CHECK(data.GetTargetStarsCountForLevel(Hotel_2, target.level, target.full) == target.stars);
  }
  // Hotel_2 already has the highest prestige and stands at level 3. Hotel_1 may go on once it
  // reaches level 10 with prestiges left.
  CHECK(!data.CanUpgradePrestige(Hotel_2));
  data.UpdateHotelLevel(Hotel_1, 10);
  CHECK(data.CanUpgradePrestige(Hotel_1));
}

TEST_CASE("a prestige starts the hotel anew and keeps its stations and its place") {
  TestGame game;
  GameData& data = *game.data;
  // Holding the pointer keeps the old record alive, so it can be compared with the one that
  // replaces it.
  const auto old = data.FindHotel(Hotel_2);
  old->upgradeLevel = 10;
  old->savedIncomePerSec = 2;
  data.UnlockHotel(Hotel_2);
  old->LevelUpSupplyStation("w");
  data.SwitchCurrentHotel(Hotel_2);
  data.UpHotelPrestige(Hotel_2);
  // The new record takes the same index. Income, stations and starts are carried over, while the
  // level returns to 0.
  const auto anew = data.savedGameData->hotelData[1];
  CHECK(anew->id == Hotel_2);
  CHECK(anew->prestigeLevel == 1);
  CHECK(anew->upgradeLevel == 0);
  CHECK(anew->startsCount == 1000);
  CHECK(anew->savedIncomePerSec == 2);
  CHECK(anew->supplyStations.size() == 1);
  CHECK(&The<HotelData>() == old.get());  // the old record stays in use until the hotel is loaded again
  // A prestige in another hotel must not wipe out the mark that Hotel_2 still waits for its reset.
  data.UpHotelPrestige(Hotel_1);
  CHECK(IsHotelToReset(Hotel_2));  // its next load still starts it over
}

TEST_CASE("offline income waits on the stacks, up to the limit, and a clock that was set back earns nothing") {
  TestGame game;
  GameData& data = *game.data;
  RemoteData& balance = The<RemoteData>();
  balance.objects = {{"Zone_1.Room_01", UpgradeEventType::Room}, {"Zone_2.Lemonade", UpgradeEventType::Vending}};
  // Each entry gives a kind, a level and the income a second at that level: a room of level 2
  // earns 0.04 and a machine of level 1 earns 1.
  balance.passiveIncomeInfo = {{UpgradeEventType::Room, 2, 0.04f}, {UpgradeEventType::Vending, 1, 1}};
  The<HotelData>().UpgradeRoom("Zone_1.Room_01", 2, 0);
  The<HotelData>().UnlockItem("Zone_2.Lemonade");
  // Pretends an absence without moving the clock: the hotel is left now and the game's saved time
  // lies the given seconds later, so income is paid for the difference. Money from earlier calls
  // stays on the stacks unless it is reset. The pair holds the rooms' money, which lies at the
  // reception, and the machine's own.
  const auto leaveFor = [&](double seconds) {
    const engine::Date left = game.run.app.clock.UtcNow();
    GameData::SetDateTime(The<HotelData>(), left);
    SetGameSavedTime(left + TimeSpan::FromSeconds(seconds));
    data.FillHotelIncome(Hotel_1);
    return std::pair(GetStoredMoney("Lobby.Reception", "Hotel_1"), GetStoredMoney("Zone_2.Lemonade", "Hotel_1"));
  };
  CHECK(leaveFor(-1000) == std::pair(0.0f, 0.0f));
  // 1000 seconds at 0.04 and at 1 give 40 and 1000.
  CHECK(leaveFor(1000) == std::pair(40.0f, 1000.0f));
  // Paying out clears the leaving time, so the same absence can't be paid twice.
  CHECK(The<HotelData>().timeHotelWasLeftTicks == 0);
  const auto [rooms, machine] = leaveFor(1e6);
  // The limit holds for all stacks of the hotel together and not for each, and once it is reached
  // a further absence adds nothing.
  CHECK(rooms + machine == 5000);
  CHECK(leaveFor(1e6).second == machine);
  // Limits are listed by prestige, so raising the prestige to 1 makes room for 8000.
  The<HotelsData>().hotelAccumulationLimits = {5000, 8000};
  The<HotelData>().prestigeLevel = 1;
  const auto [roomsLater, machineLater] = leaveFor(1e6);
  CHECK(roomsLater + machineLater == 8000);
  data.ResetHotelSavedMoney(Hotel_1);
  const auto [roomsNow, machineNow] = leaveFor(1000);
  CHECK(roomsNow + machineNow == 1040 + 1000);  // the prestige adds what all machines earn together
  The<HotelData>().prestigeLevel = 0;

  data.ResetHotelSavedMoney(Hotel_1);
  CHECK(GetStoredMoney("Zone_2.Lemonade", "Hotel_1") == 0);
  // Emptying the stacks also notes a new leaving time, which the payout before it had cleared.
  CHECK(The<HotelData>().timeHotelWasLeftTicks > 0);
}

TEST_CASE("a start with a wrong date costs a day, not a year, and is no way to get ahead") {
  tests::TestRun run;
  auto& clock = dynamic_cast<engine::VirtualClock&>(run.app.clock);
  const engine::Date today = clock.UtcNow();
  const auto start = [&](TimeSpan ahead) {  // the game's date after a start, in days from today
    // Each start first drops the shift left by the one before and sets the device's date.
    // GoOnFromLastSave then decides how far the game's date runs ahead of it, and that date is
    // saved for the next start.
    clock.GoOnFrom({});
    clock.SetDate(today + ahead);
    GoOnFromLastSave();
    SetGameSavedTime(clock.UtcNow());
    return (clock.UtcNow() - today).TotalDays();
  };
  start({});
  // A jump ahead is believed at first. Back on the right date, the game is one day ahead instead
  // of 365, and waits there until the real date has caught up.
  CHECK(start(TimeSpan::FromDays(365)) == 365);
  CHECK(start({}) == 1);
  CHECK(start(TimeSpan::FromHours(20)) == 1);  // the last save still lies ahead of the device's date
  CHECK(start(TimeSpan::FromDays(2)) == 2);
  double gained = 0;
  for (int i = 0; i < 30; ++i) {
    const double before = start({});
    gained += start(TimeSpan::FromDays(5)) - before;
  }
  // Thirty jumps of 5 days would gain 150 days if each counted in full.
  CHECK(gained < 12);
}

TEST_CASE("closed hotels earn the same however often the game is started") {
  TestGame game;
  The<HotelBalances>().Find(Hotel_2)->objects = {{"Zone_1.Room_01", UpgradeEventType::Room}};
  The<HotelBalances>().Find(Hotel_2)->passiveIncomeInfo = {{UpgradeEventType::Room, 1, 0.02f}};
  game.data->UnlockHotel(Hotel_2);
  game.data->FindHotel(Hotel_2)->UpgradeRoom("Zone_1.Room_01", 1, 0);
  game.data->SaveHotelLeftTime(Hotel_2, true);
  // 720 starts 10 seconds apart make two hours. One step earns just 0.2, so any rounding or loss
  // at a start would add up and show in the sum.
  for (int i = 0; i < 720; ++i) {
    dynamic_cast<engine::VirtualClock&>(game.run.app.clock).Skip(TimeSpan::FromSeconds(10));
    SetGameSavedTime(game.run.app.clock.UtcNow());
    game.data->Save();
    game.data = tests::StartSavedGame();
  }
  // The rate of 0.02 over 7200 seconds gives 144, however the time is cut up.
  CHECK(game.data->GetAllHotelIncome(Hotel_2) == doctest::Approx(0.02 * 7200).epsilon(0.05));
}

TEST_CASE("a hotel with a prestige earns the character's income bonus while the game is closed, too") {
  TestGame game;
  The<RemoteData>().objects = {{"Lemonade", UpgradeEventType::Vending}};
  The<RemoteData>().passiveIncomeInfo = {{UpgradeEventType::Vending, 1, 1}};
  The<HotelData>().UnlockItem("Lemonade");
  The<HotelData>().prestigeLevel = 1;
  The<PlayerData>().playerLevelUpgradeInfos = {{.stats = {{PlayerStatsType::Income, 50}}}};
  game.run.app.preferences.SetText("PlayerSavedStats", R"({"level":1})");
  GameData::SetDateTime(The<HotelData>(), game.run.app.clock.UtcNow());
  SetGameSavedTime(game.run.app.clock.UtcNow());
  // The records were changed directly, so Save would skip them without this call and the next
  // start would read a hotel without prestige.
  game.data->Dirty();
  game.data->Save();
  dynamic_cast<engine::VirtualClock&>(game.run.app.clock).Skip(TimeSpan::FromSeconds(1000));
  game.data = tests::StartSavedGame();
  // The machine earns 1 a second, 1000 in all. Prestige 1 adds the machines' income once more, and
  // the character's 50 percent raises that part to 1500.
  CHECK(game.data->GetAllHotelIncome(Hotel_1) == doctest::Approx(1000 + 1500).epsilon(0.01));
}

TEST_CASE("income a second: all machines count together, whatever their kind, and prestige and upgrades add to it") {
  TestGame game;
  GameData& data = *game.data;
  using enum UpgradeEventType;
  The<RemoteData>().objects = {{"Left", Toilet},      {"Right", Toilet}, {"Far", Toilet},
                               {"Lemonade", Vending}, {"Mocha", Coffee}, {"Barman", Barman}};
  The<RemoteData>().passiveIncomeInfo = {{Toilet, 1, 0.04f}, {Vending, 1, 0.05f}, {Bar, 1, 7}};
  for (const ObjectInfo& object : The<RemoteData>().objects) The<HotelData>().UnlockItem(object.id);
  // Five unlocked machines, three toilets, Lemonade and Mocha, are multiplied by the sum of the
  // rates for their kinds: 5 * (0.04 + 0.05) = 0.45. Mocha counts although its kind has no rate.
  // The barman and the rate of 7 for Bar stay out.
  CHECK(data.GetIncomePerSecond(Hotel_1, false) == doctest::Approx(0.45));
  The<HotelsData>().passiveIncomeUpgradesInfos = {
      {Hotel_1, {{.type = PassiveIncomeUpgradeType::upgrade_2, .incomeReward = 3}}}};
  The<HotelsData>().SetPassiveGradeUsed(Hotel_1, PassiveIncomeUpgradeType::upgrade_2);
  CHECK(data.GetIncomePerSecond(Hotel_1, true) == doctest::Approx(3.45));
  // An upgrade in use is no longer offered in this list.
  CHECK(The<HotelsData>().GetPassiveIncomeUpgradeInfos(Hotel_1, false).empty());
  The<HotelData>().prestigeLevel = 2;
  // Each prestige adds the machines' 0.45 once more, but not the flat 3 from the upgrade.
  CHECK(data.GetIncomePerSecond(Hotel_1, true) == doctest::Approx(3.45 + 2 * 0.45));
}

TEST_CASE("premium lasts until its date has passed, or for good when it was bought for good") {
  TestGame game;
  GameData& data = *game.data;
  const engine::Date now = game.run.app.clock.UtcNow();
  // Premium ends at the very tick of its date; one tick later than now is still enough.
  data.SetExpirationPremiumDate(now.ticks);
  CHECK(!data.IsPremiumEnabled());
  data.SetExpirationPremiumDate(now.ticks + 1);
  CHECK(data.IsPremiumEnabled());
  // Date 0 together with the active flag stands for premium without an end.
  data.SetExpirationPremiumDate(0);
  data.SetPremiumActive(true);
  CHECK(data.IsPremiumEnabled());
  CHECK(!data.WasPremiumShownToday());
  data.SetPremiumShownToday();
  CHECK(data.WasPremiumShownToday());
}

TEST_CASE("the bought level of an object and all below it count as reached") {
  TestGame game;
  GameData& data = *game.data;
  The<RemoteData>().objects = {{"Lobby.Reception", UpgradeEventType::Reception}};
  // The reception's level is the number of its unlocked concierges, and an unlocked item counts as
  // level 1. Rooms and suppliers have levels of their own.
  The<HotelData>().UnlockConcierge(game::ConciergeId::Reception_1);
  The<HotelData>().UnlockConcierge(game::ConciergeId::Reception_2);
  The<HotelData>().UnlockItem("Zone_2");
  The<HotelData>().UpgradeRoom("Room", 2, 0);
  The<HotelData>().UpgradeSupplier("Supplier", 3);
  const struct {
    const char* id;
    int highest;
  } cases[] = {{"Lobby.Reception", 2}, {"Zone_2", 1}, {"Room", 2}, {"Supplier", 3}, {"zone_2", 0}};
  // Levels 1 to 4 are tried for each object, so the highest level and the first one beyond it are
  // both covered. IDs are compared with case: "zone_2" is not "Zone_2".
  for (const auto& test : cases) {
    CAPTURE(test.id);
    for (int level = 1; level <= 4; ++level) {
      CHECK(data.IsUpgradeLevelReached(Hotel_1, test.id, level) == (level <= test.highest));
    }
  }
  // Level 0 isn't reached even for an object that the player owns.
  CHECK(!data.IsUpgradeLevelReached(Hotel_1, "Zone_2", 0));
}
