/*
 * Shows the question of a new level and turns the player's click into an answer. Show fills the
 * popup from the question with prefab cells and slots, and both buttons lead to Choose, which
 * answers once. The popup pays nothing itself: whoever asked takes the money's starting points
 * from FindRewardCell and lets CloseAfter close it. While it is shown, game touches are off and
 * the music is low; OnDisabled undoes both.
 */
#include "features/level_up/StarsPopup.h"

#include <algorithm>
#include <ranges>

#include "core/ServiceLocator.h"
#include "economy/balance/GamePrices.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/RewardedButton.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

namespace game::level_up {

void StarsPopup::TextByItemType::Describe(engine::Fields<TextByItemType>& fields) {
  fields.Add<&TextByItemType::type>("type").Add<&TextByItemType::key>("key");
}

void StarsPopup::Describe(engine::Fields<StarsPopup>& fields) {
  using T = StarsPopup;
  fields.Inherit<PopupBase>().Add<&T::_level>("level").Add<&T::_rewards>("rewards").Add<&T::_slots>("slots");
  fields.Add<&T::_slotsBlock>("slotsBlock").Add<&T::_rewardCell>("rewardCell").Add<&T::_slot>("slot");
  fields.Add<&T::_extraReward>("extraReward").Add<&T::_noThanks>("noThanks").Add<&T::_texts>("texts");
}

void StarsPopup::OnCreated() {
  PopupBase::OnCreated();
  using Place = MoneySourceTarget;
  _extraReward->onClick.Add({*this, [this](RewardedButtonWithCurrency&, bool wasAdvert) {
                               // The multiplier is read at the click and not here, because no
                               // question has been asked yet when the popup is created.
                               Choose(Asked().rewardMultiplier,
                                      wasAdvert ? Place::Stars_Popup : Place::Stars_Popup_Hard);
                             }});
  _noThanks->OnNoThanksButtonClick.Add({*this, [this] { Choose(1, Place::Stars_Popup); }});
}

void StarsPopup::Show(const NewLevel& level) {
  // The stored level counts from 0: a starsCount of 3 is shown as 4.
  _level->text = std::to_string(level.starsCount + 1);
  ShowRewards();
  ShowSlots();
  // The button can be paid with gems instead of an advert; wasAdvert in the click handler tells
  // which it was.
  const Price gems{game::Currency::Gem,
                   static_cast<float>(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::lvl_up_price))};
  _extraReward->Initialize(The<GameSession>(), Ads::AD_REWARDED_STARS_POPUP, gems, "stars_popup",
                           InappPopupOpenEvent::OpenSource::Stars_Popup);
  kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_STARS_POPUP);
}

void StarsPopup::ShowRewards() {
  bool hasReward = false;
  // Backwards, so the last price of the reward gets the first cell.
  for (const Price& price : std::views::reverse(Asked().reward)) {
    if (price.value == 0) continue;
    hasReward = true;
    game::Create<RewardCell>(_rewardCell, *_rewards).Initialize(price.value, price.currency);
  }
  // Event points are not part of the reward and do not go through the wallet, but they are
  // multiplied too. So they alone are enough to keep the multiplier button.
  if (const int points = Asked().eventPoints; points > 0) {
    hasReward = true;
    constexpr auto kPoint = game::Currency::EventPointsCockroach;  // stands for the points of any event
    game::Create<RewardCell>(_rewardCell, *_rewards).Initialize(static_cast<float>(points), kPoint);
  }
  _rewards->SetActive(hasReward);
  _extraReward->GetNode().SetActive(hasReward);  // without a reward there is nothing to multiply
  game::PopIn(*_rewards, 0.5f);
}

void StarsPopup::ShowSlots() {
  for (const NewLevel::ItemSlotInfo& info : Asked().infos) {
    engine::Node& slot = game::Create<engine::Image>(_slot, *_slots).GetNode();
    // The slot prefab must have children named Icon, New and Name, as the results of Find are used
    // directly.
    slot.Find("Icon")->Need<engine::Image>().Show(info.icon);
    slot.Find("New")->SetActive(info.showNewSign);
    const auto text = std::ranges::find(_texts, info.type, &TextByItemType::type);
    // A type that has no entry in the list keeps the text of the prefab.
    if (text != _texts.end()) slot.Find("Name")->Need<LocalizedText>().SetValue(text->key);
  }
  _slotsBlock->SetActive(!Asked().infos.empty());
  _slotsBlock->SetLocalScale(0.0f);  // grows a little later, so that it is never seen empty
  // Starts after 0.7 seconds and takes 0.3, so the block has its full size one second after Show.
  engine::ScaleTo(*_slotsBlock, 1, 0.3f).Delay(0.7f).With(engine::Ease::OutBack);
  game::PopIn(*_slots, 0.8f);
}

// Null when the currency has no cell, as for a price of zero; the caller must expect that.
RewardCell* StarsPopup::FindRewardCell(game::Currency currency) const {
  for (auto* cell : _rewards->GetAllBelow<RewardCell>()) {
    if (cell->Currency() == currency) return cell;
  }
  return nullptr;
}

void StarsPopup::OnShow() {
  PopupBase::OnShow();
  The<UIController>().SetGameTouchState(false);
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->UpdateCategotyLevel(SoundCategory::Music, 0.2f);
}

// Runs however the popup goes away, so touches and music come back without an answer too. The
// services are looked up first because they may be gone by then.
void StarsPopup::OnDisabled() {
  if (ServiceLocator<UIController>::Get()) The<UIController>().SetGameTouchState(true);
  if (auto* sounds = ServiceLocator<SoundService>::Get()) {
    sounds->Stop(SoundType::level_up);
    sounds->UpdateCategotyLevel(SoundCategory::Music, 1);
  }
}

void StarsPopup::Choose(float multiplier, MoneySourceTarget place) {
  // Switching off the group is also the guard: a second click finds false and returns, so there is
  // one answer at most.
  if (!std::exchange(CanvasGroup()->isInteractable, false)) return;
  _extraReward->rewardedButton->StopAdLoad();  // otherwise the advert would still open
  AnswerWith({multiplier, place, *this});
}

engine::Task<> StarsPopup::CloseAfter(engine::Completion<bool> flight) {
  // The outcome of the flight does not matter; the popup closes either way.
  co_await flight;
  Close();
}

}  // namespace game::level_up
