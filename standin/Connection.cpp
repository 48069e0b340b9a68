/*
 * Sends records to one client and ties its connection to an account and a role. `setAccount` and
 * `enter` both leave the former role first, so its timers and session end before anything new
 * begins. Closing takes the connection out of the server's map, then leaves, then closes the
 * socket.
 */
#include "Connection.h"

#include "GameServer.h"
#include "ServerTime.h"
#include "Tampering.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "engine/core/Clock.h"
#include "engine/core/Literal.h"
#include "engine/net/RecordType.h"
#include "schema/binary/chat.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsgex.h"

namespace standin {

void Connection::send(pv::RecordRef message) const {
  pv::NetPacket packet(message.type().key);
  pv::Record::write(packet, message);
  const auto& delayOf = server_.transient<Tampering>().delayOf;
  const std::optional<double> delay = delayOf ? delayOf(message) : 0;
  // No hook means 0, which sends at once; a hook that returns no value drops the message. A late
  // packet keeps the socket and the client, not this connection, which may be gone by then.
  if (delay == 0)
    server_.socket_.send(client_, packet);
  else if (delay)
    server_.after(*delay,
                  [&socket = server_.socket_, client = client_, packet] { socket.send(client, packet); });
}

void Connection::tip(const std::string& text) const {
  send(Protos::ServerSendTipMsg{.tipMsg = pv::literal(text),
                                .type = Define::number(Define::ETipMsgType::ttMessage)});
}

void Connection::tipRefusal(const pv::RecordType* request, const std::string& text) {
  constexpr double TOGETHER = 200;  // milliseconds
  const double now = pv::steadyMilliseconds();
  // Time runs from the last tip told, as silent ones don't renew it: of equal refusals at 0, 150
  // and 250 ms the first and third are shown.
  if (lastRefusal_.request == request && lastRefusal_.text == text && now - lastRefusal_.at < TOGETHER)
    return;
  lastRefusal_ = {request, text, now};
  tip(text);
}

void Connection::setAccount(const std::string& account) {
  leave();
  account_ = account;
  if (account.empty()) return;
  // A copy, because `close` takes entries out of the map during the loop.
  const auto connections = server_.connections_;
  for (const auto& [client, other] : connections)
    if (other.get() != this && other->account_ == account)
      other->close(Proto::Public::EKickOutReason::EKickOutReasonByElseLogin);
}

void Connection::enter(Role& role) {
  leave();
  role_ = &role;
  role.connection_ = this;
  for (const auto& [step, push] : server_.entries_) server_.run(this, [&] { push(role); });
}

void Connection::leave() {
  Role* const role = std::exchange(role_, nullptr);
  if (!role) return;
  role->connection_ = nullptr;
  server_.timers_.cancelAllOf(role->id());
  // Comes before the clearing, so that listeners still find the session.
  role->notify(RoleLeft{});
  role->session_.clear();
}

bool Connection::mayLogIn() {
  const std::uint32_t now = shortTime();
  if (std::exchange(loginSecond_, now) != now) logins_ = 0;
  return ++logins_ <= 5;
}

void Connection::close(Proto::Public::EKickOutReason reason) {
  // Must come before `close`, which unties the role and ends the line.
  if (role_)
    role_->push(Proto::Command::ECmdCoreCommand::ECmdCoreKillUser,
                Proto::Game::SIntType{.value = static_cast<int>(reason)});
  close();
}

void Connection::close() {
  const auto self = server_.connections_.extract(client_);  // keeps this alive until the end
  leave();
  server_.socket_.close(client_);
}

}  // namespace standin
