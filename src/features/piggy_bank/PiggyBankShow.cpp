/*
 * Teaches the player about the bank with its own popup, opened on the side that explains it.
 * Initialize announces the lesson once the bank is unlocked. Enter runs Teach, which starts the
 * first period while the popup is open, then waits until the explanation is closed and points at
 * its button if that takes long.
 */
#include "features/piggy_bank/PiggyBankShow.h"

#include "engine/App.h"
#include "features/piggy_bank/PiggyBankPopup.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialStage.h"

namespace game::piggy_bank {

namespace {

using Reports = TutorialEventsListener;

void Report(Reports::TutorialStates step) {
  The<TutorialService>().EventsListener().TrackNewState(Reports::TutorialType::Piggy_Bank, step);
}

PiggyBankPopup* OpenPopup() { return The<UIController>().PopupManager().FindOpen<PiggyBankPopup>(); }

engine::Task<> Teach(TutorialStage& stage, engine::Ref<PiggyBankShow> lesson) {
  auto& service = The<PiggyBankService>();
  stage.SetPopupsAllowed(false);
  The<UIController>().PopupManager().CloseAll();
  // Detached, because Open ends with the popup and the lesson has to go on beside it.
  service.Open(PiggyBankService::Source::Tutorial, true).Detach();
  co_await engine::Until([] { return OpenPopup() != nullptr; });

  const engine::Ref<PiggyBankPopup> popup = OpenPopup();
  Report(Reports::TutorialStates::piggy_bank_show);
  popup->CloseButton().GetNode().SetActive(false);
  popup->Tooltip().freezeTimer = true;
  stage.AtEnd([popup] {
    if (!popup) return;
    popup->CloseButton().GetNode().SetActive(true);
    popup->Tooltip().freezeTimer = false;
  });
  lesson->SendMainPartCompleted();
  // The popup has to be open by now, otherwise the new period would ask for it a second time.
  service.CheckState();

  const auto isRead = [popup] { return !popup || !popup->Tooltip().IsActive(); };
  // A moment, not a length: at 200 with a tooltipActiveTime of 8, the finger comes at 208.
  const double patience = engine::App::Get().time.now + service.Bank().Data().tooltipActiveTime;
  co_await engine::Until([=] { return isRead() || engine::App::Get().time.now >= patience; });
  if (!isRead()) {
    const auto& tooltip = popup->Tooltip();
    stage.Show({.roots = {tooltip.GetNode()}, .fingerPoint = tooltip.OkButton().Position()});
    co_await engine::Until(isRead);
  }
  if (popup) Report(Reports::TutorialStates::piggy_bank_tooltip_close);
}

}  // namespace

void PiggyBankShow::Initialize() {
  // A bank whose period was already running at the start is unlocked without the event, so the
  // state is asked first.
  if (CanLaunch()) return SendTriggered();
  The<PiggyBankService>().OnPiggyBankUnlocked.Add({*this, [this] { SendTriggered(); }});
}

bool PiggyBankShow::CanLaunch() const { return The<PiggyBankService>().IsUnlocked(); }
engine::Task<> PiggyBankShow::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::piggy_bank
