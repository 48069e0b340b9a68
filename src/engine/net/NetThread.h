// A thread that waits for the network, so that the game never does.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace pv {

/// Runs jobs in the order of their posting, drives libcurl's handles and watches sockets. Its end drops what
/// is under way.
class NetThread {
 public:
  using Job = std::function<void()>;

  NetThread();
  ~NetThread();
  /// From any thread.
  void post(Job job);

  // Only from its own jobs:

  /// Performs a handle of libcurl; `done` gets the resulting code, at the latest when the handle's time is
  /// up.
  void perform(void* curl, std::function<void(int code)> done);
  /// Looks a host up and connects to it within `seconds`; `done` gets the socket, or -1.
  void* connect(const std::string& host, int port, double seconds, std::function<void(int socket)> done);
  /// `done` is not called any more.
  void abandon(void* curl);
  /// Calls `ready` whenever the socket can be read, or, if asked for, written. A second call replaces the
  /// first.
  void watch(int socket, bool forWriting, Job ready);
  void unwatch(int socket);

 private:
  struct Loop;
  std::unique_ptr<Loop> loop_;
};

}  // namespace pv
