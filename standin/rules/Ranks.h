// The rankings of the server.
#pragma once

#include <optional>

#include "Role.h"
#include "schema/remote/toplist.h"

namespace standin {

/// The role's own row, or that of its guild; nothing if it is not ranked.
std::optional<Proto::Public::TPlayerToplist> rankOf(Role& role, Proto::Game::EImmediateToplistCode code);

}  // namespace standin
