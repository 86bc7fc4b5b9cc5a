/*
 * Checks what reaches the stored preferences and what is marked for the cloud on the way. Direct
 * writes and bound values share the preferences of the running App, while the cloud hook and the
 * write switch are static, so Marks installs the hook and resets both when a test ends.
 */
#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "core/PrefsValues.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/prefs/Preferences.h"
#include "kit/Kit.h"

using namespace game;

namespace {

struct Marks {
  std::vector<std::string> all;

  Marks() {
    CloudPlayerPrefs::AddToDirtyForCloud = [this](const std::string& key, const PrefsValue& value, bool isDeleted) {
      // Notes a write as key, sign and index of the value's type: "money+1" is a written float,
      // "five-0" a deleted int.
      all.push_back(key + (isDeleted ? "-" : "+") + std::to_string(value.index()));
    };
  }
  ~Marks() {
    // The hook captures this object, so it must not outlive it.
    CloudPlayerPrefs::AddToDirtyForCloud = nullptr;
    CloudPlayerPrefs::ModificationEnabled = true;
  }
};

struct Record {
  int number = 1;
  static void Describe(engine::Fields<Record>& fields) { fields.Add<&Record::number>("number"); }
};

}  // namespace

TEST_CASE("writes are marked for the cloud only while a cloud service listens") {
  engine::App app;
  CloudPlayerPrefs::SetInt("five", 4);
  CHECK(app.preferences.GetInt("five") == 4);
  Marks marks;
  CloudPlayerPrefs::SetInt("five", 5);
  CloudPlayerPrefs::SetFloat("money", 1.5f);
  CloudPlayerPrefs::DeleteKey("five");
  // Leaves no mark, as the expected list shows; the flag is marked once, because setting an equal
  // value again isn't a write.
  PrefsFloat("quiet", 0).SetValue(2);
  PrefsBool flag("flag", false);
  flag.SetValue(true);
  flag.SetValue(true);
  CHECK(marks.all == std::vector<std::string>{"five+0", "money+1", "five-0", "flag+0"});
  CHECK(!app.preferences.Has("five"));

  CloudPlayerPrefs::ModificationEnabled = false;
  CloudPlayerPrefs::SetString("text", "x");
  // The switch stops direct writes like the one above, but not bound values: the count is stored,
  // just not marked.
  PrefsInt("count", 0).SetValue(3);
  CHECK(!app.preferences.Has("text"));
  CHECK(app.preferences.GetInt("count") == 3);
  CHECK(marks.all.size() == 4);
}

TEST_CASE("bound values read what is stored") {
  engine::App app;
  app.preferences.SetInt("flag", 7);
  // Any stored number but zero should read as true, here 7.
  CHECK(PrefsBool("flag", false).Value());
  PrefsStringList list("list", {});
  CHECK(list.Count() == 1);
  list.Autosave = true;
  list.AddRange({"a,b", "c"});
  // An unset list already counts one item, so removing the first leaves "a,b" and "c". They are
  // stored as a,b,c and read back as three: a comma inside an item isn't escaped.
  list.RemoveAt(0);
  CHECK(PrefsStringList("list", {}).Count() == 3);
  CHECK(app.preferences.GetText("list") == "a,b,c");
}

TEST_CASE("a record that can't be read is kept before its default is written") {
  engine::App app;
  const engine::LogCapture log;
  const auto byDefault = std::make_shared<Record>(Record{4});
  CHECK(PrefsJson<Record>("record", byDefault).Value() == byDefault);

  // The first text is cut off, the second is valid JSON with the wrong type. Both fall back to the
  // default 4, not to the 1 that Record starts with, and each is kept under a key of its own.
  for (const char* broken : {"{\"number\": 3", "{\"number\": [1]}"}) {
    app.preferences.SetText("record", broken);
    PrefsJson<Record> record("record", byDefault);
    CHECK(record.Value()->number == 4);
    record.Save();
    CHECK(app.preferences.GetText("record") == "{\"number\":4}");
  }
  CHECK(log.Count("can't be read") == 2);
  CHECK(app.preferences.GetText("record_unreadable") == "{\"number\": 3");
  CHECK(app.preferences.GetText("record_unreadable2") == "{\"number\": [1]}");
  CHECK(PrefsJson<Record>("record", nullptr).Value()->number == 4);
}
