#pragma once

#include "engine/base/Date.h"

/// Which day it is, for all that comes once a day:
///   if (!IsNewDay(kLastDay.Get())) co_return;
///   kLastDay.Set(Today());
/// An offer that shows itself once a day, and gives nothing, notes the device's midnight instead: saves have it so.
namespace game {

/// A kind of day. Remote values may move its turn: `Today({.turnsAt = minutes})`.
struct DayKind {
  int turnsAt = 0;         // minutes after midnight
  bool isDevices = false;  // goes by the device's clock, else by the synchronised one
};
constexpr DayKind kGiftDay{};
constexpr DayKind kBonusDay{.turnsAt = 9 * 60};  // free coins, happy hour
constexpr DayKind kQuestDay{.turnsAt = 9 * 60, .isDevices = true};

/// Its clock, where the player is now.
engine::Date Now(DayKind kind);
/// Counts the days: yesterday was one less.
int Today(DayKind kind = kGiftDay);
/// Since this one. A day that lies further ahead was noted with a wrong date, and nobody shall wait for it.
bool IsNewDay(int last, DayKind kind = kGiftDay);
/// When the next day begins, by the same clock.
engine::Date Tomorrow(DayKind kind = kGiftDay);

}  // namespace game
