/*
 * Turns a click into a `ShowCurrentGoalEvent` and decides at creation whether the button is seen.
 * `Show` brings it in later with a short animation.
 */
#include "hotel/tutorial/GoalButton.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "hotel/tutorial/TutorialService.h"

namespace game {

namespace {

constexpr float kAppearSeconds = 0.4f;
constexpr int kOpaqueIcon = 1;
constexpr float kSeeThrough = 0.6f;

}  // namespace

void GoalButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [] { The<GameEventSystem>().Emit(ShowCurrentGoalEvent{}); }});
  if (Remote().goalIconType != kOpaqueIcon) GetNode().Need<engine::Group>().alpha = kSeeThrough;
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  if (!lessons) return;  // when `build/picture` draws the HUD without a game
  // Both are needed: the remote switch set to 1 and the button's lesson completed. Otherwise it
  // stays hidden until `Show`.
  GetNode().SetActive(Remote().isGoalPointerEnabled == 1 &&
                      lessons->WasTutorialCompleted(TutorialStateNew::GoalButtonUse));
}

void GoalButton::Show() {
  GetNode().SetActive(true);
  // `From` makes 0 the starting scale, so the button grows to its usual size.
  engine::ScaleTo(GetNode(), 0, kAppearSeconds).With(engine::Ease::OutBack).From();
}

}  // namespace game
