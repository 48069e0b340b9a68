// Logins through a channel's SDK are verified by the game's back end, which tells the account's name.
#pragma once

#include <functional>
#include <string>

#include "app/common/HttpUtil.h"

namespace AgentLogin {

struct User {
  std::string name, token;
};

/// `data` is what the SDK said; its "us_type" chooses the way. An unknown type asks nothing. At most one of
/// the functions is called, and none when the answer lacks what the channel needs.
void getUserInfo(const pv::Json& data, std::function<void(const User&)> successCallback,
                 std::function<void(const HttpUtil::Failure&)> failedCallback);

}  // namespace AgentLogin
