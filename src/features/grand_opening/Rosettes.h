#pragma once

#include "economy/UpgradeEventType.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace engine {
class Text;
}
namespace game {
class GameSession;
}

namespace game::grand_opening {

/// On a price tag, or at the design of a room: how many rosettes it brings. Hidden when there are none.
class RosetteSign : public engine::Component {
 public:
  engine::Ref<engine::Node> sign;
  engine::Ref<engine::Text> count;

  static void Describe(engine::Fields<RosetteSign>& fields);
  /// Finds out by itself at a design; tags are told.
  void OnCreated() override;
  void Show(UpgradeEventType kind, int level);
};

/// Keeps the signs on the tags of all rooms.
engine::Task<> ShowRosettes(GameSession& hotel);

}  // namespace game::grand_opening
