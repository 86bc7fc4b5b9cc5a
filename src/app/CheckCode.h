#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {
class Assets;
}

namespace game {

/// Texts and prefabs that the code names and content lacks, each with its place; and texts that one language lacks, or
/// with other placeholders. `sources`: the folder of the code; there may be none.
std::vector<std::string> CheckCode(const std::filesystem::path& sources, engine::Assets& assets);

}  // namespace game
