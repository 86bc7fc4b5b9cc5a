/*
 * Sends real requests over the loopback interface and checks what the app's web part makes of the
 * answers. OneAnswer plays the server on a thread of its own, while WaitFor keeps stepping the app
 * on the test's thread until the completion is set. The server's text and the time it holds the
 * connection decide the outcome: an answer, a refusal, a timeout or an answer over the limit.
 * Links are checked without any connection, through a replaced opener.
 */
#include "engine/web/Web.h"

#include <arpa/inet.h>
#include <doctest/doctest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/App.h"
#include "engine/base/Log.h"

using namespace engine;

namespace {

/// Takes one connection on this machine, keeps what it was sent, answers, and closes after a while.
class OneAnswer {
 public:
  explicit OneAnswer(std::string answer, double holdSeconds = 0) : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
    // The port stays 0, which lets the system choose a free one; getsockname below reads which it
    // was.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    REQUIRE(bind(_socket, reinterpret_cast<sockaddr*>(&address), size) == 0);
    REQUIRE(listen(_socket, 1) == 0);
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    // Starts last, when the socket already listens and the port is known, so a client can connect
    // as soon as the constructor returns.
    _thread = std::thread([this, answer = std::move(answer), holdSeconds] { Serve(answer, holdSeconds); });
  }
  ~OneAnswer() {
    // On Linux this wakes an accept that still waits, so the join can't hang when nobody has
    // connected. The socket is closed only after the join, as the thread uses it until then.
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
  }
  std::string Url(std::string path = "/") const { return "http://127.0.0.1:" + std::to_string(port) + path; }

  int port = 0;
  std::string received;  // complete once the answer has come

 private:
  void Serve(const std::string& answer, double holdSeconds) {
    const int client = accept(_socket, nullptr, nullptr);
    if (client < 0) return;
    char buffer[4096];
    // Only an HTTP client speaks first. A plain TCP client sends nothing, and waiting for it here
    // would block both sides. A failed recv gives -1, which becomes an empty text.
    if (answer.starts_with("HTTP")) received.assign(buffer, std::max<ssize_t>(0, recv(client, buffer, sizeof buffer, 0)));
    // MSG_NOSIGNAL keeps a client that has already hung up from ending the whole test run with
    // SIGPIPE.
    send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
    // Keeps the connection open past the client's timeout, 0.3 against 0.05 seconds in the slow
    // cases.
    std::this_thread::sleep_for(std::chrono::duration<double>(holdSeconds));
    close(client);
  }

  int _socket;
  std::thread _thread;
};

// Returns the answer of a request that was just sent. The completion mustn't be set yet, so even
// an immediate failure has to arrive through a later step. Gives up after 5000 rounds of at least
// a millisecond each.
WebAnswer WaitFor(App& app, const Completion<WebAnswer>& completion) {
  CHECK(!completion.IsSet());
  for (int i = 0; i < 5000 && !completion.IsSet(); ++i) {
    app.Step();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  REQUIRE(completion.IsSet());
  return completion.Value();
}

}  // namespace

TEST_CASE("web requests carry method, headers and body, and bring status and text") {
  App app;
  OneAnswer server("HTTP/1.1 201 Created\r\nContent-Length: 5\r\n\r\nhello");
  const WebAnswer answer = WaitFor(app, app.web.Send({.url = server.Url("/mails"),
                                                      .method = "PUT",
                                                      .headers = {"Authorization: Bearer abc"},
                                                      .body = R"({"ids":[1]})"}));
  CHECK(answer.IsOk());
  CHECK(answer.status == 201);
  CHECK(answer.text == "hello");
  CHECK(server.received.starts_with("PUT /mails HTTP/1.1"));
  CHECK(server.received.find("Authorization: Bearer abc\r\n") != std::string::npos);
  // The body follows the empty line that ends the headers, with nothing after it.
  CHECK(server.received.ends_with("\r\n\r\n{\"ids\":[1]}"));
}

TEST_CASE("web requests that fail say why") {
  App app;
  const auto ask = [&app](WebRequest request) { return WaitFor(app, app.web.Send(std::move(request))); };
  SUBCASE("the server refuses") {
    OneAnswer server("HTTP/1.1 404 Not Found\r\nContent-Length: 2\r\n\r\nno");
    const WebAnswer answer = ask({.url = server.Url()});
    CHECK(!answer.IsOk());
    CHECK(answer.status == 404);
    // An answer with a bad status isn't an error of the connection: IsOk is false, but error stays
    // empty.
    CHECK(answer.error.empty());
  }
  SUBCASE("the server is too slow") {
    // Promises 100 bytes, sends 4 and goes silent, so the client can only run out of time.
    OneAnswer server("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", 0.3);
    CHECK(ask({.url = server.Url(), .timeout = 0.05}).isTimeout);
  }
  SUBCASE("the answer is too long") {
    OneAnswer server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
    // One byte less than the body of 5.
    const WebAnswer answer = ask({.url = server.Url(), .maxSize = 4});
    CHECK(answer.error == "the answer is too long");
    CHECK(!answer.IsOk());
  }
  SUBCASE("nobody answers there, or it is no web address at all") {
    // The first address has a valid form but normally no listener on port 1; the second fails
    // because of its scheme.
    CHECK(!ask({.url = "http://127.0.0.1:1/"}).error.empty());
    CHECK(!ask({.url = "file:///etc/hostname"}).error.empty());
  }
}

TEST_CASE("a TCP connection is read until the other side closes, or until the time is over") {
  App app;
  SUBCASE("the other side closes it") {
    OneAnswer server("\n60999 26-01-05 12:00:00 00 0 0 0.0 UTC(NIST) *\n");
    const WebAnswer answer = WaitFor(app, app.web.ReadTcp({.host = "127.0.0.1", .port = server.port}));
    CHECK(answer.error.empty());
    // The text begins with a line break, five digits and a space, so the date starts at index 7;
    // date and time take 8 + 1 + 8 = 17 characters.
    CHECK(answer.text.substr(7, 17) == "26-01-05 12:00:00");
  }
  SUBCASE("the other side never closes") {
    OneAnswer server("endless", 0.3);
    CHECK(WaitFor(app, app.web.ReadTcp({.host = "127.0.0.1", .port = server.port, .timeout = 0.05})).isTimeout);
  }
}

TEST_CASE("only web pages are opened as links") {
  App app;
  LogCapture capture;
  std::vector<std::string> opened;
  // Replaces what would open a browser, and records the addresses that get through.
  app.web.linkOpener = [&opened](const std::string& url) { opened.push_back(url); };
  CHECK(app.web.OpenLink("https://example.org/a?b=c"));
  for (const char* bad : {"file:///etc/passwd", "--help", "", "javascript:alert(1)", "example.org"}) {
    CHECK(!app.web.OpenLink(bad));
  }
  CHECK(opened == std::vector<std::string>{"https://example.org/a?b=c"});
  // One error line for each of the five refused texts.
  CHECK(capture.CountErrors() == 5);
}
