/*
 * Moves a bar towards fully out while it has room or the countdown from Come is running, and
 * towards hidden otherwise, changing scale and layout width together.
 */
#include "hotel/hud/PeeksOut.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "ui/Approach.h"

namespace game {

void PeeksOut::Come() {
  constexpr float kSeconds = 6;
  _seconds = kSeconds;
}

void PeeksOut::SetRoom(bool hasRoom, bool isAtOnce) {
  _hasRoom = hasRoom;
  if (isAtOnce) Show(hasRoom ? 1.0f : 0.0f);
}

void PeeksOut::OnUpdate() {
  // Unscaled time lets the countdown go on while the game is slowed or paused.
  _seconds = std::max(_seconds - engine::App::Get().time.unscaledDelta, 0.0f);
  Show(Approach(_share, _hasRoom || _seconds > 0 ? 1.0f : 0.0f));
}

void PeeksOut::Show(float share) {
  if (std::exchange(_share, share) == share) return;
  GetNode().SetLocalScale(share);
  if (auto* place = GetNode().Get<engine::LayoutElement>()) {
    place->preferred.x = share * GetNode().Need<engine::Rectangle>().size.x;
  }
}

}  // namespace game
