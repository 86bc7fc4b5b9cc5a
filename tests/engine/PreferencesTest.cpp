#include "engine/prefs/Preferences.h"

#include <doctest/doctest.h>

#include <fstream>

#include "engine/base/Log.h"

using namespace engine;

namespace {

struct Folder {
  std::filesystem::path path =
      std::filesystem::temp_directory_path() / ("quenvale-prefs-" + std::to_string(::getpid()));
  std::filesystem::path file = path / "preferences.json";
  Folder() { std::filesystem::remove_all(path); }
  ~Folder() { std::filesystem::remove_all(path); }
};

}  // namespace

TEST_CASE("preferences: values keep their kind and come back bit by bit") {
  const Folder folder;
  {
    Preferences preferences(folder.file);
    preferences.SetInt("count", -2147483647);
    preferences.SetFloat("Dollar", 16777216.0f);
    preferences.SetFloat("third", 1.0f / 3);
    preferences.SetText("savedGame", "{\"a\":\"\\u0421 \xD0\xA1\"}\n");
    preferences.SetInt("gone", 1);
    preferences.Delete("gone");
    CHECK(preferences.Flush());
  }
  const Preferences preferences(folder.file);
  CHECK(preferences.GetInt("count") == -2147483647);
  CHECK(preferences.GetFloat("Dollar") == 16777216.0f);
  CHECK(preferences.GetFloat("third") == 1.0f / 3);
  CHECK(preferences.GetText("savedGame") == "{\"a\":\"\\u0421 \xD0\xA1\"}\n");
  CHECK(!preferences.Has("gone"));
  CHECK(preferences.GetInt("Dollar", 7) == 7);  // another kind reads as the default
  CHECK(preferences.GetText("count", "none") == "none");
}

TEST_CASE("preferences: a broken or missing file falls back to the last good copy") {
  const Folder folder;
  for (const int value : {1, 2}) {
    Preferences preferences(folder.file);
    preferences.SetInt("value", value);
    CHECK(preferences.Flush());
  }
  const LogCapture log;
  SUBCASE("cut off in the middle") {
    std::ofstream(folder.file) << "{\"value\": ";
    CHECK(Preferences(folder.file).GetInt("value") == 1);
    CHECK(log.Count("broken") == 1);
    CHECK(std::filesystem::exists(folder.path / "preferences.json.broken"));
  }
  SUBCASE("the power went between the two renames") {
    std::filesystem::remove(folder.file);
    CHECK(Preferences(folder.file).GetInt("value") == 1);
  }
}
