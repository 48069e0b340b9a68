// The rankings of the server.
#pragma once

#include <optional>

#include "Role.h"
#include "app/gamedefine/server/Rankings.h"

namespace standin {

/// The role's own row, or that of its guild; nothing if it is not ranked.
std::optional<Proto::Public::TPlayerToplist> rankOf(Role& role, RankKind kind);

}  // namespace standin
