/*
 * Keeps an arrow on the border of its frame while the goal lies outside. `OnUpdate` looks for the
 * goal now and then, while `OnLateUpdate` places the arrow anew each time from the goal's present
 * position. Both share `_goal`, which may be null; the arrow is then hidden.
 */
#include "hotel/tutorial/GoalArrow.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/ui/Group.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "ui/Approach.h"

namespace game {

namespace {

constexpr float kSearchEvery = 0.5f;  // seconds
constexpr float kFromGoal = 360;      // canvas units; keeps the arrow clear of the price that it leads to
constexpr float kOnTag = 150;         // canvas units around another tag, in which the arrow is see-through
constexpr float kSeeThrough = 0.35f;

engine::Node* FindGoal() {
  const auto* lessons = ServiceLocator<TutorialService>::Get();
  const auto* session = ServiceLocator<GameSession>::Get();
  if (!lessons || !session || !session->Hotel) return nullptr;
  // A running lesson takes over entirely: if it has no arrow, there is no fallback to the next
  // purchase.
  if (lessons->CurrentTutorialState() != TutorialStateNew::None) return lessons->FindArrow();
  if (!lessons->WasTutorialCompleted(TutorialStateNew::GoalButtonUse)) return nullptr;
  const auto* goals = session->Hotel->GetNode().Get<CharacterGoalsHandler>();
  return goals ? goals->FindPayableGoal() : nullptr;
}

/// Where a point of the world appears on the canvas, relative to the middle of the frame.
engine::vec2 PlaceInFrame(const engine::Node& frame, engine::vec3 point) {
  return engine::PlaceOnCanvas(*frame.Parent(), point) - frame.Need<engine::Rectangle>().Position();
}

// `place` must be relative to the middle of the frame, as the tags' own places are here.
bool IsOnTag(const engine::Node& frame, engine::vec2 place) {
  const auto* session = ServiceLocator<GameSession>::Get();
  if (!session || !session->Hotel) return false;  // between two hotels
  return std::ranges::any_of(session->Hotel->UpgradableObjects, [&](const auto& upgrader) {
    const UnlockZone* tag = upgrader->PriceZone();
    return tag && tag->IsShown() && tag->GetNode().IsActive() &&
           glm::distance(PlaceInFrame(frame, tag->GetNode().Position()), place) < kOnTag;
  });
}

}  // namespace

void GoalArrow::Describe(engine::Fields<GoalArrow>& fields) {
  fields.Add<&GoalArrow::arrow>("arrow").Add<&GoalArrow::tip>("tip");
}

void GoalArrow::OnUpdate() {
  _untilSearch -= engine::App::Get().time.delta;
  // The timer starts at 0, so the first update searches at once. Between searches the last goal is
  // kept.
  if (_untilSearch > 0) return;
  _untilSearch = kSearchEvery;
  _goal = FindGoal();
}

void GoalArrow::OnLateUpdate() {
  const auto& frame = GetNode().Need<engine::Rectangle>();
  const engine::vec2 place = _goal ? engine::PlaceOnCanvas(GetNode(), _goal->Position()) : engine::vec2(0);
  // In a frame of 800 by 600, a goal at (800, 150) gives (2, 0.5), so the share is 2.
  const engine::vec2 beyond = glm::abs(place) / (frame.Size() / 2.0f);
  const float share = std::max(beyond.x, beyond.y);  // above 1: outside the frame
  const auto isFar = [&] {
    return glm::distance(PlaceInFrame(GetNode(), _goal->Position()), place / share) > kFromGoal;
  };
  // Without a goal, `place` and the share are 0, and the first test keeps `isFar` from reading the
  // null goal or dividing by 0.
  const bool isNeeded = share > 1 && isFar();
  arrow->SetActive(isNeeded);
  if (!isNeeded) return;
  // Dividing by the share keeps the direction but moves the point onto the border: (800, 150) with
  // a share of 2 becomes (400, 75).
  arrow->Need<engine::Rectangle>().SetPosition(place / share);
  float& alpha = arrow->Need<engine::Group>().alpha;
  alpha = Approach(alpha, IsOnTag(GetNode(), place / share) ? kSeeThrough : 1.0f);
  // The negated x makes 0 degrees point along positive y, as the tip is drawn. A goal at (1, 0)
  // gives atan2(-1, 0), or -90 degrees.
  tip->SetLocalRotation(engine::FromEuler({0, 0, glm::degrees(std::atan2(-place.x, place.y))}));
}

}  // namespace game
