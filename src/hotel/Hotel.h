#pragma once

#include <memory>
#include <vector>

#include "core/HotelId.h"
#include "engine/scene/Node.h"
#include "hotel/HotelScene.h"

namespace engine {
class Camera;
}

namespace game {
class BarController;
class BaseUpgrader;
class Bills;
class CleaningManager;
class Customizator;
class CustomersController;
class Elevator;
class EventHotelUnlockHandler;
class GuestWishesController;
class Parking;
class PlayerCharacter;
class Reception;
class Restaurant;
class RestingRoomController;
class Rooms;
class StorageRoom;
class SupplyManager;
class UpgradeUnlockVisualHandler;
class VipCustomerController;
class Worker;

/// The list of a hotel's parts, through which they find each other. Code that uses a part includes its header.
class Hotel : public HotelScene {
 public:
  HotelId id = HotelId::None;
  engine::Ref<Reception> reseption;
  std::vector<engine::Ref<StorageRoom>> storages;
  engine::Ref<Parking> parking;
  engine::Ref<BarController> bar;
  engine::Ref<Restaurant> restaurant;
  engine::Ref<RestingRoomController> pool, firezone;  // resting rooms of any kind, such as a cinema
  engine::Ref<Elevator> elevator;
  engine::Ref<CustomersController> customersController;
  engine::Ref<GuestWishesController> wishesController;
  engine::Ref<VipCustomerController> vipController;
  engine::Ref<EventHotelUnlockHandler> eventHotelUnlockHandler;
  engine::Ref<engine::Node> mainEntrance, tutorialEntrance;
  engine::Ref<CleaningManager> cleanerManager;
  engine::Ref<SupplyManager> supplyManager;
  engine::Ref<engine::Camera> worldCamera, roomUpgradeCamera;
  engine::Ref<UpgradeUnlockVisualHandler> visualUnlockHandler;

  // Made while the hotel is set up.
  std::shared_ptr<game::Rooms> Rooms;
  std::shared_ptr<Bills> bills;
  engine::Ref<PlayerCharacter> playerCharacter;
  engine::Ref<Customizator> customizator;
  std::vector<engine::Ref<BaseUpgrader>> UpgradableObjects;  // in the order of the scene
  std::vector<engine::Ref<Worker>> staff;                    // workers who walk about

  /// True once all its parts are set up.
  bool IsInitialized() const { return isInitialized; }

 protected:
  bool isInitialized = false;
};

}  // namespace game
