// The server side of the game socket.
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "engine/net/Frames.h"
#include "engine/net/Link.h"

namespace pv {

/// Accepts clients, sends each the greeting, and exchanges packets with them.
class PacketServer {
 public:
  using Client = std::int64_t;
  struct Options {
    int port = 0;  // 0: any free one
    /// For a server in the game's own process: packets arrive in the next frame, in a deterministic order.
    bool inMemory = false;
    std::function<void(Client)> joined;
    std::function<void(Client, NetPacket&)> received;
    std::function<void(Client)> left;  // not called after `close`
  };

  /// Throws `Error` when the port is taken.
  explicit PacketServer(Options options);
  int port() const { return server_.port(); }
  void send(Client client, const NetPacket& packet);
  void close(Client client) { guests_.erase(client); }

 private:
  struct Guest {
    std::unique_ptr<Link> link;
    Frames frames;
  };
  void accept(std::unique_ptr<Link> link);
  void arrived(Client client, std::string_view bytes);
  void leave(Client client);

  Options options_;
  std::map<Client, std::shared_ptr<Guest>> guests_;
  Client last_ = 0;
  LinkServer server_;
};

}  // namespace pv
