/*
 * Sells missing tokens for gems: Show fills the reward cell and the gem button from the request,
 * and Grant then credits the reward and closes the popup with true.
 */
#include "hotel/hud/NotEnoughTokens.h"

#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "engine/ui/Group.h"
#include "hotel/GameSession.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/TopPanel.h"

namespace game {

void NotEnoughTokens::Describe(engine::Fields<NotEnoughTokens>& fields) {
  using T = NotEnoughTokens;
  fields.Inherit<PopupBase>().Add<&T::_rewardCell>("rewardCell").Add<&T::_gemButton>("gemButton");
  fields.Add<&T::_topPanel>("topPanel");
}

void NotEnoughTokens::OnCreated() {
  PopupBase::OnCreated();
  _gemButton->onClick.Add({*this, [this](SimpleButton&) { Grant().Detach(); }});
}

void NotEnoughTokens::Show(const MissingTokens& missing) {
  GameSession& session = The<GameSession>();
  _topPanel->Initialize(session);
  _topPanel->EnableCurrencyCounters(false);
  _rewardCell->Initialize(missing.reward.value, missing.reward.currency);
  // The button takes whole gems, and a half goes to the even neighbour: 2.5 becomes 2, and 3.5
  // becomes 4.
  _gemButton->Initialize(session, static_cast<int>(engine::RoundHalfEven(missing.price.value)), missing.placement,
                         missing.openSource);
}

void NotEnoughTokens::Deinitialize() {
  _topPanel->Deinitialize();
  _gemButton->Deinitialize();
}

/// Called when the gems are paid.
engine::Task<> NotEnoughTokens::Grant() {
  // The popup stays open while the reward is being accrued, so input goes off first to keep
  // another tap from starting a second grant.
  CanvasGroup()->isInteractable = false;
  co_await The<Wallet>().Accrue(Asked().reward, {.place = Asked().placement, .from = _rewardCell->IconRoot()});
  CloseWith(true);
}

}  // namespace game
