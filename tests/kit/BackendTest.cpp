/*
 * Lets the kit's backend client talk to a real server process and checks what is kept, what is
 * repeated and what is reported as an error. Client joins the app, the server and a signed client;
 * its Wait steps the app until a task ends. Tests call Plan on the server to name the troubles of
 * the coming requests in order. What happened to reports is read straight from the server's
 * database.
 */
#include "kit/Backend.h"

#include <doctest/doctest.h>
#include <sqlite3.h>

#include <chrono>
#include <thread>
#include <utility>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "kit/Kit.h"
#include "kit/Sha256.h"
#include "tests/support/BackendProcess.h"

using namespace tests;

namespace {

// The server is declared before backend, because Settings reads its url while backend is being
// built.
struct Client {
  engine::LogCapture log;
  engine::App app;
  BackendProcess server;
  kit::Backend backend{Settings("anna")};

  // Short pauses keep the repeats quick. One try and four repeats make five, which is why a later
  // test plans five refusals to make a read fail.
  Client() { backend.pace = {.firstPause = 0.01, .repeats = 4}; }
  kit::Backend::Settings Settings(std::string account) const {
    return {server.url, BackendProcess::kKey, std::move(account), "test"};
  }

  // The server lives in another process, so each step is followed by a real millisecond of sleep;
  // after 10,000 turns the test gives up. await_resume hands over the result or throws the task's
  // error, on which the CHECK_THROWS below rely.
  template <class T>
  T Wait(engine::Task<T> task) {
    for (int i = 0; i < 10'000 && !task.IsDone(); ++i) {
      app.Step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    REQUIRE(task.IsDone());
    return task.operator co_await().await_resume();
  }
};

/// What the backend has kept, as "player report".
std::vector<std::string> ReportsIn(const std::filesystem::path& database) {
  std::vector<std::string> reports;
  sqlite3* file = nullptr;
  REQUIRE(sqlite3_open(database.c_str(), &file) == SQLITE_OK);
  const auto add = [](void* list, int, char** values, char**) {
    static_cast<std::vector<std::string>*>(list)->push_back(values[0]);
    return 0;
  };
  sqlite3_exec(file, "SELECT player || ' ' || report FROM reports ORDER BY id", add, &reports, nullptr);
  sqlite3_close(file);
  return reports;
}

// Starting at 1000 gives all keys the same length, so their order as text is also their order as
// numbers and the last object has the highest value.
std::vector<kit::CloudObject> Many(int count) {
  std::vector<kit::CloudObject> objects;
  for (int i = 0; i < count; ++i) objects.push_back({"key" + std::to_string(1000 + i), std::to_string(i)});
  return objects;
}

}  // namespace

TEST_CASE("the backend keeps a saved game, however many values it has") {
  Client client;
  kit::Backend& backend = client.backend;
  // Each round writes the keys of the round before again, so the size must equal count and not the
  // sum of the rounds.
  for (const int count : {0, 99, 100, 250}) {
    REQUIRE(client.Wait(backend.Write({Many(count), {}, {}})));
    const auto all = client.Wait(backend.ReadAll());
    CHECK(all.size() == static_cast<std::size_t>(count));
    if (count) CHECK(all.back().value == std::to_string(count - 1));
  }
  const auto some = client.Wait(backend.Read({"key1007", "none"}));
  REQUIRE(some.size() == 1);
  CHECK(some[0].value == "7");

  // Whoever has seen an older state writes nothing, not even a part.
  CHECK(client.Wait(backend.Write({{{"key1007", "new"}}, {"key1008"}, {{"key1007", "", some[0].version}}})));
  // The version in some[0] was outdated by the write just before, so this one is refused as a
  // whole: key1001 is still there below, while key1008 went with the write that succeeded.
  CHECK(!client.Wait(backend.Write({{{"key1009", "new"}}, {"key1001"}, {{"key1007", "", some[0].version}}})));
  CHECK(client.Wait(backend.Read({"key1001", "key1007", "key1008"})).size() == 2);
}

TEST_CASE("a failing backend is asked again, but never told the same twice") {
  Client client;
  kit::Backend& backend = client.backend;
  client.server.Plan({"Refused", "Lost"});
  client.Wait(backend.SignIn());
  client.server.Plan({"Cut", "Late"});
  const double patience = std::exchange(backend.pace.timeout, 1);  // the late answer comes after that
  CHECK(client.Wait(backend.Read({"Gem"})).empty());
  backend.pace.timeout = patience;

  // A lost answer leaves open whether the write was done, so it isn't repeated but thrown. The
  // read that follows shows that it had arrived.
  client.server.Plan({"Lost"});
  CHECK_THROWS(client.Wait(backend.Write({{{"Gem", "5"}}, {}, {}})));  // the client can't know that it was done
  CHECK(client.Wait(backend.Read({"Gem"})).size() == 1);
  client.server.Plan({"Refused", "Refused", "Refused", "Refused", "Refused"});
  CHECK_THROWS(client.Wait(backend.Read({"Gem"})));

  client.Wait(backend.SignOut());
  CHECK(client.Wait(backend.Read({"Gem"})).size() == 1);  // signs in anew
  kit::Backend stranger({client.server.url, "wrong", "anna", "test"});
  CHECK_THROWS(client.Wait(stranger.SignIn()));
}

TEST_CASE("reports reach the backend, each once, whatever the line is like") {
  Client client;
  kit::Kit kit;
  // The post is made while kit.backend is still empty. It works with the holder itself, so it
  // finds the backend that is put there later.
  kit.reportPost = std::make_unique<kit::ReportPost>(kit.publisher, kit.backend);
  kit.publisher.TrackAlone("first");  // before anybody is signed in
  kit.backend = std::make_unique<kit::Backend>(client.Settings("anna"));
  kit.backend->pace = {.firstPause = 0.01, .repeats = 1};
  // The lost request may have reached the server, so its report is sent again; exactly two rows in
  // the end show that it wasn't stored twice.
  client.server.Plan({"None", "Refused", "Lost"});
  const auto count = [&] { return ReportsIn(client.server.folder.path / "backend.db").size(); };
  const auto wait = [&](std::size_t wanted) {
    for (int i = 0; i < 10'000 && count() < wanted; ++i) {
      client.app.Step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  };
  wait(1);
  kit.publisher.TrackAlone("second");
  wait(2);
  const auto kept = ReportsIn(client.server.folder.path / "backend.db");
  REQUIRE(kept.size() == 2);
  CHECK(kept[0].starts_with(kit::ShortHash("anna") + " {\"time\""));
  CHECK(kept[1].find("\"second\"") != std::string::npos);
  CHECK(client.log.Count("The reports don't arrive") == 2);
}
