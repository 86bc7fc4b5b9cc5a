/*
 * Colours a door plate by the state of the guest room next to it. Each update first looks for the
 * room, until the hotel is ready to be searched, then works out the colour and passes it to the
 * model only if it has changed.
 */
#include "hotel/rooms/RoomPlate.h"

#include "core/ServiceLocator.h"
#include "engine/model/ModelView.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"

namespace game {

void RoomPlate::Describe(engine::Fields<RoomPlate>& fields) {
  fields.Add<&RoomPlate::free>("free").Add<&RoomPlate::occupied>("occupied").Add<&RoomPlate::dirty>("dirty");
  fields.Add<&RoomPlate::closed>("closed");
}

void RoomPlate::FindRoom() {
  const auto* session = ServiceLocator<GameSession>::Get();
  if (!session || !session->Hotel || !session->Hotel->IsInitialized() || !GetNode().Parent()) return;
  // Set only when the hotel can be searched; earlier attempts are repeated. After that there is
  // one search, even if it finds no room.
  _hasLooked = true;
  const engine::vec3 middle = GetNode().Parent()->Position();
  for (const auto& hallway : session->Hotel->Rooms->Hallways()) {
    for (const auto& room : hallway->appartments) {
      if (glm::distance(room->GetNode().Position(), middle) < 0.5f) _room = room;
    }
  }
}

engine::Color RoomPlate::ColorNow() const {
  // Tested first, so the state of a locked room has no influence.
  if (!_room->IsUnlocked()) return closed;
  switch (_room->CurrentState()) {
    case Apartment::ApartmentState::Dirty:
    case Apartment::ApartmentState::Cleaning: return dirty;
    case Apartment::ApartmentState::Reserved:
    case Apartment::ApartmentState::Busy: return occupied;
    case Apartment::ApartmentState::Free: break;
  }
  return free;
}

void RoomPlate::OnUpdate() {
  if (!_hasLooked) FindRoom();
  if (!_room) return;
  const engine::Color now = ColorNow();
  if (_shown && *_shown == now) return;
  _shown = now;
  GetNode().Need<engine::ModelView>().SetColors({{"state", now}});
}

}  // namespace game
