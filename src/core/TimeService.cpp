/*
 * Drives callbacks of plain services from a Timer component on a node that outlives scenes. The
 * timer's two events each run their own Tick, one for frames and one for physics steps.
 * Subscribing adds to a tick at once, while unsubscribing only notes the callback for the next
 * run.
 */
#include "core/TimeService.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Math.h"
#include "engine/scene/Scene.h"

namespace game {

TimeService::TimeService() {
  auto& timer = engine::App::Get().scenes.Kept().CreateNode("Timer").Add<Timer>();
  timer.OnTimeUpdated.Add(this, &TimeService::Timer_OnTimeUpdated);
  timer.OnFixedTimeUpdated.Add(this, &TimeService::Timer_OnFixedTimeUpdated);
}

float TimeService::DeltaTime() const { return engine::App::Get().time.delta; }
float TimeService::FixedDeltaTime() const { return engine::App::Get().time.fixedStep; }

TimeService::Tick* TimeService::TickOf(UpdateType type) {
  if (type == UpdateType::None) return nullptr;
  return type == UpdateType::Default ? &_default : &_fixed;
}

void TimeService::SubscribeOnUpdate(Callback callback, UpdateType type) {
  if (Tick* tick = TickOf(type)) tick->items.push_back(std::move(callback));
}

void TimeService::UnsubscribeFromUpdate(Callback callback, UpdateType type) {
  if (Tick* tick = TickOf(type)) tick->itemsToDisable.push_back(std::move(callback));
}

void TimeService::Tick::Run(float seconds) {
  // Removal waits until here so that `items` never shrinks while the loop below goes through it. A
  // callback unsubscribed during a tick may therefore still run in that tick.
  for (; !itemsToDisable.empty(); itemsToDisable.pop_back()) {
    const auto found = std::ranges::find(items, itemsToDisable.back());
    if (found != items.end()) items.erase(found);
  }
  std::erase_if(items, [](const Callback& item) { return item.IsOwnerGone(); });
  const std::size_t count = items.size();  // callbacks that are added during this tick run from the next one on
  for (std::size_t i = 0; i < count; ++i) items[i](seconds);
}

// 2.5 seconds give 2, and 3.5 give 4.
int CurrentTimeSinceStartup() { return static_cast<int>(engine::RoundHalfEven(engine::App::Get().time.realNow)); }

}  // namespace game
