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

/// A price tag on the floor, where the next level of an object is paid: while the player stands still on it, money
/// flies out of his wallet, faster and faster, in whole units. What is paid stays paid.
class UnlockZone final : public ActivateZone {
 public:
  float acceleration = 60;                     // of the payment, in units a second a second
  engine::vec3 PopupRootPosition{0, 4.3f, 0};  // metres; popups hang here, over the price

  engine::Event<std::string> OnUnlock;  // everything is paid; passes the id of the linked object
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

  /// Called anew for each level. `levelCost` is the saved record of what is left to pay.
  void Initialize(std::shared_ptr<game::Cost> levelCost, const RoomUpgradeData::IconVisualInfo* iconInfo,
                  std::function<engine::Ref<engine::Node>(const std::string&)> getTargetItemTransform,
                  const std::vector<std::string>& stringParams);
  void Deinitialize();
  /// Moves the zone to this place, and takes over the place's scale and, if it has one, its trigger area.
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
  /// Buys the rest for this many gems, or leads to the shop.
  void OnUnlockZoneOfferClick(float currencyAmount);
  void UnlockForGems(float currencyAmount);
  /// Call when the gems are paid already.
  void UnlockForGemsWithResources();
  /// Call when an advert was watched.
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
  // the player when he has just bought here, or the tag grew under him: he pays nothing until he takes a step
  engine::Ref<PlayerCharacter> _buyer;
  engine::vec3 _buyerPlace{0};
  engine::Ref<UnlockZonePriceView> _priceView;
  engine::Ref<engine::Node> _popupRoot;
  engine::vec3 _defaultScale{0};
  float _rate = 0, _savedRate = 1, _accumulatedValue = 0, _sinceWithdrawal = 0;
  float _valueOnMoneyTransferStart = 0;  // the balance when the player began to pay
  float _standing = 0;                   // seconds for which the player has stood still on it
  float _calm = 0;                       // of those, the seconds since bills last flew to him
  double _grownAt = 0;                   // the time at which the tag has its full size
  bool _wasInitialized = false;
  bool _isShown = false;
  bool _isNearest = false;  // of the tags under the player
  bool _isPaying = false;
  bool _characterNotAddingMoney = false;  // true from the end of a payment until the player steps on again
  bool _moneySpendBlocked = false;
  bool _isUnlocked = false;  // paid; the level may not be applied yet
  bool _isResourcesPopupShown = false;
};

/// Pay the rest of the price with gems? The popup that asks this says yes by calling the zone's
/// `OnUnlockZoneOfferClick`.
struct UnlockZoneOffer {
  engine::Ref<UnlockZone> zone;
};

/// The items that still have to be brought to a zone, and other ways to pay for them.
struct ZoneResourcesInfo {
  engine::Ref<UnlockZone> zone;
};

/// The player has left a zone, or stopped paying there; true: the wallet is empty.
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
