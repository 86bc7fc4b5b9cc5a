/*
 * Shows a stream of bill models flying from a spawn point to a target, without moving any money.
 * CreateMoneyVfx sets the target and the prefab; from then on OnUpdate launches a bill whenever
 * the spawn timer has filled up, until the target is cleared. Launch puts each model under a
 * holder node of its own, moves it there with a separate tween for each axis, and destroys the
 * holder at the end.
 */
#include "hotel/money/MoneyGiver.h"

#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"
#include "hotel/money/Money.h"

namespace game {

using engine::vec3;

void MoneyGiver::Describe(engine::Fields<MoneyGiver>& fields) {
  fields.Add<&MoneyGiver::moneySpawnPosition>("moneySpawnPosition")
      .Add<&MoneyGiver::heightAddition>("heightAddition")
      .Add<&MoneyGiver::flightDuration>("flightDuration")
      .Add<&MoneyGiver::flightDurationDelta>("flightDurationDelta")
      .Add<&MoneyGiver::moneySpawnRate>("moneySpawnRate")
      .Add<&MoneyGiver::rotationDelta>("rotationDelta")
      .Add<&MoneyGiver::rotationAngleX>("rotationAngleX")
      .Add<&MoneyGiver::heightCurve1>("heightCurve1")
      .Add<&MoneyGiver::heightCurve2>("heightCurve2")
      .Add<&MoneyGiver::xzCurve>("xzCurve")
      .Add<&MoneyGiver::scaleCurve>("scaleCurve");
}

void MoneyGiver::CreateMoneyVfx(engine::Node& target, game::Currency currency) {
  engine::Assets& assets = engine::App::Get().assets;
  const std::string_view key = engine::ToName(currency);
  _target = target;
  // already in memory, since the hotel uses it
  _bill = assets.FindFile("prefabs", key) ? assets.ReadPrefab(key) : nullptr;
}

void MoneyGiver::OnUpdate() {
  if (!_target || !_bill) return;
  _currentSpawnTimer += engine::App::Get().time.delta;
  // The value is a gap in seconds, not a number per second. The timer restarts from zero, so at
  // most one bill starts per update, however long the frame was.
  if (_currentSpawnTimer < moneySpawnRate) return;
  _currentSpawnTimer = 0;
  Launch();
}

void MoneyGiver::Launch() {
  engine::Random& random = engine::App::Get().effectsRandom;
  const auto angle = [&] { return random.Range(rotationDelta.x, rotationDelta.y); };
  // With the default values a flight takes between 0.35 and 0.75 seconds.
  const float length = flightDuration + random.Range(-flightDurationDelta, flightDurationDelta);

  engine::Node& holder = GetScene().CreateNode("MoneyHolder");
  holder.SetPosition(moneySpawnPosition->Position());
  vec3 way = _target->Position() - GetNode().Position();
  way.y = 0;
  const vec3 roll(0, 0, random.Range(rotationAngleX.x, rotationAngleX.y));
  // The roll acts within the holder's own axes, so it tilts the hop sideways around the line of
  // flight.
  holder.SetRotation(engine::LookRotation(way) * engine::FromEuler(roll));

  // Only the model of a bill: a real one could be collected.
  engine::Node& flying = engine::App::Get().assets.Clone(*_bill->Root().Need<Money>().defaultSkin, holder);
  // Measured in the tilted axes of the holder, so the tweens still end at the target. It is taken
  // once: a target that moves later is not followed.
  const vec3 goal = holder.ToLocal(_target->Position());
  flying.SetLocalScale(0);
  engine::Sequence height;
  // In a flight of 0.5 seconds the hop takes 0.1 and the way to the target's height 0.4, together
  // as long as the other tweens.
  height.Append(MoveLocalAxisTo(flying, 1, heightAddition, length * 0.2f).With(heightCurve1))
      .Append(MoveLocalAxisTo(flying, 1, goal.y, length * 0.8f).With(heightCurve2));
  MoveLocalAxisTo(flying, 0, goal.x, length).With(xzCurve);
  MoveLocalAxisTo(flying, 2, goal.z, length).With(xzCurve).OnComplete([&holder] { Destroy(holder); });
  ScaleTo(flying, 1.2f, length).With(scaleCurve);
  TurnTo(flying, {angle(), angle(), angle()}, length);
}

}  // namespace game
