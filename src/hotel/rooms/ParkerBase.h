#pragma once

#include "hotel/BaseObject.h"

namespace engine {
class Animator;
}
namespace game {
class BaseUpgrader;
class GameSession;

class Hallway;

/// A hired attendant of cars, or a barman.
class Parker : public engine::Component {
 public:
  engine::Ref<engine::Animator> animator;

  static void Describe(engine::Fields<Parker>& fields);
  void OnCreated() override;
  void SetCarServed();
};

/// The post where one can be hired.
class ParkerBase : public BaseObject {
 public:
  engine::Ref<engine::Node> waitPoint;
  engine::Ref<BaseUpgrader> upgrader;

  static void Describe(engine::Fields<ParkerBase>& fields);
  void Initialize(GameSession& session, Hallway* parent);

  /// Whoever was hired, or none; stands at the wait point.
  game::Parker* Parker() const;
  void SetCarServed();
};

}  // namespace game
