#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/task/Task.h"

namespace engine {

struct WebRequest {
  std::string url;  // http or https
  std::string method = "GET";
  std::vector<std::string> headers;  // "Name: value"
  std::string body;
  double timeout = 15;  // seconds for all of it
  std::size_t maxSize = 8 << 20;
};

struct WebAnswer {
  int status = 0;  // 0 when no server answered
  std::string text;
  std::string error;  // why no complete answer came; otherwise empty
  bool isTimeout = false;

  bool IsOk() const { return error.empty() && status >= 200 && status < 300; }
};

struct TcpRequest {
  std::string host;
  int port = 0;
  double timeout = 5;
  std::size_t maxSize = 64 << 10;
};

/// Web requests and TCP connections that never hold up a frame. An answer always comes, in a web phase and never inside
/// the call; time-outs run on real time, also when the game's clock is virtual.
class Web {
 public:
  Web();
  ~Web();

  Completion<WebAnswer> Send(WebRequest request);
  /// Connects and reads what the other side sends until it closes the connection.
  Completion<WebAnswer> ReadTcp(TcpRequest request);
  void Poll();

  /// Shows a page in the player's browser. False, with a log line, for anything but a http or https address.
  bool OpenLink(const std::string& url);
  /// How links are opened; without it nothing happens.
  std::function<void(const std::string& url)> linkOpener;

 private:
  struct Transfer;
  struct Data;
  std::unique_ptr<Data> _data;
};

}  // namespace engine
