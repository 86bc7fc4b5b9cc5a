#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "economy/Cost.h"
#include "economy/FloorZoneType.h"
#include "economy/MoneySourceTarget.h"
#include "economy/UpgradeEventType.h"
#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {
class BaseObject;
class Hallway;
class StackOfMoney;
class GameSession;

class UnlockZone;
class UpgradeLimiter;
class UpgraderLockStateHandler;

/// How a level was paid; the names stand in reports.
// clang-format off
#define PROGRESSION_PAYMENT_TYPES(X) X(None, 0) X(soft, 1) X(hard_upgrade_bubble, 2) X(rv, 3)
// clang-format on
ENGINE_ENUM(UpgradePaymentType, PROGRESSION_PAYMENT_TYPES)

/// Raises one object of the hotel level by level: offers the next level on its unlock zone, applies what was paid, and
/// announces the new level. Saves that the object is bought; derived classes save higher levels. The object's owner
/// passes the level back in `Initialize`.
///
/// `isImmediate`: without animation, sound and stars. `force`: the level isn't bought now, but restored from the save
/// or free.
class BaseUpgrader : public engine::Component {
 public:
  /// Made by the owner of the object; derived upgraders extend it.
  struct BaseUpgradeData {
    virtual ~BaseUpgradeData() = default;
    engine::Ref<BaseObject> target;
    int level = 0;
    /// What is left to pay for each level: the saved record itself, so that a part once paid stays paid.
    std::shared_ptr<CostData> costs;
    /// Finds the room from which a kind of carried items comes, by the name of the kind.
    std::function<engine::Ref<engine::Node>(const std::string&)> getItemSourceRoom;
  };

  /// The new level, and whether it was forced.
  engine::Event<int, bool> OnItemLevelChanged;

  engine::Ref<UnlockZone> activateZone;
  FloorZoneType unlockType = FloorZoneType::None;              // the zone's picture while the object is not bought
  FloorZoneType upgradeType = FloorZoneType::None;             // the zone's picture from level 1 on
  UpgradeEventType upgradeEventType = UpgradeEventType::None;  // read from the price list, if the object is on it
  MoneySourceTarget analyticsPlacement = MoneySourceTarget::None;
  bool autoUpgrade = true;  // a level that costs nothing is applied when the hotel opens
  int currentLevel = 0;     // 0 while locked
  bool IsEndGameCompass = false;
  engine::Ref<Hallway> ApartmentZone;
  std::vector<engine::Ref<StackOfMoney>> MoneyCollector;

  BaseUpgrader();
  ~BaseUpgrader() override;
  static void Describe(engine::Fields<BaseUpgrader>& fields);
  void OnEnabled() override;
  void OnDisabled() override;

  virtual bool IsFullyUpgraded() const { return true; }
  virtual void Initialize(std::shared_ptr<BaseUpgradeData> upgradeData);
  void CheckCanAutoUpgrade();
  virtual void Deinitialize();
  virtual void Upgrade(bool isImmediate, bool force);
  /// Shows or hides the zone of the next level, depending on whether it can be bought now.
  void CheckUpgradeLimited();
  virtual void ForceFullUpgrade();
  virtual void ResetSavedProgress();
  void ResetProgress() { needReset = true; }

  int Level() const { return currentLevel; }
  bool IsUnlocked() const { return currentLevel > 0; }
  BaseObject* LinkedObject() const;
  /// Of the linked object; empty without one.
  std::string Id() const;
  /// What is left to pay for the next level; null when there is no next level.
  std::shared_ptr<game::Cost> NextUpgradeCost() const;
  /// There is a next level, and its zone has been revealed.
  bool CanUpgrade() const { return !IsFullyUpgraded() && WasLastUpgradeUnlocked(); }
  engine::Node* UnlockZoneRoot() const;
  UnlockZone* PriceZone() const { return activateZone.Get(); }
  UpgradeLimiter* Limiter() const { return limiter.Get(); }
  UpgraderLockStateHandler* ZonesStateHandler() const { return zonesStateHandler.get(); }
  /// A node in the zone's place, which remains when the zone is destroyed.
  engine::Node* ActiveZoneCachedTransform() const { return _activeZoneCachedTransform.Get(); }

  /// Whether the player has been shown the price tag of the next level; saved for each object and hotel.
  bool WasLastUpgradeUnlocked() const;
  void SetWasLastUpgradeUnlocked(bool wasUnlocked);

  bool ShouldPreviewUpgrade() const { return previewUpgrade; }
  void SetShouldPreviewUpgrade(bool shouldPreview);
  /// Points the camera at the next upgrade, once for each level.
  void PreviewUpgrade();
  bool IsZoneInsideCamFrustrum() const;

 protected:
  /// Announces the new level on the hotel's event bus.
  virtual void TellLevel(bool isForce);
  virtual void LaunchStars(bool isImmediate, bool force);
  virtual void UpdateUnlockZone();
  virtual void PlayMusic() {}
  /// Shows the new level on the object, and saves it. The parameters are those of `Upgrade`: with `force`, the level
  /// was loaded or is free, and only some upgraders save it.
  virtual void UpgradeActions(bool, bool) {}
  virtual void InitializeZonesHandler();
  /// The picture on the zone of the next level.
  virtual FloorZoneType NextZoneType() const { return IsUnlocked() ? upgradeType : unlockType; }
  virtual engine::vec3 GetUnlockZonePosition() const;

  void CollectStars(UpgradeEventType type, engine::vec3 from, float delay);
  void InitializeZone(std::vector<std::string> textParameters);
  void ActivateZone_OnUnlock(std::string id);
  void ActivateZone_OnItemsTransferEnded(TransferableItemType type, int amount, int amountLeft);
  void OnUpgradeUnlocked(std::function<void()> showAction);
  void OnUpgradeZoneShownUnlocked();

  std::shared_ptr<BaseUpgradeData> data;
  engine::Ref<UpgradeLimiter> limiter;
  std::unique_ptr<UpgraderLockStateHandler> zonesStateHandler;
  engine::Ref<GameSession> session;
  int pendingLevel = 0;  // the highest level paid for
  float launchStarsResultDelay = -1;
  bool previewUpgrade = false;
  bool needReset = false;
  bool canUnlock = true;  // false: the next level is paid for, but the hotel's own level is still too low for it
  bool wasInitialized = false;

 private:
  void ReadBalance();
  void PrepareZone();
  void RaiseLevel(int level);
  std::string RevealKey() const;
  void MoveOldRevealFlag();

  engine::Ref<engine::Node> _activeZoneCachedTransform;
};

}  // namespace game
