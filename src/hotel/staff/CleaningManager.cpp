/*
 * Matches dirty rooms with the cleaner of their hallway. Rooms queue up by hallway, and a cleaner
 * is registered when the event of his hiring arrives. Once a frame a loop hands the front room of
 * each queue to that hallway's cleaner, if he is free. Serve then takes him through the spots one
 * by one, while IsFree keeps him from getting a second room.
 */
#include "hotel/staff/CleaningManager.h"

#include <algorithm>
#include <stdexcept>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/staff/Cleaner.h"
#include "hotel/staff/Events.h"

namespace game {

namespace {

constexpr double kSecondsBeforeRetry = 5;  // for a room with spots that the cleaner couldn't reach

}  // namespace

void CleaningManager::Initialize(GameSession&) {
  The<GameEventSystem>().Listener.Add(this, &CleaningManager::Events_Listener);
  // Runs on by itself from here, so Initialize must be called once: a second call would start a
  // second loop.
  Working().Detach();
}

void CleaningManager::Events_Listener(const IEvent& evt) {
  if (const auto* hired = evt.As<BuyCleanerEvent>()) AddCleaner(*hired->parentSection, *hired->cleaner);
}

void CleaningManager::AddCleaner(Hallway& hall, Cleaner& cleaner) {
  if (_cleanerByZone.Contains(&hall)) throw std::logic_error("a second cleaner for " + hall.id);
  _cleanerByZone[&hall] = cleaner;
}

void CleaningManager::SetDirtyApartment(Apartment& room) {
  _toCleanApartmentByHall[room.ApartmentZone()].emplace_back(room);
}

engine::Task<> CleaningManager::Working() {
  for (;;) {
    SendCleaners();
    co_await engine::EndOfFrame{};
  }
}

void CleaningManager::SendCleaners() {
  for (auto& [hall, rooms] : _toCleanApartmentByHall) {
    // Done before looking for a cleaner, so that outdated rooms also leave the queue of a hallway
    // that has none.
    std::erase_if(rooms, [](const auto& room) { return !room || !room->IsDirty(); });
    const engine::Ref<Cleaner>* cleaner = _cleanerByZone.Find(hall);
    if (rooms.empty() || !cleaner || !*cleaner || !(*cleaner)->IsFree) continue;
    // Copied, not referenced, because the erase below removes the element.
    const engine::Ref<Apartment> oldest = rooms.front();
    rooms.erase(rooms.begin());
    Serve(oldest, *cleaner).Detach();
  }
}

engine::Task<> CleaningManager::Serve(engine::Ref<Apartment> room, engine::Ref<Cleaner> cleaner) {
  cleaner->IsFree = false;
  room->SetCleaning();
  // Kept as a local list, since it is needed again after all the waits below.
  const auto spots = room->GetCleaningZones();
  for (const engine::Ref<CleaningZone>& spot : spots) co_await Clean(spot, cleaner);
  // The cleaner can disappear while a spot is being cleaned, so he is checked again before use.
  if (!cleaner) co_return;
  cleaner->IsFree = true;
  cleaner->GoToCollectionPoint();
  // Spots that no longer exist count as done. If one of four is still dirty, the room waits five
  // seconds; the cleaner is free for other rooms meanwhile.
  if (std::ranges::all_of(spots, [](const auto& spot) { return !spot || spot->IsReady(); })) co_return;
  co_await engine::Seconds(kSecondsBeforeRetry);
  // Turns the room back only if it is still marked as being cleaned, so a state set in the
  // meantime isn't overwritten.
  if (room && room->IsCleaning()) room->SetDitry();
}

/// Ends early when somebody else has cleaned the spot meanwhile, or when there is no way to it.
engine::Task<> CleaningManager::Clean(engine::Ref<CleaningZone> zone, engine::Ref<Cleaner> cleaner) {
  if (!zone || !cleaner || zone->IsReady()) co_return;
  zone->SetCleaning();
  const engine::Ref<engine::NavAgent> legs = cleaner->movement->agent;
  cleaner->movement->SetDestination(zone->TargetPoint());
  const auto isDone = [zone, cleaner] { return !zone || !cleaner || zone->IsReady(); };
  const auto isStuck = [legs] {
    return legs->Path() == engine::PathState::Partial || legs->Path() == engine::PathState::Invalid;
  };
  // Waits for whichever comes first: the spot needs no more work, he arrives, or his path turns
  // out incomplete.
  co_await engine::Until([=] { return isDone() || legs->HasArrived() || isStuck(); });
  if (isDone() || isStuck()) co_return;
  cleaner->SetCleaning(true);
  // Nothing here makes the spot ready; this waits until it reports so, or until the spot or the
  // cleaner is gone.
  co_await engine::Until(isDone);
  if (cleaner) cleaner->SetCleaning(false);
}

}  // namespace game
