#include "hotel/money/IncomeBooster.h"

#include <algorithm>
#include <limits>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "engine/base/Log.h"
#include "hotel/hud/HudScreen.h"
#include "ui/SoundService.h"

namespace game {

namespace {

constexpr float kTickingSeconds = 10;

void SetPremiumIncome(bool isActive) {
  if (const auto data = ServiceLocator<ReactiveData>::Shared()) data->PremiumIncomeActive.SetValue(isActive);
}

}  // namespace

std::shared_ptr<PremiumIncome> PremiumIncome::Begin() {
  static std::weak_ptr<PremiumIncome> running;
  auto income = running.lock();
  if (!income) running = income = std::shared_ptr<PremiumIncome>(new PremiumIncome);
  SetPremiumIncome(true);
  return income;
}

PremiumIncome::~PremiumIncome() { SetPremiumIncome(false); }

IncomeBooster::IncomeBooster(float minutes, std::string source, bool doubleReward)
    : _duration(minutes * 60), _source(std::move(source)), _doubleReward(doubleReward) {}

void IncomeBooster::Activate() {
  if (IsExpired()) return engine::LogError("Duration expired");
  _premiumIncome = PremiumIncome::Begin();
  ShowOnHud();
  _isActive = true;
  The<GameEventSystem>().Emit(DailyIncomeBoosterActivatedEvent{static_cast<int>(_duration), _doubleReward, _source});
}

void IncomeBooster::Tick(float deltaTime) {
  if (!_isActive || IsExpired()) return;
  _currentTime += deltaTime;
  ShowOnHud();
  SetTickingSound(GetTimeRemains() <= engine::TimeSpan::FromSeconds(kTickingSeconds));
  if (IsExpired()) Terminate();
}

void IncomeBooster::Terminate() {
  _currentTime = std::numeric_limits<float>::infinity();
  SetTickingSound(false);
  if (!_premiumIncome) return;
  _premiumIncome.reset();
  // Another booster that still runs shows itself with its next tick.
  if (auto* hud = HudScreen::FindOpen()) hud->UpdateNotificationState(NotificationType::IncomeBooster, {}, {}, {}, false);
}

void IncomeBooster::PauseTimer() {
  _isActive = false;
  SetTickingSound(false);
}

engine::TimeSpan IncomeBooster::GetTimeRemains() const {
  return engine::TimeSpan::FromSeconds(std::max(0.0f, TimeLeftInSeconds()));
}

float IncomeBooster::GetProgress() const { return IsExpired() ? 1 : _currentTime / _duration; }

/// Several boosters share one place there.
void IncomeBooster::ShowOnHud() {
  auto* hud = HudScreen::FindOpen();
  if (!hud || hud->IsNotificationSet(NotificationType::IncomeBooster)) return;
  const engine::Ref<IncomeBooster> self = *this;
  hud->UpdateNotificationState(
      NotificationType::IncomeBooster, [self] { return self ? self->GetProgress() : 1; },
      [self] { return self ? self->GetTimeRemains() : engine::TimeSpan(); }, {}, true);
}

void IncomeBooster::SetTickingSound(bool isOn) {
  if (_isTicking == isOn) return;
  _isTicking = isOn;
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (!sounds) return;
  if (isOn) {
    sounds->Play(SoundType::timer);
  } else {
    sounds->Stop(SoundType::timer);
  }
}

}  // namespace game
