#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {

/// A stand in the hotel with an offer on it. The player must stop there: one who only passes by isn't asked.
class OfferPoint : public engine::Component {
 public:
  engine::Ref<engine::Node> scaleRoot;  // what is offered stands here
  engine::Ref<ActivateZone> zone;

  static void Describe(engine::Fields<OfferPoint>& fields);
  void Show();
  /// Shrinks, then destroys its node.
  void Hide();
};

}  // namespace game
