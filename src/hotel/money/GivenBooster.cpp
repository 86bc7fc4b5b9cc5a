#include "hotel/money/GivenBooster.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/ReactiveData.h"
#include "hotel/money/IncomeBooster.h"

namespace game {

namespace {
constexpr float kDelay = 0.75f;  // until it has been seen what was taken
}

GivenBooster::GivenBooster() {
  _requests = The<ReactiveData>().StartBooster.SubscribeWithSkip(
      {*this, [this](const StartBoosterData& data) { Start(data.duration, data.source); }});
  The<TimeService>().SubscribeOnUpdate({*this, [this](float seconds) {
                                          if (_booster) _booster->Tick(seconds);
                                        }});
}

GivenBooster::~GivenBooster() = default;

void GivenBooster::Start(int minutes, const std::string& source) {
  if (_booster && !_booster->IsExpired()) return _booster->AddTime(static_cast<float>(minutes));
  _booster = std::make_unique<IncomeBooster>(static_cast<float>(minutes), source, true);
  Begin().Detach();
}

/// Between two hotels nobody earns anything.
engine::Task<> GivenBooster::Begin() {
  co_await engine::Seconds(kDelay);
  co_await engine::Until([] { return ServiceLocator<GameEventSystem>::IsRegistered(); });
  _booster->Activate();
}

}  // namespace game
