/*
 * Runs the tutorial for the pass as one coroutine, which points at the button on the HUD, waits
 * for the popup, and then points at its claim button. Initialize triggers the lesson at once if a
 * reward is ready, or else on a later reward update.
 */
#include "features/battle_pass/PassLesson.h"

#include "features/battle_pass/PassButton.h"
#include "features/battle_pass/PassPopup.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"

namespace game::battle_pass {

namespace {

using Reports = TutorialEventsListener;

void Report(Reports::TutorialStates step) {
  The<TutorialService>().EventsListener().TrackNewState(Reports::TutorialType::Battle_Pass, step);
}

PassPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<PassPopup>(); }

engine::Task<> Teach(TutorialStage& stage, engine::Ref<PassLesson> lesson) {
  stage.ShowOnHud([](HudScreen& hud) { return PressHere(hud.GetNode().GetBelow<PassButton>()->GetNode()); });
  Report(Reports::TutorialStates::battle_pass_highlighted);
  co_await engine::Until([] { return OpenPopup() != nullptr; });

  stage.ClearScreen();
  Report(Reports::TutorialStates::battle_pass_popup_open);
  co_await engine::RealSeconds(0.6);  // until the popup has stopped moving
  // The popup is looked up again at each check, as the player may close it during the wait. A
  // closed popup also ends the wait, so the coroutine doesn't hang here.
  co_await engine::Until([] { return !OpenPopup() || OpenPopup()->ClaimButton().IsActive(); });
  if (OpenPopup()) stage.Show(PressHere(OpenPopup()->ClaimButton()));
  co_await engine::Until([&] { return !OpenPopup() || lesson->IsFinished(); });
  // If the popup was closed before a reward was taken, the main part isn't reported as completed.
  if (!lesson->IsFinished()) co_return;
  Report(Reports::TutorialStates::battle_pass_reward_claimed);
  lesson->SendMainPartCompleted();
}

}  // namespace

void PassLesson::Initialize() {
  if (CanLaunch()) return SendTriggered();
  The<BattlePassService>().OnRewardStatusUpdate.Add({*this, [this](const RewardItem&) {
                                                       if (CanLaunch()) SendTriggered();
                                                     }});
}

bool PassLesson::CanLaunch() const {
  return !IsFinished() && The<BattlePassService>().CanOpen() && The<BattlePassService>().HasReady();
}
bool PassLesson::IsFinished() const { return The<BattlePassService>().WasUsed(); }
engine::Task<> PassLesson::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::battle_pass
