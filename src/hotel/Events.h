#pragma once

#include "economy/Cost.h"
#include "economy/StaffIds.h"
#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"

namespace game {
class BaseUpgrader;
}

/// News of guests and service points on the hotel's bus.
namespace game {

class Apartment;
class Customer;
class Room;

/// A part of the hotel needs somebody, or no longer.
struct ZoneStateEvent {
  bool isSpecial = false;
  bool isAlertActive = false;
  bool player = false;  // the character takes part
  UpgradeEventType type = UpgradeEventType::None;
};

/// The first guest of a new line has come to the desk.
struct CustomerAtReception {
  game::ConciergeId id = game::ConciergeId::None;
  engine::Ref<Customer> customer;
};

/// A guest has got a room.
struct ServeCustomerCompleteEvent {
  game::ConciergeId Id = game::ConciergeId::None;
  engine::Ref<Customer> customer;
  engine::Ref<Room> chosenRoom;
  bool wasServedByPlayer = false;  // the character stood at the reception
  bool hasEmptyRooms = false;      // there are more
};

/// A service point has taken a guest, and earned this.
struct ClientServedEvent {
  engine::Ref<BaseUpgrader> upgrader;
  bool isPlayer = false;
  Price reward;
};

/// A guest has got up and left his room.
struct CustomerLeaveRoomEvent {
  engine::Ref<Customer> customer;
  engine::Ref<Apartment> apart;
};

/// Emitted while the car still stands at the barrier.
struct ParkingCarServed {
  engine::Ref<engine::Node> car;
  int carsLeft = 0;
  bool servedByCharacter = false;
};

}  // namespace game
