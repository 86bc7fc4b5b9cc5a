#pragma once

#include <vector>

#include "features/daily_quests/QuestsData.h"

namespace game::daily_quests {

using Choice = std::vector<const QuestInfo*>;

/// One quest for each list, in their order, none of them of a type that came before. A list that has only one type left
/// keeps it for itself; one from which nothing can be drawn gives none.
Choice DrawByPosition(const std::vector<Choice>& lists);

}  // namespace game::daily_quests
