#include <fmt/core.h>

#include <cstdlib>
#include <filesystem>

#include "app/bundles/Upload.h"
#include "core/Version.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"
#include "kit/Archive.h"
#include "kit/Downloads.h"
#include "kit/Sha256.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kUsage =
    R"(Packs the content of each hotel for players to download, and uploads it to an object store.

bundles make FOLDER              writes FOLDER/VERSION/Android: an archive for each hotel, and their index
bundles make                     the same into WORKSPACE/project/ServerData/Android, from where they are uploaded
bundles upload version=1.2.3     sends that folder to the object store, as 1.2.3/Android

The build machine sets WORKSPACE, QUENVALE_STORE_URL, QUENVALE_STORE_ACCESS_KEY and QUENVALE_STORE_SECRET_KEY.
)";
constexpr const char* kBuiltIn = "Hotel_1";  // comes with the game, so players don't download it
constexpr const char* kPlatform = "Android";

std::string Setting(const char* name) {
  const char* value = std::getenv(name);
  if (!value || !*value) throw std::runtime_error(fmt::format("{} is empty", name));
  return value;
}

fs::path WorkspaceFolder() {
  const char* workspace = std::getenv("WORKSPACE");
  if (!workspace || !*workspace) throw std::runtime_error("workSpacePath is empty");
  return fs::path(workspace) / "project/ServerData" / kPlatform;
}

void Make(const fs::path& folder) {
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

/// The first version among the arguments that isn't empty.
std::string FindVersion(int count, char** words) {
  constexpr std::string_view kStart = "version=";
  for (int i = 2; i < count; ++i) {
    const std::string_view word = words[i];
    if (!word.starts_with(kStart)) continue;
    const std::string_view version = word.substr(kStart.size(), word.find('=', kStart.size()) - kStart.size());
    if (!version.empty()) return std::string(version);
  }
  throw std::invalid_argument(kUsage);
}

void Upload(const std::string& version) {
  const fs::path folder = WorkspaceFolder();
  const std::string prefix = version + "/" + kPlatform;
  fmt::print("sourcePath = {}\nuploadPath = {}\n", folder.string(), prefix);
  bundles::Upload(
      {Setting("QUENVALE_STORE_URL"), Setting("QUENVALE_STORE_ACCESS_KEY"), Setting("QUENVALE_STORE_SECRET_KEY")},
      folder, prefix);
  fmt::print("Directory uploaded to S3.\n");
}

void Run(int count, char** words) {
  const std::string_view command = count > 1 ? words[1] : "";
  if (command == "make" && count <= 3) {
    Make(count == 3 ? fs::path(words[2]) / game::kVersion / kPlatform : WorkspaceFolder());
  } else if (command == "upload") {
    Upload(FindVersion(count, words));
  } else {
    throw std::invalid_argument(kUsage);
  }
}

}  // namespace

int main(int count, char** words) {
  try {
    Run(count, words);
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
