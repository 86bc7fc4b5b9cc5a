#pragma once

#include "hotel/BaseObject.h"

namespace engine {
class Animator;
}
namespace progression {
class BaseUpgrader;
}
namespace startup {
class GameSession;
}

namespace hotel {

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
  engine::Ref<progression::BaseUpgrader> upgrader;

  static void Describe(engine::Fields<ParkerBase>& fields);
  void Initialize(startup::GameSession& session, Hallway* parent);

  /// Whoever was hired, or none; stands at the wait point.
  hotel::Parker* Parker() const;
  void SetCarServed();
};

}  // namespace hotel
