#include <fmt/core.h>

#include <filesystem>

#include "core/Version.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"
#include "kit/Archive.h"
#include "kit/Downloads.h"
#include "kit/Sha256.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage = R"(Packs the content of each hotel for players to download.

bundles make FOLDER    writes FOLDER/VERSION/Android: an archive a hotel, and their index
)";
constexpr const char* kBuiltIn = "Hotel_1";  // is always part of the game

void Make(const fs::path& to) {
  const fs::path folder = to / game::kVersion / "Android";
  fs::create_directories(folder);
  kit::BundleIndex index;
  for (const auto& hotel : fs::directory_iterator("content/hotels")) {
    const std::string name = hotel.path().filename();
    if (name == kBuiltIn) continue;
    const fs::path file = folder / (name + ".bundle");
    kit::Pack(hotel.path(), file);
    const std::string content = engine::ReadWholeFile(file).value();
    index.bundles[name] = {static_cast<std::int64_t>(content.size()), kit::Sha256Of(content)};
    fmt::print("{} {} KB\n", file.string(), content.size() >> 10);
  }
  engine::WriteFileAtomically(folder / "index.json", engine::ToJson(index));
}

}  // namespace

int main(int count, char** words) {
  try {
    if (count != 3 || std::string_view(words[1]) != "make") throw std::invalid_argument(kUsage);
    Make(words[2]);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
