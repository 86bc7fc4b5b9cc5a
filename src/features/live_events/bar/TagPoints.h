#pragma once

#include "core/Disposable.h"
#include "engine/ui/Text.h"

namespace game::live_events {

/// On a price tag: shows how many points for the event's bar the purchase brings.
class TagPoints : public engine::Component {
 public:
  static void Describe(engine::Fields<TagPoints>& fields) {
    fields.Add<&TagPoints::_sign>("sign").Add<&TagPoints::_count>("count");
  }
  void OnEnabled() override;
  void OnDisabled() override;
  /// For a tag that sells nothing but points.
  void SellPoints();

 private:
  void Refresh();
  int CountPoints() const;

  engine::Ref<engine::Node> _sign;
  engine::Ref<engine::Text> _count;
  bool _sellsPoints = false;
  DisposablePtr _following;
};

}  // namespace game::live_events
