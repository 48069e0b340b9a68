// The client's connection to the game server.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/Timers.h"
#include "engine/net/Frames.h"

namespace pv {

class Link;

/// Holds one connection at a time. `disconnected` is called once if it is refused, lost or corrupt, but not
/// after `Close`. An older connection never calls back.
class NetSocket {
 public:
  struct Listener {
    std::function<void()> connected;                  // the link is up
    std::function<void()> ready;                      // the server has greeted us
    std::function<void(NetPacket& packet)> received;  // also before `ready`
    std::function<void()> disconnected;
  };

  NetSocket();
  ~NetSocket();
  void setListener(Listener listener) { listener_ = std::make_shared<const Listener>(std::move(listener)); }

  void SetHost(const std::string& host, int port) {
    host_ = host;
    port_ = port;
  }
  /// Drops any current connection and connects. The timeout for connection and greeting is 10 s.
  void ConnectSrv();
  void Close();
  /// True while the link is up; false right after `Close`.
  bool connected() const { return connected_; }

  NetPacket alloc(std::uint16_t system, std::uint16_t message) const { return {system, message}; }
  /// Without a connection the packet is dropped with a log line.
  void SendToSrv(const NetPacket& packet);

 private:
  void arrived(std::string_view bytes);
  void lose();
  template <class Member, class... Args>
  void tell(Member member, Args&... args);

  std::string host_;
  int port_ = 0;
  std::unique_ptr<Link> link_;
  Frames frames_;
  std::shared_ptr<const Listener> listener_;
  std::uint64_t number_ = 0;  // of the connection
  Timers::Id deadline_ = 0;
  bool connected_ = false, ready_ = false;
};

/// Owns the client's socket.
class NetEngine {
 public:
  static NetEngine& getInstance();
  void initSocket();
  /// Null before `initSocket` and after a restart of the game.
  NetSocket* getSocket() const { return socket_.get(); }

 private:
  friend class Runtime;
  NetEngine();
  std::unique_ptr<NetSocket> socket_;
};

}  // namespace pv
