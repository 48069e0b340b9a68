#pragma once

#include <httplib.h>

#include <deque>
#include <mutex>

/// A web server with a thread for each connection: the library's own few would all wait for clients that ask
/// nothing. Each connection also takes a handle, and a save of the world needs one. So there is a limit, and
/// the oldest connection makes room for the newest. The library limits only a body that states its length, so
/// this ends any request that goes on and on.
class WebServer : public httplib::Server {
 public:
  static constexpr std::size_t MOST_CONNECTIONS = 100;
  static constexpr std::size_t MOST_BYTES = 4 << 20, MOST_HEAD_BYTES = 1 << 16;  // of a request

  WebServer();

  /// Takes a port of this machine, and returns it; 0 is any free one. Throws if it is taken. Programs of
  /// other users get no answer there.
  int bind(int port);

 private:
  bool process_and_close_socket(socket_t handle) override;

  std::mutex mutex_;
  std::deque<socket_t> open_;  // the oldest first
};
