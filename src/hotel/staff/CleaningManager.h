#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace game {
class Apartment;
class CleaningZone;
class Hallway;
class GameSession;

class Cleaner;

/// Sends each hallway's cleaner to the room there that has been dirty longest.
class CleaningManager : public engine::Component {
 public:
  static void Describe(engine::Fields<CleaningManager>&) {}

  void Initialize(GameSession& gameSession);
  void SetDirtyApartment(game::Apartment& room);
  /// Throws when the hallway has a cleaner already.
  void AddCleaner(Hallway& hall, Cleaner& cleaner);

 private:
  void Events_Listener(const IEvent& evt);
  engine::Task<> Working();
  void SendCleaners();
  engine::Task<> Serve(engine::Ref<game::Apartment> room, engine::Ref<Cleaner> cleaner);
  engine::Task<> Clean(engine::Ref<CleaningZone> zone, engine::Ref<Cleaner> cleaner);

  engine::OrderedMap<engine::Ref<Hallway>, engine::Ref<Cleaner>> _cleanerByZone;
  engine::OrderedMap<engine::Ref<Hallway>, std::vector<engine::Ref<game::Apartment>>> _toCleanApartmentByHall;
};

}  // namespace game
