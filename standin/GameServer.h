// The game server, played on this machine for the game, its developers and the tests.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "World.h"
#include "engine/core/Base.h"
#include "engine/net/PacketServer.h"
#include "engine/net/Record.h"

/// Answers messages by rules: a rule is called with the player who sent the message. A feature keeps its
/// rules in a file of its own below rules/ and names it in Rules.cpp:
///
///     server.on<Protos::ClientGetServerTime>([](Player& player, const Protos::ClientGetServerTime&) {
///       player.send(Protos::ServerSendServerTime{.current_time = shortTime()});
///     });
class GameServer {
 public:
  struct Options {
    int port = 0;           // 0: any free one
    bool inMemory = false;  // for a client in the same process
    bool rules = true;      // else it answers nothing by itself
  };

  /// One who is connected.
  class Player {
   public:
    /// Reaches the client with the next frame.
    void send(pv::RecordRef message);
    void close();
    GameServer& server() { return server_; }
    World& world() { return server_.world; }

    Account* account = nullptr;  // once the password was right
    Role* role = nullptr;        // once it has entered the game

   private:
    friend class GameServer;
    Player(GameServer& server, pv::PacketServer::Client client) : server_(server), client_(client) {}
    GameServer& server_;
    pv::PacketServer::Client client_;
  };

  explicit GameServer(Options options);
  int port() const { return server_.port(); }

  /// In place of an earlier rule for the same message.
  template <class Message, class Rule>
  void on(Rule rule) {
    rules_[Message::KEY] = [rule = std::move(rule)](Player& player, const pv::AnyRecord& message) {
      rule(player, *message.get<Message>());
    };
  }
  /// Called, in the order of their adding, when a role enters the game: the place to send what no client asks
  /// for.
  void onEntry(std::function<void(Player& player)> rule) { entries_.push_back(std::move(rule)); }
  /// For the rule that accepts an entry.
  void enter(Player& player, Role& role);
  /// An account plays in one place: an earlier connection of it ends.
  void closeOthers(const Player& player);

  World world;

  // For tests, which have one client.

  /// Sends to the client that came last.
  void push(pv::RecordRef message);
  /// Cuts its line.
  void drop();
  bool hasClient() const { return !players_.empty(); }
  /// All that clients have sent.
  std::vector<pv::AnyRecord> received;
  /// The newest of its kind.
  template <class Message>
  Message last() const {
    for (auto record = received.rbegin(); record != received.rend(); ++record)
      if (const auto* message = record->get<Message>()) return *message;
    throw pv::Error("no client has sent such a message");
  }

 private:
  void receive(pv::PacketServer::Client client, pv::NetPacket& packet);

  std::map<pv::MessageKey, std::function<void(Player&, const pv::AnyRecord&)>> rules_;
  std::vector<std::function<void(Player&)>> entries_;
  std::map<pv::PacketServer::Client, std::shared_ptr<Player>> players_;
  pv::PacketServer server_;
};

using Player = GameServer::Player;

/// Rules.cpp
void addRules(GameServer& server);
