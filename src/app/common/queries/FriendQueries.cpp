#include "app/common/queries/FriendQueries.h"

FriendQueries FriendQueries::sample() {
  FriendQueries friends;
  friends.isFriend.answer(true);
  friends.getFriendInfoById.answer(Friend{.name = "柳听澜"});
  return friends;
}
