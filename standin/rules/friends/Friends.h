// Who is whose friend, and who has asked for it or is blocked.
#pragma once

#include <cstdint>

#include "Role.h"

namespace standin {

bool areFriends(World& world, std::int64_t one, std::int64_t other);
/// Whether `role` has put that player on the black list.
bool hasBlocked(Role& role, std::int64_t otherId);
/// Notified for both when they have become friends.
struct FriendMade {
  std::int64_t friendId = 0;
};
/// Makes them friends and tells both.
void befriend(Role& one, Role& other);
/// Raises the friendship of two players. Means nothing to strangers.
void raiseFriendship(Role& one, Role& other, std::uint32_t points);
/// Two friends have done something together: also tells both of it.
void bringCloser(Role& one, Role& other, std::uint32_t points);

}  // namespace standin
