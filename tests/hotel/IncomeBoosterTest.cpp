/*
 * Checks how long income stays doubled, first with boosters ticked by hand and then with the
 * service that starts them on a notification. The outcome is read from the shared reactive data,
 * from the notification on the HUD and from the activation events. Lengths are given in minutes
 * but ticked and reported in seconds. Time counts only while a booster is active and not paused,
 * and times of several boosters add up.
 */
#include "hotel/money/IncomeBooster.h"

#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/TimeService.h"
#include "economy/ReactiveData.h"
#include "hotel/money/GivenBooster.h"
#include "tests/hotel/hud/TestHud.h"
#include "tests/support/Services.h"

using namespace game;

namespace {

bool IsIncomeDoubled() { return The<ReactiveData>().PremiumIncomeActive.Value(); }

}  // namespace

TEST_CASE("an income booster counts the time of play, and ends once") {
  tests::TestHud game;
  std::vector<int> started;
  The<GameEventSystem>().Listener.Add([&](const IEvent& evt) {
    if (const auto* start = evt.As<DailyIncomeBoosterActivatedEvent>()) started.push_back(start->Duration);
  });
  const auto isOnHud = [&] { return game.hud->IsNotificationSet(NotificationType::IncomeBooster); };

  IncomeBooster booster(5, "test", false);
  // Time that passes before activation doesn't count.
  booster.Tick(100);
  CHECK(booster.GetProgress() == 0);
  booster.Activate();
  CHECK(IsIncomeDoubled());
  CHECK(isOnHud());
  booster.Tick(240);
  booster.PauseTimer();
  booster.Tick(100);
  // 300 seconds less 240 leaves 60. The 100 ticked during the pause are ignored.
  CHECK(booster.TimeLeftInSeconds() == 60);
  // Adds five minutes to the remaining 60 seconds, which makes 360, so the tick of 359 leaves one
  // second.
  booster.AddTime(5);
  booster.ResumeTimer();
  booster.Tick(359);
  CHECK(!booster.IsExpired());
  CHECK(IsIncomeDoubled());
  booster.Tick(1);
  // Activating again after the end neither revives the booster nor reports it, so the list of
  // starts holds only the first 300.
  booster.Activate();
  CHECK(booster.GetProgress() == 1);
  CHECK(booster.GetTimeRemains() == engine::TimeSpan());
  CHECK(!IsIncomeDoubled());
  CHECK(!isOnHud());
  CHECK(started == std::vector{300});
  game.Step(60);
}

TEST_CASE("boosters that come together double the income one after another") {
  tests::TestHud game;
  IncomeBooster first(2, "", false), second(1, "", false);
  {
    IncomeBooster forgotten(9, "", false);
    forgotten.Activate();
    CHECK(IsIncomeDoubled());
  }
  // A booster that is destroyed while active takes its doubling with it.
  CHECK(!IsIncomeDoubled());
  first.Activate();
  first.Tick(60);
  second.Activate();
  const auto play = [&](float seconds) {
    for (IncomeBooster* each : {&first, &second}) each->Tick(seconds);
  };
  // The first has 60 seconds left and the second adds 60, so doubling lasts 120 seconds more. If
  // they ran side by side it would be over after 60.
  play(119);
  CHECK(IsIncomeDoubled());
  CHECK(game.hud->IsNotificationSet(NotificationType::IncomeBooster));
  play(1);
  CHECK(!IsIncomeDoubled());
  CHECK(!game.hud->IsNotificationSet(NotificationType::IncomeBooster));
  game.Step(60);
}

TEST_CASE("minutes of double income that come between two hotels wait for the next") {
  tests::TestRun run;
  tests::ProvideNew<ReactiveData, TimeService>();
  GivenBooster boosters;
  The<ReactiveData>().StartBooster.Notify({5, "test"});
  run.Step(120);
  // The request is kept while no GameEventSystem is provided, and the booster starts within a few
  // frames once there is one.
  CHECK(!IsIncomeDoubled());
  tests::ProvideNew<GameEventSystem>();
  run.Step(5);
  CHECK(IsIncomeDoubled());
}

TEST_CASE("each booster from the chain of gifts is reported, with the time of all together, of others only the first") {
  tests::TestHud game;
  std::vector<std::pair<std::string, int>> reports;
  The<GameEventSystem>().Listener.Add([&](const IEvent& evt) {
    if (const auto* start = evt.As<DailyIncomeBoosterActivatedEvent>()) {
      reports.emplace_back(start->Source, start->Duration);
    }
  });
  GivenBooster boosters;
  for (const auto& [minutes, source] : {std::pair(10, "wheel"), {5, "shop"}, {30, GivenBooster::kOfChain}}) {
    The<ReactiveData>().StartBooster.Notify({minutes, source});
    game.Step(60);
  }
  // The shop's booster isn't reported, because the wheel's is still running. The one from the
  // chain is reported even so.
  REQUIRE(reports.size() == 2);
  CHECK(reports[0] == std::pair<std::string, int>("wheel", 600));
  CHECK(reports[1].first == "endless_offer");
  // 10, 5 and 30 minutes make 2700 seconds, less about two that were played between the requests.
  // The tolerance allows roughly five.
  CHECK(reports[1].second == doctest::Approx(45 * 60).epsilon(0.002));
}

TEST_CASE("double income that is left when the game ends goes on at the next start, and isn't reported again") {
  tests::TestHud game;
  int reports = 0;
  The<GameEventSystem>().Listener.Add(
      [&](const IEvent& evt) { reports += evt.As<DailyIncomeBoosterActivatedEvent>() != nullptr; });
  // Each GivenBooster stands for one start of the game. Two minutes pass in both rounds, so one of
  // the five is left for the last, and it ends between 59 and 63 seconds.
  for (const int minutes : {5, 0}) {
    GivenBooster boosters;
    if (minutes > 0) The<ReactiveData>().StartBooster.Notify({minutes, "test"});
    game.Step(120 * 60);
    CHECK(IsIncomeDoubled());
  }
  GivenBooster last;
  game.Step(59 * 60);
  CHECK(IsIncomeDoubled());
  game.Step(4 * 60);
  CHECK(!IsIncomeDoubled());
  CHECK(reports == 1);
  // Once the time has run out, a further start has nothing to go on with.
  const GivenBooster none;
  game.Step(120);
  CHECK(!IsIncomeDoubled());
}
