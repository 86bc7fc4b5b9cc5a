/*
 * Runs the real backend as a process and speaks to it from outside, checking its status codes, its
 * timing and what it has stored. Stranger sends complete HTTP requests and keeps the token of its
 * session, while Caller writes raw bytes, so that it can leave a request unfinished. Each case
 * starts a backend of its own, so no case sees another's saves.
 */
#include <arpa/inet.h>
#include <doctest/doctest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <httplib.h>
#include <list>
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

/// Talks to the backend without the game's client, as an attacker would.
struct Stranger {
  httplib::Client http;
  std::string token;

  explicit Stranger(const BackendProcess& backend) : http(backend.url) {
    http.set_read_timeout(60);  // on a busy machine
  }
  // Trades the key and an account name for a token. Without an answer the token stays empty, and
  // the first request that needs it shows the failure.
  Stranger(const BackendProcess& backend, const std::string& account) : Stranger(backend) {
    const auto answer = http.Post((kRoot + std::string("session")).c_str(),
                                  {{"Authorization", std::string("Key ") + BackendProcess::kKey}},
                                  Json{{"account", account}}.dump(), "application/json");
    if (answer) token = Json::parse(answer->body)["token"];
  }

  // Gives the HTTP status, or 0 when no answer came. The body stays in `text` until the next call
  // replaces it.
  int Post(const std::string& path, const std::string& body) {
    const auto answer =
        http.Post((kRoot + path).c_str(), {{"Authorization", "Bearer " + token}}, body, "application/json");
    text = answer ? answer->body : "";
    return answer ? answer->status : 0;
  }
  std::string text;
};

/// A bare TCP connection that can send anything.
class Caller {
 public:
  explicit Caller(const BackendProcess& backend, const std::string& text = "") {
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(PortOf(backend)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    // The socket is already open here, because member initializers run before the constructor's
    // body.
    REQUIRE(connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0);
    Say(text);
  }
  ~Caller() { close(_socket); }
  // Two copies would close the same descriptor twice.
  Caller(const Caller&) = delete;
  Caller& operator=(const Caller&) = delete;

  // Takes what follows the last colon, so a url that ends in ":8080" gives 8080.
  static int PortOf(const BackendProcess& backend) { return std::stoi(backend.url.substr(backend.url.rfind(':') + 1)); }

  /// False when nobody listens any more.
  bool Say(const std::string& text) const {
    // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE and end the whole
    // test program. An incomplete send counts as a failure too.
    return send(_socket, text.data(), text.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(text.size());
  }
  /// The HTTP status of the answer; 0 when the connection was closed without one.
  int Hear() const {
    // The text sets the length to read and then serves as the buffer. MSG_WAITALL waits for all 12
    // characters, of which the status starts at the tenth: "HTTP/1.1 401" gives 401. A connection
    // that ends sooner gives 0.
    std::string text("HTTP/1.1 200");
    const auto size = static_cast<ssize_t>(text.size());
    return recv(_socket, text.data(), text.size(), MSG_WAITALL) == size ? std::stoi(text.substr(9)) : 0;
  }

 private:
  int _socket = socket(AF_INET, SOCK_STREAM, 0);
};

std::string SavedGame(Stranger& owner) {
  REQUIRE(owner.Post("save/list", R"({"collection": "test"})") == 200);
  return owner.text;
}

}  // namespace

// doctest runs the case from the top for each subcase, so each gets a fresh backend with Anna's
// one saved entry. The checks at the end therefore follow each subcase, and show that her save is
// unchanged and her token isn't in the log.
TEST_CASE("the backend gives clear answers to whoever attacks it, and changes nothing") {
  const BackendProcess backend;
  Stranger anna(backend, "anna"), eve(backend, "eve"), nobody(backend);
  REQUIRE(anna.Post("save/write", R"({"collection": "test", "written": [{"key": "Gem", "value": "5"}]})") == 200);
  const std::string before = SavedGame(anna);

  SUBCASE("nobody reaches a saved game without signing in as its owner") {
    // The last token is a valid one with a character too many, so it isn't enough that the
    // beginning matches.
    for (const std::string& token : {std::string(), std::string("x"), std::string(64, '0'), anna.token + "0"}) {
      nobody.token = token;
      for (const char* path : {"save/list", "save/read", "save/write", "mails/list", "reports"})
        CHECK(nobody.Post(path, "{}") == 401);
    }
    const auto wrongKey = nobody.http.Post("/api/quenvale/v1/session", {{"Authorization", "Key guess"}},
                                           R"({"account": "anna"})", "application/json");
    CHECK(wrongKey->status == 401);
    // Eve is signed in, so her requests succeed, but they reach her own save and not Anna's.
    CHECK(eve.Post("save/list", R"({"collection": "test"})") == 200);
    CHECK(Json::parse(eve.text)["objects"].empty());
    CHECK(eve.Post("save/write", R"({"collection": "test", "deleted": ["Gem"]})") == 200);  // in her own, empty save
  }
  SUBCASE("invalid requests are refused") {
    const std::string manyFields = [] {
      std::string text = R"({"collection": "test")";
      for (int i = 0; i < 100'000; ++i) text += ",\"" + std::to_string(i) + "\":0";
      return text + "}";
    }();
    // Most of these are malformed and get 400. The one with "expected" is well formed, but it
    // names version 0 for an entry that was already written, so it is a conflict: 409. The last
    // carries 5 << 20 = 5242880 letters and is refused for its size: 413.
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
      // Some bodies have a hundred thousand characters or more, so a failure shows just the start.
      CAPTURE(body.substr(0, 100));
      CHECK(anna.Post("save/write", body) == status);
    }
  }
  SUBCASE("two hundred clients at once are all served") {
    std::atomic<int> served = 0;
    std::vector<std::thread> clients;
    for (int i = 0; i < 200; ++i) {
      clients.emplace_back([&backend, &served, i] {
        Stranger client(backend, "client" + std::to_string(i));
        const std::string value = std::to_string(i);
        client.Post("save/write", R"({"collection": "test", "written": [{"key": "Gem", "value": ")" + value + "\"}]}");
        client.Post("save/list", R"({"collection": "test"})");
        // Adds 1 when the client finds its own number in its own save. Client 7 must read back
        // "7", so saves that got mixed up would lower the sum. The clients count instead of
        // checking, and the sum is checked once all have been joined.
        served += client.text.find("\"value\":\"" + value + "\"") != std::string::npos;
      });
    }
    for (std::thread& client : clients) client.join();
    CHECK(served == 200);
  }
  SUBCASE("download paths never lead out of the bundles folder") {
    // The folder has to exist, so that the last two paths name a real directory and still get 404.
    std::filesystem::create_directories(backend.folder.path / "bundles/folder");
    for (const char* path : {"/bundles/../backend.db", "/bundles/%2e%2e/backend.db", "/bundles//etc/passwd",
                             "/bundles/", "/bundles/folder", "/bundles/folder/"}) {
      CHECK(nobody.http.Get(path)->status == 404);
    }
  }
  CHECK(SavedGame(anna) == before);
  CHECK(backend.Log().find(anna.token) == std::string::npos);
}

TEST_CASE("silent, slow and endless clients keep nobody else waiting") {
  const BackendProcess backend;
  Stranger anna(backend, "anna");
  // The request line has no blank line behind it, so each caller below decides which headers
  // follow and whether they ever end.
  const std::string save = "POST /api/quenvale/v1/save/write HTTP/1.1\r\n",
                    known = "Authorization: Bearer " + anna.token;
  // A list keeps its elements in place, which Caller needs because it can't be copied. These
  // connections stay open to the end of the case without sending a byte.
  std::list<Caller> silent;
  for (int i = 0; i < 100; ++i) silent.emplace_back(backend);
  // Promises 100 bytes of body and holds them back until the loop at the end.
  Caller slow(backend, save + "Content-Length: 100\r\n\r\n");

  const auto start = std::chrono::steady_clock::now();
  const auto seconds = [start] {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  CHECK(anna.Post("save/write", R"({"collection": "test", "written": [{"key": "Gem", "value": "5"}]})") == 200);
  CHECK(seconds() < 4);

  // The backend doesn't wait for a body that it will refuse anyway.
  CHECK(Caller(backend, save + "Content-Length: 4000000\r\n\r\n").Hear() == 401);
  for (const char* form :
       {"Transfer-Encoding: chunked", "Content-Encoding: gzip\r\nContent-Length: 100", "Accept: */*"}) {
    CAPTURE(form);
    // The division accepts any status from 410 to 419, since the three forms may be refused for
    // different reasons, such as 411 or 415.
    CHECK(Caller(backend, save + known + "\r\n" + form + "\r\n\r\n").Hear() / 10 == 41);
  }
  const Caller endless(backend, save);
  // Up to 100 header lines of 1008 bytes each, about 100 kB, with no blank line to end them. The
  // loop stops early once the backend closes the connection.
  for (int i = 0; i < 100 && endless.Say("More: " + std::string(1000, 'x') + "\r\n"); ++i) {
  }
  // A refusal is fine, and so is a connection closed without an answer, which Hear gives as 0.
  CHECK(endless.Hear() != 200);

  while (seconds() < 20 && slow.Say("x")) std::this_thread::sleep_for(std::chrono::milliseconds(200));
  // At one letter each 200 ms the promised body would take 20 seconds. Ending before 15 means that
  // the backend cut the connection; otherwise the loop runs to its own limit of 20 and this fails.
  CHECK(seconds() < 15);
}

TEST_CASE("a backend never starts on a port in use, nor sends a mail that nobody could read") {
  const BackendProcess backend;
  const TemporaryFolder empty;
  // Run gives the exit code of a second process, which is sent to the port that the first one
  // holds.
  CHECK(backend.Run({"--port", std::to_string(Caller::PortOf(backend))}) == 1);
  for (const std::string attachment : {"", "[]", "{}", "{\"Gem\": \"many\"}", "{\"Gem\": 0}", "{\"Gem\": 1e300}"}) {
    CAPTURE(attachment);
    CHECK(backend.Run({"--mail", "anna", attachment}) == 1);
  }
  // A folder without a backend's data is refused, and must not be filled with a new database by
  // the attempt.
  CHECK(backend.Run({"--folder", empty.path.string(), "--mail", "anna", "{\"Gem\": 5}"}) == 1);
  CHECK(std::filesystem::is_empty(empty.path));
  // The same command with a proper attachment succeeds, which shows that the refusals above were
  // due to the attachments.
  CHECK(backend.Run({"--mail", "anna", "{\"Gem\": 5}"}) == 0);
}
