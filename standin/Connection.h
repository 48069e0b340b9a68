#pragma once

#include <string>

#include "engine/net/PacketServer.h"

namespace Proto::Public {
enum class EKickOutReason : std::int8_t;
}

namespace standin {

class GameServer;
class Role;

/// One connected client. Only the rules of the login deal with it; all others get its `Role`.
class Connection {
 public:
  Connection(GameServer& server, pv::PacketServer::Client client) : server_(server), client_(client) {}

  GameServer& server() const { return server_; }
  /// Empty until the password was right.
  const std::string& account() const { return account_; }
  /// Null until it has entered the game.
  Role* role() const { return role_; }

  void send(pv::RecordRef message) const;
  /// Shows a floating tip.
  void tip(const std::string& text) const;
  /// Tells why a request was refused. Equal refusals of requests that come together are told once.
  void tipRefusal(const pv::RecordType* request, const std::string& text);

  /// Leaves the game and closes the account's other connections. An empty name logs out.
  void setAccount(const std::string& account);
  /// Brings the role online and sends the pushes of `GameServer::onEntry`.
  void enter(Role& role);
  /// Counts an attempt to log in, whose check holds up everybody. False for the sixth within a second.
  bool mayLogIn();
  void close();
  /// Closes the connection and tells the client why.
  void close(Proto::Public::EKickOutReason reason);

 private:
  void leave();

  GameServer& server_;
  pv::PacketServer::Client client_;
  std::string account_;
  Role* role_ = nullptr;
  struct {
    const pv::RecordType* request = nullptr;
    std::string text;
    double at = 0;  // in steady milliseconds
  } lastRefusal_;
  std::uint32_t loginSecond_ = 0;
  int logins_ = 0;  // in that second
};

}  // namespace standin
