#pragma once

#include "app/managers/Event.h"

/// The list of the guild's members has changed.
FEATURE_EVENT(GUILD_MEMBERS_CHANGED, GuildMembersChanged);
struct EventType::GuildMembersChanged {};
