#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/Disposable.h"
#include "economy/balance/RoomUpgradeData.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "ui/PopupBase.h"
#include "ui/VibrationService.h"

namespace game {
class PlayerCharacter;
class GameSession;

class UnlockZonePriceView;
class UnlockZoneTransferableItemsReceiver;
class UnlockZonePricesCalculator;

/// Where the next level of something is paid: money flows out of whoever stands still on it, faster and faster, in
/// whole units. What is paid stays paid.
class UnlockZone final : public ActivateZone {
 public:
  float acceleration = 60;                     // of the payment, in units a second a second
  engine::vec3 PopupRootPosition{0, 4.3f, 0};  // metres, over the price

  engine::Event<std::string> OnUnlock;  // the id of what it belongs to: everything is paid
  engine::Event<TransferableItemType, int, int> OnItemsTransferEnded;  // kind, brought, still in hands
  engine::Event<> onValuesUpdatedEvent;
  std::function<std::string()> GetPlacement = [] { return std::string(); };
  UpgradePaymentType LastUpgradeType = UpgradePaymentType::None;

  UnlockZone();
  ~UnlockZone() override;
  static void Describe(engine::Fields<UnlockZone>& fields);

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnUpdate() override;
  void StopActivate() override;
  void OnComplete() override;

  /// For each level anew. `levelCost` is the saved record of what is left to pay.
  void Initialize(std::shared_ptr<game::Cost> levelCost, const RoomUpgradeData::IconVisualInfo* iconInfo,
                  std::function<engine::Ref<engine::Node>(const std::string&)> getTargetItemTransform,
                  const std::vector<std::string>& stringParams);
  void Deinitialize();
  /// Lies there from now on, as large as the place says, and takes money from who stands in its area.
  void MoveTo(const engine::Node& place);
  void Show(bool immediate, std::function<void()> onComplete = {});
  void Hide();
  bool IsShown() const { return _isShown; }
  bool IsPaying() const { return _isPaying; }
  void SetMoneySpendBlocked(bool isBlocked);
  /// Each kind must be part of the cost.
  void ForceSetResourcesValue(const std::vector<TransferableItemSet>& items);

  PlayerCharacter* Character() const { return _character.Get(); }
  const game::Cost* Cost() const { return _cost.get(); }

  // --- For the popups over the zone ---
  engine::Node& PopupRoot();
  const UnlockZonePricesCalculator& Prices() const { return *_pricesCalculator; }
  bool IsPopupOfferAllowed() const;
  /// Buys the rest, or leads to the shop.
  void OnUnlockZoneOfferClick(float currencyAmount);
  void UnlockForGems(float currencyAmount);
  /// The gems are paid already.
  void UnlockForGemsWithResources();
  /// An advert was watched.
  void ReducePriceByPercent();
  void ShowSourceRoomForItem(TransferableItemType type);

 private:
  float FullPrice() const;
  float DistanceTo(engine::vec3 feet) const;
  bool CanStopAt(engine::vec3 feet) const;
  bool IsUnder(engine::vec3 feet) const;
  bool IsNearest() const;
  void FollowNearest();
  void WaitForStep(PlayerCharacter& buyer);
  bool CanPay() const;
  void Pause();
  void BeginPayment();
  void Pay(float seconds);
  void Withdraw(float chunk);
  void FinishMoneyPart();
  void UpdateView();
  void Unlock(UpgradePaymentType type);
  void ItemsReceiver_OnPriceChanged();
  void ReportDelivered();
  void ShowOfferPopup(bool show);
  void TryShowHideResourcesPopup(bool show);

  std::shared_ptr<game::Cost> _cost;
  game::Cost _costOnZoneEnter;
  std::unique_ptr<UnlockZoneTransferableItemsReceiver> _itemsReceiver;
  std::unique_ptr<UnlockZonePricesCalculator> _pricesCalculator;
  std::function<engine::Ref<engine::Node>(const std::string&)> _getTargetItemTransform;
  engine::OrderedMap<TransferableItemType, int> _lastItemsInPlayerHands;
  engine::Ref<GameSession> _session;
  engine::Ref<PlayerCharacter> _character;
  engine::Ref<PlayerCharacter> _buyer;  // who has just bought here, or had it grow under him: until he takes a step
  engine::vec3 _buyerPlace{0};
  engine::Ref<UnlockZonePriceView> _priceView;
  engine::Ref<engine::Node> _popupRoot;
  engine::vec3 _defaultScale{0};
  float _rate = 0, _savedRate = 1, _accumulatedValue = 0, _sinceWithdrawal = 0;
  float _valueOnMoneyTransferStart = 0;  // the balance when the player began to pay
  float _standing = 0;                   // seconds for which the player has stood still on it
  float _calm = 0;                       // of those since no bills fly to him
  double _grownAt = 0;                   // when it has its full size
  bool _wasInitialized = false;
  bool _isShown = false;
  bool _isNearest = false;  // of the tags under the player
  bool _isPaying = false;
  bool _characterNotAddingMoney = false;  // until the player steps on again
  bool _moneySpendBlocked = false;
  bool _isUnlocked = false;  // paid, and its level may still be on its way
  bool _isResourcesPopupShown = false;
};

/// The rest of the price for gems? Who answers yes calls the zone's `OnUnlockZoneOfferClick`.
struct UnlockZoneOffer {
  engine::Ref<UnlockZone> zone;
};

/// What a zone still wants to be carried to it, and other ways to pay that.
struct ZoneResourcesInfo {
  engine::Ref<UnlockZone> zone;
};

/// Paying on a zone has stopped; true: the wallet is empty.
struct OnCharacterStoppedAddingMoneyEvent {
  bool moneyEnded = false;
};

/// The rest of a price was offered for gems.
struct GemsUnlockPopupShowEvent {
  std::string upgradeItemName;
};

/// That offer was taken.
struct UpgradeCompleteByHardEvent {};

}  // namespace game
