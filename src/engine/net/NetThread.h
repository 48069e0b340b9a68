// The network thread, which keeps the main loop from blocking.
#pragma once

#include <functional>
#include <memory>
#include <string>

namespace pv {

/// Runs jobs in the order posted, drives libcurl handles and polls sockets. Destroying it cancels all work.
class NetThread {
 public:
  using Job = std::function<void()>;

  NetThread();
  ~NetThread();
  /// Thread-safe.
  void post(Job job);

  // Call the following only from jobs on this thread.

  /// Runs a libcurl handle. `done` gets the result code, at the latest on the handle's timeout.
  void perform(void* curl, std::function<void(int code)> done);
  /// Resolves a host and connects, with a timeout in `seconds`. `done` gets the socket, or -1.
  void* connect(const std::string& host, int port, double seconds, std::function<void(int socket)> done);
  /// Cancels a handle; its `done` is not called.
  void abandon(void* curl);
  struct Interest {
    bool reading = true, writing = false;
  };
  /// Calls `ready` whenever the socket can be read or written, as asked for. A second call replaces the
  /// first.
  void watch(int socket, Interest interest, Job ready);
  void unwatch(int socket);
  /// For a socket that can't be served now: does not look at it for a second.
  void pause(int socket);

 private:
  struct Loop;
  std::unique_ptr<Loop> loop_;
};

}  // namespace pv
