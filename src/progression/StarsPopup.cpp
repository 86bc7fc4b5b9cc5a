/*
 * Shows the player a new level with its reward and the things it opened, and asks whether to take
 * the reward once or multiplied. Initialize fills the view from StarsPopupData, which the click
 * handlers set in OnCreated read later. Both buttons end in Choose, which pays nothing itself but
 * hands the multiplier and a place name to onClose. OnShow blocks touch on the game and lowers the
 * music; OnDisabled undoes both.
 */
#include "progression/StarsPopup.h"

#include <algorithm>
#include <ranges>

#include "core/ServiceLocator.h"
#include "engine/ui/Group.h"
#include "kit/Kit.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "ui/Ads.h"
#include "ui/PopIn.h"
#include "ui/RewardCell.h"
#include "ui/RewardedButton.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

namespace progression {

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
  using Place = ui::MoneySourceTarget;
  // One button serves both the advert and the gems: the multiplier is the same, and the reported
  // place tells them apart.
  _extraReward->onClick.Add({*this, [this](ui::RewardedButtonWithCurrency&, bool wasAdvert) {
                               Choose(_data->rewardMultiplier,
                                      wasAdvert ? Place::Stars_Popup : Place::Stars_Popup_Hard);
                             }});
  _noThanks->OnNoThanksButtonClick.Add({*this, [this] { Choose(1, Place::Stars_Popup); }});
}

void StarsPopup::Initialize(const std::shared_ptr<PopupData>& data) {
  _data = std::dynamic_pointer_cast<StarsPopupData>(data);
  if (!_data) throw std::invalid_argument("a new level needs its data");
  // The number shown is one above starsCount: 4 is shown as 5.
  _level->text = std::to_string(_data->starsCount + 1);
  ShowRewards();
  ShowSlots();
  const startup::GameData& game = *_data->session->GameData;
  const ui::Price gems{
      ui::Currency::Gem,
      static_cast<float>(game.prices.GetHardPriceForPlacement(startup::HardPricePointType::lvl_up_price))};
  _extraReward->Initialize(*_data->session, ui::Ads::AD_REWARDED_STARS_POPUP, gems, "stars_popup",
                           store::InappPopupOpenEvent::OpenSource::Stars_Popup);
  kit::Kit::Get().publisher.TrackRewardedOfferShown(ui::Ads::AD_REWARDED_STARS_POPUP, "");
}

void StarsPopup::ShowRewards() {
  bool hasReward = false;
  // Cells are created from the last price to the first. Zero amounts get none, so FindRewardCell
  // has nothing to find for them.
  for (const ui::Price& price : std::views::reverse(_data->reward)) {
    if (price.value == 0) continue;
    hasReward = true;
    ui::Create<ui::RewardCell>(_rewardCell, *_rewards)
        .Initialize(price.value, price.currency, *_data->session->GameData);
  }
  _rewards->SetActive(hasReward);
  _extraReward->GetNode().SetActive(hasReward);  // there is nothing to multiply
  ui::PopIn(*_rewards, 0.5f);
}

void StarsPopup::ShowSlots() {
  for (const ItemSlotInfo& info : _data->infos) {
    engine::Node& slot = ui::Create<engine::Image>(_slot, *_slots).GetNode();
    // The slot prefab must have children with these names, since the results of Find are used
    // untested.
    slot.Find("Icon")->Need<engine::Image>().Show(info.icon);
    slot.Find("New")->SetActive(info.showNewSign);
    const auto text = std::ranges::find(_texts, info.type, &TextByItemType::type);
    // A type without an entry keeps the name that the prefab holds.
    if (text != _texts.end()) slot.Find("Name")->Need<ui::LocalizedText>().SetValue(text->key);
  }
  _slotsBlock->SetActive(!_data->infos.empty());
  ui::PopIn(*_slots, 0.8f);
}

ui::RewardCell* StarsPopup::FindRewardCell(ui::Currency currency) const {
  for (auto* cell : _rewards->GetAllBelow<ui::RewardCell>()) {
    if (cell->Currency() == currency) return cell;
  }
  return nullptr;
}

void StarsPopup::OnShow() {
  PopupBase::OnShow();
  ui::UIController::Instance->SetGameTouchState(false);
  if (auto* sounds = core::ServiceLocator<ui::SoundService>::Get()) {
    sounds->Play(ui::SoundType::level_up);
    sounds->UpdateCategotyLevel(ui::SoundCategory::Music, 0.2f);
  }
}

void StarsPopup::OnDisabled() {
  // The interface may already be gone when the popup is disabled, so it is tested here, unlike in
  // OnShow.
  if (ui::UIController::Instance) ui::UIController::Instance->SetGameTouchState(true);
  if (auto* sounds = core::ServiceLocator<ui::SoundService>::Get()) {
    sounds->Stop(ui::SoundType::level_up);
    sounds->UpdateCategotyLevel(ui::SoundCategory::Music, 1);
  }
}

void StarsPopup::Choose(float multiplier, ui::MoneySourceTarget place) {
  // The old value of the flag tells whether the choice is still open. The first tap sets it to
  // false, so a second one on either button returns here and onClose is called once.
  if (!std::exchange(CanvasGroup()->isInteractable, false)) return;
  if (_data->onClose) _data->onClose(multiplier, ui::PlaceOf(place));
}

}  // namespace progression
