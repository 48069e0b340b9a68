/*
 * Declares the guild's requests, one method for each. They return nothing: answers come as
 * separate messages, or through the callback where a method takes one.
 */
#pragma once

#include <cstdint>
#include <string>

#include "app/gamebase/mvc/Proxy.h"
#include "app/gamedefine/server/RuleDef.h"
#include "schema/binary/guild.h"
#include "schema/remote/guild.h"

using Define::GuildSearch;

/// Sends the requests of the guild.
class GuildProxy : public Proxy {
 public:
  using PlayerInfo = Proto::Game::IGuildProxy::getGuildPlayerInfo;

  // The name comes first, as in the event that is forwarded to this method.
  void createGuild(const std::string& guildName, const std::string& guildNotice);
  void getGuildInfo();
  void getGuildMember();
  // Asks about the guild whose id is in the player cache, so no id is passed.
  void getGuildPlayerInfo(const RemoteAnswer<PlayerInfo>& answer);
  void getGuildList();
  void sendGuildEmail(const std::string& title, const std::string& content);
  void getJoinApplyMsgList();
  void leftGuild();
  void joinGuildApply(std::int64_t guildId);
  /// Role 0 stands for all applicants.
  void joinApplyResult(bool approved, std::int64_t roleId);
  void invitePlayer(int playerId);
  // Takes a plain number, of which only the lowest eight bits are sent.
  void changeGuildPos(std::int64_t changeId, int pos);
  void deleteMember(std::int64_t removeId);
  // The limits are narrowed for sending, so keep them non-negative and within the fields' sizes.
  void updateMemo(const std::string& content, int lvLimit, std::int64_t fightLimit, int approveLimit);
  void CheckGuildName(const std::string& guildName,
                      const pv::OwnedCallback<const Protos::ServerReqCheckGuildNameResult&>& onAnswer);
  void GuildLog();
  void FindGuild(GuildSearch flag, const std::string& content);
  void ChangeName(const std::string& name);

  // Kinds and boxes count from 1.
  void ReqFeteInfo();
  void ReqFete(int type);
  void ReqOpenFeteBox(int id);
  void ReqGuildPlayerPacketInfo();
  void ReqGuildPacketInfo();
  void ReqGetGuildPacket(int type);
  void ReqSendGuildPlayerPacket(int type);
  // Names one particular packet, unlike the methods above that take a type.
  void ReqGetGuildPlayerPacket(std::uint32_t sid);
};
