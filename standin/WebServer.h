#pragma once

#include <httplib.h>

#include <deque>
#include <mutex>

/// A web server with a thread for each connection: the library's own few would all wait for clients that ask
/// nothing. Each connection also takes a handle, and a save of the world needs one. So there is a limit, and
/// the oldest connection makes room for the newest.
class WebServer : public httplib::Server {
 public:
  static constexpr std::size_t MOST_CONNECTIONS = 100;

  WebServer();

  /// Takes a port of this machine alone, and returns it; 0 is any free one. Throws if it is taken.
  int bind(int port);

 private:
  bool process_and_close_socket(socket_t handle) override;

  std::mutex mutex_;
  std::deque<socket_t> open_;  // the oldest first
};
