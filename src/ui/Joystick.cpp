/*
 * Draws a joystick where the finger went down, as long as the game is in its Ingame state and a
 * touch is held. Each update reads the press point and the last point from the input listener and
 * places base and knob anew.
 */
#include "ui/Joystick.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/ui/Interface.h"
#include "player/Input2DListener.h"
#include "startup/GameStateService.h"
#include "ui/UIController.h"

namespace ui {

using engine::vec2;

void Joystick::Describe(engine::Fields<Joystick>& fields) {
  fields.Add<&Joystick::base>("base").Add<&Joystick::knob>("knob");
}

void Joystick::OnUpdate() {
  const auto* state = core::ServiceLocator<startup::GameStateService>::Get();
  const bool isInGame = state && state->CurrentState() == startup::GameStateType::Ingame;
  const player::Input2DListener* input = UIController::Instance ? &UIController::Instance->InputManager() : nullptr;
  const bool isHeld = isInGame && input && input->IsPressed();
  base->GetNode().SetActive(isHeld);
  if (!isHeld) return;
  engine::Interface& interface = engine::App::Get().interface;
  const vec2 origin = interface.ToLocal(GetNode(), input->PressPoint());
  const vec2 way = interface.ToLocal(GetNode(), input->LastPoint()) - origin;
  // Keeps the knob inside the base: with widths of 200 and 80 the reach is 60, so a way of 120 is
  // halved.
  const float reach = (base->Size().x - knob->Size().x) / 2, length = glm::length(way);
  base->SetPosition(origin);
  knob->SetPosition(length > reach ? way * (reach / length) : way);
}

}  // namespace ui
