/*
 * Teaches the player to open the daily quests from the HUD. Initialize triggers the lesson at once
 * if there are quests, or else when an update brings some. Enter then runs Teach, which points at
 * the button and waits for the popup.
 */
#include "features/daily_quests/QuestLesson.h"

#include "features/daily_quests/QuestsPopup.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialStage.h"

namespace game::daily_quests {

namespace {

engine::Task<> Teach(TutorialStage& stage, engine::Ref<QuestsButtonUse> lesson) {
  const auto isOpen = [] { return The<UIController>().PopupManager().FindOpen<DailyQuestsPopup>() != nullptr; };
  stage.ShowOnHud([](HudScreen& hud) {
    auto* button = hud.GetNode().GetBelow<DailyQuestsButton>();
    return PressIfThere(button ? &button->GetNode() : nullptr);
  });
  // Also ends when the quests are gone, since the player would otherwise be held at a button with
  // nothing behind it.
  co_await engine::Until([=] { return isOpen() || !lesson->CanLaunch(); });
  // The wait has two ways to end, and only the opened popup completes the lesson.
  if (isOpen()) lesson->SendMainPartCompleted();
}

}  // namespace

void QuestsButtonUse::Initialize() {
  FinishWhenFound(PopupType::DailyQuestsPopup);
  if (CanLaunch()) return SendTriggered();
  The<QuestsService>().OnQuestsUpdated.Add({*this, [this] {
                                              if (CanLaunch()) SendTriggered();
                                            }});
}

bool QuestsButtonUse::CanLaunch() const { return !The<QuestsService>().Quests().empty(); }
engine::Task<> QuestsButtonUse::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::daily_quests
