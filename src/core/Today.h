#pragma once

#include "engine/base/Date.h"

/// Which day it is, for all that comes once a day:
///   if (!IsNewDay(kLastDay.Get())) co_return;
///   kLastDay.Set(Today());
/// Offers that merely show themselves once a day, and give nothing, store the device's midnight instead, as existing
/// saves do.
namespace game {

/// When a day begins, and by which clock. Remote values may move its start: `Today({.turnsAt = minutes})`.
struct DayKind {
  int turnsAt = 0;         // minutes after midnight
  bool isDevices = false;  // the day begins by the device's clock instead of the synchronised one
};
constexpr DayKind kGiftDay{};
constexpr DayKind kBonusDay{.turnsAt = 9 * 60};  // the shop's daily gifts, happy hour
constexpr DayKind kQuestDay{.turnsAt = 9 * 60, .isDevices = true};

/// The time by this kind's clock, in the player's present time zone.
engine::Date Now(DayKind kind);
/// The number of the current day, which grows by 1 from day to day.
int Today(DayKind kind = kGiftDay);
/// Whether a new day has begun since day `last`. If `last` is more than a day ahead, it was stored under a wrong date
/// and counts as past, so that nobody has to wait for it.
bool IsNewDay(int last, DayKind kind = kGiftDay);
/// When the next day begins, by the same clock.
engine::Date Tomorrow(DayKind kind = kGiftDay);

}  // namespace game
