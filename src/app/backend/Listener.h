#pragma once

#include <httplib.h>

#include <chrono>

namespace backend {

/// The library's server, for an address that strangers know. Who keeps silent isn't let in; who speaks slowly or never
/// ends has a thread for a while, and takes nothing from the others.
class Listener : public httplib::Server {
 public:
  /// `patience`: until all of a request must be here.
  explicit Listener(std::chrono::seconds patience);

  /// Hundreds may knock at the same moment; the library lets five wait.
  void LetManyWait();

 private:
  bool process_and_close_socket(socket_t socket) override;
  bool Serve(socket_t socket);

  std::chrono::seconds _patience;
};

}  // namespace backend
