#pragma once

#include "core/Saved.h"
#include "engine/task/Task.h"
#include "hotel/upgrades/EndGameZones.h"

namespace game {
class GameSession;
}

namespace game::grand_opening {

/// How many zones were paid for in this event.
inline const Saved<int> kPaidZones{"CascadingEndgameOpenedZonesCount"};

/// Zones beside rooms that sell rosettes, as long as the event has stages left. They appear after a hotel's second
/// prestige, once all its rooms are fully upgraded.
class RosetteZones : public EndGameZones {
 public:
  RosetteZones();
  static void Describe(engine::Fields<RosetteZones>&) {}
  void OnCreated() override;

 private:
  bool AreOpen() const override;
  bool IsFit(const BaseUpgrader& object) const override;
  int Price() const override;
  std::string Name() const override;
  const RoomUpgradeData::IconVisualInfo* Icon() const override;
  void Label(UnlockZone& tag) const override;
  void Opened(engine::vec3 place) override;
};

engine::Task<> AddRosetteZones(GameSession& hotel);

}  // namespace game::grand_opening
