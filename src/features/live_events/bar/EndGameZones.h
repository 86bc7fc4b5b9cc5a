#pragma once

#include "core/Disposable.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/GameSession.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game::live_events {

/// Where everything is bought, two tags still take money during an event, each dearer than the last, and give points
/// for the bar. What was paid for one that went with its hotel counts for the next there, or comes back with the end.
class EndGameZones : public engine::Component {
 public:
  static void Describe(engine::Fields<EndGameZones>&) {}
  void OnCreated() override;

 private:
  struct Zone {
    engine::Ref<BaseUpgrader> object;  // that it stands on
    engine::Ref<UnlockZone> tag;
    std::shared_ptr<Cost> left;
    float price = 0;
    float Paid() const { return price - left->prices[0].value; }
  };

  bool IsHotelFinished() const;
  void Refresh();
  void Add();
  void Remove(const Zone& zone);
  std::vector<BaseUpgrader*> FreeObjects() const;
  void Paid(const Zone& zone);
  void NotePayments();

  std::vector<Zone> _zones;
  float _advance = 0;  // paid for zones that went before they were opened
  Disposables _subscriptions;
};

EventPart ZonesPart();

}  // namespace game::live_events
