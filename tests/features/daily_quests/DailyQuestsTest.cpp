/*
 * Checks the daily quests from the drawing of a set to its payment. Player starts a game with the
 * quest list as a remote value; tests that need a set raise the hotel's level twice, send game
 * events to make progress, and compare quests and wallet. Time is moved by hand to reach the daily
 * change of the set. The save folder ties one Player to the next, so the test of persistence keeps
 * the folder and replaces the Player. The drawing by position is tested on bare quest infos,
 * without a Player.
 */
#include <doctest/doctest.h>

#include <nlohmann/json.hpp>
#include <set>

#include "core/CloudPlayerPrefs.h"
#include "economy/PrizeEvent.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "features/daily_quests/QuestDraw.h"
#include "features/daily_quests/QuestsPopup.h"
#include "hotel/Events.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerStatsController.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/upgrades/StarsAddEvent.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/SimpleUpgrader.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/UIController.h"

using namespace game;
using namespace game::daily_quests;

namespace {

/// Two quests for gems that can be done in an empty hotel, and one that can't.
constexpr const char* kTwo = R"({"allQuestsCurrency": "gem", "allQuestsReward": "3", "questsList": [
 {"id": "CleanRoom_5", "steps": "2", "currency": "gem", "reward": "5", "slot": "1"},
 {"id": "GetStars_30", "steps": "30", "currency": "gem", "reward": "7", "slot": "2"},
 {"id": "ServeRestaurantGuest_12", "steps": "3", "currency": "gem", "reward": "9", "slot": "3"}]})";

/// Remote values hold documents as texts.
std::string WithQuests(const std::string& document) {
  engine::Json remote;
  remote["dailyQuests"] = document;
  return remote.dump();
}

// A started game that is already in play when the constructor returns. A second Player on the same
// folder goes on from what the first one saved, so their lifetimes mustn't overlap.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, const std::string& quests = kTwo)
      : StartedGame(save.path, WithQuests(quests)) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    Step(2);
  }
  void Climb() {
    Session().UpHotelLevel();
    // Sent after the level was raised, so that those who listen already read the new level.
    The<GameEventSystem>().Emit(UpgradeHotelEvent{});
    Step(2);
  }
  /// To the level at which quests begin.
  void Unlock() {
    Climb();
    Climb();
    REQUIRE(Quests().size() > 0);
  }
  QuestsService& Service() const { return The<QuestsService>(); }
  const std::vector<Quest>& Quests() const { return Service().Quests(); }
  // Sends only the event, which is what the quest counts; no stars are handed out here.
  void GetStars(int count) { The<GameEventSystem>().Emit(StarsAddEvent{.amount = count}); }
  float Gems() const { return The<Wallet>().GetValue(Currency::Gem); }
};

}  // namespace

TEST_CASE("quests come with the third level, count what is done, and each pays once") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Climb();
  CHECK(player.Quests().empty());
  player.Climb();
  REQUIRE(player.Quests().size() == 2);
  const float before = player.Gems();
  player.GetStars(20);
  // A claim at 20 of 30 is simply ignored, so the later claims still find the quest unpaid.
  player.Service().ClaimQuestReward("GetStars_30", {});
  CHECK(player.Gems() == before);  // not done yet
  player.GetStars(20);
  // The second 20 led from 20 to 40, past the goal of 30. This third one finds the quest done and
  // adds nothing, or the progress would be 60.
  player.GetStars(20);
  CHECK(player.Quests()[1].progress == 40);  // the last step may exceed the 30, and nothing counts after it
  CHECK(player.Service().HasPrize());
  // Claimed twice on purpose: the 7 gems may arrive only once.
  for (int i = 0; i < 2; ++i) player.Service().ClaimQuestReward("GetStars_30", {});
  CHECK(player.Gems() == before + 7);
  // One of the two quests is still open, so the reward for all stays locked.
  player.Service().ClaimTotalQuestsAmountReward({});
  CHECK(player.Gems() == before + 7);
  player.Service().CompleteAllQuests();
  for (int i = 0; i < 2; ++i) player.Service().ClaimTotalQuestsAmountReward({});
  CHECK(player.Gems() == before + 7 + 3);  // there are two today, so two are all
}

TEST_CASE("the list pays what is done: one by one, for an advert twice as much, and then for all") {
  const tests::TemporaryFolder save;
  std::string quests = kTwo;
  // Position 1 is just behind the opening brace, so the new entry comes first in the object.
  quests.insert(1, R"("premiumSlotsCount": "4", )");  // all but the first give more for an advert
  Player player(save, quests);
  player.Unlock();
  player.Service().CompleteAllQuests();
  Ask(ShowQuests{});
  const auto find = [] { return The<UIController>().PopupManager().FindOpen<DailyQuestsPopup>(); };
  REQUIRE(player.Until([&] { return find() != nullptr; }));
  player.Step(60);
  const float before = player.Gems();
  const auto slots = find()->GetNode().GetAllBelow<QuestSlot>();
  slots.at(0)->claim->onClick.Raise();
  CHECK(player.Gems() == before + 5);
  // This reward comes some time after the press, so the next line waits for it, while the plain
  // claim above has paid at once. The sum is 5 for the first quest and twice 7 for the second.
  slots.at(1)->advertClaim->GetNode().Need<engine::Button>().onClick.Raise();
  CHECK(player.Until([&] { return player.Gems() == before + 5 + 2 * 7; }));
  // Both quests have been claimed by now, and the 3 gems for all come on top without being
  // doubled.
  find()->GetNode().GetBelow<AllQuestsAmountBar>()->claim->onClick.Raise();
  CHECK(player.Gems() == before + 5 + 2 * 7 + 3);
}

TEST_CASE("tasks pay any number of tokens, and a gem only when the character has reached the top") {
  const tests::TemporaryFolder save;
  Player player(save, R"({"allQuestsCurrency": "token", "allQuestsReward": "1500", "questsList": [
      {"id": "GetStars_30", "steps": "30", "currency": "token", "reward": "5000", "slot": "2"}]})");
  player.Unlock();
  CHECK(player.Quests()[0].reward == Price{Currency::Token, 5000});
  CHECK(player.Service().AllQuestsReward() == Price{Currency::Token, 1500});
  // Far more levels than needed to reach the top. The 1500 tokens of the running set then turn
  // into one gem, without a step of the game in between.
  The<PlayerService>().StatsController().LevelUp(1000);
  CHECK(player.Service().AllQuestsReward() == Price{Currency::Gem, 1});
}

TEST_CASE("a set stays over starts and hotels until nine, and a wrong date doesn't keep it longer") {
  const tests::TemporaryFolder save;
  {
    // This game ends with the block, so the next Player can know the 13 stars only from the save
    // folder.
    Player player(save);
    player.Unlock();
    player.GetStars(12);
    REQUIRE(player.Travel(HotelId::Hotel_2));
    CHECK(player.Quests()[1].progress == 12);
    player.GetStars(1);
    CHECK(player.Quests()[1].progress == 13);
  }
  Player player(save);  // at noon
  CHECK(player.Quests().at(1).progress == 13);
  player.Service().CompleteAllQuests();
  // From noon, 20.9 hours lead to 08:54 of the next day, when the finished set must still be
  // there. The 0.2 hours below lead to 09:06, just past the change, and the progress is back at 0.
  player.Skip(engine::TimeSpan::FromHours(20.9));
  player.Step();
  CHECK(player.Quests()[1].progress == 30);
  player.Skip(engine::TimeSpan::FromHours(0.2));
  player.Step();
  CHECK(player.Quests()[1].progress == 0);

  player.Skip(engine::TimeSpan::FromDays(400));
  player.Step();
  // Gives the set of the far date some progress, so that a 0 after the way back proves that it was
  // replaced. Had it been kept, its next change would lie some 400 days ahead.
  player.GetStars(5);
  player.Skip(engine::TimeSpan::FromDays(-400));
  player.Step();
  CHECK(player.Quests()[1].progress == 0);
  CHECK(player.Service().TimeBeforeRefreshLeft() < engine::TimeSpan::FromDays(1));
}

TEST_CASE("each kind of quest counts its own deed and no other") {
  const tests::TemporaryFolder save;
  Player player(save);
  engine::Node node("Upgrader");
  auto& item = node.Add<SimpleUpgrader>();
  const auto buy = [&](UpgradeEventType kind, int level) {
    // One item serves for all purchases, which works because each event is counted before the next
    // call changes it.
    item.upgradeEventType = kind;
    item.currentLevel = level;
    return ItemUpgradeEvent{.item = item};
  };
  // Shows an event to the kind of each look and names those that count it. The set sorts the names
  // and drops repeated ones, so the expected texts are alphabetical, with a space after each name.
  const auto counts = [](const auto& event) {
    std::set<std::string> kinds;
    for (const QuestLook& look : QuestsData::Read().looks) {
      if (FindKind(look.kind).count(IEvent(event)) > 0) kinds.insert(look.kind);
    }
    std::string text;
    for (const auto& kind : kinds) text += kind + " ";
    return text;
  };
  using Kind = UpgradeEventType;
  // The level decides between the two deeds: 1 is an unlocking, and higher ones are upgrades.
  CHECK(counts(buy(Kind::Room, 1)) == "UnlockRoom ");
  CHECK(counts(buy(Kind::Room, 2)) == "UpgradeRoom ");
  CHECK(counts(buy(Kind::Zone, 1)) == "UnlockZone ");
  CHECK(counts(buy(Kind::Cleaner, 1)) == "UnlockCleaner ");
  // An upgrade of staff counts for two kinds, its own and UpgradeRoom, whereas hiring counts only
  // for its own.
  CHECK(counts(buy(Kind::Cleaner, 2)) == "UpgradeCleaner UpgradeRoom ");
  CHECK(counts(buy(Kind::Supplier, 3)) == "UpgradeRoom UpgradeSupplier ");
  CHECK(counts(buy(Kind::Waiter, 2)) == "UpgradeRoom UpgradeWaiter ");
  CHECK(counts(buy(Kind::Vending, 1)) == "UnlockVending ");
  CHECK(counts(ItemUpgradeEvent{}) == "");
  CHECK(counts(UpgradeHotelEvent{}) == "UpgradeLevel ");
  CHECK(counts(StarsAddEvent{.amount = 4}) == "GetStars ");
  CHECK(counts(OnVipCustomerStateChanged{.newState = VipClientState::GoToRoom}) == "ServeVip ");
  CHECK(counts(OnVipCustomerStateChanged{.newState = VipClientState::GoAway}) == "");
  CHECK(counts(GuestWishEvent{.hasStarted = false}) == "CompleteGuestWish ");
  CHECK(counts(GuestWishEvent{.hasStarted = true}) == "");
  CHECK(counts(TransportStateChangedEvent{TransportType::Segway, true}) == "GetTransport ");
  // Only the end of an order that the player himself served counts; the same event from somebody
  // else gives nothing.
  CHECK(counts(RestaurantOrderStateEvent{.isActive = false, .isPlayer = true}) == "ServeRestaurantGuest ");
  CHECK(counts(RestaurantOrderStateEvent{.isActive = false, .isPlayer = false}) == "");
  CHECK(counts(ZoneStateEvent{.player = true, .type = Kind::Toilet}) == "FillVending ");
  CHECK(counts(ZoneStateEvent{.player = false, .type = Kind::Toilet}) == "");
  CHECK(counts(ZoneStateEvent{.player = true, .type = Kind::SPASeat}) == "CleanSpecialRoomZone ");
  CHECK(counts(ApartmentIsFree{nullptr, true}) == "");  // a resting place, not a room
}

TEST_CASE("nobody is asked to do what his staff does before he can get there") {
  const tests::TemporaryFolder save;
  Player player(save);
  REQUIRE(player.Travel(HotelId::Hotel_2));
  auto& hotel = The<HotelData>();
  // Asks the kind anew each time, so the answer follows the items unlocked in between.
  const auto isOffered = [](const char* kind) { return FindKind(kind).left() > 0; };
  CHECK(!isOffered("FillVending"));
  hotel.UnlockItem("Zone_2.Wending");
  CHECK(isOffered("FillVending"));
  hotel.UnlockItem("Supplier");
  // The supplier now does the filling, so it is no longer offered, while collecting the money
  // still is.
  CHECK(!isOffered("FillVending"));
  CHECK(isOffered("CollectVendingMoney"));
  CHECK(!isOffered("CleanSpecialRoomZone"));
  hotel.UnlockItem("Sunbed_01");
  hotel.UnlockItem("Keeper");  // untrained
  CHECK(isOffered("CleanSpecialRoomZone"));
}

TEST_CASE("no two quests of a day are of the same type, and a position with a single choice gets it") {
  const tests::TestRun run;
  const auto quest = [](const std::string& id, QuestType type) {
    return QuestInfo{.questId = id, .look = {.type = type}};
  };
  // The draw works with pointers to these, so they must outlive every Choice that is compared
  // below.
  const QuestInfo rooms = quest("a", QuestType::Room), more = quest("b", QuestType::Room),
                  vip = quest("c", QuestType::Reception), clean = quest("d", QuestType::Room_Clean);
  // Repeated because the draw is random; a single one could be right by luck.
  for (int i = 0; i < 50; ++i) {
    // The third position can only take vip, which leaves rooms for the first. As rooms and more
    // share a type, the second must take clean, so just one result is possible.
    CHECK(DrawByPosition({{&rooms, &vip}, {&more, &clean}, {&vip}}) == Choice{&rooms, &clean, &vip});
    // Both of the first positions offer nothing but a Room quest, so one of them stays empty and
    // two quests remain.
    CHECK(DrawByPosition({{&rooms}, {&more}, {&vip}}).size() == 2);
  }
  CHECK(DrawByPosition({{}, {}}).empty());
}

TEST_CASE("unreadable quests are left out, and the others stay") {
  const tests::TemporaryFolder save;
  const auto count = [&](const std::string& document) {
    Player player(save, document);
    return QuestsData::Read().quests.size();
  };
  // An empty document gives the game's own list, whose size is the measure for the cases below.
  const std::size_t all = count("{}");
  CHECK(all >= 31);
  CHECK(count("no document") == all);
  // The only entry has an unknown id. With no usable quest left, the game's own list is taken
  // instead.
  CHECK(
      count(R"({"allQuestsCurrency": "gem", "allQuestsReward": 1, "questsList": [{"id": "Nobody_1", "steps": 1}]})") ==
      all);
  // One usable entry is enough to keep the remote list, so the result is 1 and not the size of the
  // game's own list.
  CHECK(count(R"({"allQuestsCurrency": "gem", "allQuestsReward": 1, "questsList": [
    {"id": "CleanRoom_5", "steps": 0, "currency": "gem", "reward": 1, "slot": "1"},
    {"id": "CleanRoom_20", "steps": 5, "currency": "gem", "reward": 1, "slot": "9"},
    {"id": "CleanRoom_25", "steps": 5, "currency": "gem", "reward": 1, "slot": "15"}]})") == 1);
}
