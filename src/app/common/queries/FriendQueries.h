/*
 * Declares the questions about friends and the black list, with no answers here.
 * GuildQueries::sample() builds its members from the friend list that sample() gives.
 */
#pragma once

#include <optional>

#include "app/common/FeatureQueries.h"
#include "schema/remote/gamepublic.h"

// TODO(friends): ask the friend cache instead.
struct FriendQueries {
  struct Friend {
    std::string name;
    std::int64_t recordId = 0;
    Proto::Public::SPublicMiniPlayer miniPlayer = {};
  };

  Query<bool(const Proto::Public::SPublicMiniPlayer&)> isFriend;
  Query<std::optional<Friend>(int playerId)> getFriendInfoById;
  Query<std::vector<Friend>()> getFriendList;
  Query<std::vector<Friend>()> getBlackList;

  static FriendQueries sample();
};
