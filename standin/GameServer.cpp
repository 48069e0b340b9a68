#include "GameServer.h"

#include "engine/core/Log.h"
#include "engine/net/RecordType.h"
#include "proto/ProtoManager.h"

GameServer::GameServer(Options options)
    : server_({.port = options.port,
               .inMemory = options.inMemory,
               .joined = [this](auto client) { players_[client].reset(new Player(*this, client)); },
               .received = [this](auto client, pv::NetPacket& packet) { receive(client, packet); },
               .left = [this](auto client) { players_.erase(client); }}) {
  if (options.rules) addRules(*this);
}

void GameServer::receive(pv::PacketServer::Client client, pv::NetPacket& packet) {
  const auto player = players_.at(client);  // a rule may close the line
  const pv::MessageKey key{packet.system(), packet.message()};
  const auto message = ProtoManager::createProto(key, packet);
  if (!message)
    return pv::Log::line("the game server knows no message " + std::to_string(key.system) + "/" +
                         std::to_string(key.id));
  received.push_back(message);
  if (const auto rule = rules_.find(key); rule != rules_.end()) rule->second(*player, message);
}

void GameServer::enter(Player& player, Role& role) {
  player.role = &role;
  for (const auto& rule : entries_) rule(player);
}

void GameServer::closeOthers(const Player& player) {
  const auto players = players_;
  for (const auto& [client, other] : players)
    if (other.get() != &player && other->account == player.account) other->close();
}

void GameServer::push(pv::RecordRef message) {
  if (players_.empty()) throw pv::Error("no client is connected");
  players_.rbegin()->second->send(message);
}

void GameServer::drop() {
  if (!players_.empty()) std::shared_ptr(players_.rbegin()->second)->close();
}

void GameServer::Player::send(pv::RecordRef message) {
  pv::NetPacket packet(message.type().key.system, message.type().key.id);
  pv::Record::write(packet, message);
  server_.server_.send(client_, packet);
}

void GameServer::Player::close() {
  server_.server_.close(client_);
  server_.players_.erase(client_);
}
