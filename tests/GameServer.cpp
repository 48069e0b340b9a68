/*
 * Ties the packet server's callbacks to the state the tests read: joining keeps the client's
 * handle, each packet is decoded into the list of received records, and leaving resets the handle
 * to 0.
 */
#include "GameServer.h"

#include "engine/net/RecordType.h"
#include "proto/ProtoManager.h"

GameServer::GameServer(int port, bool inMemory)
    : server_(
          {.port = port,
           .inMemory = inMemory,
           .joined = [this](pv::PacketServer::Client client) { client_ = client; },
           .received =
               [this](pv::PacketServer::Client, pv::NetPacket& packet) {
                 received.push_back(ProtoManager::createProto({packet.system(), packet.message()}, packet));
               },
           .left = [this](pv::PacketServer::Client) { client_ = 0; }}) {}

void GameServer::push(pv::RecordRef message) {
  pv::NetPacket packet(message.type().key.system, message.type().key.id);
  pv::Record::write(packet, message);
  server_.send(client_, packet);
}

// Clears the handle before closing, so hasClient() is false at once.
void GameServer::drop() { server_.close(std::exchange(client_, 0)); }
