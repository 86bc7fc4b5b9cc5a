/*
 * Leads a new player through taking the first daily gift. Initialize triggers the lesson at once
 * if that gift is due, or else when PresentGift raises OnFirstIsDue. Teach then opens the popup,
 * gives it a text and, after a delay, a pointing hand.
 */
#include "features/gift_a_day/MarathonLesson.h"

#include "features/gift_a_day/MarathonPopup.h"
#include "hotel/tutorial/TutorialStage.h"

namespace game::gift_a_day {

namespace {

constexpr float kPatience = 10;  // seconds until a hand points at the button

RewardsMarathonPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<RewardsMarathonPopup>(); }

engine::Task<> Teach(TutorialStage& stage, engine::Ref<MarathonTutorial> lesson) {
  const auto taken = Ask(ShowGifts(), Opening::Once);
  // Also ends if the question is answered before a popup is found, which would otherwise never
  // stop the wait.
  co_await engine::Until([taken] { return OpenPopup() || taken.IsSet(); });
  if (const RewardsMarathonPopup* popup = OpenPopup()) {
    popup->Say(popup->RewardDoubleIsOn() ? "tutorial_marathon_step_1_1"_text : "tutorial_marathon_step_1_2"_text);
  }
  co_await engine::RealSeconds(0.6);  // until the popup has stopped moving
  // Looked up again, since the player may have closed the popup during the pause.
  if (const RewardsMarathonPopup* popup = OpenPopup()) {
    stage.Show({.roots = {popup->GetNode()}, .fingerPoint = popup->ClaimButton().Position(), .fingerDelay = kPatience});
  }
  co_await taken;
  stage.ClearScreen();
  // A player who closed the popup without taking the gift is still at his first one, so the lesson
  // is not reported as completed.
  if (lesson->IsFinished()) lesson->SendMainPartCompleted();
}

}  // namespace

void MarathonTutorial::Initialize() {
  if (CanLaunch()) return SendTriggered();
  The<RewardsMarathon>().OnFirstIsDue.Add({*this, [this] { SendTriggered(); }});
}

bool MarathonTutorial::IsFinished() const { return !The<RewardsMarathon>().IsFirst(); }
bool MarathonTutorial::CanLaunch() const { return The<RewardsMarathon>().IsDue() && !IsFinished(); }
engine::Task<> MarathonTutorial::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::gift_a_day
