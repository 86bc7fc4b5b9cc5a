#pragma once

#include "hotel/BaseObject.h"

namespace engine {
class Animator;
}
namespace game {
class BaseUpgrader;
class GameSession;

class Hallway;

/// A hired parking attendant, or a barman.
class Parker : public engine::Component {
 public:
  engine::Ref<engine::Animator> animator;

  static void Describe(engine::Fields<Parker>& fields);
  void OnCreated() override;
  void SetCarServed();
};

/// Where a parking attendant or a barman is hired, and then works.
class ParkerBase : public BaseObject {
 public:
  engine::Ref<engine::Node> waitPoint;
  engine::Ref<BaseUpgrader> upgrader;

  static void Describe(engine::Fields<ParkerBase>& fields);
  void Initialize(GameSession& session, Hallway* parent);

  /// Whoever was hired; he stands at the wait point. Null when nobody was.
  game::Parker* Parker() const;
  void SetCarServed();
};

}  // namespace game
