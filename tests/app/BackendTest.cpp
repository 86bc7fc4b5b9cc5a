#include <doctest/doctest.h>

#include <atomic>
#include <httplib.h>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Fields.h"
#include "kit/Backend.h"
#include "tests/support/BackendProcess.h"

using namespace tests;
using engine::Json;

namespace {

constexpr const char* kRoot = "/api/quenvale/v1/";

/// Talks to it without the game's client: as an attacker does.
struct Stranger {
  httplib::Client http;
  std::string token;

  explicit Stranger(const BackendProcess& backend) : http(backend.url) {
    http.set_read_timeout(60);  // on a busy machine
  }
  Stranger(const BackendProcess& backend, const std::string& account) : Stranger(backend) {
    const auto answer = http.Post((kRoot + std::string("session")).c_str(),
                                  {{"Authorization", std::string("Key ") + BackendProcess::kKey}},
                                  Json{{"account", account}}.dump(), "application/json");
    if (answer) token = Json::parse(answer->body)["token"];
  }

  int Post(const std::string& path, const std::string& body) {
    const auto answer =
        http.Post((kRoot + path).c_str(), {{"Authorization", "Bearer " + token}}, body, "application/json");
    text = answer ? answer->body : "";
    return answer ? answer->status : 0;
  }
  std::string text;
};

std::string SavedGame(Stranger& owner) {
  REQUIRE(owner.Post("save/list", R"({"collection": "test"})") == 200);
  return owner.text;
}

}  // namespace

TEST_CASE("the backend gives clear answers to whoever attacks it, and changes nothing") {
  const BackendProcess backend;
  Stranger anna(backend, "anna"), eve(backend, "eve"), nobody(backend);
  REQUIRE(anna.Post("save/write", R"({"collection": "test", "written": [{"key": "Gem", "value": "5"}]})") == 200);
  const std::string before = SavedGame(anna);

  SUBCASE("who isn't signed in, or signed in as somebody else, reaches no game") {
    for (const std::string& token : {std::string(), std::string("x"), std::string(64, '0'), anna.token + "0"}) {
      nobody.token = token;
      for (const char* path : {"save/list", "save/read", "save/write", "mails/list", "reports"})
        CHECK(nobody.Post(path, "{}") == 401);
    }
    const auto wrongKey = nobody.http.Post("/api/quenvale/v1/session", {{"Authorization", "Key guess"}},
                                           R"({"account": "anna"})", "application/json");
    CHECK(wrongKey->status == 401);
    CHECK(eve.Post("save/list", R"({"collection": "test"})") == 200);
    CHECK(Json::parse(eve.text)["objects"].empty());
    CHECK(eve.Post("save/write", R"({"collection": "test", "deleted": ["Gem"]})") == 200);  // her own: there is none
  }
  SUBCASE("what it doesn't know it refuses") {
    const std::string manyFields = [] {
      std::string text = R"({"collection": "test")";
      for (int i = 0; i < 100'000; ++i) text += ",\"" + std::to_string(i) + "\":0";
      return text + "}";
    }();
    const std::pair<std::string, int> bodies[] = {
        {"", 400},
        {"{", 400},
        {"[]", 400},
        {R"({"collection": 5})", 400},
        {R"({"written": []})", 400},
        {R"({"collection": "test", "owner": "eve"})", 400},
        {R"({"collection": "test", "written": [{"key": "Gem"}]})", 400},
        {R"({"collection": "test", "written": [{"key": "Gem", "value": {}}]})", 400},
        {R"({"collection": "test", "written": [{"key": "Gem", "value": "9"}], "expected": [{"key": "Gem", "version": 0}]})",
         409},
        {std::string(100'000, '['), 400},
        {manyFields, 400},
        {R"({"collection": "test", "written": [{"key": "Gem", "value": ")" + std::string(5 << 20, 'x') + "\"}]}", 413},
    };
    for (const auto& [body, status] : bodies) {
      CAPTURE(body.substr(0, 100));
      CHECK(anna.Post("save/write", body) == status);
    }
  }
  SUBCASE("two hundred at once are all served") {
    std::atomic<int> served = 0;
    std::vector<std::thread> clients;
    for (int i = 0; i < 200; ++i) {
      clients.emplace_back([&backend, &served, i] {
        Stranger client(backend, "client" + std::to_string(i));
        const std::string value = std::to_string(i);
        client.Post("save/write", R"({"collection": "test", "written": [{"key": "Gem", "value": ")" + value + "\"}]}");
        client.Post("save/list", R"({"collection": "test"})");
        served += client.text.find("\"value\":\"" + value + "\"") != std::string::npos;
      });
    }
    for (std::thread& client : clients) client.join();
    CHECK(served == 200);
  }
  SUBCASE("content never leads out of its folder") {
    for (const char* path :
         {"/bundles/../backend.db", "/bundles/%2e%2e/backend.db", "/bundles//etc/passwd", "/bundles/"}) {
      CHECK(nobody.http.Get(path)->status == 404);
    }
  }
  CHECK(SavedGame(anna) == before);
  CHECK(backend.Log().find(anna.token) == std::string::npos);
}
