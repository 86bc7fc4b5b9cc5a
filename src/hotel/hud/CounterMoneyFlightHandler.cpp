/*
 * Flies a burst of icons from a start point to a money counter and runs its number up as they
 * land. `CreateFlight` makes a flight, and `Start` puts the icons, sounds and counting of that
 * flight on one sequence. Flights may overlap, but they share one running number. Each flight
 * leaves through `Finish`, whether it landed, could not start or was cut short by `Deinitialize`;
 * the last one out settles the number through the callback given to `Initialize`.
 */
#include "hotel/hud/CounterMoneyFlightHandler.h"

#include <algorithm>
#include <limits>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/effects/Trail.h"
#include "engine/ui/WorldAnchor.h"
#include "hotel/hud/FlightLayer.h"
#include "hotel/hud/IconSwitcher.h"
#include "ui/Feedback.h"

namespace game {

using engine::vec2;
using engine::vec3;

namespace {

// A point on a screen canvas needs only a change of local space; any other point goes through
// `PlaceOnCanvas`.
vec2 PlaceOnLayer(const engine::Node& layer, const engine::Node& point) {
  if (ScreenCanvasOf(point)) return vec2(layer.ToLocal(point.Position()));
  return engine::PlaceOnCanvas(layer, point.Position());
}

// A curve left empty in the fields falls back to the given ease.
engine::Tween Eased(engine::Tween tween, const engine::Curve& curve, engine::Ease otherwise) {
  return curve.IsEmpty() ? tween.With(otherwise) : tween.With(curve);
}

// A missing prefab is logged and becomes null, so `Start` can still finish the flight and the
// number stays right.
std::shared_ptr<engine::Prefab> ReadIcon(const std::string& icon, Currency currency) {
  try {
    return engine::App::Get().assets.ReadPrefab(icon);
  } catch (const std::exception& error) {
    engine::LogErrorOnce(fmt::format("Missing prefab for currency {}: {}", engine::ToName(currency), error.what()));
    return nullptr;
  }
}

}  // namespace

void CounterMoneyFlightHandler::Describe(engine::Fields<CounterMoneyFlightHandler>& fields) {
  using T = CounterMoneyFlightHandler;
  fields.Add<&T::flyAwayDuration>("flyAwayDuration").Add<&T::flyToTargetDuration>("flyToTargetDuration");
  fields.Add<&T::flyOutRadius>("flyOutRadius").Add<&T::flyOutCurve>("flyOutCurve");
  fields.Add<&T::flyToTargetCurve>("flyToTargetCurve").Add<&T::fewestIcons>("fewestIcons");
  fields.Add<&T::mostIcons>("mostIcons").Add<&T::counterScale>("counterScale").Add<&T::scaleTime>("scaleTime");
  fields.Add<&T::initialScalerModifier>("initialScalerModifier").Add<&T::endScaleModifier>("endScaleModifier");
  fields.Add<&T::moneyTargetRoot>("moneyTargetRoot").Add<&T::moneyBounceRoot>("moneyBounceRoot");
}

void CounterMoneyFlightHandler::Initialize(std::function<void(float)> updateCounterAction) {
  _updateCounterAction = std::move(updateCounterAction);
}

void CounterMoneyFlightHandler::Deinitialize() {
  // `Finish` erases from `_flights`, so the loop runs over a copy. The end actions still run.
  for (const auto flights = _flights; const FlightPointer& flight : flights) Finish(flight);
}

// --- A flight ---

void CounterMoneyFlightHandler::CreateFlight(Currency currency, float valueBefore, float newValue,
                                             const MoneyFlightInfo& info, int fixedItemsCount, bool inverseFlight) {
  const std::string name(engine::ToName(currency));
  // All currencies with "Dollar" in their name share one prefab, "DollarFlightObject"; any other
  // has its own, so the name "Gem" gives "GemFlightObject".
  const bool isDollar = name.find("Dollar") != std::string::npos;
  Start((isDollar ? "Dollar" : name) + "FlightObject", currency,
        std::make_shared<Flight>(valueBefore, newValue, info.flightEndAction), info, fixedItemsCount, inverseFlight);
}

void CounterMoneyFlightHandler::CreateFlight(const engine::PrefabRef& icon, float valueBefore, float newValue,
                                             const MoneyFlightInfo& info, int fixedItemsCount, bool inverseFlight) {
  Start(icon.Key(), Currency::None, std::make_shared<Flight>(valueBefore, newValue, info.flightEndAction), info,
        fixedItemsCount, inverseFlight);
}

void CounterMoneyFlightHandler::Start(const std::string& icon, Currency currency, FlightPointer flight,
                                      const MoneyFlightInfo& info, int fixedItemsCount, bool inverseFlight) {
  // The flight must be listed before the first way out below, because `Finish` ignores a flight
  // that is not in the list and would skip its end action.
  _flights.push_back(flight);
  const auto prefab = ReadIcon(icon, currency);
  const engine::Node* start = info.flightStartPoint.Get();
  // With nothing to show, the flight ends at once: its end action runs, and the number is settled
  // if no other flight is under way.
  if (!prefab || !start || !ScreenCanvasOf(GetNode())) return Finish(flight);

  engine::Node& layer = CreateFlightLayer(*start, GetNode());
  flight->layer = layer;
  vec2 from = PlaceOnLayer(layer, *start), to = PlaceOnLayer(layer, moneyTargetRoot ? *moneyTargetRoot : GetNode());
  // An inverse flight goes from the counter to the point; the number is handled in the same way.
  if (inverseFlight) std::swap(from, to);
  // A negative `fixedItemsCount` asks for a random number of icons, while 0 is kept and gives a
  // flight without icons.
  const int count =
      fixedItemsCount >= 0 ? fixedItemsCount : engine::App::Get().effectsRandom.Range(fewestIcons, mostIcons + 1);
  engine::Sequence sequence;
  // Without icons both times must be 0, or the calls placed at `first` below would never be
  // reached.
  float first = count > 0 ? std::numeric_limits<float>::max() : 0, last = 0;
  for (int i = 0; i < count; ++i) {
    engine::Node& item = CreateIcon(*prefab, layer, currency, info.scale);
    item.SetLocalPosition(vec3(from, 0));
    const Way way = ChooseWay(from, to, info.flyOutOffset);
    ComposeFlightSequence(sequence, item, way);
    first = std::min(first, way.Arrival());
    last = std::max(last, way.Arrival());
  }

  AddSound(sequence, first);
  // The number runs from the first landing to the last: with arrivals at 0.9, 1.1 and 1.4 seconds,
  // it starts at 0.9 and takes 0.5.
  sequence.InsertCall(first, [this, flight, seconds = last - first] { Count(*flight, seconds); });
  // With `useCurrentWindow` the end action waits for `Finish`, a moment after the last landing.
  // Otherwise it already runs at the shortest burst time, and `Finish` finds it used up.
  if (info.useCurrentWindow) {
    sequence.AppendInterval(0.2f);
  } else {
    sequence.InsertCall(flyAwayDuration.x, [flight] { flight->RunEndAction(); });
  }
  sequence.Link(*this).OnComplete([this, flight] { Finish(flight); });
  flight->sequence = sequence;
}

engine::Node& CounterMoneyFlightHandler::CreateIcon(const engine::Prefab& prefab, engine::Node& layer,
                                                    Currency currency, float scale) const {
  engine::App& app = engine::App::Get();
  engine::Node& icon = app.assets.Clone(prefab, layer);
  // Sizes vary a little around the wanted scale: a modifier of 0.1 gives 0.9 to 1.1 times `scale`.
  icon.SetLocalScale(scale * (1 + app.effectsRandom.Range(-initialScalerModifier, initialScalerModifier)));
  if (auto* looks = icon.Get<MoneyFlightItem>()) looks->Initialize(currency);
  return icon;
}

void CounterMoneyFlightHandler::Flight::RunEndAction() {
  // The action is taken out before it is called, so it runs once even if both the sequence and
  // `Finish` ask for it.
  if (const auto action = std::exchange(endAction, {})) action();
}

void CounterMoneyFlightHandler::Finish(const FlightPointer& flight) {
  // A flight that has already left the list is finished, so a second call changes nothing.
  if (std::erase(_flights, flight) == 0) return;
  // The sequence has to stop before the layer goes, since its tweens and calls refer to icons on
  // that layer.
  std::exchange(flight->sequence, {}).Kill();  // breaks a cycle: the callbacks of the sequence own the flight
  if (flight->layer) engine::Destroy(*flight->layer);
  if (_flights.empty()) {
    _count.Kill();
    // Flights may land out of order. If one has counted to 150 and one ending at 120 lands last,
    // the number still settles at 150.
    if (_updateCounterAction) _updateCounterAction(std::max(flight->newValue, _currentTargetValue));
    // Without this reset, `Count` would ignore the next flight if its final number were lower, as
    // after spending.
    _currentTargetValue = 0;
    OnAllLanded.Raise();
  }
  // Comes last, so an action that starts another flight finds the list and the number settled.
  flight->RunEndAction();
}

// --- Its steps ---

vec2 CounterMoneyFlightHandler::CalculateFlyAwayPosition(vec2 start, vec2 offset) {
  return start + offset + engine::App::Get().effectsRandom.InUnitCircle() * flyOutRadius;
}

CounterMoneyFlightHandler::Way CounterMoneyFlightHandler::ChooseWay(vec2 from, vec2 to, vec2 offset) {
  engine::Random& random = engine::App::Get().effectsRandom;
  // Each icon draws its own times and burst point, which spreads the landings out.
  return {CalculateFlyAwayPosition(from, offset), random.Range(flyAwayDuration.x, flyAwayDuration.y),
          CalculateFinalPosition(to), random.Range(flyToTargetDuration.x, flyToTargetDuration.y)};
}

void CounterMoneyFlightHandler::ComposeFlightSequence(engine::Sequence& sequence, engine::Node& icon, const Way& way) {
  using engine::Ease;
  // Everything is inserted at fixed times, so the icons fly side by side. One with a burst of 0.3
  // and a flight of 0.6 seconds moves and changes scale together from 0.3 on, and lands at 0.9.
  sequence.Insert(0, Eased(engine::MoveLocalTo(icon, vec3(way.burst, 0), way.burstTime), flyOutCurve, Ease::OutCubic));
  const auto fly = [&](const engine::Tween& tween) {
    sequence.Insert(way.burstTime, Eased(tween, flyToTargetCurve, Ease::InCubic));
  };
  fly(engine::MoveLocalTo(icon, vec3(way.target, 0), way.targetTime));
  fly(engine::ScaleTo(icon, endScaleModifier, way.targetTime));
  sequence.InsertCall(way.burstTime + way.targetTime, [this, &icon] { PerformCollision(icon); });
}

void CounterMoneyFlightHandler::PerformCollision(engine::Node& icon) {
  engine::Destroy(icon);
  Vibrate(HapticType::Selection);
  if (!moneyBounceRoot) return;
  // Icons can land faster than a bounce lasts. The old one is stopped, so that two tweens do not
  // pull at the same scale; the new one ends at 1 again.
  _bounce.Kill();
  engine::Sequence bounce;
  bounce.Append(engine::ScaleTo(*moneyBounceRoot, counterScale, scaleTime / 2));
  bounce.Append(engine::ScaleTo(*moneyBounceRoot, 1, scaleTime / 2)).Link(*this);
  _bounce = bounce;
}

void CounterMoneyFlightHandler::AddSound(engine::Sequence& sequence, float firstArrival) {
  // One sound plays at once for the start and one at the first landing; the later icons land
  // without a sound.
  PlaySound(SoundType::fundraising_down_once_3);
  sequence.InsertCall(firstArrival, [] { PlaySound(SoundType::fundraising_up_once_2); });
}

/// While the number still runs, a new flight goes on counting from there. One with a smaller final number changes
/// nothing.
void CounterMoneyFlightHandler::Count(const Flight& flight, float seconds) {
  if (flight.newValue <= _currentTargetValue) return;
  // Checked before the old tween is killed. If a run from 100 to 150 has reached 130, a new flight
  // to 170 goes on from 130, not from its own `valueBefore`.
  if (!_count.IsAlive()) _currentValue = flight.valueBefore;
  _count.Kill();
  _currentTargetValue = flight.newValue;
  _count = engine::TweenFloat(_currentValue, _currentTargetValue, seconds, [this](float value) {
    // The tween yields fractions, but the counter is given whole numbers only.
    _currentValue = static_cast<float>(engine::RoundHalfEven(value));
    if (_updateCounterAction) _updateCounterAction(_currentValue);
  });
  _count.With(engine::Ease::Linear).Link(*this);
}

void MoneyFlightItem::Initialize(Currency currency) {
  if (auto* icon = GetNode().GetBelow<CurrencyIconSwitcher>()) {
    icon->Initialize(currency, CurrencyPlacementType::ItemFlight);
  }
  if (auto* trail = GetNode().GetBelow<engine::Trail>()) {
    engine::Color color = The<CurrencyData>().GetCurrencyColor(currency);
    // Only the hue comes from the currency; both ends of the trail keep their own alpha, and so
    // its fading.
    color.a = trail->startColor.a;
    trail->startColor = color;
    color.a = trail->endColor.a;
    trail->endColor = color;
  }
}

}  // namespace game
