/*
 * Builds one cell for each design on offer and turns taps on the cells into previews or a final
 * answer. Show fills the cells and, after a short delay, reports that the popup is open and
 * previews the first design. Previews go out through the callbacks in Asked(), while a choice ends
 * the popup through CloseWith. Cells are identified by their position in _options, which matches
 * the order of optionsInfo. OnShow blocks the HUD and touches on the game, and OnDisabled releases
 * both.
 */
#include "hotel/upgrades/SeveralOptionsPopup.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/StarsBar.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/upgrades/PopupOptionCell.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"
#include "ui/UIController.h"

namespace game {

namespace {

// Returns an empty list when no supply service is registered, so the cell then gets no needs at
// all. The amounts depend on isPremium, so two designs of the same room can ask for different
// supplies.
std::vector<PopupOptionCell::SupplyNeed> FindNeeds(const std::string& room, bool isPremium) {
  std::vector<PopupOptionCell::SupplyNeed> needs;
  const auto* supplies = ServiceLocator<RoomResourcesManagementService>::Get();
  if (!supplies) return needs;
  for (const auto& [type, amount] : supplies->GetNextUpgradeRequirements(room, isPremium)) {
    const bool isThere = supplies->IsResourcesSufficientForBuild(The<HotelData>().id, type, amount);
    needs.push_back({type, amount, isThere});
  }
  std::ranges::sort(needs, {}, &PopupOptionCell::SupplyNeed::type);  // in the same order as on the HUD
  return needs;
}

}  // namespace

void SeveralOptionsPopup::Describe(engine::Fields<SeveralOptionsPopup>& fields) {
  using T = SeveralOptionsPopup;
  fields.Inherit<PopupBase>().Add<&T::_cellTemplate>("cellTemplate").Add<&T::_cells>("cells");
  fields.Add<&T::_levelNumber>("levelNumber").Add<&T::_topPanel>("topPanel");
}

void SeveralOptionsPopup::Show(const DesignChoice& choice) {
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  const engine::Renderer& window = engine::App::Get().renderer;
  if (window.Height() > window.Width()) _topPanel->EnableStarsBar();  // in a wide window it would cover the bed
  _levelNumber->SetValue(LocalizedText::NumberParams{choice.roomNextNumber});
  for (const auto& option : choice.optionsInfo) {
    auto& cell = game::Create<PopupOptionCell>(_cellTemplate, *_cells);
    const bool isPremium = option.IsPaid();
    cell.OnPreview.Add(this, &SeveralOptionsPopup::PreviewClicked);
    cell.OnChosen.Add(this, &SeveralOptionsPopup::ItemChosen);
    // Stars depend on whether the option is paid, but the money multiplier only on isRw: a paid
    // option with isRw false gets rwStarsReward together with the ordinary moneyMultiplier.
    cell.Initialize({option, isPremium ? choice.rwStarsReward : choice.starsReward,
                     option.isRw ? choice.premiumMoneyMultiplier : choice.moneyMultiplier, choice.placement,
                     FindNeeds(choice.roomId, isPremium), choice.roomNextNumber},
                    The<GameSession>());
    _options.push_back(cell);
  }
  // Reported once per showing, even when several options have isRw set.
  if (std::ranges::any_of(choice.optionsInfo, &RoomUpgradeData::PopupOptionInfo::isRw)) {
    kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_REWARDED_ROOM_UPGRADE);
  }
  // onOpened has to run before the first onPreviewed. The delay ignores the time scale, so it also
  // runs out while game time is stopped. With no options, nothing is previewed.
  engine::CallAfter(*this, 0.3f, [this] {
    if (Asked().onOpened) Asked().onOpened();
    if (!_options.empty()) PreviewClicked(*_options.front());
  }).IgnoreTimeScale();
}

void SeveralOptionsPopup::OnShow() {
  PopupBase::OnShow();
  SetHudInteractive(false);
  The<UIController>().SetGameTouchState(false);  // the character waits where it stands
}

void SeveralOptionsPopup::OnDisabled() {
  _topPanel->Deinitialize();
  SetHudInteractive(true);
  if (ServiceLocator<UIController>::Get()) The<UIController>().SetGameTouchState(true);
}

/// While the player chooses, the balances stay visible, but can't be tapped.
void SeveralOptionsPopup::SetHudInteractive(bool isInteractive) {
  // Set before looking for the HUD, so the flag changes even when no HUD is open.
  if (ServiceLocator<ReactiveData>::IsRegistered()) {
    The<ReactiveData>().IsEventBlockVisible.SetValue(isInteractive);
  }
  auto* hud = HudScreen::FindOpen();
  if (!hud) return;
  hud->TopPanel().EnableCurrencyCounters(isInteractive);
  hud->TopPanel().EnableStarsBar(isInteractive);
  hud->SettingsButton().GetNode().SetActive(isInteractive);
}

// The result is the index into optionsInfo that the asker receives. For a cell that isn't in
// _options it would equal _options.size(), so pass only cells made in Show.
int SeveralOptionsPopup::IndexOf(const PopupOptionCell& cell) const {
  return static_cast<int>(std::ranges::find(_options, engine::Ref(const_cast<PopupOptionCell&>(cell))) -
                          _options.begin());
}

void SeveralOptionsPopup::PreviewClicked(PopupOptionCell& cell) {
  // Deselects the other cells in the same pass, so exactly one stays chosen.
  for (const auto& option : _options) option->SetChosenState(option == &cell);
  if (Asked().onPreviewed) Asked().onPreviewed(IndexOf(cell));
}

void SeveralOptionsPopup::ItemChosen(PopupOptionCell& cell, UpgradeEventType type) {
  _topPanel->StarsBar()->Deinitialize();  // the new stars fly to the HUD
  CloseWith({IndexOf(cell), type});
}

}  // namespace game
