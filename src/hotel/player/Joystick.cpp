/*
 * While the game is in play and the pointer is pressed, each update puts the ring at the press
 * point and the knob along the drag; otherwise the ring is hidden. Both points are converted to
 * this node's coordinates first.
 */
#include "hotel/player/Joystick.h"

#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/ui/Interface.h"
#include "ui/Input2DListener.h"
#include "ui/UIController.h"

namespace game {

using engine::vec2;

void Joystick::Describe(engine::Fields<Joystick>& fields) {
  fields.Add<&Joystick::base>("base").Add<&Joystick::knob>("knob");
}

void Joystick::OnUpdate() {
  const auto* state = ServiceLocator<GameStateService>::Get();
  const bool isInGame = state && state->CurrentState() == GameStateType::Ingame;
  const Input2DListener* input = ServiceLocator<UIController>::Get() ? &The<UIController>().InputManager() : nullptr;
  const bool isHeld = isInGame && input && input->IsPressed();
  base->GetNode().SetActive(isHeld);
  if (!isHeld) return;
  engine::Interface& interface = engine::App::Get().interface;
  const vec2 origin = interface.ToLocal(GetNode(), input->PressPoint());
  const vec2 way = interface.ToLocal(GetNode(), input->LastPoint()) - origin;
  // The knob's edge stops at the ring's edge: a ring 200 wide and a knob 80 wide give a reach of
  // 60, so a drag of 90 is scaled by 60/90.
  const float reach = (base->Size().x - knob->Size().x) / 2, length = glm::length(way);
  base->SetPosition(origin);
  knob->SetPosition(length > reach ? way * (reach / length) : way);
}

}  // namespace game
