/*
 * Guides the player from the hotel to a free gift in the shop. Teach points at the shop button,
 * waits for the card to appear, lets the shop come to rest, and then points at the gift until it
 * is taken or moves. The provider's saved claims decide whether the lesson is finished.
 */
#include "features/daily_bonus/BankLesson.h"

#include "economy/balance/TessomGameConfig.h"
#include "features/daily_bonus/BankCard.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialStage.h"
#include "ui/Popup.h"
#include "ui/UIController.h"

namespace game::daily_bonus {

namespace {

constexpr double kUntilItRests = 1.5;  // the shop opens and scrolls

const DailyRewardBankCard* FindCard() { return The<UIController>().GetNode().GetBelow<DailyRewardBankCard>(); }

engine::Task<> Teach(TutorialStage& stage, engine::Ref<DailyBankBonusTutorial> lesson) {
  stage.ShowOnHud([](HudScreen& hud) { return PressIfThere(hud.GetNode().Find("Shop")); });
  // The second condition ends the wait when the free gift is gone before the shop was opened.
  co_await engine::Until([lesson] { return FindCard() || !lesson->CanLaunch(); });
  if (!FindCard()) co_return;
  stage.Show({.blockTouches = true});
  co_await engine::RealSeconds(kUntilItRests);
  // Has to come before the next exit, or touches would stay blocked when there is no gift.
  stage.ClearScreen();
  // The card is looked up again because the shop may have closed during the pause.
  const engine::Ref<DailyRewardBankCell> gift = FindCard() ? FindCard()->FreeItem() : nullptr;
  if (!gift) co_return;
  stage.Show({.roots = {gift->GetNode()}, .fingerPoint = gift->free->GetNode().Position()});
  const auto hasMoved = [gift, place = gift->GetNode().Position()] { return gift->GetNode().Position() != place; };
  // also ends when the player scrolls away to look around
  co_await engine::Until([=] { return !gift || !gift->IsFree() || hasMoved(); });
  if (lesson->IsFinished()) lesson->SendMainPartCompleted();
}

}  // namespace

void DailyBankBonusTutorial::Initialize() {
  if (Remote().BankBonusTutorialActive == 0) return;
  // With no free gift at hand yet, the lesson waits for the provider to open.
  if (CanLaunch()) return SendTriggered();
  The<DailyBankRewardsProvider>().Initialized.Add({*this, [this] { SendTriggered(); }});
}

bool DailyBankBonusTutorial::IsFinished() const { return The<DailyBankRewardsProvider>().EverAcquired(); }
bool DailyBankBonusTutorial::CanLaunch() const {
  return Remote().BankBonusTutorialActive != 0 && The<DailyBankRewardsProvider>().FreeRewardAvailable();
}
engine::Task<> DailyBankBonusTutorial::Enter(TutorialStage& stage) { return Teach(stage, *this); }

}  // namespace game::daily_bonus
