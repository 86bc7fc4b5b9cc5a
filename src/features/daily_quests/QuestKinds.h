#pragma once

#include <string_view>

#include "core/GameEventSystem.h"

namespace game::daily_quests {

/// What can be asked of the player. A new kind is one more row in the table.
struct QuestKind {
  std::string_view name;
  /// How many steps this is; mostly none.
  int (*count)(const IEvent& evt);
  /// How many steps the open hotel still has to offer today.
  int (*left)();
};

/// Throws for any other name.
const QuestKind& FindKind(std::string_view name);

}  // namespace game::daily_quests
