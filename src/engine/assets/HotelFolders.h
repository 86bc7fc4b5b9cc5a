#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

/// From now on, content that belongs to a single hotel is looked for in this folder and not in the game's own, except
/// for configuration and for hotels that are always part of the game. Holds until the running App ends; call it before
/// anything of these hotels is loaded.
void UseDownloadedHotels(std::filesystem::path folder, std::vector<std::string> builtIn);

}  // namespace engine
