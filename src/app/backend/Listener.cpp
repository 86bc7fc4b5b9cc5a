#include "app/backend/Listener.h"

#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>

namespace backend {

namespace {

using Clock = std::chrono::steady_clock;

constexpr int kThreads = 256;                     // connections served at a time; others wait
constexpr int kFirstWord = 200;                   // milliseconds to wait for the first byte
constexpr std::size_t kLongestHead = 16 << 10;    // bytes in the headers of a request
constexpr std::size_t kLongestRequest = 8 << 20;  // bytes read after the headers, even of a body that is refused

/// One connection.
class Visitor : public httplib::Stream {
 public:
  Visitor(socket_t socket, Clock::time_point end) : _socket(socket), _end(end) {}

  std::size_t left = kLongestHead;  // bytes the client may still send

  bool is_readable() const override { return left > 0 && Clock::now() < _end; }
  bool is_writable() const override { return true; }
  ssize_t read(char* bytes, std::size_t size) override {
    if (!is_readable()) return -1;
    const ssize_t count = ::recv(_socket, bytes, std::min(size, left), 0);
    if (count > 0) left -= static_cast<std::size_t>(count);
    return count;
  }
  /// Sends everything, unless the client stops reading.
  ssize_t write(const char* bytes, std::size_t size) override {
    for (std::size_t sent = 0; sent < size;) {
      const ssize_t count = ::send(_socket, bytes + sent, size - sent, MSG_NOSIGNAL);
      if (count <= 0) return -1;
      sent += static_cast<std::size_t>(count);
    }
    return static_cast<ssize_t>(size);
  }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return _socket; }

 private:
  socket_t _socket;
  Clock::time_point _end;
};

}  // namespace

Listener::Listener(std::chrono::seconds patience) : _patience(patience) {
  new_task_queue = [] { return new httplib::ThreadPool(kThreads); };
  // The library's default would let another server share the port.
  set_socket_options([seconds = static_cast<int>(patience.count())](socket_t socket) {
    const int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // The kernel hands over a connection once the client has sent something, or after `seconds`.
    ::setsockopt(socket, IPPROTO_TCP, TCP_DEFER_ACCEPT, &seconds, sizeof seconds);
  });
}

void Listener::LetManyWait() { ::listen(svr_sock_, SOMAXCONN); }

bool Listener::process_and_close_socket(socket_t socket) {
  pollfd door{socket, POLLIN, 0};
  // Even a silent client is handed over by the kernel after a while.
  const bool hasSpoken = ::poll(&door, 1, kFirstWord) > 0;
  const bool isServed = hasSpoken && Serve(socket);
  ::close(socket);
  return isServed;
}

bool Listener::Serve(socket_t socket) {
  Visitor visitor(socket, Clock::now() + _patience);
  bool isClosed = false;
  const auto letSpeak = [&visitor](auto&) { visitor.left = kLongestRequest; };
  // Newer versions of the library also want the addresses of client and server, which nobody needs here.
  const auto answer = [&](auto& server) {
    if constexpr (requires { server.process_request(visitor, "", 0, "", 0, true, isClosed, letSpeak); }) {
      return server.process_request(visitor, "", 0, "", 0, true, isClosed, letSpeak);
    } else {
      return server.process_request(visitor, true, isClosed, letSpeak);
    }
  };
  const bool isServed = answer(*this);
  ::shutdown(socket, SHUT_WR);
  // Reads the rest first: a client that is still sending would lose the answer if the connection were closed now.
  for (std::array<char, 4096> rest; visitor.read(rest.data(), rest.size()) > 0;) {
  }
  return isServed;
}

}  // namespace backend
