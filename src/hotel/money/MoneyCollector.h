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

/// Draws bills to whoever carries it, and pays them into the wallet as they arrive.
class MoneyCollector final : public engine::Component {
 public:
  engine::Ref<engine::Node> target;       // where bills fly to; here unless set
  engine::Ref<engine::Collider> trigger;  // what comes in here is collected
  bool useSpecialAnimation = false;       // bills leap up first, spinning; else they are drawn straight in
  engine::Curve flyAwayCurve, rotationCurve;
  float flyAwayDuration = 0.4f, flyToTargetDuration = 0.4f;

  static void Describe(engine::Fields<MoneyCollector>& fields);

  void Initialize(bool isCanCollect);
  /// Bills already on their way still arrive after it is switched off.
  void SetIsCanCollect(bool isCanCollect);
  bool IsCanCollect() const { return _isCanCollect; }
  /// Of a round trigger; one of another shape keeps its size.
  void SetRadius(float radius);

  /// `place`: where the money comes from, as reports name it.
  void AddAttract(Money& money, const std::string& place);
  /// An amount that nobody sees flying.
  void AddMoneyImmediately(const Price& price, const std::string& place, bool triggerPiggy);
  /// Pays what is on its way now; the bills only finish their flight.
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
    float leap = 0;   // seconds left of it
    float timer = 0;  // seconds left of the way to the target
    bool isPaid = false;
  };

  void LineUp();
  void LeapUp(Flight& flight) const;
  /// Whether it has arrived.
  bool Fly(Flight& flight, float delta) const;
  void Pay(std::size_t index);

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<Money>> _waiting;  // in reach, but not to be collected yet
  std::vector<Flight> _flights;
  bool _isCanCollect = false;
  bool _isPlayer = false;
};

/// Pays also the bills that lie about loose, and takes them away. Before a hotel closes, and before the game ends.
void PayAllLooseMoney(GameSession& session);

}  // namespace game
