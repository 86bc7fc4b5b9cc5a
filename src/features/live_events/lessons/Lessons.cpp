#include "features/live_events/lessons/Lessons.h"

#include "core/Saved.h"
#include "core/ServerTimeService.h"
#include "economy/Wallet.h"
#include "engine/App.h"
#include "features/live_events/EventBlock.h"
#include "features/live_events/EventPopup.h"
#include "features/live_events/HeartPopup.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/hunt/Hunt.h"
#include "hotel/Hotel.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/tutorial/HotelTutorialState.h"
#include "hotel/tutorial/TutorialStage.h"
#include "kit/Kit.h"

namespace game::live_events {

namespace {

constexpr double kCatchSeen = 1.8;  // seconds until the first points have arrived: the lesson must not cover them

const Saved<bool> kWasCreatureShown{"CockroachWasSpawn"};
const Saved<bool> kWasRankingShown{"LeaderboardWasShown"};
const Saved<bool> kWasWheelShown{"LotteryWasShown"};

/// Two of the names contain a Cyrillic letter, and must keep it: reports are compared with those of earlier years.
void Report(const char* step) { kit::Kit::Get().publisher.TrackTutorialStep("Hunt", step); }

/// The creature nearest to the player, so that he finds it again when the camera is back.
RunningCreature* FindCreature() {
  const auto* hotel = ServiceLocator<GameSession>::Get();
  const auto* hunt = hotel ? hotel->GetNode().Get<Hunt>() : nullptr;
  if (!hunt || !hotel->Hotel || !hotel->Hotel->playerCharacter) return nullptr;
  const engine::vec3 feet = hotel->Hotel->playerCharacter->GetNode().Position();
  const auto distance = [&feet](const RunningCreature& one) { return glm::distance(one.GetNode().Position(), feet); };
  RunningCreature* nearest = nullptr;
  for (const auto& creature : hunt->Creatures()) {
    if (creature && (!nearest || distance(*creature) < distance(*nearest))) nearest = creature.Get();
  }
  return nearest;
}

// --- The first creature ---

/// Reports the first catch, of whichever creature and in whichever hotel, and removes the arrow.
engine::Task<> AwaitCatch(LiveEvents& events, engine::Ref<engine::Node> arrow, int pointsBefore) {
  co_await engine::Until([&events, pointsBefore] { return events.VictoryPoints() > pointsBefore; });
  if (arrow) engine::Destroy(*arrow);
  Report("030_\u0421ockroachCatch");
}

engine::Task<> ShowCreature(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  Report("010_TutorialStarted");
  co_await engine::Until([] { return FindCreature() || !Events().IsInProcess(); });
  const engine::Ref<RunningCreature> creature = FindCreature();
  if (!creature) co_return;  // the lesson comes again later
  const int points = Events().VictoryPoints();
  stage.Follow(creature->GetNode(), true);
  co_await engine::RealSeconds(0.8);
  engine::Assets& assets = engine::App::Get().assets;
  engine::Ref<engine::Node> arrow;
  if (creature) arrow = assets.Clone(*assets.ReadPrefab("TutorialArrow"), creature->GetNode());
  co_await engine::RealSeconds(1.2);
  stage.ToMainCamera();
  kWasCreatureShown.Set(true);
  Report("020_\u0421ockroachShown");
  AwaitCatch(Events(), arrow, points).Detach();
  lesson->SendMainPartCompleted();
}

class CreatureLesson : public HotelTutorialState {
 public:
  void Initialize() override { Watch(*this).Detach(); }
  engine::Task<> Enter(TutorialStage& stage) override { return ShowCreature(stage, *this); }
  bool IsFinished() const override { return kWasCreatureShown.Get(); }
  bool CanLaunch() const override { return Events().IsInProcess() && FindCreature(); }

 private:
  /// Offers the lesson in each hotel and each event until the player has seen it.
  static engine::Task<> Watch(CreatureLesson& lesson) {
    while (!lesson.IsFinished()) {
      co_await engine::Until([&lesson] { return lesson.CanLaunch(); });
      lesson.SendTriggered();
      co_await engine::Until([&lesson] { return !lesson.CanLaunch(); });
    }
  }
};

// --- Goals and ranking ---

EventPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<EventPopup>(); }
bool IsOver() { return !Events().IsInProcess(); }
bool IsOffline() { return The<UIController>().PopupManager().FindOpen<OfflinePopup>(); }

/// Hides the close button, which does nothing until the lesson lets the player leave.
void HideCross(TutorialStage& stage, const EventPopup& popup) {
  const engine::Ref<engine::Node> cross = popup.CloseButton();
  cross->SetActive(false);
  stage.AtEnd([cross] {
    if (cross) cross->SetActive(true);
  });
}

/// Leads to the goals and then to the info button, and ends when the player closes the popup. Without a connection, or
/// when the event ends first, it ends early.
engine::Task<> ShowRanking(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  co_await engine::RealSeconds(kCatchSeen);
  stage.ShowOnHud([](HudScreen& hud) {
    const auto* block = hud.GetNode().GetBelow<EventBlock>(true);
    TutorialUIInfo hint = PressHere(block->Emblem());
    hint.sizeCoef = 0.8f;
    return hint;
  });
  co_await engine::Until([] { return OpenPopup() || IsOffline() || IsOver(); });
  if (!OpenPopup()) co_return;
  HideCross(stage, *OpenPopup());
  OpenPopup()->ShowRanking();  // the popup opens on the page that was seen last
  kWasRankingShown.Set(true);
  stage.ClearScreen();
  Report("040_TapCompetition");
  co_await engine::RealSeconds(0.6);  // until the popup has stopped moving
  if (!OpenPopup()) co_return;

  const auto press = [&stage](engine::Node& button) {
    TutorialUIInfo hint = PressHere(button);
    hint.roots.push_back(OpenPopup()->RankingTime());  // the highlighted tab would cover the time left otherwise
    hint.useFade = false;
    stage.Show(hint);
  };
  press(OpenPopup()->GoalsButton());
  co_await engine::Until([] { return !OpenPopup() || OpenPopup()->IsShowingGoals(); });
  if (!OpenPopup()) co_return;
  Report("050_TapGoals");
  const auto isInfoShown = std::make_shared<bool>(false);
  OpenPopup()->OnInfoSelected.Add({stage, [isInfoShown] { *isInfoShown = true; }});
  press(OpenPopup()->InfoButton());
  co_await engine::Until([isInfoShown] { return !OpenPopup() || *isInfoShown; });
  stage.ClearScreen();
  if (!OpenPopup()) co_return;
  OpenPopup()->CloseButton().SetActive(true);
  Report("060_InfoShown");
  lesson->SendMainPartCompleted();
  co_await engine::Until([] { return !OpenPopup(); });
  Report("070_InfoClosed");
}

class RankingLesson : public HotelTutorialState {
 public:
  void Initialize() override {
    Events().OnCaught.Add({*this, [this](engine::vec3) {
                             if (CanLaunch()) SendTriggered();
                           }});
  }
  engine::Task<> Enter(TutorialStage& stage) override { return ShowRanking(stage, *this); }
  bool IsFinished() const override { return kWasRankingShown.Get(); }
  /// Without a connection there is no ranking to show: the lesson then waits for a later catch.
  bool CanLaunch() const override {
    const auto kind = Events().Kind();
    return Events().IsInProcess() && kind && kind->IsHunt() && Events().HasBegunToPlay() &&
           The<ServerTimeService>().IsCertain();
  }
};

// --- The wheel of luck ---

HeartPopup* OpenHearts() { return The<UIController>().PopupManager().FindOpen<HeartPopup>(); }

void Press(TutorialStage& stage, engine::Node& button) {
  TutorialUIInfo hint = PressHere(button);
  hint.useFade = false;
  stage.Show(hint);
}

/// Leads through one spin, then to a good that the hearts won can buy, and ends when the player has pressed the info
/// button. It ends early when the popup closes or the event ends.
engine::Task<> ShowWheel(TutorialStage& stage, engine::Ref<HotelTutorialState> lesson) {
  co_await engine::RealSeconds(kCatchSeen);
  stage.ShowOnHud([](HudScreen& hud) {
    TutorialUIInfo hint = PressHere(hud.GetNode().GetBelow<EventBlock>(true)->Emblem());
    hint.sizeCoef = 0.8f;
    return hint;
  });
  co_await engine::Until([] { return OpenHearts() || IsOver(); });
  if (!OpenHearts()) co_return;
  HideCross(stage, *OpenHearts());
  kWasWheelShown.Set(true);
  stage.ClearScreen();
  Wheel& wheel = The<Wheel>();
  wheel.nextSlot = wheel.Data().slotOfLesson;
  The<Wallet>().Accrue({Currency::LotteryTicket, static_cast<float>(wheel.Data().ticketsOfLesson)},
                       {.place = "modularEvent", .source = "tutor"});
  Report("040_LotteryOpen");
  co_await engine::RealSeconds(0.6);  // until the popup has stopped moving
  if (!OpenHearts()) co_return;
  if (OpenHearts()->IsShowingShop()) OpenHearts()->ShowWheel();  // the popup opens on the page that was seen last
  Press(stage, OpenHearts()->Wheel().SpinButton());
  co_await engine::Until([] { return !OpenHearts() || OpenHearts()->Wheel().IsTurning(); });
  stage.ClearScreen();
  if (!OpenHearts()) co_return;
  Report("050_SpinMade");
  co_await engine::Until([] { return !OpenHearts() || !OpenHearts()->Wheel().IsTurning(); });
  if (!OpenHearts()) co_return;

  Press(stage, OpenHearts()->ShopTab());
  co_await engine::Until([] { return !OpenHearts() || OpenHearts()->IsShowingShop(); });
  stage.ClearScreen();
  if (!OpenHearts()) co_return;
  Report("060_ShopOpen");
  co_await engine::NextUpdate();
  const GoodCard* good = OpenHearts() ? OpenHearts()->Shop().ShowGoodOfLesson() : nullptr;
  if (good) {
    Press(stage, good->BuyButton());
    co_await engine::Until([hearts = Hearts()]() mutable {  // hearts may still arrive: waits until the balance falls
      const float before = std::exchange(hearts, Hearts());
      return !OpenHearts() || hearts < before;
    });
    stage.ClearScreen();
    if (OpenHearts()) Report("070_TapReward");
  }
  if (!OpenHearts()) co_return;
  const auto isInfoShown = std::make_shared<bool>(false);
  OpenHearts()->OnInfoSelected.Add({stage, [isInfoShown] { *isInfoShown = true; }});
  Press(stage, OpenHearts()->InfoButton());
  co_await engine::Until([isInfoShown] { return !OpenHearts() || *isInfoShown; });
  stage.ClearScreen();
  if (OpenHearts()) Report("080_InfoShown");
  lesson->SendMainPartCompleted();
}

class WheelLesson : public HotelTutorialState {
 public:
  void Initialize() override {
    Events().OnCaught.Add({*this, [this](engine::vec3) {
                             if (CanLaunch()) SendTriggered();
                           }});
  }
  engine::Task<> Enter(TutorialStage& stage) override { return ShowWheel(stage, *this); }
  bool IsFinished() const override { return kWasWheelShown.Get(); }
  bool CanLaunch() const override {
    const auto kind = Events().Kind();
    return Events().IsInProcess() && kind && !kind->IsHunt() && Events().HasBegunToPlay();
  }
};

}  // namespace

void RegisterLessons() {
  RegisterLesson<CreatureLesson>(TutorialStateNew::MobCatchEvent);
  RegisterLesson<RankingLesson>(TutorialStateNew::EventLeaderboard);
  RegisterLesson<WheelLesson>(TutorialStateNew::EventLottery);
}

}  // namespace game::live_events
