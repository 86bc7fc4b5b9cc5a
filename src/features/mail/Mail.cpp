/*
 * Sets up the mail feature and, when a hotel opens, shows the player what a mail has brought.
 * `MailPm` claims and pays; the popup here follows as the announcement.
 */
#include "features/mail/CloudRewardPopup.h"
#include "features/mail/Letter.h"
#include "features/mail/MailPm.h"
#include "hotel/Feature.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"

/// Mails from the game's makers, with rewards attached.
namespace game::mail {
namespace {

engine::Task<> Open(GameSession& hotel) {
  const Rewards rewards = co_await The<MailPm>().TryGiveReward();
  if (rewards.IsEmpty()) co_return;
  // The rewards are already paid at this point, so waiting for a turn can't cost the player
  // anything. `turn` lives until the coroutine ends and so spans the time in which the popup is
  // open.
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::CloudReward, hotel);
  co_await Ask(GrantedRewards{.rewards = rewards,
                              .titleTextKey = "ui_title_reward_window_default"_text,
                              .infoText = LocalizedText::GetLocalizedText("ui_title_reward_window"_text),
                              .crown = engine::PrefabRef("Popups/Letter")});
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterComponent<Letter>("Letter");
  RegisterPopup<CloudRewardPopup>("CloudRewardPopup", "Popups/CloudReward", PopupType::CloudRewardPopup);
  feature.Service<MailPm>();
  feature.WhenHotelOpens(Open);
}

}  // namespace game::mail
