// How a role appears to others: its name, its head photo and its card.
#pragma once

#include <string>

#include "Role.h"
#include "schema/remote/gamepublic.h"

namespace standin {

struct Renamed {};

/// Whether a letter can't be seen. With such letters a name could look like another one, or like none.
bool isUnseen(char32_t letter);
bool isValidRoleName(const std::string& name);
/// The number of the role's photo at the back end; 0 for the default head.
int photoOf(Role& role);

/// The head id by which others know the face: the hairstyle.
inline std::uint32_t headOf(const Role& role) { return role.actor.hair; }

/// How remote calls name a role.
Proto::Public::SEntityId entityIdOf(const Role& role);
/// What other players are shown of it. The sample people count as online.
Proto::Public::SPublicMiniPlayer playerCardOf(Role& role);

}  // namespace standin
