#pragma once

#include <functional>

#include "economy/TransferableItemType.h"
#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"

namespace game {
class Hallway;
}

/// News of upgrades on the hotel's bus.
namespace game {

class BaseUpgrader;

/// A level was applied.
struct ItemUpgradeEvent {
  engine::Ref<BaseUpgrader> item;
  bool force = false;           // restored or forced, not bought
  bool userManulUnlock = true;  // false when a whole room was raised at once
  bool canShowInter = true;     // an advert may follow
};

/// The zone of the next level was just revealed.
struct ItemUpgradeUnlockedEvent {
  engine::Ref<BaseUpgrader> upgrader;
};

/// The camera is asked to fly to a target, call back there, and stay a while.
struct ShowUpgradeEvent {
  engine::Ref<engine::Node> target;
  float delay = 0;
  float showDuration = 0;
  std::function<void()> onPositonReachedCallback;
};

/// A zone that may be shown now is to be revealed before the player's eyes.
struct ShowUpgradeUnlockEvent {
  std::function<engine::Ref<engine::Node>()> getTarget;
  std::function<void()> showAction;
  float delay = 0;
  UpgradeEventType upgradeEventType = UpgradeEventType::None;
  std::function<bool()> isInsideCamFrustrum;
  engine::Ref<Hallway> parentHall;
};

/// The camera is asked to point at a spot.
struct SimpleShowEvent {
  float delay = 0;
  engine::Ref<engine::Node> target;
  std::function<void()> onShown;
  bool canBeQueued = false;
  bool ignoreByGameEventsSystem = false;
};

/// Carried items have arrived in a zone.
struct OnPlayerAddedResourcesToZone {
  TransferableItemType type = TransferableItemType::None;
  int amount = 0;
  int amountLeft = 0;
  int totalPrice = 0;  // of this kind, before anything was brought
  int index = 0;       // of the kind among those due
  std::string zoneId;
};

}  // namespace game
