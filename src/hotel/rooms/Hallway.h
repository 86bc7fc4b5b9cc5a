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

/// A part of the house: its guest rooms, its toilet or machine, and the post of its cleaner. Bought as a whole.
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
  /// "3" of "Zone_3".
  std::string ZoneNumber() const;
};

/// All rooms of a hotel, and those that guests may have.
class Rooms {
 public:
  explicit Rooms(std::vector<engine::Ref<Room>> allRooms);

  void Initialize(GameSession& session, const Hallway::ItemSource& getItemSourceRoom);
  void Deinitialize();
  /// The rooms that are bought when the hotel opens may be given out from now on.
  void FillApartments();
  /// So may this one; nothing for anything but a guest room.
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
  std::vector<engine::Ref<Apartment>> _apartments;  // the earliest wins every tie
};

}  // namespace game
