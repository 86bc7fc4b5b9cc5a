#include "engine/prefs/Preferences.h"

#include <doctest/doctest.h>
#include <sys/resource.h>

#include <cfloat>
#include <csignal>

#include "engine/base/Log.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

TEST_CASE("preferences come back exactly as they were, by kind") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "deeper" / "preferences.json";
  const float floats[] = {0.1f, 5, 1e20f, -FLT_MIN, 16777217.0f, 3.4e38f, 123456.789f};
  std::uint64_t checksum;
  {
    Preferences written(file);
    for (int i = 0; i < 7; ++i) written.SetFloat("f" + std::to_string(i), floats[i]);
    written.SetInt("lowest", INT_MIN);
    written.SetText("text", "line\n\"quoted\" \xC3\xA9 \x01");
    written.SetText("stray", "\xFF");
    written.SetInt("gone", 1);
    written.Delete("gone");
    CHECK(written.Flush());
    checksum = written.Checksum();
  }
  const Preferences read(file);
  for (int i = 0; i < 7; ++i) CHECK(read.GetFloat("f" + std::to_string(i)) == floats[i]);
  CHECK(read.GetInt("lowest") == INT_MIN);
  CHECK(read.GetInt("f1", 9) == 9);  // 5.0 is no whole number
  CHECK(read.GetText("text") == "line\n\"quoted\" \xC3\xA9 \x01");
  CHECK(!read.Has("gone"));
  CHECK(read.Checksum() == checksum);
}

TEST_CASE("a damaged file is kept aside and the last good copy is used") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  Preferences written(file);
  for (int i = 1; i <= 2; ++i) {
    written.SetInt("money", i);
    CHECK(written.Flush());
  }
  const std::string whole = folder.Read("preferences.json");
  for (const std::string& damaged : {whole.substr(0, whole.size() / 2), std::string(), std::string("[1]")}) {
    CAPTURE(damaged);
    folder.Write("preferences.json", damaged);
    LogCapture log;
    Preferences read(file);
    CHECK(read.GetInt("money") == 1);
    CHECK(log.Count("can't be read") == 1);
    CHECK(read.Flush());  // whole again
    CHECK(Preferences(file).GetInt("money") == 1);
  }
  CHECK(folder.Read("preferences.json.broken") == whole.substr(0, whole.size() / 2));
}

TEST_CASE("a disk that refuses costs a log line, and the old file stays") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  Preferences preferences(file);
  preferences.SetInt("money", 1);
  CHECK(preferences.Flush());

  LogCapture log;
  rlimit old{};
  getrlimit(RLIMIT_FSIZE, &old);
  const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
  const rlimit full{100, old.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  preferences.SetText("long", std::string(5000, 'x'));
  const bool isWritten = preferences.Flush() || preferences.Flush();
  setrlimit(RLIMIT_FSIZE, &old);
  std::signal(SIGXFSZ, oldHandler);
  CHECK(!isWritten);
  CHECK(log.CountErrors() == 1);
  CHECK(Preferences(file).GetInt("money") == 1);
  CHECK(preferences.Flush());
  CHECK(Preferences(file).Has("long"));

  folder.Write("file", "");
  Preferences nowhere(folder.path / "file" / "preferences.json");
  nowhere.SetInt("money", 1);
  CHECK(!nowhere.Flush());
}
