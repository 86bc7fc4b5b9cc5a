#pragma once

#include "economy/StaffIds.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// Whoever serves a desk of the reception: somebody hired, or the player's character.
class Concierge : public engine::Component {
 public:
  ConciergeId id = ConciergeId::None;
  bool IsFree = false;  // can take the next guest

  static void Describe(engine::Fields<Concierge>& fields) { fields.Add<&Concierge::id>("id"); }
  bool IsPlayer() const;
};

/// Somebody has begun to serve at the reception, or the player has stopped. `count` includes those who aren't hired
/// yet.
struct OnConciergesCountChanged {
  int count = 0;
};

}  // namespace game
