/*
 * Starts the whole game again and again on one save folder, under changed dates and time zones,
 * and checks that events, offers, daily gifts and purchases are neither lost nor given twice.
 * Player sets the virtual clock while the game is being set up, waits until it can be played, and
 * offers short ways to the timed services. The folder carries the state from one Player to the
 * next, so the tests let one end before the next begins. The last test also edits the stored text
 * between two starts.
 */
#include <doctest/doctest.h>

#include <cstdlib>
#include <set>

#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/store/Cashier.h"
#include "features/battle_pass/BattlePassService.h"
#include "features/endless_offer/EndlessOfferService.h"
#include "features/gift_a_day/RewardsMarathon.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "features/live_events/LiveEvents.h"
#include "features/offers/special/SpecialOffers.h"
#include "hotel/Moments.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/UIController.h"

using namespace game;
using engine::Date;
using engine::TimeSpan;

namespace {

/// Everything with a time limit runs for two days and some hours. The chain of gifts and the grand opening start again
/// after that.
constexpr const char* kEverything =
    R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\", \"EndlessOffer\": \"Hotel_1.0\", )"
    R"(\"CascadeEvent\": \"Hotel_1.0\", \"RewardsMarathon\": \"Hotel_1.0\"}",
  "EnableEventBug": 1, "StartTimeEventBug": "05.01.2026 11:00", "FinishTimeEventBug": "07.01.2026 14:00",
  "endlessOfferIsActive": 1, "endlessOfferStartTime": "01.01.2000 00:00", "endlessOfferFinishTime": "31.12.2099 23:59",
  "endlessOfferDurationInMinutes": 3000, "IsCascadingAwardsEnabled": 1, "CascadingEventTimeInMinutes": 3100,
  "CascadingAwardMaxPlayerLevel": 100000, "RewardsMarathonActive": 1})";

constexpr auto kNewYork = TimeSpan::FromHours(-5), kBerlin = TimeSpan::FromHours(1), kTokyo = TimeSpan::FromHours(9);

struct Player : tests::StartedGame {
  // The clock is set in the function handed to StartedGame because this constructor's own body
  // runs only after the base is complete.
  Player(const tests::TemporaryFolder& save, Date date, TimeSpan zone = {})
      : StartedGame(save.path, kEverything, [&](StartedGame& game) {
          auto& clock = dynamic_cast<engine::VirtualClock&>(game.app.clock);
          clock.GoOnFrom({});  // forgets the latest time seen so far
          clock.SetDate(date);
          clock.zone = zone;
        }) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    The<Moments>().pace = {0, 0, 0, 0, 0};
    kit.store.asker = {};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  }

  live_events::LiveEvents& Event() const { return The<live_events::LiveEvents>(); }
  endless_offer::EndlessOfferService& Chain() const { return The<endless_offer::EndlessOfferService>(); }
  grand_opening::CascadingAwardsService& Opening() const { return The<grand_opening::CascadingAwardsService>(); }

  /// When each running event and offer ends, in UTC.
  std::vector<Date> Ends() {
    // The services tell the time left, which shrinks as the clock runs. Added to a single reading
    // of now it gives a fixed moment that two starts can compare. The tests rely on the order:
    // index 0 is the live event, index 1 the chain of gifts.
    const Date now = app.clock.UtcNow();
    return {now + Event().TimeLeft(), now + Chain().TimeLeft(), now + The<offers::SpecialOffers>().OfferLeftTime(),
            now + Opening().TimeLeft()};
  }
  bool TakeGift() const {
    auto& gifts = The<gift_a_day::RewardsMarathon>();
    // Read before the claim, which may change it. Claim is called even if nothing is due, so
    // claims out of turn are tried as well.
    const bool isDue = gifts.IsDue();
    gifts.Claim(false, [](const std::string&) { return engine::Ref<engine::Node>(); });
    return isDue;
  }
};

}  // namespace

TEST_CASE("events and offers end at the same moment in every time zone, and come only once") {
  const tests::TemporaryFolder save;
  std::vector<Date> ends;
  Date date = Date::From(2026, 1, 5, 12);
  // Local time jumps 14 hours ahead from New York to Tokyo, then 8 hours back to Berlin, while UTC
  // moves on by little more than 20 minutes between starts.
  for (const TimeSpan zone : {kNewYork, kTokyo, kBerlin}) {
    CAPTURE(zone.TotalHours());
    Player player(save, date, zone);
    REQUIRE(player.Until([&] {
      The<UIController>().PopupManager().CloseAll();
      return player.Event().IsInProcess() && player.Chain().IsActive.Value();
    }));
    // Only the first pass starts the special offer, earns points and takes a gift; the later ones
    // must find all that in the save.
    if (ends.empty()) {
      The<offers::SpecialOffers>().LaunchNewOffer(offers::SpecialOfferType::None);
      player.Step(60);
      player.Event().AddVictoryPoints(45);
      player.Chain().TakeFree(player.Chain().GiftAt(0));
      ends = player.Ends();
    }
    // A timer of fixed length that began anew would end at least 20 minutes later than in the
    // first pass, well outside the one minute allowed.
    for (std::size_t i = 0; i < ends.size(); ++i) {
      CHECK(std::abs((player.Ends()[i] - ends[i]).TotalMinutes()) < 1);
      CHECK(player.Ends()[i] > player.app.clock.UtcNow());
    }
    CHECK(player.Event().Record().number == 1);
    CHECK(player.Event().VictoryPoints() == 45);
    CHECK(player.Chain().Record().currentStep == 2);
    date = player.app.clock.UtcNow() + TimeSpan::FromMinutes(20);
  }
  // One minute after the live event's end. The stage must leave Running while the number stays 1,
  // so no second event has followed.
  Player player(save, ends[0] + TimeSpan::FromMinutes(1), kNewYork);
  CHECK(player.Until([&] { return player.Event().Record().stage != live_events::EventStage::Running; }));
  CHECK(player.Event().Record().number == 1);
}

TEST_CASE("each day has one gift, in whichever time zone the player spends it") {
  const tests::TemporaryFolder save;
  std::set<Date> days;
  const Date start = Date::From(2026, 1, 5, 12);
  const TimeSpan zones[] = {kNewYork, kTokyo, kBerlin};
  // With the start taken as UTC, stop 1 is 02:00 on 6 January in Tokyo and stop 2 is 23:00 on 5
  // January in Berlin, so the local date also goes back. The last stop, 115 hours on, falls on 10
  // January, which makes six dates from the 5th.
  for (int stop = 0; stop < 24; ++stop) {
    Player player(save, start + TimeSpan::FromHours(5 * stop), zones[stop % 3]);
    // The insertion fails if a gift was already taken on this local date.
    if (player.TakeGift()) CHECK(days.insert(player.app.clock.DeviceNow().Midnight()).second);
  }
  CHECK(days.size() == 6);
}

TEST_CASE("on a device that loses its date at each start nothing is given twice, and time still passes") {
  for (const int year : {1970, 2000}) {
    CAPTURE(year);
    const tests::TemporaryFolder save;
    Date end;
    {
      Player player(save, Date::From(2026, 1, 5, 12));
      REQUIRE(player.Until([&] { return player.Chain().IsActive.Value(); }));
      player.Chain().TakeFree(player.Chain().GiftAt(0));
      CHECK(player.TakeGift());
      end = player.Ends()[1];
    }
    int gifts = 0;
    for (int start = 0; start < 20; ++start) {
      CAPTURE(start);
      Player player(save, Date::From(year, 1, 1));
      gifts += player.TakeGift();
      // The chain lasts 3000 minutes, or 50 hours. At 3 hours a start, roughly the first 17 starts
      // still see step 2, and the last few see a new chain at step 1.
      CHECK(player.Chain().Record().currentStep == (player.app.clock.UtcNow() < end ? 2 : 1));
      player.Skip(TimeSpan::FromHours(3));  // of play
      player.Step(240);                     // until the next save
    }
    CHECK(gifts == 2);  // the first day's gift was taken before, and 60 hours bring two more days
    // With a right date again, the 9th is later than the 60 hours played since noon on the 5th, so
    // a gift is due.
    CHECK(Player(save, Date::From(2026, 1, 9)).TakeGift());
  }
}

static bool GetsAllBought() {
  // This changes state, so waiting on this function repeats the handover until both purchases have
  // arrived.
  The<Cashier>().HandOver();  // without the popups that show it
  return The<GameData>().IsPremiumEnabled() &&
         The<battle_pass::BattlePassService>().IsTrackUnlocked(HotelId::Hotel_1, BattlePassTrack::Pro);
}

TEST_CASE("a broken save without a good copy keeps the hotels stored before the break, and all permanent purchases") {
  const tests::TemporaryFolder save;
  const Date now = Date::From(2026, 1, 5, 12);
  float gems = 0;
  {
    Player player(save, now);
    The<GameData>().UnlockHotel(HotelId::Hotel_2);
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, 4);
    for (const char* product : {"quenvale_vip", "quenvale_pass_pro_hotel_1"}) {
      auto sale = The<Cashier>().Buy(product);
      REQUIRE(player.Until([&] { return sale.IsSet(); }));
    }
    REQUIRE(player.Until([&] { return GetsAllBought(); }));
    player.Step(240);
    // Read after the handover, so that a second grant at the next start would show as a
    // difference.
    gems = The<Wallet>().GetValue(Currency::Gem);
  }
  std::string text = save.Read("preferences.json");
  std::filesystem::remove(save.path / "preferences.json.last");
  // Each search starts where the one before it ended, and a failed one passes npos on, so the
  // REQUIRE catches a miss at any stage. One character is swapped for another, which keeps the
  // length.
  const auto damage = [&text](const char* key, const char* after, char from) {
    const auto place = text.find(from, text.find(after, text.find(key)));
    REQUIRE(place != std::string::npos);
    text[place] = 'x';
  };
  SUBCASE("a record can't be read") {
    // The record is JSON stored as a string inside JSON, hence the escaped quotes. Losing a colon
    // spoils the inner text only; the file around it still parses.
    damage("\"savedGame\"", "\\\"Id\\\":2", ':');
    damage("\"BattlePassSave\"", "HotelTracks", ':');
  }
  // Without its backslash the quote before Id ends the string too early, which breaks the outer
  // file.
  SUBCASE("the whole file can't be read") { damage("\"savedGame\"", "\\\"Id\\\":2", '\\'); }
  // The key becomes xattlePassSave: the file is still valid JSON, but the record can't be found
  // under its name.
  SUBCASE("a record's name is wrong") { damage("\"BattlePassSave\"", "B", 'B'); }
  save.Write("preferences.json", text);

  Player player(save, now);
  const GameData& game = The<GameData>();
  CHECK(game.GetHotelLevel(HotelId::Hotel_1, false) == 4);
  CHECK(game.IsHotelUnlocked(HotelId::Hotel_2));
  CHECK(player.Until([&] { return GetsAllBought(); }));
  CHECK(game.GetPermanentTransport() != TransportType::None);
  CHECK(player.kit.publisher.IsPremium());
  CHECK(The<Wallet>().GetValue(Currency::Gem) == gems);  // they were in the wallet already
}
