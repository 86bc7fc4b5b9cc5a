/*
 * Lets a zone be finished in other ways than by paying the full price: gems for the rest of a
 * money price, or gems or an advert for the rest of a price with items. Popups receive a shared
 * UnlockZonePopupData that refers back to the zone. The paying methods return early if the zone is
 * already unlocked, so nothing is charged or reduced twice. They settle the wallet or the saved
 * cost first and call Unlock last.
 */
#include <algorithm>

#include "core/ConditionTracker.h"
#include "core/ServiceLocator.h"
#include "progression/RoomUpgradeData.h"
#include "progression/UnlockZone.h"
#include "progression/UnlockZonePricesCalculator.h"
#include "progression/UnlockZoneTransferableItemsReceiver.h"
#include "progression/UpgradeEvents.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsController.h"
#include "startup/TessomGameConfig.h"
#include "tutorial/TutorialService.h"
#include "ui/CurrencyButton.h"
#include "ui/CurrencyEvents.h"
#include "ui/UIController.h"
#include "ui/Wallet.h"

/// Other ways to pay an unlock zone: gems, and adverts.
namespace progression {

namespace {

/// None while there is no such popup.
ui::PopupManager* PopupsWith(ui::PopupType type) {
  // Both the UI controller and the template can be absent, so callers need to test just this one
  // pointer.
  auto* interface = ui::UIController::Instance.Get();
  return interface && interface->PopupManager().HasTemplate(type) ? &interface->PopupManager() : nullptr;
}

bool AreItemsAsked() { return startup::Remote().enableResourcesZoneUnlock == 1; }

}  // namespace

engine::Node& UnlockZone::PopupRoot() {
  // Made on first use and kept, so later calls return the same node and the position is set once.
  if (!_popupRoot) {
    _popupRoot = GetNode().CreateChild("PopupRoot");
    _popupRoot->SetLocalPosition(PopupRootPosition);
  }
  return *_popupRoot;
}

// --- The rest for gems, once the wallet is empty ---

/// Who came without any money has not begun to buy.
bool UnlockZone::IsPopupOfferAllowed() const {
  // Items in the cost block this offer only while the remote switch is on. With the switch off, a
  // cost that still lists items is treated as a money price.
  const bool asksForItems = AreItemsAsked() && !_cost->transferItems.empty();
  if (_valueOnMoneyTransferStart <= 0 || asksForItems || startup::Remote().UnlockZoneOfferEnabled != 1) return false;
  auto* hotels = core::ServiceLocator<startup::HotelsController>::Get();
  if (!hotels) return false;
  // The tracker is created anew for each question, and getting none counts as a condition not met.
  const auto tracker = core::ConditionTracker::CreateNewTracker(
      *hotels, _session->GameData, _session->GameData->roomUpgradeData->upgradeOfferCondition);
  return tracker && tracker->IsFulFilled();
}

void UnlockZone::ShowOfferPopup(bool show) {
  constexpr auto kPopup = ui::PopupType::UnlockZoneOfferPopup;
  ui::PopupManager* popups = PopupsWith(kPopup);
  if (!popups) return;
  // No flag is kept for this popup, so a close request is passed on whether or not the popup is
  // open.
  if (!show) return popups->ClosePopup(kPopup);
  const auto data = std::make_shared<UnlockZonePopupData>();
  data->zone = *this;
  // The callback holds the shared data instead of `this` and tests the zone first. If the zone is
  // gone by the time the popup opens, no event is sent and the popup is not initialized.
  const auto open = [data](ui::PopupBase& popup) {
    if (!data->zone) return;
    data->zone->_session->Events->Emit(GemsUnlockPopupShowEvent{data->zone->GetPlacement()});
    popup.Initialize(data);
  };
  popups->Show(kPopup, open, false, false);
}

void UnlockZone::OnUnlockZoneOfferClick(float currencyAmount) {
  ShowOfferPopup(false);
  // An exact match is enough: with a price of 30, a wallet of 30 unlocks the zone, while 29 leads
  // to the shop and leaves the zone as it was.
  if (_session->GameData->wallet->GetValue(ui::Currency::Gem) >= currencyAmount) return UnlockForGems(currencyAmount);
  ui::OpenShop(ui::Currency::Gem, store::InappPopupOpenEvent::OpenSource::Hard_upgrade_bubble);
}

void UnlockZone::UnlockForGems(float currencyAmount) {
  if (_isUnlocked) return;
  ui::Wallet& wallet = *_session->GameData->wallet;
  // Must come before the withdrawal, because amountBefore is read from the wallet here. With 50
  // gems and a price of 30 it reports -30 and 50; after the withdrawal it would report 20.
  _session->Events->Emit(ui::CurrencyChangeEvent{.place = "hard_upgrade_completion",
                                                 .currency = ui::Currency::Gem,
                                                 .amount = -currencyAmount,
                                                 .amountBefore = wallet.GetValue(ui::Currency::Gem)});
  wallet.Withdraw(ui::Currency::Gem, currencyAmount);
  _session->Events->Emit(UpgradeCompleteByHardEvent{});
  Unlock(UpgradePaymentType::hard_upgrade_bubble);
}

// --- What is left of a price with items, for gems or an advert ---

void UnlockZone::TryShowHideResourcesPopup(bool show) {
  constexpr auto kPopup = ui::PopupType::ZoneUnlockResourcesInfoPopup;
  // A request for the state already reached ends here, so repeated calls do not open a second
  // popup.
  if (show == _isResourcesPopupShown) return;
  ui::PopupManager* popups = PopupsWith(kPopup);
  if (!popups) return;
  if (!show) {
    _isResourcesPopupShown = false;
    return popups->ClosePopup(kPopup);
  }
  // Shown while the tooltip switch is on, and otherwise only until the tutorial step is completed.
  const bool isExplained =
      startup::Remote().enableResourcesZoneUnlockTooltip == 1 ||
      !_session->Tutorial->WasTutorialCompleted(tutorial::TutorialStateNew::ResourceZoneUnlockPopupShowTutorial);
  const bool isBusy = _isPaying || _isUnlocked || _itemsReceiver->IsTransferInProgress();
  // Leaves the flag down, so a later call can try again once the zone is no longer busy.
  if (!AreItemsAsked() || !isExplained || _cost->transferItems.empty() || isBusy) return;
  _isResourcesPopupShown = true;
  const auto data = std::make_shared<UnlockZonePopupData>();
  data->zone = *this;
  // The last callback lowers the flag when the popup is closed by something other than this
  // method. Without it the next request to show would be dropped as already done.
  popups->Show(kPopup, [data](ui::PopupBase& popup) { popup.Initialize(data); }, false, true, false,
               {*this, [this](ui::UiItemBase&) { _isResourcesPopupShown = false; }});
}

void UnlockZone::UnlockForGemsWithResources() {
  if (_isUnlocked) return;
  // Money and items are both cleared before RefreshItems, since the receiver then wants whatever
  // the cost says. The wallet is not touched here.
  _cost->SetAllPrice(0);
  for (ui::TransferableItemSet& items : _cost->transferItems) items.value = 0;
  _itemsReceiver->RefreshItems();
  _session->GameData->Dirty();
  UpdateView();
  Unlock(UpgradePaymentType::hard_upgrade_bubble);
}

void UnlockZone::ReducePriceByPercent() {
  if (_isUnlocked) return;
  // Items in the air must count as brought before the discount is worked out and the cost changes.
  _itemsReceiver->Settle();
  // All discounts are worked out before the loops below start to lower the cost.
  const auto discounts = _pricesCalculator->GenerateDiscountedValues();
  for (ui::Price& price : _cost->prices) {
    if (const int* discount = discounts.money.Find(price.currency)) {
      // A discount larger than the rest stops at zero: 120 left with a discount of 150 gives 0,
      // not -30. Currencies without a discount keep their price.
      price.value = std::max(price.value - static_cast<float>(*discount), 0.0f);
    }
  }
  for (ui::TransferableItemSet& items : _cost->transferItems) {
    if (const int* discount = discounts.items.Find(items.type)) items.value = std::max(items.value - *discount, 0);
  }
  _itemsReceiver->RefreshItems();
  _session->GameData->Dirty();
  UpdateView();
  // If anything is still due, the zone stays locked at the lower price.
  if (_cost->IsZero()) Unlock(UpgradePaymentType::rv);
}

void UnlockZone::ShowSourceRoomForItem(player::TransferableItemType type) {
  // The lookup callback is optional; without it, or without a matching room, no event is sent.
  const engine::Ref<engine::Node> room =
      _getTargetItemTransform ? _getTargetItemTransform(std::string(engine::ToName(type))) : nullptr;
  if (room) _session->Events->Emit(SimpleShowEvent{.target = room, .ignoreByGameEventsSystem = true});
}

}  // namespace progression
