// The guilds of the world: who is in them, and who may do what.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Role.h"
#include "config/Guild.h"
#include "schema/binary/guild.h"

namespace standin {

struct GuildMember {
  std::int64_t roleId = 0;
  GuildPost post = GuildPost::member;
  std::uint32_t contribution = 0;
  std::uint32_t lastLogout = 0;  // short time
  SAVED(GuildMember, roleId, post, contribution, lastLogout);
};

struct Guild {
  static constexpr std::uint8_t BY_HAND = 1, AT_ONCE = 2;  // how applicants get in

  std::uint32_t id = 0;
  std::string name, notice;
  int level = 1;
  std::uint32_t exp = 0;  // within the level
  std::uint16_t levelLimit = 0;
  std::uint32_t fightLimit = 0;
  std::uint8_t approval = BY_HAND;
  std::uint32_t lastLetter = 0;  // short time
  std::vector<GuildMember> members;
  std::vector<std::int64_t> applicants;
  std::vector<Protos::CommGuildLogData> log;
  SAVED(Guild, id, name, notice, level, exp, levelLimit, fightLimit, approval, lastLetter, members,
        applicants, log);

  GuildMember* find(std::int64_t roleId);
  const GuildMember& leader() const;
};

/// Null for a role without a guild.
Guild* findGuildOf(Role& role);
/// Refuses a role without a guild.
Guild& guildOf(Role& role);
std::vector<Role*> onlineMembers(World& world, const Guild& guild);
/// Adds to what the role has contributed and to the guild's experience, which may raise its level.
void contribute(Role& role, int contribution, int experience);

/// Lets the sample people take shares of the red packets that players send. `./play` does so.
void startGrabbing(GameServer& server);

/// Notified to a role that was let into a guild.
struct GuildJoined {};

/// Notified to each member when an officer writes to the whole guild.
struct GuildLetter {
  std::string sender, title, text;
};

}  // namespace standin
