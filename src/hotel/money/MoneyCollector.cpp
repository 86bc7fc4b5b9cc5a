#include "hotel/money/MoneyCollector.h"

#include <algorithm>
#include <ranges>

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/money/Money.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/PlayerCharacter.h"
#include "ui/Feedback.h"
#include "ui/SoundService.h"

namespace game {

using engine::vec3;

namespace {

constexpr float kNear = 0.5f;      // metres from the target at which a bill has arrived
constexpr float kLatest = -0.25f;  // seconds; a bill whose `timer` falls to this is paid, even if it hasn't arrived
constexpr float kPull = 15;        // m/s for each metre that a bill still has to fly, at most
constexpr float kPlainPull = 10;   // the same without `useSpecialAnimation`, and constant
constexpr float kTurn = 2;         // degrees per second for each degree that a bill still has to turn

constexpr float kBetweenBills = 0.03f;  // seconds at most between the starts of two bills
constexpr float kPileLeaves = 0.7f;     // seconds at most until the last bill of a pile starts

constexpr SoundType kMoneySoundsUp[] = {SoundType::fundraising_up_once_1, SoundType::fundraising_up_once_2,
                                        SoundType::fundraising_up_once_3};
constexpr SoundType kMoneySoundsDown[] = {SoundType::fundraising_down_once_1, SoundType::fundraising_down_once_2,
                                          SoundType::fundraising_down_once_3};

engine::Random& Chance() { return engine::App::Get().effectsRandom; }

/// All components of a class in the scene of this hotel, hidden ones included.
template <class T>
std::vector<T*> FindAll(const GameSession& session) {
  std::vector<T*> all;
  for (const auto& root : session.GetScene().Roots()) {
    for (T* found : root->GetAllBelow<T>(true)) all.push_back(found);
  }
  return all;
}

void Feedback(HapticType haptic, const SoundType (&sounds)[3], vec3 position) {
  Vibrate(haptic);
  if (auto* sound = ServiceLocator<SoundService>::Get()) {
    sound->PlayAtPosition(sounds[Chance().Range(0, 3)], position);
  }
}

}  // namespace

void MoneyCollector::Describe(engine::Fields<MoneyCollector>& fields) {
  fields.Add<&MoneyCollector::target>("target")
      .Add<&MoneyCollector::trigger>("trigger")
      .Add<&MoneyCollector::useSpecialAnimation>("useSpecialAnimation")
      .Add<&MoneyCollector::flyAwayCurve>("flyAwayCurve")
      .Add<&MoneyCollector::rotationCurve>("rotationCurve")
      .Add<&MoneyCollector::flyAwayDuration>("flyAwayDuration")
      .Add<&MoneyCollector::flyToTargetDuration>("flyToTargetDuration");
}

void MoneyCollector::Initialize(bool isCanCollect) {
  _session = ServiceLocator<GameSession>::Get();
  The<GameData>().OnSaving.Remove(this, &MoneyCollector::PayFlyingMoney);
  The<GameData>().OnSaving.Add(this, &MoneyCollector::PayFlyingMoney);
  _isPlayer = GetNode().GetAbove<PlayerCharacter>() != nullptr;
  SetIsCanCollect(isCanCollect);
}

void MoneyCollector::SetIsCanCollect(bool isCanCollect) {
  _isCanCollect = isCanCollect;
  trigger->SetEnabled(isCanCollect);
}

void MoneyCollector::SetRadius(float radius) {
  if (trigger->shape == engine::Shape::Box) return;
  trigger->radius = radius;
  trigger->Refit();
}

void MoneyCollector::OnTriggerEnter(engine::Collider& other) {
  auto* bill = other.GetNode().Get<Money>();
  if (_isCanCollect && bill) _waiting.emplace_back(bill);
}

void MoneyCollector::OnTriggerExit(engine::Collider& other) {
  if (auto* bill = other.GetNode().Get<Money>()) std::erase(_waiting, engine::Ref(bill));
}

void MoneyCollector::AddAttract(Money& money, const std::string& place) {
  money.Take();
  _flights.push_back({money, place});
}

void MoneyCollector::AddMoneyImmediately(const Price& price, const std::string& place, bool triggerPiggy) {
  PayToWallet(price, place, triggerPiggy);
}

void MoneyCollector::OnUpdate() {
  for (const auto& bill : std::vector(_waiting)) {
    if (bill && bill->IsCanCollect) AddAttract(*bill, game::PlaceOf(bill->Source));
  }
  std::erase_if(_waiting, [](const auto& bill) { return !bill || bill->IsTaken(); });

  LineUp();
  const float delta = engine::App::Get().time.delta;
  const std::size_t count = _flights.size();  // a payment may add flights, which start in the next step
  for (std::size_t i = 0; i < count; ++i) {
    if (!Fly(_flights[i], delta)) continue;
    const engine::Ref<Money> bill = _flights[i].bill;
    if (useSpecialAnimation) Feedback(HapticType::LightImpact, kMoneySoundsDown, GetNode().Position());
    Pay(i);
    Destroy(bill->GetNode());
  }
  std::erase_if(_flights, [](const Flight& flight) { return flight.bill->GetNode().IsDestroyed(); });
}

/// Staggers the start of new bills, so that a pile is seen and heard as many bills, not as one.
void MoneyCollector::LineUp() {
  const auto isNew = [](const Flight& flight) { return !flight.wait; };
  const auto count = static_cast<float>(std::ranges::count_if(_flights, isNew));
  float wait = 0;
  for (Flight& flight : _flights | std::views::filter(isNew)) {
    flight.wait = wait;
    wait += std::min(kBetweenBills, kPileLeaves / count);
  }
}

void MoneyCollector::LeapUp(Flight& flight) const {
  engine::Random& random = Chance();
  engine::Node& node = flight.bill->GetNode();
  const vec3 turn(random.Range(120.0f, 250.0f), random.Range(120.0f, 250.0f), random.Range(120.0f, 250.0f));
  const vec3 side = random.InUnitSphere();
  const float reach = random.Range(1.5f, 1.75f);
  const float height = random.Range(2.8f, 3.0f) * (1 + (side.y + 1) / 2);
  const vec3 from = node.Position();

  flight.leap = flyAwayDuration + random.Range(-0.05f, 0.05f);
  flight.timer = flyToTargetDuration + random.Range(-0.2f, 0.2f);
  MoveTo(node, {from.x + side.x * reach, height, from.z + side.z * reach}, flight.leap).With(flyAwayCurve);
  TurnTo(node, turn, flight.leap, engine::TurnMode::AddLocal).With(rotationCurve);
  Feedback(HapticType::Selection, kMoneySoundsUp, from);
}

bool MoneyCollector::Fly(Flight& flight, float delta) const {
  if (*flight.wait > 0) {
    *flight.wait -= delta;
    return false;
  }
  if (!std::exchange(flight.hasStarted, true) && useSpecialAnimation) LeapUp(flight);
  if (flight.leap > 0) {
    flight.leap -= delta;
    return false;
  }
  engine::Node& node = flight.bill->GetNode();
  const engine::Node& goal = TargetTransform();
  float pull = kPlainPull;
  if (useSpecialAnimation) {
    flight.timer -= delta;
    pull = kPull * glm::clamp((flyToTargetDuration - flight.timer) / flyToTargetDuration, 0.0f, 1.0f);
    node.SetRotation(glm::slerp(node.Rotation(), goal.Rotation(), glm::min(kTurn * delta, 1.0f)));
  }
  node.SetPosition(glm::mix(node.Position(), goal.Position(), glm::min(pull * delta, 1.0f)));
  return glm::distance(node.Position(), goal.Position()) <= kNear || flight.timer <= kLatest;
}

/// Listeners to the payment may add flights, which moves the list in memory. So this works on a copy.
void MoneyCollector::Pay(std::size_t index) {
  if (std::exchange(_flights[index].isPaid, true) || !_session) return;
  const Flight flight = _flights[index];
  PayToWallet(flight.bill->ToPrice(), flight.place, flight.bill->TriggerPiggy);
}

void MoneyCollector::PayFlyingMoney() {
  for (std::size_t i = 0; i < _flights.size(); ++i) Pay(i);
}

void MoneyCollector::OnDisabled() {
  PayFlyingMoney();
  for (const Flight& flight : _flights) Destroy(flight.bill->GetNode());
  _flights.clear();
  _waiting.clear();
}

void PayAllLooseMoney(GameSession& session) {
  for (MoneyCollector* collector : FindAll<MoneyCollector>(session)) collector->PayFlyingMoney();
  for (Money* bill : FindAll<Money>(session)) {
    if (bill->IsTaken() || bill->GetNode().GetAbove<StackOfMoney>()) continue;
    PayToWallet(bill->ToPrice(), game::PlaceOf(bill->Source), bill->TriggerPiggy);
    Destroy(bill->GetNode());
  }
}

}  // namespace game
