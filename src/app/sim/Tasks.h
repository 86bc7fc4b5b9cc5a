#pragma once

#include <string_view>

namespace game {
class UnlockZone;
}

namespace sim {

/// One of today's tasks that isn't done yet is of this kind.
bool IsTask(std::string_view kind);
/// One of them asks for what is sold here.
bool IsTask(const game::UnlockZone& tag);

}  // namespace sim
