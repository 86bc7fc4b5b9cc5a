#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "economy/CurrencyEvents.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"

namespace game {

/// Makes icons burst out of a point and fly into the counter that this component sits in; the counter's number goes up
/// while they land.
///
/// Each flight runs its end action exactly once, and the counter ends on the final number, even when the icon is
/// missing or the flight is cut short.
class CounterMoneyFlightHandler : public engine::Component {
 public:
  engine::vec2 flyAwayDuration{0.25f, 0.4f};       // seconds of the burst, shortest and longest
  engine::vec2 flyToTargetDuration{0.45f, 0.65f};  // seconds of the way to the counter
  float flyOutRadius = 150;
  engine::Curve flyOutCurve, flyToTargetCurve;
  int fewestIcons = 6, mostIcons = 10;
  float counterScale = 1.15f, scaleTime = 0.35f;  // the counter swells for a moment as each icon lands
  float initialScalerModifier = 0.2f;             // how much the icons differ in size
  float endScaleModifier = 0.4f;                  // the scale to which icons shrink on the way to the counter
  engine::Ref<engine::Node> moneyTargetRoot, moneyBounceRoot;

  /// Raised when the last flight has ended.
  engine::Event<> OnAllLanded;

  static void Describe(engine::Fields<CounterMoneyFlightHandler>& fields);
  void OnDisabled() override { Deinitialize(); }

  /// `updateCounterAction` gets each number to show.
  void Initialize(std::function<void(float)> updateCounterAction);
  /// Ends all flights at once.
  void Deinitialize();

  /// `fixedItemsCount` below 0: a random number of icons. An inverse flight goes from the counter to the start point.
  void CreateFlight(Currency currency, float valueBefore, float newValue, const MoneyFlightInfo& info,
                    int fixedItemsCount = -1, bool inverseFlight = false);
  /// The same with an icon of the caller's choice.
  void CreateFlight(const engine::PrefabRef& icon, float valueBefore, float newValue, const MoneyFlightInfo& info,
                    int fixedItemsCount = -1, bool inverseFlight = false);

 protected:
  /// Positions are in the coordinates of the layer on which the icons fly.
  virtual engine::vec2 CalculateFlyAwayPosition(engine::vec2 start, engine::vec2 offset);
  virtual engine::vec2 CalculateFinalPosition(engine::vec2 target) { return target; }
  struct Way {
    engine::vec2 burst;
    float burstTime;
    engine::vec2 target;
    float targetTime;
    float Arrival() const { return burstTime + targetTime; }
  };
  virtual void ComposeFlightSequence(engine::Sequence& sequence, engine::Node& icon, const Way& way);
  virtual void AddSound(engine::Sequence& sequence, float firstArrival);
  void PerformCollision(engine::Node& icon);

 private:
  struct Flight {
    float valueBefore, newValue;
    std::function<void()> endAction;
    engine::Ref<engine::Node> layer;
    engine::Tween sequence;
    void RunEndAction();
  };
  using FlightPointer = std::shared_ptr<Flight>;

  void Start(const std::string& icon, Currency currency, FlightPointer flight, const MoneyFlightInfo& info,
             int fixedItemsCount, bool inverseFlight);
  engine::Node& CreateIcon(const engine::Prefab& prefab, engine::Node& layer, Currency currency, float scale) const;
  Way ChooseWay(engine::vec2 from, engine::vec2 to, engine::vec2 offset);
  void Count(const Flight& flight, float seconds);
  void Finish(const FlightPointer& flight);

  std::function<void(float)> _updateCounterAction;
  std::vector<FlightPointer> _flights;
  engine::Tween _count, _bounce;
  float _currentValue = 0, _currentTargetValue = 0;  // the number shown, and the one it is counting up to
};

/// Sits on an icon that flies, and gives it the look of its currency.
class MoneyFlightItem : public engine::Component {
 public:
  static void Describe(engine::Fields<MoneyFlightItem>&) {}
  void Initialize(Currency currency);
};

}  // namespace game
