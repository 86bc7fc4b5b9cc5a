/*
 * Lists the designs for a room's next level as cells and passes the player's taps on to the
 * callbacks in the popup data. A tap on a preview marks that cell and reports its index; a choice
 * reports the index once and closes the popup. _options is in the order of optionsInfo, so a
 * cell's index is the number of its design. From OnShow to OnDisabled the counters and the
 * settings button of the HUD are out of use.
 */
#include "progression/SeveralOptionsPopup.h"

#include <algorithm>

#include "core/ReactiveData.h"
#include "engine/tween/Tween.h"
#include "kit/Kit.h"
#include "progression/PopupOptionCell.h"
#include "startup/GameSession.h"
#include "ui/Ads.h"
#include "ui/Feedback.h"
#include "ui/HudScreen.h"
#include "ui/PopIn.h"
#include "ui/TopPanel.h"
#include "ui/UIController.h"

namespace progression {

void SeveralOptionsPopup::Describe(engine::Fields<SeveralOptionsPopup>& fields) {
  using T = SeveralOptionsPopup;
  fields.Inherit<PopupBase>().Add<&T::_cellTemplate>("cellTemplate").Add<&T::_cells>("cells");
  fields.Add<&T::_levelNumber>("levelNumber");
}

void SeveralOptionsPopup::Initialize(const std::shared_ptr<PopupData>& data) {
  _data = std::dynamic_pointer_cast<OptionsPopupData>(data);
  if (!_data) throw std::invalid_argument("designs to choose from need their data");
  _levelNumber->SetValue(ui::LocalizedText::NumberParams{_data->roomNextNumber});
  for (const auto& option : _data->optionsInfo) {
    auto& cell = ui::Create<PopupOptionCell>(_cellTemplate, *_cells);
    const bool isPremium = option.isHard || option.isRw;
    cell.OnPreview.Add(this, &SeveralOptionsPopup::PreviewClicked);
    cell.OnChosen.Add(this, &SeveralOptionsPopup::ItemChosen);
    // Stars follow isHard or isRw, the money factor isRw alone: an isHard design shows
    // rwStarsReward beside moneyMultiplier.
    cell.Initialize({option, isPremium ? _data->rwStarsReward : _data->starsReward,
                     option.isRw ? _data->premiumMoneyMultiplier : _data->moneyMultiplier, _data->placement},
                    *_data->session);
    _options.push_back(cell);
  }
  if (std::ranges::any_of(_data->optionsInfo, &RoomUpgradeData::PopupOptionInfo::isRw)) {
    kit::Kit::Get().publisher.TrackRewardedOfferShown(ui::Ads::AD_REWARDED_ROOM_UPGRADE, "");
  }
  engine::CallAfter(*this, 0.3f, [this] {
    // OnInitialized comes first, because it empties the room; called after the preview, it would
    // hide the design just shown.
    if (_data->OnInitialized) _data->OnInitialized();
    if (!_options.empty()) PreviewClicked(*_options.front());
  }).IgnoreTimeScale();
}

void SeveralOptionsPopup::OnShow() {
  PopupBase::OnShow();
  SetHudInteractive(false);
  ui::PlaySound(ui::SoundType::pop_up);
}

void SeveralOptionsPopup::OnDisabled() { SetHudInteractive(true); }

/// The balances stay in sight, but lead nowhere while the player chooses.
void SeveralOptionsPopup::SetHudInteractive(bool isInteractive) {
  if (_data && _data->session && _data->session->ReactiveData) {
    _data->session->ReactiveData->IsEventBlockVisible.SetValue(isInteractive);
  }
  auto* root = ui::UIController::Instance.Get();
  auto* hud = root ? dynamic_cast<ui::HudScreen*>(root->ScreenManager().ActiveScreen().Get()) : nullptr;
  if (!hud) return;
  hud->TopPanel().EnableCurrencyCounters(isInteractive);
  hud->TopPanel().EnableStarsBar(isInteractive);
  hud->SettingsButton().GetNode().SetActive(isInteractive);
}

// A cell that isn't in the list gives the number of cells, which is no valid design.
int SeveralOptionsPopup::IndexOf(const PopupOptionCell& cell) const {
  return static_cast<int>(std::ranges::find(_options, engine::Ref(const_cast<PopupOptionCell&>(cell))) -
                          _options.begin());
}

void SeveralOptionsPopup::PreviewClicked(PopupOptionCell& cell) {
  for (const auto& option : _options) option->SetChosenState(option == &cell);
  if (_data->onPreviewClicked) _data->onPreviewClicked(IndexOf(cell));
}

void SeveralOptionsPopup::ItemChosen(PopupOptionCell& cell, UpgradeEventType type) {
  // The callback is taken out before it is called, so a second tap finds it empty, and so does the
  // room's fallback for a popup that goes without a choice.
  const auto chosen = std::exchange(_data->onOptionChosen, {});
  if (!chosen) return;
  chosen(IndexOf(cell), type);
  Close();
}

}  // namespace progression
