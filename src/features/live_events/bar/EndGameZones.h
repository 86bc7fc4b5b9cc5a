#pragma once

#include "core/Disposable.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game::live_events {

/// Where everything is bought, two tags still take money during an event, each dearer than the last, and give points
/// for the bar.
class EndGameZones : public engine::Component {
 public:
  static void Describe(engine::Fields<EndGameZones>&) {}
  void OnCreated() override;

 private:
  struct Zone {
    engine::Ref<BaseUpgrader> object;  // that it stands on
    engine::Ref<UnlockZone> tag;
  };

  bool IsHotelFinished() const;
  void Refresh();
  void Add();
  void Remove(const Zone& zone);
  std::vector<BaseUpgrader*> FreeObjects() const;
  void Paid(const Zone& zone);

  std::vector<Zone> _zones;
  Disposables _subscriptions;
};

}  // namespace game::live_events
