/*
 * Packs the guild's requests into messages and sends them. Those sent with sendProto expect
 * nothing here: an answer arrives as a message of its own, which GuildController listens for. A
 * few calls use invoke or ask instead, and where they take a callback, the answer goes to it.
 * Nothing is checked or stored, so the callers' values must already fit the fields.
 */
#include "app/modules/Guild/GuildProxy.h"

#include "app/export/PimNetEngine.h"
#include "app/modules/Player/PlayerCache.h"

using namespace Protos;
using PimNetEngine::sendProto;

void GuildProxy::createGuild(const std::string& guildName, const std::string& guildNotice) {
  sendProto(ClientAddGuild{.guildName = guildName, .guildNotice = guildNotice});
}

void GuildProxy::getGuildInfo() { sendProto(ClientGuildInfo{}); }

void GuildProxy::getGuildMember() { sendProto(ClientGuildMember{}); }

void GuildProxy::getGuildPlayerInfo(const RemoteAnswer<PlayerInfo>& answer) {
  // The guild is taken from the player cache, so the id must have been stored there before this
  // call.
  invoke(PlayerInfo{.guildId = static_cast<int>(Cache::playerCache().getGuildId())}, answer);
}

void GuildProxy::getGuildList() { sendProto(ClientGuildList{}); }

void GuildProxy::sendGuildEmail(const std::string& title, const std::string& content) {
  sendProto(ClientReqSendEmail{.title = title, .content = content});
}

void GuildProxy::getJoinApplyMsgList() { sendProto(ClientJoinApplyMsgList{}); }

void GuildProxy::leftGuild() { sendProto(ClientLeftGuild{}); }

void GuildProxy::joinGuildApply(std::int64_t guildId) {
  // The message holds 32 bits, so only ids within that range arrive unchanged.
  sendProto(ClientJoinApply{.guildId = static_cast<std::uint32_t>(guildId)});
}

void GuildProxy::joinApplyResult(bool approved, std::int64_t roleId) {
  // The id keeps its 64 bits, and 0 passes through untouched.
  sendProto(ClientJoinApplyResult{.result = approved, .applyId = roleId});
}

void GuildProxy::invitePlayer(int playerId) {
  // The inviter is always the player himself, so callers name only the guest.
  const auto self = static_cast<int>(Cache::playerCache().getActorId());
  invoke(Proto::Game::IGuildProxy::invitePlayer{.fromPlayerId = self, .toPlayerId = playerId});
}

void GuildProxy::changeGuildPos(std::int64_t changeId, int pos) {
  // The number of the post must lie between 0 and 255.
  sendProto(ClientChangeGuildPos{.changeId = changeId, .pos = static_cast<std::uint8_t>(pos)});
}

void GuildProxy::deleteMember(std::int64_t removeId) { sendProto(ClientDeleteMember{.removeId = removeId}); }

void GuildProxy::updateMemo(const std::string& content, int lvLimit, std::int64_t fightLimit,
                            int approveLimit) {
  // The fields are smaller than the parameters, and braces refuse to narrow without a cast. The
  // level limit must fit 16 bits, the fight limit 32 and the approval 8: a level limit of 70000
  // would arrive as 4464.
  sendProto(ClientUpdateMemo{.content = content,
                             .levelLimit = static_cast<std::uint16_t>(lvLimit),
                             .fightLimit = static_cast<std::uint32_t>(fightLimit),
                             .approveLimit = static_cast<std::uint8_t>(approveLimit)});
}

void GuildProxy::CheckGuildName(const std::string& guildName,
                                const pv::OwnedCallback<const ServerReqCheckGuildNameResult&>& onAnswer) {
  // Ties the answer to this one question, so that the callback can tell which name was checked.
  ask<ServerReqCheckGuildNameResult>(ClientReqCheckGuildName{.guildName = guildName}, onAnswer);
}

void GuildProxy::GuildLog() { sendProto(ClientGuildLog{}); }

void GuildProxy::FindGuild(GuildSearch flag, const std::string& content) {
  sendProto(ClientReqFindGuild{.flag = static_cast<std::uint8_t>(flag), .content = content});
}

void GuildProxy::ChangeName(const std::string& name) {
  sendProto(ClientReqChangeGuildName{.guildName = name});
}

void GuildProxy::ReqFeteInfo() { sendProto(ClientReqFeteInfo{}); }

// Kinds of rites, box ids and packet types all travel in eight bits.
void GuildProxy::ReqFete(int type) { sendProto(ClientReqFete{.type = static_cast<std::uint8_t>(type)}); }

void GuildProxy::ReqOpenFeteBox(int id) {
  sendProto(ClientReqOpenFeteBox{.id = static_cast<std::uint8_t>(id)});
}

void GuildProxy::ReqGuildPlayerPacketInfo() { sendProto(ClientReqGuildPlayerPacketInfo{}); }

void GuildProxy::ReqGuildPacketInfo() { sendProto(ClientReqGuildPacketInfo{}); }

void GuildProxy::ReqGetGuildPacket(int type) {
  sendProto(ClientReqGetGuildPacket{.packetTy = static_cast<std::uint8_t>(type)});
}

void GuildProxy::ReqSendGuildPlayerPacket(int type) {
  sendProto(ClientReqSendGuildPlayerPacket{.ty = static_cast<std::uint8_t>(type)});
}

void GuildProxy::ReqGetGuildPlayerPacket(std::uint32_t sid) {
  // The sid is already as wide as its field and needs no cast.
  sendProto(ClientReqGetGuildPlayerPacket{.sid = sid});
}
