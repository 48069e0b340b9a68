// Has the back end verify a login through a channel's SDK. The answer holds the account name.
#pragma once

#include <functional>
#include <string>

#include "app/common/HttpUtil.h"

namespace AgentLogin {

struct User {
  std::string name, token;
};

/// `data` is the SDK's result; its "us_type" selects the request, and an unknown type sends none. At most one
/// callback is called, and none if the answer lacks a field that the channel needs.
void getUserInfo(const pv::Json& data, std::function<void(const User&)> successCallback,
                 std::function<void(const HttpUtil::Failure&)> failedCallback);

}  // namespace AgentLogin
