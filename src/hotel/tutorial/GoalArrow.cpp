#include "hotel/tutorial/GoalArrow.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/TutorialService.h"

namespace game {

namespace {

constexpr float kSearchEvery = 0.5f;  // seconds
constexpr float kFromGoal = 360;      // canvas units; any nearer it would cover the price that it leads to

engine::Node* FindGoal() {
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  const auto* session = ServiceLocator<GameSession>::Get();
  if (!lessons || !session || !session->Hotel) return nullptr;
  if (lessons->CurrentTutorialState() != TutorialStateNew::None) return lessons->FindArrow();
  if (!lessons->WasTutorialCompleted(TutorialStateNew::GoalButtonUse)) return nullptr;
  const auto* goals = session->Hotel->GetNode().Get<CharacterGoalsHandler>();
  return goals ? goals->FindPayableGoal() : nullptr;
}

}  // namespace

void GoalArrow::Describe(engine::Fields<GoalArrow>& fields) {
  fields.Add<&GoalArrow::arrow>("arrow").Add<&GoalArrow::tip>("tip");
}

void GoalArrow::OnUpdate() {
  _untilSearch -= engine::App::Get().time.delta;
  if (_untilSearch > 0) return;
  _untilSearch = kSearchEvery;
  _goal = FindGoal();
}

void GoalArrow::OnLateUpdate() {
  const auto& frame = GetNode().Need<engine::Rectangle>();
  const engine::vec2 place = _goal ? engine::PlaceOnCanvas(GetNode(), _goal->Position()) : engine::vec2(0);
  const engine::vec2 beyond = glm::abs(place) / (frame.Size() / 2.0f);
  const float share = std::max(beyond.x, beyond.y);  // above 1: out of the picture
  const auto isFar = [&] {
    const engine::vec2 goal = engine::PlaceOnCanvas(*GetNode().Parent(), _goal->Position()) - frame.Position();
    return glm::distance(goal, place / share) > kFromGoal;
  };
  const bool isNeeded = share > 1 && isFar();
  arrow->SetActive(isNeeded);
  if (!isNeeded) return;
  arrow->Need<engine::Rectangle>().SetPosition(place / share);
  tip->SetLocalRotation(engine::FromEuler({0, 0, glm::degrees(std::atan2(-place.x, place.y))}));
}

}  // namespace game
