/*
 * Checks what Preferences keeps on disk, and what it rescues when the disk or the file lets it
 * down. Most tests write through one object and open another on the same path, as the next start
 * of a program would. A successful Flush replaces the file and keeps the previous good version
 * beside it as ".last"; a file that can't be read falls back to that copy, and the damaged one is
 * kept as ".broken". Each test has its own temporary folder, so none depends on another.
 */
#include "engine/prefs/Preferences.h"

#include <doctest/doctest.h>
#include <sys/resource.h>

#include <cfloat>
#include <csignal>

#include "engine/base/FolderLock.h"
#include "engine/base/Log.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

TEST_CASE("preferences come back exactly as they were, by kind") {
  const tests::TemporaryFolder folder;
  // The folder "deeper" doesn't exist yet, so the first Flush has to create it.
  const auto file = folder.path / "deeper" / "preferences.json";
  // Values at the edges of what a float can hold, compared with == below, so the text in the file
  // must carry enough digits.
  const float floats[] = {0.1f, 5, 1e20f, -FLT_MIN, 16777217.0f, 3.4e38f, 123456.789f};
  std::uint64_t checksum;
  {
    Preferences written(file);
    for (int i = 0; i < 7; ++i) written.SetFloat("f" + std::to_string(i), floats[i]);
    written.SetInt("lowest", INT_MIN);
    written.SetText("text", "line\n\"quoted\" \xC3\xA9 \x01");
    // Not valid UTF-8 on its own. It must neither make Flush fail nor lead to another checksum
    // after reading.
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
  // Two rounds are needed: the second Flush turns the version with 1 into the copy, while the file
  // itself holds 2.
  for (int i = 1; i <= 2; ++i) {
    written.SetInt("money", i);
    CHECK(written.Flush());
  }
  const std::string whole = folder.Read("preferences.json");
  std::string oneLetter = whole;
  // Still valid JSON, so only the checksum can tell that a name has changed.
  oneLetter[whole.find("money")] = 'h';
  for (const std::string& damaged : {whole.substr(0, whole.size() / 2), std::string(), std::string("[1]"), oneLetter}) {
    CAPTURE(damaged);
    folder.Write("preferences.json", damaged);
    LogCapture log;
    Preferences read(file);
    // 1 and not 2 shows that the value comes from the copy.
    CHECK(read.GetInt("money") == 1);
    CHECK(log.Count("can't be read") == 1);
    CHECK(read.Flush());  // whole again
    CHECK(Preferences(file).GetInt("money") == 1);
  }
  // The first damaged file is the one that is kept; the three after it didn't replace it.
  CHECK(folder.Read("preferences.json.broken") == whole.substr(0, whole.size() / 2));
  folder.Write("preferences.json", "{\"money\": 7}");  // edited by hand, so without a checksum
  CHECK(Preferences(file).GetInt("money") == 7);
}

TEST_CASE("when file and copy are damaged, all lines that can be read are there") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  Preferences written(file);
  for (int i = 1; i <= 2; ++i) {
    written.SetInt("money", i);
    // A text that looks like JSON itself, which reading line by line must not mistake for
    // structure.
    written.SetText("name", "{\"a\": 1}");
    CHECK(written.Flush());
  }
  const std::string whole = folder.Read("preferences.json");
  // A parser that calls itself for every bracket would run out of stack here.
  folder.Write("preferences.json.last", std::string(100000, '['));
  // Cuts off the end and leaves an open string, so the file as a whole can't be parsed though its
  // earlier lines can.
  folder.Write("preferences.json", whole.substr(0, whole.size() - 5) + "\"half");
  LogCapture log;
  Preferences read(file);
  CHECK(read.GetInt("money") == 2);
  // One line for the file and one for the copy.
  CHECK(log.Count("can't be read") == 2);
  CHECK(Preferences(file).GetInt("money") == 2);  // the game was ended before it saved anything
  CHECK(read.Flush());
  CHECK_FALSE(Preferences(file).IsDamaged());
  CHECK(Preferences(file).GetInt("money") == 2);
}

TEST_CASE("a number too large for any type is left out, and nothing else") {
  const tests::TemporaryFolder folder;
  // Only the copy exists. 1e34567 is beyond even a double, and it must not take "gems" down with
  // it.
  folder.Write("preferences.json.last", "{\n\"money\": 1e34567,\n\"gems\": 3\n}\n");
  const Preferences read(folder.path / "preferences.json");
  CHECK(read.IsDamaged());  // though there is no file to compare
  CHECK_FALSE(read.Has("money"));
  CHECK(read.GetInt("gems") == 3);
}

TEST_CASE("a checksum that an older release stored as a value is ignored") {
  const tests::TemporaryFolder folder;
  folder.Write("preferences.json", "{\n\"Gem\": 3,\n\"checksum\": \"7\",\n\"text\": \"[\"\n}\n");
  const auto file = folder.path / "preferences.json";
  Preferences read(file);
  CHECK_FALSE(read.IsDamaged());
  CHECK_FALSE(read.Has("checksum"));
  // Without a valid checksum the value can be read, but nothing confirms that it is what was once
  // written.
  CHECK_FALSE(read.IsVouchedFor("text"));
  read.SetText("checksum", "7");  // one that comes from another device is ignored, too
  read.SetInt("Gem", 4);
  CHECK(read.Flush());
  Preferences again(file);
  CHECK(again.GetInt("Gem") == 4);
  CHECK(again.IsVouchedFor("text"));
  // A new value in memory isn't covered by the checksum that was read from the file.
  again.SetText("text", "{");
  CHECK_FALSE(again.IsVouchedFor("text"));
}

TEST_CASE("when the disk refuses to write, that costs a log line, and the old file stays") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  Preferences preferences(file);
  preferences.SetInt("money", 1);
  CHECK(preferences.Flush());

  LogCapture log;
  rlimit old{};
  getrlimit(RLIMIT_FSIZE, &old);
  // Writing past the size limit raises SIGXFSZ, which ends the process by default. Ignored, it
  // lets the write fail with an error instead.
  const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
  // Only the soft limit is lowered, so the process may raise it again afterwards.
  const rlimit full{100, old.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  preferences.SetText("long", std::string(5000, 'x'));
  // The second Flush runs only if the first has failed. Both failures together may cost a single
  // error line.
  const bool isWritten = preferences.Flush() || preferences.Flush();
  // The limit holds for the whole process, so it is lifted before any check can fail and print.
  setrlimit(RLIMIT_FSIZE, &old);
  std::signal(SIGXFSZ, oldHandler);
  CHECK(!isWritten);
  CHECK(!std::filesystem::exists(folder.path / "preferences.json.last"));  // only one good version was ever written
  CHECK(log.CountErrors() == 1);
  CHECK(Preferences(file).GetInt("money") == 1);
  // The failed change is still pending, so a later Flush writes it without another Set.
  CHECK(preferences.Flush());
  CHECK(Preferences(file).Has("long"));

  // A plain file stands where a folder is needed, so the folder can't be created.
  folder.Write("file", "");
  Preferences nowhere(folder.path / "file" / "preferences.json");
  nowhere.SetInt("money", 1);
  CHECK(!nowhere.Flush());
}

TEST_CASE("values of another kind are read where they fit, and kept where they don't") {
  const tests::TemporaryFolder folder;
  // 5000000000 is too large for an int but fits a float, while 1e39 is beyond the largest float,
  // about 3.4e38.
  folder.Write(
      "preferences.json",
      R"({"whole": 1629, "yes": true, "huge": 5000000000, "infinite": 1e39, "record": {"a": [1]}, "text": "x"})");
  const LogCapture log;
  Preferences read(folder.path / "preferences.json");
  CHECK(read.GetFloat("whole") == 1629);
  CHECK(read.GetInt("yes") == 1);
  CHECK(read.GetFloat("huge") == 5e9f);
  CHECK(read.GetText("record") == R"({"a":[1]})");
  CHECK(log.CountErrors() == 0);
  for (int i = 0; i < 3; ++i) {
    CHECK(read.GetInt("huge", 7) == 7);
    CHECK(read.GetFloat("infinite", 7) == 7);
    CHECK(read.GetInt("text", 7) == 7);
  }
  // Nine reads fail, but each of the three names is logged just once.
  CHECK(log.Count("another kind") == 3);
  // The new number takes the name, and the old text moves to the same name with "_unreadable"
  // added.
  read.SetInt("text", 8);
  CHECK(read.GetInt("text") == 8);
  CHECK(read.GetText("text_unreadable") == "x");
}

TEST_CASE("a file that can't be opened isn't treated as damaged") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  std::filesystem::create_symlink(file, file);  // a link to itself: nobody can open it
  CHECK_THROWS(Preferences(file));
  // The link is still in its place and wasn't set aside as a broken file would be.
  CHECK(std::filesystem::is_symlink(file));
}

TEST_CASE("background writes have reached the disk at the end, and a minor value alone causes none") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  {
    Preferences written(file);
    written.SetMinorText("time", "1");
    written.FlushInBackground();
    CHECK(!std::filesystem::exists(file));
    // A value that matters makes the next write happen, and the minor one goes along with it.
    written.SetInt("money", 1);
    written.FlushInBackground();
    written.SetInt("money", 2);
    written.FlushInBackground();
  }
  // The object's end waits for its writes, and the last one wins.
  CHECK(Preferences(file).GetInt("money") == 2);
  CHECK(Preferences(file).GetText("time") == "1");
}

TEST_CASE("values left for the next start survive whatever this run still writes") {
  const tests::TemporaryFolder folder;
  const auto file = folder.path / "preferences.json";
  {
    Preferences now(file);
    now.SetInt("old", 1);
    now.Flush();
    // From here on this object still works in memory and its Flush reports success, but the values
    // left for the next start stay as they are.
    CHECK(now.LeaveForNextStart({{"new", 2}}));
    CHECK(now.GetInt("old") == 1);
    now.SetInt("old", 3);
    CHECK(now.Flush());
    now.FlushInBackground();
  }
  CHECK(folder.Read("preferences.json.last").find("old") != std::string::npos);
  Preferences next(file);
  CHECK(next.GetInt("new") == 2);
  CHECK(!next.Has("old"));
  // Leaving nothing removes the copy as well, or else old values could come back from it.
  CHECK(next.LeaveForNextStart({}));
  CHECK(!std::filesystem::exists(folder.path / "preferences.json.last"));
  CHECK(Preferences(file).Values().empty());
}

TEST_CASE("a folder can be locked only once at a time") {
  const tests::TemporaryFolder folder;
  {
    const FolderLock first(folder.path);
    CHECK(!first.IsTaken());
    // The lock belongs to the object and not to the process, so a second one is refused even here.
    CHECK(FolderLock(folder.path).IsTaken());
    CHECK(!FolderLock(folder.path / "other").IsTaken());
  }
  CHECK(!FolderLock(folder.path).IsTaken());
}
