/*
 * Pays what is left of a zone's price with gems or an advert, in place of money paid on the spot.
 * The money offer goes from ShowOfferPopup through OnUnlockZoneOfferClick to UnlockForGems, which
 * withdraws the gems and hands over to UnlockForGemsWithResources. The advert path,
 * ReducePriceByPercent, takes a part off and unlocks only if nothing is left. Both change the
 * shared saved cost first, and only then refresh the items receiver, mark the save data and redraw
 * the tag, since these steps work from the new amounts.
 */
#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "hotel/ConditionTracker.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UnlockZonePricesCalculator.h"
#include "hotel/upgrades/UnlockZoneTransferableItemsReceiver.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Popup.h"

/// Other ways to pay an unlock zone: gems, and adverts.
namespace game {

namespace {

bool AreItemsAsked() { return Remote().enableResourcesZoneUnlock == 1; }

// True for an empty list too, so the caller checks separately that there are items.
bool CanGemsBuy(const std::vector<TransferableItemSet>& items) {
  return std::ranges::all_of(items, [](const TransferableItemSet& set) {
    return The<CurrencyData>().GetTransferItemExchangeRate(set.type, Currency::Gem) != nullptr;
  });
}

}  // namespace

engine::Node& UnlockZone::PopupRoot() {
  if (!_popupRoot) _popupRoot = GetNode().CreateChild("PopupRoot");
  // Dividing by the zone's scale keeps the offset in metres: at scale 2, a height of 4.3 becomes
  // 2.15 locally. It is set on each call because the scale can change when the zone moves.
  _popupRoot->SetLocalPosition(PopupRootPosition / _defaultScale);
  return *_popupRoot;
}

// --- The rest for gems, once the wallet is empty ---

/// A player who came without any money hasn't begun to buy.
bool UnlockZone::IsPopupOfferAllowed() const {
  // Looks at whether the level lists items, not at how many are left, so a level whose items were
  // all brought still counts.
  const bool asksForItems = AreItemsAsked() && !_cost->transferItems.empty();
  if (_valueOnMoneyTransferStart <= 0 || asksForItems || Remote().UnlockZoneOfferEnabled != 1) return false;
  if (_pricesCalculator->GenerateUnlockOfferPrice() <= 0) return false;  // only another currency is missing
  auto* hotels = ServiceLocator<HotelsController>::Get();
  if (!hotels) return false;
  const auto tracker = ConditionTracker::CreateNewTracker(*hotels, The<RoomUpgradeData>().upgradeOfferCondition);
  return tracker && tracker->IsFulFilled();
}

void UnlockZone::ShowOfferPopup(bool show) {
  if (!show) return StopAsking<UnlockZoneOffer>();
  // Checked before the event goes out, so an offer that can't be asked isn't reported as shown.
  if (!CanAsk<UnlockZoneOffer>()) return;
  The<GameEventSystem>().Emit(GemsUnlockPopupShowEvent{GetPlacement()});
  Ask(UnlockZoneOffer{*this}, Opening::Once);
}

void UnlockZone::OnUnlockZoneOfferClick(float currencyAmount) {
  ShowOfferPopup(false);
  // This only chooses between buying and the shop; the gems are taken in UnlockForGems, which can
  // still fail and then changes nothing.
  if (The<Wallet>().GetValue(game::Currency::Gem) >= currencyAmount) return UnlockForGems(currencyAmount);
  OpenShop(game::Currency::Gem, InappPopupOpenEvent::OpenSource::Hard_upgrade_bubble);
}

void UnlockZone::UnlockForGems(float currencyAmount) {
  // Must come before the withdrawal, or a second call would take gems for a zone that is already
  // paid.
  if (_isUnlocked) return;
  const Price price{game::Currency::Gem, currencyAmount};
  if (!The<Wallet>().TryWithdraw(price, {.place = "hard_upgrade_completion"})) return;
  The<GameEventSystem>().Emit(UpgradeCompleteByHardEvent{});
  UnlockForGemsWithResources();
}

// --- What is left of a price with items, for gems or an advert ---

void UnlockZone::TryShowHideResourcesPopup(bool show) {
  if (show == _isResourcesPopupShown || !CanAsk<ZoneResourcesInfo>()) return;
  if (!show) {
    _isResourcesPopupShown = false;
    return StopAsking<ZoneResourcesInfo>();
  }
  // Until the tutorial is completed, the popup may show even with the tooltip switched off.
  const bool isExplained =
      Remote().enableResourcesZoneUnlockTooltip == 1 ||
      !The<TutorialService>().WasTutorialCompleted(TutorialStateNew::ResourceZoneUnlockPopupShowTutorial);
  const bool isBusy = _isPaying || _isUnlocked || _itemsReceiver->IsTransferInProgress();
  const auto& items = _cost->transferItems;
  if (AreItemsAsked() && isExplained && !items.empty() && CanGemsBuy(items) && !isBusy) {
    _isResourcesPopupShown = true;  // until the player steps off
    Ask(ZoneResourcesInfo{*this});
  }
}

void UnlockZone::UnlockForGemsWithResources() {
  if (_isUnlocked) return;
  _cost->SetAllPrice(0);
  for (TransferableItemSet& items : _cost->transferItems) items.value = 0;
  // The holder keeps counts of its own. Without this, the next item to land would write the old
  // ones back into the cost.
  _itemsReceiver->RefreshItems();
  The<GameData>().Dirty();
  UpdateView();
  Unlock(UpgradePaymentType::hard_upgrade_bubble);
}

void UnlockZone::ReducePriceByPercent() {
  if (_isUnlocked) return;
  // Items in the air are counted first, or the refresh below would ask for them again.
  _itemsReceiver->Settle();
  // Worked out before anything is lowered, because each part's share depends on the gem price of
  // the whole rest.
  const auto discounts = _pricesCalculator->GenerateDiscountedValues();
  for (Price& price : _cost->prices) {
    if (const int* discount = discounts.money.Find(price.currency)) {
      price.value = std::max(price.value - static_cast<float>(*discount), 0.0f);
    }
  }
  for (TransferableItemSet& items : _cost->transferItems) {
    if (const int* discount = discounts.items.Find(items.type)) items.value = std::max(items.value - *discount, 0);
  }
  _itemsReceiver->RefreshItems();
  The<GameData>().Dirty();
  UpdateView();
  // Currencies without a discount keep their price, so the zone can stay open after the advert.
  if (_cost->IsZero()) Unlock(UpgradePaymentType::rv);
}

void UnlockZone::ShowSourceRoomForItem(TransferableItemType type) {
  const engine::Ref<engine::Node> room =
      _getTargetItemTransform ? _getTargetItemTransform(std::string(engine::ToName(type))) : nullptr;
  if (room) The<GameEventSystem>().Emit(SimpleShowEvent{.target = room, .ignoreByGameEventsSystem = true});
}

}  // namespace game
