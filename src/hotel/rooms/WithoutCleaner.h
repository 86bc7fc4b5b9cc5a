#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {

class Apartment;
class Indicator;
class RestingRoomController;

/// Calls the player to a dirty room or spot: shows `sign` while nobody is hired to clean here. A ring that fills is
/// shown in any case.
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
