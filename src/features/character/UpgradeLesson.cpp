/*
 * Guides the player to the first upgrade of the character: from the button on the HUD to the
 * popup, and from there to the upgrade button. Whether the lesson is finished is read from the
 * character's level and not from a note of its own, so a lesson broken off midway still counts as
 * unfinished.
 */
#include "features/character/UpgradeLesson.h"

#include "features/character/CharacterButton.h"
#include "features/character/CharacterPopup.h"
#include "features/character/LevelUpBar.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"

namespace game::character {

namespace {

using Reports = TutorialEventsListener;

void Report(Reports::TutorialStates step) {
  The<TutorialService>().EventsListener().TrackNewState(Reports::TutorialType::Character, step);
}

CharacterPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<CharacterPopup>(); }

engine::Task<> Teach(TutorialStage& stage, engine::Ref<UpgradeLesson> lesson) {
  stage.SetPopupsAllowed(false);
  The<TutorialService>().EventsListener().ResetTutorial(Reports::TutorialType::Character);
  Report(Reports::TutorialStates::character_tutorial_started);

  stage.ShowOnHud([](HudScreen& hud) {
    auto& button = *hud.GetNode().GetBelow<CharacterButton>(true);
    button.Show();
    return PressHere(button.GetNode());
  });
  // Listening starts before the popup opens, so that a level gained right after that isn't missed.
  const auto levelUp = stage.Next<OnPlayerLevelUpdatedEvent>();
  co_await engine::Until([] { return OpenPopup() != nullptr; });

  // Held as a Ref, because the popup can close during the waits below, which test it for that.
  const engine::Ref<CharacterPopup> popup = OpenPopup();
  stage.ClearScreen();
  Report(Reports::TutorialStates::tap_character);
  popup->CloseButton().GetNode().SetActive(false);
  // Registered before the next wait, so that the button comes back on the early returns too.
  stage.AtEnd([popup] {
    if (popup) popup->CloseButton().GetNode().SetActive(true);
  });
  co_await engine::RealSeconds(0.5);  // until the popup has stopped moving
  if (!popup) co_return;
  if (const auto* bar = popup->GetNode().GetBelow<LevelUpBar>()) {
    TutorialUIInfo hint = PressHere(bar->button->GetNode());
    hint.useFade = false;
    stage.Show(hint);
  }
  // Ends on either outcome, since a closed popup would otherwise leave the task waiting for a
  // level.
  co_await engine::Until([=] { return levelUp.IsSet() || !popup; });
  if (!levelUp.IsSet()) co_return;  // the popup has closed; the lesson comes another time
  Report(Reports::TutorialStates::tap_character_upgrade);
  lesson->SendMainPartCompleted();
}

}  // namespace

void UpgradeLesson::Initialize() {
  // Triggers at once if upgrades are already unlocked, and otherwise when they become so.
  if (CanLaunch()) return SendTriggered();
  The<PlayerService>().OnPlayerUpgradesUnlocked.Add({*this, [this] { SendTriggered(); }});
}

bool UpgradeLesson::CanLaunch() const { return The<PlayerService>().ArePlayerUpgradesUnlocked(); }
bool UpgradeLesson::IsFinished() const { return Stats().Level() > 0; }
engine::Task<> UpgradeLesson::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::character
