// A thread that waits for the network, so that the game never does.
#pragma once

#include <functional>
#include <memory>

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
