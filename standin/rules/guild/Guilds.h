// The guilds of the world: who is in them, and who may do what.
#pragma once

#include <cstdint>
#include <map>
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

/// All guilds by their ids.
std::map<std::uint32_t, Guild>& guildsOf(World& world);
/// Null for a role without a guild.
Guild* findGuildOf(Role& role);
/// Refuses a role without a guild.
Guild& guildOf(Role& role);
std::vector<Role*> onlineMembers(World& world, const Guild& guild);
/// Makes a guild that anybody may join, once an officer lets him in.
Guild& createGuild(Role& leader, const std::string& name, const std::string& notice);
/// Drops what a feature has kept by guild for those that have ended.
void forgetEndedGuilds(World& world, auto& byGuild) {
  std::erase_if(byGuild, [&](const auto& entry) { return !guildsOf(world).contains(entry.first); });
}
/// Adds an entry of this moment to the guild's log.
void addLog(Guild& guild, Protos::CommGuildLogData entry);
/// Tells the officers of somebody who has begun to wait for their answer.
void announceApplicant(const Guild& guild, const Role& applicant);
/// Role 0 stands for all applicants. Returns false if there was no room for somebody, who then goes on
/// waiting.
bool answerApplicants(World& world, Guild& guild, bool isApproved, std::int64_t roleId);
/// Adds to what the role has contributed and to the guild's experience, which may raise its level.
void contribute(Role& role, int contribution, int experience);

/// Adds the guilds of the sample people, and what these do in the guilds of players.
void addSampleGuilds(GameServer& server);
/// Lets the sample people take shares of the red packets that players send. `./play` does so.
void startGrabbing(GameServer& server);

/// Notified to a role that has founded a guild.
struct GuildFounded {};

/// Notified to a role that was let into a guild.
struct GuildJoined {};

/// Notified to each member when an officer writes to the whole guild.
struct GuildLetter {
  std::string sender, title, text;
};

}  // namespace standin
