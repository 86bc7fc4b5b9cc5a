#pragma once

#include "core/Disposable.h"
#include "engine/ui/Text.h"

namespace game::live_events {

/// The player's place among the rivals of a live event, on the HUD; hidden until he has begun to play.
class PlaceBadge : public engine::Component {
 public:
  static void Describe(engine::Fields<PlaceBadge>& fields) {
    fields.Add<&PlaceBadge::_card>("card").Add<&PlaceBadge::_place>("place");
  }
  void OnCreated() override;

 private:
  void Refresh();

  engine::Ref<engine::Node> _card;
  engine::Ref<engine::Text> _place;
  Disposables _subscriptions;
};

}  // namespace game::live_events
