// Signed requests to the game's back end, and the reports that it gets.
#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/HttpActionType.h"
#include "engine/core/Owner.h"

namespace pv {
class Json;
}

namespace HttpUtil {

struct Failure {
  int code = -1;  // -1: no whole answer came; else the back end refuses
  std::string reason;
  int status = 0;  // of HTTP, for code -1
};

using Params = std::vector<std::pair<std::string, StringUtil::Argument>>;

struct Request {
  std::string action;
  std::string ip;  // one of the addresses of `agentConfig()`
  Params params = {};
  int retryTimes = 0;  // after a lost connection
  double retryDelay = 1;
  pv::OwnedCallback<const pv::Json&> onSuccess = {};
  pv::OwnedCallback<const Failure&> onFailed = {};
};
/// One of the two functions is called once, later.
void send(Request request);
/// An unsigned POST without a body. `onAnswer` gets the text of the reply, or nothing if none came.
void post(const std::string& url, pv::OwnedCallback<const std::optional<std::string>&> onAnswer);

// Sent and forgotten.
void reportStep(ReportStepType step);
void reportBug(BugInfoType code, const std::string& text);
/// The player's level has changed.
void updatePlayer();

/// What proves to the back end, and to us, that a text comes from someone who has the key.
std::string sign(const std::string& text);
/// "a=1&b=2&sign=…", the values encoded for an address.
std::string signedQuery(const Params& params);

}  // namespace HttpUtil
