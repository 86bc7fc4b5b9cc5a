#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace game {
class BaseUpgrader;
class GameSession;
class UnlockZone;
}  // namespace game

namespace game::grand_opening {

/// Where every room of a hotel is as good as it gets, two zones beside rooms sell rosettes as long as stages are left.
/// Each that is paid makes the next one dearer, until the event ends.
class EndGameZones : public engine::Component {
 public:
  static void Describe(engine::Fields<EndGameZones>&) {}
  void OnCreated() override;

  int Count() const { return static_cast<int>(_zones.size()); }

 private:
  struct Zone {
    engine::Ref<BaseUpgrader> room;
    engine::Ref<UnlockZone> zone;
  };

  bool AreOpen() const;
  void Check();
  bool Place();
  void Remove(const Zone& zone);
  void Paid(Zone zone);  // a copy: its tag goes meanwhile
  std::vector<engine::Ref<BaseUpgrader>> FreeRooms() const;

  std::vector<Zone> _zones;
};

/// In each hotel.
engine::Task<> AddEndGameZones(GameSession& hotel);

}  // namespace game::grand_opening
