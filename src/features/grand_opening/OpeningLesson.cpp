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

CascadingAwardsService& Event() { return The<CascadingAwardsService>(); }
OpeningPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<OpeningPopup>(); }
void Report(const char* step) { kit::Kit::Get().publisher.TrackTutorialStep("cascade", step); }

/// When the event ends meanwhile, the icon goes, and so does the lesson.
engine::Task<> Teach(TutorialStage& stage, engine::Ref<OpeningLesson> lesson) {
  Report("010_TutorialStarted");
  stage.ShowOnHud([](HudScreen& hud) { return PressHere(hud.GetNode().GetBelow<OpeningButton>(true)->GetNode()); });
  co_await engine::Until([] { return OpenPopup() || !Event().IsOpen(); });
  if (!OpenPopup()) co_return;

  stage.ClearScreen();
  Report("020_Scroll");
  lesson->SendMainPartCompleted();
  co_await engine::Until([] { return !OpenPopup() || OpenPopup()->IsReady(); });
  co_await engine::RealSeconds(0.5);  // until it stands still
  const engine::Ref<OpeningPopup> popup = OpenPopup();
  if (popup) popup->GoToFirstPrize();
  engine::Node* prize = popup ? popup->FirstPrize() : nullptr;
  if (prize) {
    popup->BlockScroll(true);
    stage.AtEnd([popup] {
      if (popup) popup->BlockScroll(false);
    });
    stage.Show(PressHere(*prize));
    co_await engine::Until(
        [popup, first = engine::Ref(prize)] { return !popup || popup->FirstPrize() != first.Get(); });
    stage.ClearScreen();
    if (!popup) co_return;
    popup->BlockScroll(false);
    Report("030_TapRewardGet");
  }
  if (!popup) co_return;
  stage.Show(PressHere(popup->InfoButton()));
  co_await engine::Until([popup] { return !popup || popup->IsExplaining(); });
  stage.ClearScreen();
  if (popup) Report("040_TapInfo");
  co_await engine::Until([popup] { return !popup; });
  Report("050_Close");
}

}  // namespace

void OpeningLesson::Initialize() {
  const auto follow = [this](PopupType type, bool isOpen) {
    if (type == PopupType::CascadingAwardsPopup && isOpen && !IsTeaching()) SendFinished();
  };
  The<UIController>().PopupManager().OnPopupStateChanged.Add({*this, follow});
  if (CanLaunch()) return SendTriggered();
  if (!ServiceLocator<CascadingAwardsService>::IsRegistered()) return;
  Event().OnChangeEventState.Add({*this, [this](EventState) {
                                    if (CanLaunch()) SendTriggered();
                                  }});
}

bool OpeningLesson::CanLaunch() const {
  return ServiceLocator<CascadingAwardsService>::IsRegistered() && Event().State() == EventState::InProgress &&
         Remote().CascadingEventTestReview != 1;
}

engine::Task<> OpeningLesson::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::grand_opening
