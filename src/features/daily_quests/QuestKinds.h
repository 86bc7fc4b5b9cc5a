#pragma once

#include <string_view>

#include "core/GameEventSystem.h"

namespace game::daily_quests {

/// What a quest can ask the player to do. A new kind is one more row in the table.
struct QuestKind {
  std::string_view name;
  /// How many steps of the quest this event counts for; mostly zero.
  int (*count)(const IEvent& evt);
  /// How many steps the open hotel still has to offer today.
  int (*left)();
};

/// Throws for any other name.
const QuestKind& FindKind(std::string_view name);

}  // namespace game::daily_quests
