/*
 * Owns one `IncomeBooster` for rewarded minutes, drives its clock and saves the remaining seconds.
 * A reward either prolongs the present booster or creates a new one, which `Begin` activates after
 * a delay. Its time counts as saved even during that wait, because `Keep` adds it to that of the
 * running booster.
 */
#include "hotel/money/GivenBooster.h"

#include <cmath>

#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/ReactiveData.h"
#include "hotel/money/IncomeBooster.h"

namespace game {

namespace {

constexpr float kDelay = 0.75f;                      // seconds until it starts: the player first sees what he got
const Saved<int> kSecondsLeft{"IncomeBoosterLeft"};  // of any `IncomeBooster`, whatever started it

}  // namespace

GivenBooster::GivenBooster() {
  _requests = The<ReactiveData>().StartBooster.SubscribeWithSkip(
      {*this, [this](const StartBoosterData& data) { Start(data.duration, data.source); }});
  The<TimeService>().SubscribeOnUpdate({*this, [this](float seconds) {
                                          if (_booster) _booster->Tick(seconds);
                                          // Runs at each update, after the tick, so the saved
                                          // value follows the clock.
                                          Keep();
                                        }});
  if (kSecondsLeft.Get() <= 0) return;
  // The saved seconds become minutes again, so 90 gives 1.5. `Begin(false)` then continues it
  // without announcing it a second time.
  _booster = std::make_unique<IncomeBooster>(static_cast<float>(kSecondsLeft.Get()) / 60, "", true);
  Begin(false).Detach();
}

// Defined here because `unique_ptr` needs the complete `IncomeBooster` to delete it, and the
// header only declares that type.
GivenBooster::~GivenBooster() = default;

void GivenBooster::Start(int minutes, const std::string& source) {
  if (_booster && !_booster->IsExpired()) {
    _booster->AddTime(static_cast<float>(minutes));
    auto* events = ServiceLocator<GameEventSystem>::Get();
    if (events && source == kOfChain) {
      events->Emit(DailyIncomeBoosterActivatedEvent{static_cast<int>(_booster->TimeLeftInSeconds()), true, source});
    }
  } else {
    _booster = std::make_unique<IncomeBooster>(static_cast<float>(minutes), source, true);
    Begin(true).Detach();
  }
  Keep();
}

void GivenBooster::Keep() const {
  const IncomeBooster* running = IncomeBooster::Running();
  double left = running ? running->GetTimeRemains().TotalSeconds() : 0;
  // A booster still waiting in `Begin` isn't the running one. With 120 seconds running and 300
  // waiting, 420 are saved.
  if (_booster && _booster.get() != running) left += _booster->GetTimeRemains().TotalSeconds();
  // Rounded up, so a started second isn't lost. The comparison below limits writing to changes of
  // a whole second.
  const int seconds = static_cast<int>(std::ceil(left));
  if (seconds != kSecondsLeft.Get()) kSecondsLeft.Set(seconds);
}

/// Waits until the first hotel opens, since nothing is earned before.
engine::Task<> GivenBooster::Begin(bool isNew) {
  co_await engine::Seconds(kDelay);
  co_await engine::Until([] { return ServiceLocator<GameEventSystem>::IsRegistered(); });
  _booster->Activate(isNew);
}

}  // namespace game
