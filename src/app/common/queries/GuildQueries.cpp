/*
 * Takes a guild id of 0 in the player cache as no guild, and builds a sample guild from the sample
 * friends.
 */
#include "app/common/queries/GuildQueries.h"

#include "app/common/queries/FriendQueries.h"
#include "app/modules/Player/PlayerCache.h"

GuildQueries::GuildQueries() {
  hasGuild = [] { return Cache::playerCache().getGuildId() != 0; };
}

GuildQueries GuildQueries::sample() {
  std::vector<Member> members;
  int position = 5;
  // Positions fall from 5 and stop at 1: six friends get 5, 4, 3, 2, 1, 1.
  for (const auto& person : FriendQueries::sample().getFriendList())
    members.push_back({person.miniPlayer, std::max(1, position--)});

  GuildQueries guild;
  guild.hasGuild.answer(true);
  guild.getName.answer("听潮阁");
  guild.getLevel.answer(3);
  guild.getGuildMembers.answer(members);
  return guild;
}
