/*
 * Accepts links, gives each a client number, greets it and splits its bytes into packets for the
 * callbacks in the options. Guests are shared, so one that is removed during a callback lives
 * until `arrived` returns.
 */
#include "engine/net/PacketServer.h"

#include "engine/core/Base.h"

namespace pv {

PacketServer::PacketServer(Options options)
    : options_(std::move(options)),
      server_(options_.port, options_.inMemory,
              [this](std::unique_ptr<Link> link) { accept(std::move(link)); }) {}

void PacketServer::accept(std::unique_ptr<Link> link) {
  const Client client = ++last_;
  link->setEvents({.received = [this, client](std::string_view bytes) { arrived(client, bytes); },
                   .lost = [this, client] { leave(client); }});
  guests_[client] = std::make_shared<Guest>(std::move(link));
  // `NetSocket` waits for this packet, 0/0 with the value 1. It goes out before `joined` is
  // called, so nothing sent from there can precede it.
  NetPacket greeting(0, 0);
  greeting.writeUInt(1);
  send(client, greeting);
  if (options_.joined) options_.joined(client);
}

void PacketServer::send(Client client, const NetPacket& packet) {
  const std::string frame = Frames::write(packet);
  if (frame.empty()) throw Error("a packet is too long");
  if (const auto guest = guests_.find(client); guest != guests_.end()) guest->second->link->send(frame);
}

void PacketServer::arrived(Client client, std::string_view bytes) {
  const auto guest = guests_.at(client);  // the calls may close it
  guest->frames.add(bytes);
  while (auto packet = guest->frames.next()) {
    if (options_.received) options_.received(client, *packet);
    if (!guests_.contains(client)) return;
  }
  if (guest->frames.broken()) leave(client);
}

void PacketServer::leave(Client client) {
  // Erased first, so a packet sent to this client from `left` goes nowhere.
  guests_.erase(client);
  if (options_.left) options_.left(client);
}

}  // namespace pv
