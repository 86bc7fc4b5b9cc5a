/*
 * Shows the player's place on the HUD, and refreshes it when either the place or the event's
 * record changes.
 */
#include "features/live_events/ranking/PlaceBadge.h"

#include "economy/ReactiveData.h"
#include "features/live_events/LiveEvents.h"

namespace game::live_events {

void PlaceBadge::OnCreated() {
  if (!ServiceLocator<LiveEvents>::IsRegistered()) return;
  _subscriptions.Add(The<ReactiveData>().PlayerPlaceInLeaderBoard.Subscribe({*this, [this](int) { Refresh(); }}));
  // Beginning to play can make the badge visible while the place stays the same, so the event is
  // watched too.
  Events().OnChanged.Add(this, &PlaceBadge::Refresh);
}

void PlaceBadge::Refresh() {
  const int place = The<ReactiveData>().PlayerPlaceInLeaderBoard.Value();
  _card->SetActive(place > 0 && Events().HasBegunToPlay());
  _place->text = std::to_string(place);
}

}  // namespace game::live_events
