#pragma once

#include <optional>
#include <string>
#include <vector>

#include "economy/Cost.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"
#include "engine/tween/Ease.h"

namespace game {
class GameSession;

class Money;

/// Attracts bills to the character or object that has this component, and pays them into the wallet as they arrive.
class MoneyCollector final : public engine::Component {
 public:
  engine::Ref<engine::Node> target;       // where bills fly to; here unless set
  engine::Ref<engine::Collider> trigger;  // bills that come in here are collected
  bool useSpecialAnimation = false;       // bills leap up first, spinning; else they are drawn straight in
  engine::Curve flyAwayCurve, rotationCurve;
  float flyAwayDuration = 0.4f, flyToTargetDuration = 0.4f;

  static void Describe(engine::Fields<MoneyCollector>& fields);

  void Initialize(bool isCanCollect);
  /// Bills already on their way still arrive after it is switched off.
  void SetIsCanCollect(bool isCanCollect);
  bool IsCanCollect() const { return _isCanCollect; }
  /// Changes the size of a round trigger; a box keeps its own.
  void SetRadius(float radius);

  /// `place`: where the money comes from, as reports name it.
  void AddAttract(Money& money, const std::string& place);
  /// Pays an amount at once, without any bills.
  void AddMoneyImmediately(const Price& price, const std::string& place, bool triggerPiggy);
  /// Pays the amounts of all flying bills at once; the bills only finish their flight.
  void PayFlyingMoney();

  engine::Bounds ColliderBounds() const { return trigger->WorldBounds(); }
  engine::Node& TargetTransform() const { return target ? *target : GetNode(); }
  /// Bills are on their way.
  bool IsCollecting() const { return !_flights.empty(); }
  bool IsPlayer() const { return _isPlayer; }

  void OnUpdate() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisabled() override;

 private:
  struct Flight {
    engine::Ref<Money> bill;
    std::string place;
    std::optional<float> wait;  // seconds until it starts; none: not lined up yet
    bool hasStarted = false;
    float leap = 0;   // seconds left of the leap
    float timer = 0;  // seconds left of the way to the target
    bool isPaid = false;
  };

  void LineUp();
  void LeapUp(Flight& flight) const;
  /// Moves a bill on. True when it has arrived.
  bool Fly(Flight& flight, float delta) const;
  void Pay(std::size_t index);

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<Money>> _waiting;  // in reach, but not to be collected yet
  std::vector<Flight> _flights;
  bool _isCanCollect = false;
  bool _isPlayer = false;
};

/// Pays the bills that fly to a collector, and those that lie about loose, which it also removes. Call before a hotel
/// closes, and before the game ends.
void PayAllLooseMoney(GameSession& session);

}  // namespace game
