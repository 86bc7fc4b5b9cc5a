/*
 * Runs the clock of a countdown and lends it to the HUD as a notification that reads it through
 * callbacks.
 */
#include "hotel/hud/HudCountdown.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "hotel/hud/HudScreen.h"

namespace game {

namespace {

constexpr float kTickingSeconds = 10;

}  // namespace

HudCountdown::HudCountdown(NotificationType type, float seconds, std::function<void()> onClick)
    : _type(type), _length(seconds), _onClick(std::move(onClick)) {}

void HudCountdown::Show() {
  auto* hud = HudScreen::FindOpen();
  if (!hud || hud->IsNotificationSet(_type)) return;
  _isOnHud = true;
  // The HUD may keep the callbacks longer than this object lives; they then report a full progress
  // and no time left.
  const engine::Ref<HudCountdown> self = *this;
  hud->UpdateNotificationState(
      _type, [self] { return self ? self->GetProgress() : 1; },
      [self] { return self ? self->GetTimeRemains() : engine::TimeSpan(); },
      [self] {
        if (self && self->_onClick) self->_onClick();
      },
      true);
}

void HudCountdown::Tick(float deltaTime) {
  _elapsed += deltaTime;
  if (!IsOver()) Show();
  _ticking.Set(!IsOver() && Left() <= kTickingSeconds);
}

void HudCountdown::Stop() {
  // Infinity keeps the countdown over, however much `AddTime` adds later.
  _elapsed = std::numeric_limits<float>::infinity();
  _ticking.Set(false);
  // Only a countdown that put itself on the HUD takes its notification off.
  auto* hud = std::exchange(_isOnHud, false) ? HudScreen::FindOpen() : nullptr;
  if (hud) hud->UpdateNotificationState(_type, {}, {}, {}, false);
}

engine::TimeSpan HudCountdown::GetTimeRemains() const { return engine::TimeSpan::FromSeconds(std::max(0.0f, Left())); }

}  // namespace game
