#pragma once

#include <optional>

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {
class Apartment;

/// The number beside a door. Its colour tells whether the room is free, occupied, dirty, or not open yet. It belongs to
/// the walls, and looks for the guest room that stands between them.
class RoomPlate : public engine::Component {
 public:
  engine::Color free, occupied, dirty, closed;

  static void Describe(engine::Fields<RoomPlate>& fields);
  void OnUpdate() override;

 private:
  void FindRoom();
  engine::Color ColorNow() const;

  engine::Ref<Apartment> _room;
  std::optional<engine::Color> _shown;
  bool _hasLooked = false;
};

}  // namespace game
