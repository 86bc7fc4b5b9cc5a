/*
 * Guides the player from the HUD button into the popup, to a first prize and on to the
 * explanation. Initialize triggers the lesson as soon as the event is in progress, and Enter runs
 * Teach, which waits for the popup and hands over to ShowPopup. The player may close the popup at
 * any step, so each wait there also ends when its reference becomes empty.
 */
#include "features/grand_opening/OpeningLesson.h"

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "features/grand_opening/OpeningButton.h"
#include "features/grand_opening/OpeningPopup.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialStage.h"
#include "kit/Kit.h"

namespace game::grand_opening {

namespace {

OpeningPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<OpeningPopup>(); }
void Report(const char* step) { kit::Kit::Get().publisher.TrackTutorialStep("cascade", step); }

/// Points at the first prize, then at the button that explains the rest.
engine::Task<> ShowPopup(TutorialStage& stage, engine::Ref<OpeningPopup> popup) {
  // The popup builds its stages over several frames; before it is ready, FirstPrize could miss a
  // prize.
  co_await engine::Until([popup] { return !popup || popup->IsReady(); });
  co_await engine::RealSeconds(0.5);  // until the popup has stopped moving
  if (!popup) co_return;
  popup->GoToFirstPrize();
  if (const engine::Ref<engine::Node> prize = popup->FirstPrize()) {
    popup->BlockScroll(true);
    // Unblocks the scroll even if the lesson ends while it still waits for the tap.
    stage.AtEnd([popup] {
      if (popup) popup->BlockScroll(false);
    });
    stage.Show(PressHere(*prize));
    // Taking the prize makes FirstPrize return the next one or null, and either differs from the
    // node pointed at.
    co_await engine::Until([popup, prize] { return !popup || popup->FirstPrize() != prize.Get(); });
    stage.ClearScreen();
    if (!popup) co_return;
    popup->BlockScroll(false);
    Report("030_TapRewardGet");
  }
  stage.Show(PressHere(popup->InfoButton()));
  co_await engine::Until([popup] { return !popup || popup->IsExplaining(); });
  stage.ClearScreen();
  if (popup) Report("040_TapInfo");
}

/// When the event ends meanwhile, its button disappears, and the lesson ends.
engine::Task<> Teach(TutorialStage& stage, engine::Ref<OpeningLesson> lesson) {
  Report("010_TutorialStarted");
  stage.ShowOnHud([](HudScreen& hud) { return PressHere(hud.GetNode().GetBelow<OpeningButton>(true)->GetNode()); });
  co_await engine::Until([] { return OpenPopup() || !Event().IsOpen(); });
  const engine::Ref<OpeningPopup> popup = OpenPopup();
  if (!popup) co_return;

  stage.ClearScreen();
  Report("020_Scroll");
  // Sent once the popup is open, so closing it early doesn't undo the main part.
  lesson->SendMainPartCompleted();
  co_await ShowPopup(stage, popup);
  co_await engine::Until([popup] { return !popup; });
  Report("050_Close");
}

}  // namespace

void OpeningLesson::Initialize() {
  FinishWhenFound(PopupType::CascadingAwardsPopup);
  // An event already in progress triggers the lesson at once; otherwise it waits for a change of
  // state.
  if (CanLaunch()) return SendTriggered();
  if (!ServiceLocator<CascadingAwardsService>::IsRegistered()) return;
  Event().OnChangeEventState.Add({*this, [this](EventState) {
                                    if (CanLaunch()) SendTriggered();
                                  }});
}

bool OpeningLesson::CanLaunch() const {
  return ServiceLocator<CascadingAwardsService>::IsRegistered() && Event().State() == EventState::InProgress;
}

bool OpeningLesson::IsFinished() const { return Remote().CascadingEventTestReview == 1; }

engine::Task<> OpeningLesson::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::grand_opening
