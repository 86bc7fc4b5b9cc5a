#include "hotel/tutorial/GoalButtonUse.h"

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "hotel/HotelsController.h"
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
  if (Remote().isGoalPointerEnabled != 1) return;
  _conditionTracker = ConditionTracker::CreateNewTracker(
      The<HotelsController>(), The<HotelsData>().GetUnlockConditionByFeature(FeatureType::GoalPointer));
  if (CanLaunch()) return SendTriggered();
  _conditionTracker->OnConditionFulFilled.Add({*this, [this](ConditionTracker&) { SendTriggered(); }});
}

void GoalButtonUse::Deinitialize(bool) {
  if (_conditionTracker) _conditionTracker->Deinitialize();
}

bool GoalButtonUse::CanLaunch() const {
  return Remote().isGoalPointerEnabled == 1 && (!_conditionTracker || _conditionTracker->IsFulFilled());
}

engine::Task<> GoalButtonUse::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game
