#pragma once

#include <string>

#include "economy/Cost.h"
#include "engine/base/Enum.h"

namespace game {

/// What a daily quest asks for; all quests of a day have different types. Reports contain these names.
// clang-format off
#define ECONOMY_QUEST_TYPES(X)                                                                                         \
  X(None, 0) X(Room, 1) X(Area, 2) X(Level_Stars, 3) X(Cleaner, 4) X(Reception, 5) X(RW, 6) X(Room_Clean, 7)           \
  X(Vending, 8) X(Supplier, 9) X(Request, 10) X(Special_Refill, 11) X(Special_Clean, 12) X(Restaurant, 13) X(Waiter, 14)
#define ECONOMY_QUEST_NEWS(X)                                                                                          \
  X(Unlocked, 0) X(Drawn, 1) X(Progress, 2) X(Done, 3) X(Claimed, 4) X(AllClaimed, 5) X(Redirect, 6)
// clang-format on
ENGINE_ENUM(QuestType, ECONOMY_QUEST_TYPES)
ENGINE_ENUM(QuestNews, ECONOMY_QUEST_NEWS)

/// News of the daily quests on the hotel's event bus.
struct QuestEvent {
  QuestNews news{};
  int set = 0;      // how many sets of quests were drawn so far, including this one
  int seconds = 0;  // played since this set was drawn
  // The quest that the news is about. In news of the whole set, only `reward` is filled in.
  std::string id;
  QuestType type = QuestType::None;
  bool isPremium = false;
  int steps = 0, targetSteps = 0;
  int place = 0;  // 1 for the quest that was completed first
  Price reward;
};

}  // namespace game
