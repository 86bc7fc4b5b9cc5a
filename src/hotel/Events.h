#pragma once

#include "economy/Cost.h"
#include "economy/StaffIds.h"
#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"

namespace game {
class BaseUpgrader;
}

/// News of guests and service points on the hotel's event bus.
namespace game {

class Apartment;
class Customer;
class Room;

/// A part of the hotel needs somebody's attention, or no longer does.
struct ZoneStateEvent {
  bool isSpecial = false;
  bool isAlertActive = false;
  bool player = false;  // the player's character attends to it, not the staff
  UpgradeEventType type = UpgradeEventType::None;
};

/// The first guest has come to a desk that has just opened.
struct CustomerAtReception {
  game::ConciergeId id = game::ConciergeId::None;
  engine::Ref<Customer> customer;
};

/// A guest has got a room at a desk. Special guests get theirs without this.
struct ServeCustomerCompleteEvent {
  game::ConciergeId Id = game::ConciergeId::None;
  engine::Ref<Customer> customer;
  engine::Ref<Room> chosenRoom;
  bool wasServedByPlayer = false;  // the character stood at the reception
  bool hasEmptyRooms = false;      // other rooms are still free
};

/// A service point serves a guest. `reward` may lack the income bonus that he pays on top.
struct ClientServedEvent {
  engine::Ref<BaseUpgrader> upgrader;
  bool isPlayer = false;
  Price reward;
};

/// A guest has got up, and now leaves his room.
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
