// The rankings of the server.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "Role.h"
#include "app/gamedefine/server/Rankings.h"

namespace standin {

/// The role's own row, or that of its guild; nothing if it is not ranked.
std::optional<Proto::Public::TPlayerToplist> rankOf(Role& role, RankKind kind);

/// Call it when a role has got further in a list, which is a ranking or the toplist of an activity. Among
/// equals, who was there first is ahead.
void noteRise(Role& role, std::int64_t list);
/// All roles, those first that have got no further for the longest time.
std::vector<Role*> rolesByLastRise(World& world, std::int64_t list);

}  // namespace standin
