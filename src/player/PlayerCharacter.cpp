#include "player/PlayerCharacter.h"

#include <algorithm>

#include "hotel/BaseObject.h"
#include "player/PlayerMovement.h"

namespace player {

void PlayerCharacter::Describe(engine::Fields<PlayerCharacter>& fields) {
  fields.Add<&PlayerCharacter::movement>("movement");
}

void PlayerCharacter::SetInRoomState(hotel::BaseObject* room, bool entered) {
  if (entered) {
    _enteredRooms.emplace_back(room);
  } else {
    const auto it = std::ranges::find(_enteredRooms, engine::Ref(room));
    if (it != _enteredRooms.end()) _enteredRooms.erase(it);
  }
  OnInRoomStateChanged.Raise(room, entered);
}

}  // namespace player
