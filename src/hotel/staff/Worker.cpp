/*
 * Holds what all hired people share: finding their components, joining the hotel's staff, walking
 * home, and a speed made of level and boost. `Initialize` must come before the walk home, which
 * reads the waiting point.
 */
#include "hotel/staff/Worker.h"

#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/staff/WorkerAnimators.h"
#include "hotel/staff/WorkerSkinHandler.h"

namespace game {

void Worker::Describe(engine::Fields<Worker>& fields) {
  fields.Add<&Worker::movement>("movement").Add<&Worker::skinHandler>("skinHandler");
}

void Worker::OnCreated() {
  if (!movement) movement = GetNode().Get<AIMovement>();
  if (!skinHandler) skinHandler = GetNode().Get<WorkerSkinHandler>();
}

void Worker::Initialize(GameSession& gameSession, engine::Node& waitPoint) {
  session = gameSession;
  collectionPoint = waitPoint;
  movement->Initialize(*gameSession.Hotel);
  gameSession.Hotel->staff.push_back(*this);
}

engine::Task<> Worker::WalkHome() {
  const engine::vec3 home = collectionPoint->Position();
  movement->SetDestination(home);
  // Another destination set on the way also ends the wait, so this walk doesn't linger behind a
  // new errand.
  co_await engine::Until([this, home] { return movement->Destination() != home || movement->agent->HasArrived(); });
  if (movement->Destination() == home) co_await movement->Rotate(collectionPoint->Forward());
}

bool Worker::IsTimeToDecide() {
  constexpr int kFramesBetween = 5;
  // Five calls raise the counter from 0 to 5 and return false; the sixth finds 5 < 5 untrue and
  // starts over.
  if (_framesPassed++ < kFramesBetween) return false;
  _framesPassed = 0;
  return true;
}

void Worker::SetLevel(int level, float speed, bool useVfx) {
  _speed = speed;
  // Level speed and boost are stored apart, so either can change without losing the other: 4 with
  // a scaler of 1.5 gives 6.
  movement->UpdateSpeed(speed * _speedScaler);
  skinHandler->UpdateLevel(level, useVfx);
}

void Worker::SetSpeedScaler(float scaler) {
  _speedScaler = scaler;
  movement->UpdateSpeed(_speed * scaler);
  skinHandler->SetWearingRollers(scaler > 1);
  if (auto* animator = dynamic_cast<WorkerAnimator*>(movement->anim.Get())) animator->SetRollersState(scaler > 1);
}

}  // namespace game
