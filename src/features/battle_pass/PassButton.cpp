/*
 * Opens the pass on a tap, and decides anew whether to show itself and its dot when a reward or
 * track changes or a hotel has loaded.
 */
#include "features/battle_pass/PassButton.h"

#include "engine/ui/Button.h"
#include "features/battle_pass/PassPopup.h"
#include "hotel/HotelsController.h"

namespace game::battle_pass {

void PassButton::OnCreated() {
  GetNode().Need<engine::Button>().onClick.Add({*this, [] { Ask(ShowPass(), Opening::Once); }});
  // Check needs the service, so without it the button neither listens nor changes its look.
  if (!ServiceLocator<BattlePassService>::IsRegistered()) return;
  BattlePassService& pass = The<BattlePassService>();
  pass.OnRewardStatusUpdate.Add({*this, [this](const RewardItem&) { Check(); }});
  pass.OnHotelTrackStatusUpdate.Add({*this, [this](const HotelTrack&) { Check(); }});
  The<HotelsController>().OnHotelLoaded.Add({*this, [this](GameSession&) { Check(); }});
  Check();
}

void PassButton::Check() {
  GetNode().SetActive(The<BattlePassService>().CanOpen());
  alert->SetActive(The<BattlePassService>().HasReady());
}

}  // namespace game::battle_pass
