#pragma once

#include <functional>

#include "economy/TransferableItemType.h"
#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"

namespace game {
class Hallway;
}

/// News of upgrades on the hotel's event bus.
namespace game {

class BaseUpgrader;

/// A level was applied.
struct ItemUpgradeEvent {
  engine::Ref<BaseUpgrader> item;
  bool force = false;           // restored or forced, not bought
  bool userManulUnlock = true;  // false when `ForceFullUpgrade` raised a room
  bool canShowInter = true;     // an advert may follow
};

/// The zone of the next level has appeared, because it was just revealed, or because its hotel opens.
struct ItemUpgradeUnlockedEvent {
  engine::Ref<BaseUpgrader> upgrader;
};

/// Asks the camera to fly to a target, call back there, and stay a while.
struct ShowUpgradeEvent {
  engine::Ref<engine::Node> target;
  float delay = 0;
  float showDuration = 0;
  std::function<void()> onPositonReachedCallback;
};

/// Asks the camera to show a zone that may be bought from now on; `showAction` makes the zone appear.
struct ShowUpgradeUnlockEvent {
  std::function<engine::Ref<engine::Node>()> getTarget;
  std::function<void()> showAction;
  float delay = 0;
  UpgradeEventType upgradeEventType = UpgradeEventType::None;
  std::function<bool()> isInsideCamFrustrum;
  engine::Ref<Hallway> parentHall;
};

/// Asks the camera to point out a spot.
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
  int totalPrice = 0;  // how many items of this type the level costs in all
  int index = 0;       // of the type, among those that the level costs
  std::string zoneId;
};

}  // namespace game
