/*
 * Plays a role over a socket to the server on this machine, beside the game's own client. A record
 * to send is packed into a packet, framed and put on the link, and `send` then settles the
 * harness, so that the server's replies have gone through `receive` into `received` before the
 * caller goes on. Calls are told apart by the number in `lastCall_`, which refusals and answers
 * carry back.
 */
#include "OtherPlayer.h"

#include "engine/net/CPimCdeSerializestream.h"
#include "proto/ProtoManager.h"
#include "schema/binary/login.h"

using namespace Protos;

namespace {

// The structure id comes first in the frame, and the record's fields follow it in the same stream,
// so the id has to be read before the record.
pv::AnyRecord recordOf(const ServerRemotePush& push) {
  pv::CPimCdeSerializestream frame(push.frame.bytes);
  const std::int32_t structureId = frame.readInt();
  for (const pv::SchemaFile* file : pv::schemaFiles())
    for (const pv::RecordType* type : file->records)
      if (type->uid == structureId) return pv::Record::read(frame, *type);
  throw pv::Error("a push has the unknown structure id " + std::to_string(structureId));
}

}  // namespace

OtherPlayer::OtherPlayer(pv::Headless& app, standin::Role& role, const std::string& password)
    : app_(app), role_(role) {
  app_.settle();  // the game's client may be connecting
  role.server().expectOtherPlayer();
  link_ = std::make_unique<pv::Link>("127.0.0.1", role.server().port(),
                                     pv::Link::Events{.received = [this](auto bytes) { receive(bytes); }});
  send(ClientLoginAuth{.accountName = role.account, .accountPwd = password});
  send(ClientReqEnterGame{.actorId = role.id()});
  if (last<ServerReqEnterGame>().result != 0) throw pv::Error(role.name() + " can't enter the game");
}

void OtherPlayer::send(pv::RecordRef message) {
  if (!link_) throw pv::Error("this player has left");
  pv::NetPacket packet(message.type().key);
  pv::Record::write(packet, message);
  link_->send(pv::Frames::write(packet));
  app_.settle();
}

void OtherPlayer::tryToCall(const pv::Operation& operation, pv::RecordRef arguments) {
  pv::CPimCdeSerializestream stream;
  pv::Record::write(stream, arguments);
  send(ClientRemoteCall{
      .callId = ++lastCall_, .operation = operation.number, .arguments = {stream.bytes().data()}});
}

pv::AnyRecord OtherPlayer::call(const pv::Operation& operation, pv::RecordRef arguments) {
  tryToCall(operation, arguments);
  // Refusals of earlier calls stay in `received`, so the number decides: after the third call only
  // a refusal with `callId` 3 throws.
  for (const auto& refusal : received.all<ServerRemoteRefusal>())
    if (refusal.callId == lastCall_) throw standin::Refusal(refusal.text, refusal.code);
  const auto answer = last<ServerRemoteAnswer>();
  // Without a reply to this call, the last answer is still that of an earlier one.
  if (answer.callId != lastCall_) throw pv::Error(std::string(operation.name) + " got no answer");
  pv::CPimCdeSerializestream results(answer.results.bytes);
  return operation.results ? pv::Record::read(results, *operation.results) : pv::AnyRecord{};
}

void OtherPlayer::leave() {
  link_.reset();
  app_.settle();
}

void OtherPlayer::receive(std::string_view bytes) {
  frames_.add(bytes);
  // The bytes of one arrival may complete several packets or none; the loop takes out all that are
  // whole.
  while (auto packet = frames_.next()) {
    const pv::AnyRecord message = ProtoManager::createProto({packet->system(), packet->message()}, *packet);
    if (!message) continue;  // the greeting
    received.push_back(message);
    if (const auto* push = message.get<ServerRemotePush>()) received.push_back(recordOf(*push));
  }
}
