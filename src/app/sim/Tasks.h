#pragma once

#include <string_view>

namespace game {
class UnlockZone;
}

namespace sim {

/// Whether one of today's unfinished quests is of this kind.
bool IsTask(std::string_view kind);
/// Whether one of today's unfinished quests asks for what this price tag sells.
bool IsTask(const game::UnlockZone& tag);

}  // namespace sim
