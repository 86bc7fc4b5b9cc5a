#pragma once

#include <httplib.h>

#include <chrono>

namespace backend {

/// The library's server, made safe for a public address. A client that sends nothing is turned away; one that sends
/// slowly or without end keeps one thread busy for a while, and doesn't slow down the others.
class Listener : public httplib::Server {
 public:
  /// `patience`: how long a client may take to send a whole request.
  explicit Listener(std::chrono::seconds patience);

  /// Hundreds of clients may connect at the same moment; the library's own queue holds five.
  void LetManyWait();

 private:
  bool process_and_close_socket(socket_t socket) override;
  bool Serve(socket_t socket);

  std::chrono::seconds _patience;
};

}  // namespace backend
