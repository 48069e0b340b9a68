/*
 * Keeps one connection to the game server and turns its bytes into packets for a listener. Each
 * attempt runs against a deadline that only the server's greeting or a close lifts, so a server
 * that accepts but stays silent counts as lost. Each close raises the connection number, by which
 * `arrived` notices that a callback has ended its connection.
 */
#include "engine/net/NetEngine.h"

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/net/Link.h"

namespace pv {
namespace {

constexpr double patience = 10;  // seconds from the attempt to the greeting

std::string nameOf(const NetPacket& packet) {
  return std::to_string(packet.system()) + "/" + std::to_string(packet.message());
}

}  // namespace

NetSocket::NetSocket() = default;

NetSocket::~NetSocket() { Timers::unschedule(deadline_); }

template <class Member, class... Args>
void NetSocket::tell(Member member, Args&... args) {
  const auto listener = listener_;  // the call may replace it
  if (listener && (*listener).*member) ((*listener).*member)(args...);
}

void NetSocket::ConnectSrv() {
  Close();
  deadline_ = Timers::schedule([this] { lose(); }, patience);
  link_ = std::make_unique<Link>(host_, port_,
                                 Link::Events{.linked =
                                                  [this] {
                                                    connected_ = true;
                                                    tell(&Listener::connected);
                                                  },
                                              .received = [this](std::string_view bytes) { arrived(bytes); },
                                              .lost = [this] { lose(); }});
}

void NetSocket::Close() {
  ++number_;
  Timers::unschedule(deadline_);
  // This may run inside a callback of that link; `LinkState::call` keeps the callbacks alive until
  // they return.
  link_.reset();
  frames_ = {};
  connected_ = ready_ = false;
}

// Closes first, so that the listener may connect again from `disconnected` without losing the new
// connection.
void NetSocket::lose() {
  Close();
  tell(&Listener::disconnected);
}

void NetSocket::arrived(std::string_view bytes) {
  const auto number = number_;
  frames_.add(bytes);
  while (auto packet = frames_.next()) {
    if (packet->system() == 0 && packet->message() == 0) {
      // `PacketServer::accept` sends this 1. A greeting without a body reads as 0 and ends the
      // connection.
      if (packet->readUInt() != 1) return lose();
      if (std::exchange(ready_, true)) continue;
      Timers::unschedule(deadline_);
      tell(&Listener::ready);
    } else {
      Log::journal("received", nameOf(*packet));
      tell(&Listener::received, *packet);
    }
    // The listener may have closed or reconnected, and then `frames_` no longer belongs to these
    // bytes.
    if (number != number_) return;
  }
  if (frames_.broken()) lose();
}

void NetSocket::SendToSrv(const NetPacket& packet) {
  const std::string frame = Frames::write(packet);
  if (!connected_ || frame.empty())
    return Log::line("Not sent: " + nameOf(packet) + (connected_ ? ", too long" : ", no connection"));
  Log::journal("packet", nameOf(packet));
  link_->send(frame);
}

NetEngine& NetEngine::getInstance() { return engineState<NetEngine>(); }

NetEngine::NetEngine() {
  Phases::add(Phases::Purge, [this](double) { socket_.reset(); });
}

void NetEngine::initSocket() {
  if (!socket_) socket_ = std::make_unique<NetSocket>();
}

}  // namespace pv
