// Byte streams over TCP, or in memory within this process.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace pv {

/// One end of a connection. Its callbacks run on the main loop, never synchronously. Destroying it closes the
/// connection and cancels them.
class Link {
 public:
  struct Events {
    std::function<void()> linked;
    std::function<void(std::string_view bytes)> received;
    std::function<void()> lost;  // also when connecting failed
  };

  /// Connects. An in-memory server on that port is preferred to TCP.
  Link(const std::string& host, int port, Events events);
  ~Link();
  Link(const Link&) = delete;
  Link& operator=(const Link&) = delete;

  /// The connection is lost when the other end leaves more than 32 MB unread.
  void send(std::string bytes);
  void setEvents(Events events) { events_ = std::make_shared<const Events>(std::move(events)); }

 private:
  friend class LinkServer;
  friend struct LinkState;
  explicit Link(std::int64_t id);

  std::int64_t id_;
  std::shared_ptr<const Events> events_;
};

/// Accepts connections on a local port, but none from programs of other users. Survives a restart of the
/// game.
class LinkServer {
 public:
  /// Port 0 picks a free port. With `inMemory` no socket is opened, and data arrives in the next frame.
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
