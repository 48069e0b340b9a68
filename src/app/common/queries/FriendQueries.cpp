/*
 * Builds a sample set of answers around an invented list of friends. The single-friend query
 * answers with the first name of that list.
 */
#include "app/common/queries/FriendQueries.h"

FriendQueries FriendQueries::sample() {
  FriendQueries friends;
  friends.isFriend.answer(true);
  friends.getFriendInfoById.answer(Friend{.name = "柳听澜"});

  std::vector<Friend> list;
  for (const char* name :
       {"柳听澜", "半篙春水", "不系舟", "阿蘅", "老篾匠", "一蓑烟雨", "芦花小满", "石头"}) {
    // Taken before the push, so it starts at 0. It varies the entries: levels fall from 52 by 3,
    // careers alternate between 1 and 2, and every third friend is offline.
    const int index = static_cast<int>(list.size());
    list.push_back({.name = name,
                    .miniPlayer = {.entityId = {.id = -1 - index},  // no real player's
                                   .name = name,
                                   .career = static_cast<std::int8_t>(1 + index % 2),
                                   .level = static_cast<std::int8_t>(52 - 3 * index),
                                   .online = index % 3 != 2}});
  }
  friends.getFriendList.answer(list);
  return friends;
}
