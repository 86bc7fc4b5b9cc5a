/*
 * Switches premium income on and off and runs the time of the boosters that hold it. `Activate`
 * takes a shared `PremiumIncome`, `Tick` uses up the time, and `Terminate` lets go of it. The flag
 * in `ReactiveData` falls when the last holder is gone.
 */
#include "hotel/money/IncomeBooster.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "engine/base/Log.h"

namespace game {

namespace {

engine::Ref<IncomeBooster> running;

void SetPremiumIncome(bool isActive) {
  if (const auto data = ServiceLocator<ReactiveData>::Shared()) data->PremiumIncomeActive.SetValue(isActive);
}

}  // namespace

std::shared_ptr<PremiumIncome> PremiumIncome::Begin() {
  // Weak, so that this function doesn't keep the income alive itself; holders that overlap share
  // one object.
  static std::weak_ptr<PremiumIncome> running;
  auto income = running.lock();
  if (!income) running = income = std::shared_ptr<PremiumIncome>(new PremiumIncome);
  SetPremiumIncome(true);
  return income;
}

PremiumIncome::~PremiumIncome() { SetPremiumIncome(false); }

IncomeBooster::IncomeBooster(float minutes, std::string source, bool doubleReward)
    : _time(NotificationType::IncomeBooster, minutes * 60), _source(std::move(source)), _doubleReward(doubleReward) {}

IncomeBooster* IncomeBooster::Running() { return running && !running->IsExpired() ? running.Get() : nullptr; }

void IncomeBooster::Activate(bool isNew) {
  if (IsExpired()) return engine::LogError("Duration expired");
  if (auto* other = Running(); other && other != this) {  // income isn't doubled twice
    // With 120 seconds left there and 300 here, the other one goes on with 420. This one never
    // becomes active.
    other->_time.AddTime(_time.Left());
    _time.Stop();
  } else {
    running = *this;
    _premiumIncome = PremiumIncome::Begin();
    _time.Show();
    _isActive = true;
  }
  if (!isNew) return;
  The<GameEventSystem>().Emit(
      DailyIncomeBoosterActivatedEvent{static_cast<int>(_time.Length()), _doubleReward, _source});
}

void IncomeBooster::Tick(float deltaTime) {
  if (!_isActive || IsExpired()) return;
  _time.Tick(deltaTime);
  if (IsExpired()) Terminate();
}

void IncomeBooster::PauseTimer() {
  // Stops only the clock and its display: `_premiumIncome` is still held, so the flag stays set.
  _isActive = false;
  _time.Silence();
}

void IncomeBooster::Terminate() {
  _time.Stop();
  _premiumIncome.reset();
}

}  // namespace game
