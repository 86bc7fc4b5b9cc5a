#pragma once

namespace engine {

/// Web requests and TCP connections, served between the frames.
class Web {
 public:
  void Poll() {}
};

}  // namespace engine
