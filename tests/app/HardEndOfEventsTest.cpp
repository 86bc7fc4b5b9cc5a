/*
 * Plays live events in a forked game that kills itself some frames after a chosen moment, then
 * starts the next game from the same save. Each change of the event's record goes through Follow,
 * which books the expected gems in the ledger and reports moments to Note. After each frame, Step
 * lets Check compare the wallet with the ledger, and the tools and the bar with the catches. A
 * mismatch ends the game through Fail instead of the signal. The date and the totals pass from one
 * game to the next in shared memory.
 */
#include <doctest/doctest.h>
#include <fmt/core.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <nlohmann/json.hpp>

#include "core/Saved.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/goals/Goals.h"
#include "features/live_events/hunt/Hunt.h"
#include "hotel/Hotel.h"
#include "hotel/Moments.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/Fork.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::live_events;

/// A player catches the creatures of one live event after another, and his game is killed in the middle. A ledger in
/// the same save counts the prizes independently. `HARD_ENDS=200` kills the game that often, and prints a summary.
namespace {

constexpr int kPointsOfCatch = 5, kToolsAtStart = 10, kToolsInBar = 5, kBarPointsOfCatch = 4;
constexpr int kFramesBetweenSaves = 180;
const auto kFirstWeek = engine::Date::From(2026, 1, 5);

#define MOMENTS(X) \
  X(Invited, 0) X(FirstPoint, 1) X(GoalReached, 2) X(GoalTaken, 3) X(BarPaid, 4) X(Settled, 5) X(ResultSeen, 6)
ENGINE_ENUM(Moment, MOMENTS)
constexpr int kMoments = 7;

/// Shared memory in which a game reports to the test, which outlives it.
struct Notes {
  // Plain fields are enough here, because the test touches them only while no forked game is
  // running. The date must outlive the game, or the next one would start in the first week again.
  engine::Date now = kFirstWeek;
  int events = 0, prizes = 0;
  char fault[400] = "";
};

/// One event a week, and each of its prizes is a gem.
std::string EventsAround(engine::Date now) {
  const auto week = static_cast<int>((now - kFirstWeek).TotalDays() / 7);
  const char* kinds[] = {"Bug", "Bat", "Turkey", "Christmas"};
  engine::Json remote = engine::Json::parse(R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}",
    "SettingScoreBar": "{\"pointsSettungsList\": [{\"stage\": \"1\", \"count\": \"6\"}]}"})");
  remote["PointsForCatchingMob"] = kPointsOfCatch;
  remote["InitialPoisonOnStartEvent"] = kToolsAtStart;
  remote["PoisonInScoreBar"] = kToolsInBar;
  engine::Json goals, places;
  for (const char* points : {"5", "10", "15"}) {
    goals["goalsSettungsList"].push_back({{"score", points}, {"rewardType", "gem"}, {"rewardCount", "1"}});
  }
  places["competiotionSettungsList"] = {{{"flom", "1"}, {"to", "20"}, {"skin", "0"}, {"gem", "1"}, {"tokens", "0"}}};
  // Four weeks in a row use each kind once, so no kind's dates overwrite another's. In week 5 the
  // kinds are Bat, Turkey, Christmas and Bug.
  for (int i = week; i < week + 4; ++i) {
    const std::string kind = kinds[i % 4];
    // Turns a date that begins with the year into day.month.year at eight o'clock. For week 1, day
    // 0 gives 12.01.2026 08:00 and day 4 gives 16.01.2026 08:00.
    const auto text = [i](int day) {
      const std::string date = (kFirstWeek + engine::TimeSpan::FromDays(7 * i + day)).ToText();
      return date.substr(8, 2) + "." + date.substr(5, 2) + "." + date.substr(0, 4) + " 08:00";
    };
    remote["EnableEvent" + kind] = 1;
    remote["StartTimeEvent" + kind] = text(0);
    remote["FinishTimeEvent" + kind] = text(4);
    remote["EventGoalsSettins" + kind] = goals.dump();
    remote["EventCompetiotionSettins" + kind] = places.dump();
  }
  return remote.dump();
}

/// An independent count of what the events should have paid.
struct Ledger {
  int gemsAtStart = 0;  // that every new player gets
  int gems = 0;         // that the player should have by now, with those of the start
  int lastPaid = -1;    // number of the last event that was paid
  int events = 0;       // number of events that were paid
  static void Describe(engine::Fields<Ledger>& fields) {
    fields.Add<&Ledger::gemsAtStart>("gemsAtStart").Add<&Ledger::gems>("gems");
    fields.Add<&Ledger::lastPaid>("lastPaid").Add<&Ledger::events>("events");
  }
};
const Saved<Ledger> kLedger{"TestLedger"};

class Player {
 public:
  Player(const std::filesystem::path& save, Notes& notes, Moment death, int delay)
      : _game(save, EventsAround(notes.now),
              [&notes](tests::StartedGame& game) {
                game.furnished = {HotelId::Hotel_1};
                dynamic_cast<engine::VirtualClock&>(game.app.clock).SetDate(notes.now);
              }),
        _notes(notes),
        _death(death),
        _delay(delay) {
    while (!ServiceLocator<LiveEvents>::IsRegistered()) _game.Step();
    Watch();  // before the hotel opens, which pays whatever is still owed
    while (!_game.IsPlaying()) _game.Step();
    The<TutorialService>().CompleteAllTutorials();
    The<Moments>().pace = {
        .afterStart = 1e6f, .betweenOffers = 1e6f, .betweenAdverts = 1e6f, .calm = 0, .stillness = 0};
    if (!_game.Travel(HotelId::Hotel_1)) Fail("there is no way past the first lesson");
    // Only the first game sets the ledger. Later games must keep the saved one, since resetting it
    // to the wallet's content would hide any loss.
    if (!kLedger.IsSet()) kLedger.Set({.gemsAtStart = Gems(), .gems = Gems()});
  }

  [[noreturn]] void PlayOn() {
    for (;;) {
      Act();
      Step();
    }
  }

 private:
  static LiveEvents& Events() { return The<LiveEvents>(); }
  static int Gems() { return static_cast<int>(The<Wallet>().GetValue(Currency::Gem)); }
  template <class T>
  static T* FindPopup() {
    return The<UIController>().PopupManager().FindOpen<T>();
  }

  // Leaves the reason in shared memory and exits at once, without destructors. The text is cut one
  // byte short of the array, which starts out zeroed, so it stays terminated.
  [[noreturn]] void Fail(const std::string& what) {
    const auto& record = Events().Record();
    fmt::format_to_n(_notes.fault, sizeof(_notes.fault) - 1,
                     "{}: event {}, {}, {} points, {} tools, bar {} of stage {}, {} gems, {} due", what, record.number,
                     engine::ToName(record.stage), Events().VictoryPoints(), Events().Tools(), record.points,
                     record.barStage, Gems(), kLedger.Get().gems);
    _exit(1);
  }

  // The copy of the record is taken before the handlers are added, so that the first change has
  // something to be compared with. A catch also brings points for the bar, and the second handler
  // hands them over.
  void Watch() {
    _last = Events().Record();
    Events().OnChanged.Add(engine::Handler<>([this] { Follow(); }));
    Events().OnCaught.Add(engine::Handler<engine::vec3>([](engine::vec3 place) {
      The<ReactiveData>().AddEventPoints.Notify({kBarPointsOfCatch, place, "test"});
    }));
    if (kLedger.IsSet()) Check("at the start");
  }

  void Check(const std::string& when) {
    const auto& record = Events().Record();
    const Ledger ledger = kLedger.Get();
    if (Gems() != ledger.gems) Fail(when + ", what was due is not what was paid");
    const bool isRunning = record.stage == EventStage::Running;
    // The running event is not paid yet, so with event 3 running two must have been paid, and
    // three once it is over.
    if (ledger.events != record.number - isRunning) Fail(when + ", an event was not paid, or twice");
    if (!isRunning) return;
    // Works back from the victory points. After 4 catches there are 20 of them and 16 bar points:
    // two full bars of 6 and 4 points over. The player has 10 - 4 + 10 = 16 tools, so fromBars is
    // 16 + 4 - 10 = 10, and 6 * 10 / 5 + 4 equals 4 * 4.
    const int catches = Events().VictoryPoints() / kPointsOfCatch;
    const int fromBars = Events().Tools() + catches - kToolsAtStart;
    if (fromBars % kToolsInBar != 0) Fail(when + ", tools are missing");
    if (6 * fromBars / kToolsInBar + record.points != kBarPointsOfCatch * catches) Fail(when + ", a bar is missing");
  }

  /// Runs in the same step as each change of the event's record, so that the ledger is saved with it.
  void Follow() {
    const LiveEventRecord old = std::exchange(_last, Events().Record());
    if (!kLedger.IsSet()) return;  // at the first start
    Ledger ledger = kLedger.Get();
    if (_last.number != old.number) {
      const bool isClean = Events().VictoryPoints() == 0 && _last.points == 0 && _last.barStage == 1 &&
                           _last.openedZones == 0 && !_last.wasFirstPointReported && _last.goals.size() == 3 &&
                           std::ranges::none_of(_last.goals, &PersonalGoalsInfo::isClaimed);
      if (!isClean) Fail("something of the last event lives on");
      if (old.stage != EventStage::None) Fail("the next event began before the last was over");
      Note(Moment::Invited);
    }
    // The lists can differ in length when a new event begins, so only the indexes that both have
    // are compared. A goal counts when its flag turns from false to true, which a reset for the
    // next event doesn't do.
    for (std::size_t i = 0; i < std::min(old.goals.size(), _last.goals.size()); ++i) {
      if (!old.goals[i].isFirstTimeReached && _last.goals[i].isFirstTimeReached) Note(Moment::GoalReached);
      if (old.goals[i].isClaimed || !_last.goals[i].isClaimed) continue;
      ++ledger.gems;
      Note(Moment::GoalTaken);
    }
    if (old.stage == EventStage::Running && _last.stage == EventStage::Paid) {
      if (ledger.lastPaid == _last.number) Fail("an event was paid twice");
      ledger.lastPaid = _last.number;
      ++ledger.gems;  // the prize for the place in the ranking
      ++ledger.events;
      Note(Moment::Settled);
    }
    if (!old.wasFirstPointReported && _last.wasFirstPointReported) Note(Moment::FirstPoint);
    // Within one event the bar's points fall only when a full bar is paid out. The number is
    // compared too, because a new event also starts again at zero.
    if (old.number == _last.number && old.points > _last.points) Note(Moment::BarPaid);
    if (old.stage == EventStage::Paid && _last.stage == EventStage::None) Note(Moment::ResultSeen);
    kLedger.Set(ledger);
  }

  // Only the first occurrence starts the countdown; -1 means that it isn't running. With a delay
  // of 0 the game dies at the end of the step in which the moment is noted or, if it came between
  // steps, of the next one.
  void Note(Moment moment) {
    if (moment == _death && _framesLeft < 0) _framesLeft = _delay;
  }

  void Step() {
    _game.Step();
    // The date and the totals are written before Check and the kill, as neither leaves a chance to
    // do it afterwards.
    _notes.now = _game.app.clock.UtcNow();
    const Ledger ledger = kLedger.Get();
    _notes.events = ledger.events;
    _notes.prizes = ledger.gems - ledger.gemsAtStart;
    Check("while it runs");
    // This signal can't be caught, so the game gets no chance to save or clean up. What the next
    // game finds is what had reached the disk.
    if (_framesLeft == 0) kill(getpid(), SIGKILL);
    _framesLeft -= _framesLeft > 0;
  }

  void Act() {
    if (++_frame % 40 == 0) PressOn();
    const auto& record = Events().Record();
    // Goes to the second day of next week, when that week's event has been open for 16 hours. From
    // week 0 this is day 8, and the event began on day 7 at eight.
    if (record.stage == EventStage::None && !Events().FindDue()) return SkipTo(7 * (Week() + 1) + 1);
    if (!Events().IsInProcess()) return;
    // 20 points take four catches, which is enough for all three goals at 5, 10 and 15.
    if (Events().VictoryPoints() < 20) return Chase();
    // Day 5 lies after the finish on day 4, so the skip closes the event.
    if (_frame % 500 == 0) SkipTo(7 * Week() + 5);  // ends the event, with at least the last goal unclaimed
  }

  int Week() const { return static_cast<int>((_notes.now - kFirstWeek).TotalDays() / 7); }
  void SkipTo(int day) { _game.Skip(kFirstWeek + engine::TimeSpan::FromDays(day) - _game.app.clock.UtcNow()); }

  void PressOn() {
    if (auto* popup = FindPopup<RewardClaimPopup>()) {
      popup->GetNode().Find("Card/Content/Claim")->Need<engine::Button>().onClick.Raise();
    } else if (The<UIController>().PopupManager().IsAnyOpen()) {
      The<UIController>().PopupManager().CloseAll();
    } else if (Events().IsInProcess() && _frame % 3 == 0) {
      for (std::size_t i = 0; i < 2; ++i) ClaimGoal(i);
    }
  }

  // Puts the player just beside the first creature that isn't caught yet, at his own height. Empty
  // places in the list are passed over, and without a creature he stays where he is.
  void Chase() {
    const auto& creatures = _game.Session().GetNode().Get<Hunt>()->Creatures();
    const auto next = std::ranges::find_if(creatures, [](const auto& one) { return one && !one->IsCaught(); });
    if (next == creatures.end()) return;
    engine::Node& player = _game.Session().Hotel->playerCharacter->GetNode();
    const engine::vec3 place = (*next)->GetNode().Position();
    player.SetPosition({place.x - 0.4f, player.Position().y, place.z});
  }

  tests::StartedGame _game;
  Notes& _notes;
  Moment _death;
  int _delay, _framesLeft = -1, _frame = 0;
  LiveEventRecord _last;
};

}  // namespace

TEST_CASE("each prize is paid once, whenever the game is killed during live events") {
  const char* wanted = std::getenv("HARD_ENDS");
  // By default each of the seven moments gets two kills.
  const int ends = wanted ? std::atoi(wanted) : 2 * kMoments;
  const tests::TemporaryFolder save;
  void* shared = mmap(nullptr, sizeof(Notes), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  REQUIRE(shared != MAP_FAILED);
  // Created once, before the loop, so that the date carries over from game to game.
  Notes& notes = *new (shared) Notes;
  engine::Random random(3);
  for (int i = 0; i < ends; ++i) {
    const auto moment = static_cast<Moment>(i % kMoments);
    // The delay spans up to two save intervals, so kills fall both shortly before and shortly
    // after a save.
    const int delay = random.Range(0, 2 * kFramesBetweenSaves);
    if (i % 5 == 4) notes.now = notes.now + engine::TimeSpan::FromDays(random.Range(1, 9));  // some days pass
    const pid_t game = tests::Fork();
    // PlayOn doesn't return, so the forked game never gets into the rest of the loop.
    if (game == 0) Player(save.path, notes, moment, delay).PlayOn();
    int status = 0;
    waitpid(game, &status, 0);
    CAPTURE(i);
    CAPTURE(engine::ToName(moment));
    CAPTURE(delay);
    CHECK(std::string(notes.fault) == "");
    // A game that left through Fail has no signal in its status. Its text is checked first, so
    // that it is shown before this line stops the test.
    REQUIRE(WTERMSIG(status) == SIGKILL);
    if (wanted) fmt::print("{:3}: {} frames after {}\n", i + 1, delay, engine::ToName(moment));
  }
  if (wanted) {
    fmt::print(
        "{} hard ends, at {} moments: {} events paid, {} gems for goals and places, each once; tools, points and bar "
        "agree in each frame, and each event began clean\n",
        ends, kMoments, notes.events, notes.prizes);
  }
  CHECK(notes.events > 0);
  munmap(shared, sizeof(Notes));
}
