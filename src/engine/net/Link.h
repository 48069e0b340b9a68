// Streams of bytes between two programs, or between two sides of this one.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace pv {

/// One end of a connection. Its calls come on the main loop, never inside a call of ours, and end with the
/// object, which closes the connection.
class Link {
 public:
  struct Events {
    std::function<void()> linked;
    std::function<void(std::string_view bytes)> received;
    std::function<void()> lost;  // also for a connection that never came about
  };

  /// A server of this program that listens in memory is found first.
  Link(const std::string& host, int port, Events events);
  ~Link();
  Link(const Link&) = delete;
  Link& operator=(const Link&) = delete;

  void send(std::string bytes);
  void setEvents(Events events) { events_ = std::make_shared<const Events>(std::move(events)); }

 private:
  friend class LinkServer;
  friend struct LinkState;
  explicit Link(std::int64_t id);

  std::int64_t id_;
  std::shared_ptr<const Events> events_;
};

/// Waits for links on a port of this machine. It lives on when the game restarts.
class LinkServer {
 public:
  /// Port 0 takes any free one. In memory nothing leaves the program: what is sent arrives with the next
  /// frame.
  LinkServer(int port, bool inMemory, std::function<void(std::unique_ptr<Link>)> accepted);
  ~LinkServer();
  LinkServer(const LinkServer&) = delete;
  LinkServer& operator=(const LinkServer&) = delete;
  int port() const { return port_; }

 private:
  friend struct LinkState;
  std::int64_t id_;
  int port_;
  std::function<void(std::unique_ptr<Link>)> accepted_;
};

}  // namespace pv
