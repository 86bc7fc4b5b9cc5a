#pragma once

#include "core/Disposable.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/upgrades/EndGameZones.h"

namespace game::live_events {

/// Price tags that sell points for the live event's bar, in a finished hotel.
class PointZones : public EndGameZones {
 public:
  PointZones();
  static void Describe(engine::Fields<PointZones>&) {}
  void OnCreated() override;

 private:
  bool AreOpen() const override;
  bool IsFit(const BaseUpgrader& object) const override;
  int Price() const override;
  std::string Name() const override;
  const RoomUpgradeData::IconVisualInfo* Icon() const override;
  void Label(UnlockZone& tag) const override;
  void Opened(engine::vec3 place) override;

  Disposables _subscriptions;
};

EventPart ZonesPart();

}  // namespace game::live_events
