#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {
class Assets;
}

namespace game {

/// Finds texts that the code names but content lacks, and prefabs that it names in `ReadPrefab` or `RegisterPopup`,
/// each with file and line. Also finds texts that are missing in one of the languages, or have more or fewer "{n}"
/// there. `sources`: the folder of the code, which may be missing.
std::vector<std::string> CheckCode(const std::filesystem::path& sources, engine::Assets& assets);

}  // namespace game
