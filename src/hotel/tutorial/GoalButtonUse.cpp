/*
 * Teaches the goal button with a single press. Once the feature is unlocked the lesson can launch
 * and asks the service for its turn; when entered, it reveals the button, points the hand at it
 * and counts as understood when the press arrives.
 */
#include "hotel/tutorial/GoalButtonUse.h"

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "hotel/Unlocked.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/GoalButton.h"
#include "hotel/tutorial/TutorialStage.h"
#include "ui/UIController.h"

namespace game {

namespace {

engine::Task<> Teach(TutorialStage& stage, engine::Ref<GoalButtonUse> lesson) {
  stage.SetPopupsAllowed(false);
  const auto pressed = stage.Next<ShowCurrentGoalEvent>();
  stage.ShowOnHud([](HudScreen& hud) {
    auto& button = *hud.GetNode().GetBelow<GoalButton>(true);
    button.Show();
    TutorialUIInfo hint = PressHere(button.GetNode());
    hint.fingerPoint = button.TutorialTransformPoint->Position();
    return hint;
  });
  co_await pressed;
  lesson->SendMainPartCompleted();
}

}  // namespace

void GoalButtonUse::Initialize() {
  // With any other value the lesson never asks to begin, and CanLaunch stays false.
  if (Remote().isGoalPointerEnabled == 1) Unlock().Detach();
}

engine::Task<> GoalButtonUse::Unlock() {
  co_await Unlocked(*this, FeatureType::GoalPointer);
  // Set before the trigger, because the service asks CanLaunch when it picks from its queue.
  _isUnlocked = true;
  SendTriggered();
}

engine::Task<> GoalButtonUse::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game
