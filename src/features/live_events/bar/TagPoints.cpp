/*
 * Writes the points a purchase would bring onto its price tag, and hides the sign when there are
 * none. While enabled, it counts anew whenever the event changes, starts or ends; OnDisabled
 * undoes both subscriptions, so each enabling begins afresh.
 */
#include "features/live_events/bar/TagPoints.h"

#include "economy/ReactiveData.h"
#include "features/live_events/LiveEvents.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game::live_events {

void TagPoints::OnEnabled() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  Events().OnChanged.Add(this, &TagPoints::Refresh);
  _following = The<ReactiveData>().ModularEventInProcess.Subscribe({*this, [this](bool) { Refresh(); }});
}

void TagPoints::OnDisabled() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  Events().OnChanged.Remove(this, &TagPoints::Refresh);
  if (const auto ending = std::exchange(_following, nullptr)) ending->Dispose();
}

// Refreshes at once, since the tag may already be enabled and showing another count.
void TagPoints::SellPoints() {
  _sellsPoints = true;
  Refresh();
}

int TagPoints::CountPoints() const {
  const LiveEvents& events = Events();
  const auto kind = events.IsInProcess() ? events.Kind() : nullptr;
  if (!kind) return 0;
  // Such a tag needs no linked object, and counts even before the player has taken part. Others
  // show points only after that, as BarPoints gives none earlier.
  if (_sellsPoints) return kind->GetRewardForUpgradeByType(UpgradeEventType::ModularEventEndGame);
  const auto* zone = GetNode().GetAbove<UnlockZone>();
  const auto* upgrader = zone && zone->linkedObject ? zone->linkedObject->GetNode().Get<BaseUpgrader>() : nullptr;
  return upgrader && events.HasBegunToPlay() ? kind->GetRewardForUpgradeByType(upgrader->upgradeEventType) : 0;
}

void TagPoints::Refresh() {
  const int points = CountPoints();
  _sign->SetActive(points > 0);
  if (points > 0) _count->text = "+" + std::to_string(points);
}

}  // namespace game::live_events
