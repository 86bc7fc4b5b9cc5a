/*
 * Sets up the wings of a hotel and keeps the list of guest rooms that may be given out. Rooms
 * picks the hallways out of all rooms, and each Hallway collects and initializes the apartments,
 * cabins and cleaner base below its own node. Initialize therefore has to run before
 * FillApartments, which reads the apartments that the hallways collected. After that Unlock adds
 * rooms one at a time, and the searches go through the resulting list in order.
 */
#include "hotel/rooms/Hallway.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/ServicePoint.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/upgrades/RoomUpgrader.h"

namespace game {

void Hallway::Initialize(GameSession& session, const ItemSource& getItemSourceRoom) {
  engine::Camera* camera = session.Hotel->worldCamera.Get();
  const auto upgrade = SavedUpgrade(*this);
  upgrade->getItemSourceRoom = getItemSourceRoom;
  roomUpgrader->Initialize(upgrade);

  // The lists are only appended to, so a second call would enter each room twice. They are filled
  // here, before the cleaner base is handed this hallway, though the apartments are initialized
  // last.
  for (Apartment* apartment : GetNode().GetAllBelow<Apartment>(true)) appartments.emplace_back(apartment);
  CleanerBase = GetNode().GetBelow<CleanerBasePoint>(true);
  if (CleanerBase) CleanerBase->Initialize(session, *this);
  for (CabinsRoomController* cabins : GetNode().GetAllBelow<CabinsRoomController>(true)) {
    cabinRoomsController.emplace_back(cabins);
    // The upgrader learns its hallway before the controller is initialized; the apartments below
    // follow the same order.
    cabins->upgrader->ApartmentZone = *this;
    cabins->Initialize(session, camera);
  }
  for (const auto& apartment : appartments) {
    apartment->SetApartmentZone(this);
    apartment->Initialize(The<HotelData>().GetRoomUpgrades(apartment->id), GetRoomUnlockData(apartment->id), camera);
  }
}

void Hallway::Deinitialize() {
  Room::Deinitialize();
  for (const auto& cabins : cabinRoomsController) {
    if (cabins) cabins->Deinitialize();
  }
  for (const auto& apartment : appartments) {
    if (apartment) apartment->Deinitialize();
  }
}

CabinsRoomController* Hallway::GetCabinsControllerByType(TransferableItemType type) const {
  const auto found =
      std::ranges::find_if(cabinRoomsController, [type](const auto& c) { return c->cabinsType == type; });
  return found == cabinRoomsController.end() ? nullptr : found->Get();
}

// For "Zone_3" the underscore is at 4, so the text from 5 on is "3". Without an underscore, npos +
// 1 wraps to 0 and the whole id comes back.
std::string Hallway::ZoneNumber() const { return id.substr(id.find('_') + 1); }

Rooms::Rooms(std::vector<engine::Ref<Room>> allRooms) : _allRooms(std::move(allRooms)) {
  for (const auto& room : _allRooms) {
    // The cast gives null for other kinds of room, which stay in `_allRooms` alone, where Unlock
    // can still find them by id.
    if (auto* hallway = dynamic_cast<Hallway*>(room.Get())) _hallways.emplace_back(hallway);
  }
}

void Rooms::Initialize(GameSession& session, const Hallway::ItemSource& getItemSourceRoom) {
  for (const auto& hallway : _hallways) hallway->Initialize(session, getItemSourceRoom);
}

void Rooms::Deinitialize() {
  for (const auto& hallway : _hallways) {
    if (hallway) hallway->Deinitialize();
  }
}

void Rooms::FillApartments() {
  for (const auto& hallway : UnlockedHallway()) {
    for (const auto& apartment : hallway->appartments) {
      // Adds without looking for duplicates, so this should run once, on an empty list.
      if (apartment->IsUnlocked()) _apartments.push_back(apartment);
    }
  }
}

void Rooms::Unlock(const std::string& id) {
  const auto room = std::ranges::find_if(_allRooms, [&](const auto& r) { return r->id == id; });
  if (room == _allRooms.end()) return;
  const engine::Ref<Apartment> apartment = dynamic_cast<Apartment*>(room->Get());
  // The cast leaves null for a room that is no apartment, and the lookup keeps one that is already
  // listed from being added again.
  if (apartment && !Contains(_apartments, apartment)) _apartments.push_back(apartment);
}

std::vector<engine::Ref<Hallway>> Rooms::UnlockedHallway() const {
  std::vector<engine::Ref<Hallway>> unlocked;
  std::ranges::copy_if(_hallways, std::back_inserter(unlocked), [](const auto& h) { return h->IsUnlocked(); });
  return unlocked;
}

namespace {

template <class Test>
Apartment* FindFirst(const std::vector<engine::Ref<Apartment>>& apartments, Test test) {
  const auto found = std::ranges::find_if(apartments, [&](const auto& apartment) { return test(*apartment); });
  return found == apartments.end() ? nullptr : found->Get();
}

}  // namespace

Apartment* Rooms::GetFreeApartment() const {
  return FindFirst(_apartments, [](const Apartment& a) { return a.IsFree(); });
}
// Goes by place in the list and does not prefer free rooms: a reserved one before a free one is
// returned.
Apartment* Rooms::GetFreeOrReservedApartment() const {
  return FindFirst(_apartments, [](const Apartment& a) { return a.IsFree() || a.IsReserved(); });
}
// Also returns a room whose cleaning is already under way.
Apartment* Rooms::GetDirtyApartment() const {
  return FindFirst(_apartments, [](const Apartment& a) { return a.IsDirty() || a.IsCleaning(); });
}

}  // namespace game
