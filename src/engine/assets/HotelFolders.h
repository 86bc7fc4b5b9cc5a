#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

/// From now on, what belongs to one hotel alone is looked for in this folder and not in that of the game; except for
/// its configuration, and for the hotels that are always part of the game. Until the running App ends, and before
/// anything of these hotels is loaded.
void UseDownloadedHotels(std::filesystem::path folder, std::vector<std::string> builtIn);

}  // namespace engine
