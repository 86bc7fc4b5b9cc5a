#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

class Apartment;
class Indicator;
class RestingRoomController;

/// Shows the player that he has to clean a room or spot: `sign` is visible while no cleaner is hired for it, or while
/// its progress ring is filling.
class WithoutCleaner : public engine::Component {
 public:
  engine::Ref<engine::Node> sign;

  static void Describe(engine::Fields<WithoutCleaner>& fields) { fields.Add<&WithoutCleaner::sign>("sign"); }
  void OnEnabled() override;
  void OnUpdate() override;

 private:
  bool HasCleaner() const;

  engine::Ref<Apartment> _room;
  engine::Ref<RestingRoomController> _restRoom;
  engine::Ref<Indicator> _ring;
};

}  // namespace game
