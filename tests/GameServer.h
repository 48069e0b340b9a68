// The game server's end of the wire, within the test's own process. It answers nothing by itself.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Base.h"
#include "engine/net/PacketServer.h"
#include "engine/net/Record.h"

class GameServer {
 public:
  explicit GameServer(int port, bool inMemory = true);
  int port() const { return server_.port(); }

  /// Reaches the client with the next frame.
  void push(pv::RecordRef message);
  /// Cuts the line.
  void drop();
  bool hasClient() const { return client_ != 0; }

  /// All that the client has sent.
  std::vector<pv::AnyRecord> received;
  /// The newest of its kind.
  template <class Message>
  Message last() const {
    for (auto record = received.rbegin(); record != received.rend(); ++record)
      if (const auto* message = record->get<Message>()) return *message;
    throw pv::Error("the client has sent no such message");
  }

 private:
  pv::PacketServer::Client client_ = 0;
  pv::PacketServer server_;
};
