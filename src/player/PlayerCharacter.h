#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace hotel {
class BaseObject;
}

namespace player {

class PlayerMovement;

/// The root of the player's character.
class PlayerCharacter : public engine::Component {
 public:
  engine::Ref<PlayerMovement> movement;

  engine::Event<hotel::BaseObject*, bool> OnInRoomStateChanged;  // the room, whether it was entered

  static void Describe(engine::Fields<PlayerCharacter>& fields);

  /// The rooms whose camera zones the character stands in, one entry for each.
  const std::vector<engine::Ref<hotel::BaseObject>>& EnteredRooms() const { return _enteredRooms; }
  void SetInRoomState(hotel::BaseObject* room, bool entered);

 private:
  std::vector<engine::Ref<hotel::BaseObject>> _enteredRooms;
};

}  // namespace player
