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

/// Shows how many rosettes a purchase brings, on a price tag or beside a room's design. Hidden when it brings none.
class RosetteSign : public engine::Component {
 public:
  engine::Ref<engine::Node> sign;
  engine::Ref<engine::Text> count;

  static void Describe(engine::Fields<RosetteSign>& fields);
  /// A sign on a design fills itself; for one on a price tag, `Show` is called.
  void OnCreated() override;
  void Show(UpgradeEventType kind, int level);
};

/// Keeps the signs on all price tags up to date.
engine::Task<> ShowRosettes(GameSession& hotel);

}  // namespace game::grand_opening
