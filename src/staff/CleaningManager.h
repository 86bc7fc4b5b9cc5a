#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace hotel {
class Apartment;
class CleaningZone;
class Hallway;
}  // namespace hotel
namespace startup {
class GameSession;
}

namespace staff {

class Cleaner;

/// Sends each hallway's cleaner to the room there that has been dirty longest.
class CleaningManager : public engine::Component {
 public:
  static void Describe(engine::Fields<CleaningManager>&) {}

  void Initialize(startup::GameSession& gameSession);
  void SetDirtyApartment(hotel::Apartment& room);
  /// A hallway has one at most.
  void AddCleaner(hotel::Hallway& hall, Cleaner& cleaner);

 private:
  void Events_Listener(const core::IEvent& evt);
  engine::Task<> Working();
  void SendCleaners();
  engine::Task<> Serve(engine::Ref<hotel::Apartment> room, engine::Ref<Cleaner> cleaner);
  engine::Task<> Clean(engine::Ref<hotel::CleaningZone> zone, engine::Ref<Cleaner> cleaner);

  engine::OrderedMap<engine::Ref<hotel::Hallway>, engine::Ref<Cleaner>> _cleanerByZone;
  engine::OrderedMap<engine::Ref<hotel::Hallway>, std::vector<engine::Ref<hotel::Apartment>>> _toCleanApartmentByHall;
};

}  // namespace staff
