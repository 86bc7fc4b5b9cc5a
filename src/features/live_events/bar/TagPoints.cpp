#include "features/live_events/bar/TagPoints.h"

#include "economy/ReactiveData.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game::live_events {

void TagPoints::OnEnabled() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  The<LiveEvents>().OnChanged.Add(this, &TagPoints::Refresh);
  _following = The<ReactiveData>().ModularEventInProcess.Subscribe({*this, [this](bool) { Refresh(); }});
}

void TagPoints::OnDisabled() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  The<LiveEvents>().OnChanged.Remove(this, &TagPoints::Refresh);
  if (const auto ending = std::exchange(_following, nullptr)) ending->Dispose();
}

int TagPoints::CountPoints() const {
  const LiveEvents& events = The<LiveEvents>();
  const auto kind = events.IsInProcess() && events.HasBegunToPlay() ? events.Kind() : nullptr;
  const auto* zone = GetNode().GetAbove<UnlockZone>();
  if (!kind || !zone) return 0;
  const auto* upgrader = zone->linkedObject ? zone->linkedObject->GetNode().Get<BaseUpgrader>() : nullptr;
  return kind->GetRewardForUpgradeByType(upgrader ? upgrader->upgradeEventType : UpgradeEventType::ModularEventEndGame);
}

void TagPoints::Refresh() {
  const int points = CountPoints();
  _sign->SetActive(points > 0);
  if (points > 0) _count->text = "+" + std::to_string(points);
}

}  // namespace game::live_events
