/*
 * Derives day numbers and day starts from either the device's clock or the synchronised one.
 */
#include "core/Today.h"

#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"

namespace game {

namespace {

constexpr auto kDay = engine::TimeSpan::FromDays(1);

engine::TimeSpan TurnOf(DayKind kind) { return engine::TimeSpan::FromMinutes(kind.turnsAt); }

}  // namespace

engine::Date Now(DayKind kind) {
  engine::Clock& clock = engine::App::Get().clock;
  return clock.ToDeviceTime(kind.isDevices ? clock.UtcNow() : clock.ToUtc(ServerNow()));
}

// Shifting the time back by the turn makes the day change there: with a turn at 9:00, 8:59 still
// belongs to the previous number.
int Today(DayKind kind) { return static_cast<int>((Now(kind) - TurnOf(kind)).ticks / kDay.ticks); }

bool IsNewDay(int last, DayKind kind) {
  const int today = Today(kind);
  // If today is 100, a `last` of 100 or 101 is no new day, but 99 and 102 are.
  return last < today || last > today + 1;
}

engine::Date Tomorrow(DayKind kind) { return {(Today(kind) + 1) * kDay.ticks + TurnOf(kind).ticks}; }

}  // namespace game
