#pragma once

#include <functional>
#include <string>
#include <vector>

#include "economy/TransferableItemType.h"
#include "hotel/rooms/Room.h"

namespace game {
class CleanerBasePoint;
class GameSession;

class Apartment;
class CabinsRoomController;

/// A wing of the house: its guest rooms, its toilet or machine, and its cleaner. They are bought one by one, after the
/// hallway itself.
class Hallway : public Room {
 public:
  std::vector<engine::Ref<Apartment>> appartments;
  std::vector<engine::Ref<CabinsRoomController>> cabinRoomsController;
  engine::Ref<CleanerBasePoint> CleanerBase;

  using ItemSource = std::function<engine::Ref<engine::Node>(const std::string& item)>;

  static void Describe(engine::Fields<Hallway>& fields) { fields.Inherit<Room>(); }
  using Room::Initialize;
  void Initialize(GameSession& session, const ItemSource& getItemSourceRoom);
  void Deinitialize() override;

  CabinsRoomController* GetCabinsControllerByType(TransferableItemType type) const;
  /// The number in its id: "3" for "Zone_3".
  std::string ZoneNumber() const;
};

/// All rooms of a hotel, and those that guests may have.
class Rooms {
 public:
  explicit Rooms(std::vector<engine::Ref<Room>> allRooms);

  void Initialize(GameSession& session, const Hallway::ItemSource& getItemSourceRoom);
  void Deinitialize();
  /// Call when the hotel opens: guests may have the rooms that are bought already.
  void FillApartments();
  /// Guests may have this room from now on, too. Does nothing for anything but a guest room.
  void Unlock(const std::string& id);

  const std::vector<engine::Ref<Apartment>>& UnlockedApartments() const { return _apartments; }
  std::vector<engine::Ref<Hallway>> UnlockedHallway() const;
  const std::vector<engine::Ref<Hallway>>& Hallways() const { return _hallways; }
  Apartment* GetFreeApartment() const;
  Apartment* GetFreeOrReservedApartment() const;
  Apartment* GetDirtyApartment() const;

 private:
  std::vector<engine::Ref<Room>> _allRooms;
  std::vector<engine::Ref<Hallway>> _hallways;
  std::vector<engine::Ref<Apartment>> _apartments;  // searches return the first that fits
};

}  // namespace game
