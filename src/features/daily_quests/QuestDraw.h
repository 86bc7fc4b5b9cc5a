#pragma once

#include <vector>

#include "features/daily_quests/QuestsData.h"

namespace game::daily_quests {

using Choice = std::vector<const QuestInfo*>;

/// Draws one quest from each list, in order, never two of the same type. The type of a list's only quest is reserved
/// for that list; a list with nothing left to draw is skipped.
Choice DrawByPosition(const std::vector<Choice>& lists);

}  // namespace game::daily_quests
