#include "features/live_events/ranking/PlaceBadge.h"

#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"

namespace game::live_events {

void PlaceBadge::OnCreated() {
  if (!ServiceLocator<ReactiveData>::IsRegistered()) return;
  _subscriptions.Add(The<ReactiveData>().PlayerPlaceInLeaderBoard.Subscribe(
      {*this, [this](int place) { _place->text = place > 0 ? std::to_string(place) : "-"; }}));
}

}  // namespace game::live_events
