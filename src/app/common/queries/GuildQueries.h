#pragma once

#include "app/common/FeatureQueries.h"
#include "schema/remote/gamepublic.h"

// TODO(guild): ask the guild cache and proxy instead, and raise `GUILD_MEMBERS_CHANGED`.
struct GuildQueries {
  struct Member {
    Proto::Public::SPublicMiniPlayer miniPlayer = {};
    int position = 1;  // 1 to 5, the leader
  };

  GuildQueries();

  Query<bool()> hasGuild;
  Query<std::string()> getName;
  Query<int()> getLevel;
  Query<std::vector<Member>()> getGuildMembers;
  /// Requests the members.
  std::function<void()> getGuildPlayerInfo = [] {};

  static GuildQueries sample();
};
