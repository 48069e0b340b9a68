#pragma once

#include <string>

#include "app/gamedefine/client/EventType.h"

struct EventType::GuildCreateGuild {
  std::string guildName, guildNotice;
};
struct EventType::GuildSendEmail {
  std::string title, content;
};
struct EventType::GuildCheckName {
  std::string guildName;
};

/// `getOwnGuildInfo` has changed.
FEATURE_EVENT(GUILD_INFO_CHANGED, GuildInfoChanged);
struct EventType::GuildInfoChanged {};

/// The list of the guild's members has changed.
FEATURE_EVENT(GUILD_MEMBERS_CHANGED, GuildMembersChanged);
struct EventType::GuildMembersChanged {};
