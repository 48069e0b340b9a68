// Signed HTTP requests and reports to the game's back end.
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
  int code = -1;  // -1: no complete response; else the back end's error code
  std::string reason;
  int status = 0;  // the HTTP status, for code -1
};

using Params = std::vector<std::pair<std::string, StringUtil::Argument>>;

struct Request {
  std::string action;
  std::string ip;  // one of the addresses of `agentConfig()`
  Params params = {};
  int retryTimes = 0;  // retries after a connection failure
  double retryDelay = 1;
  pv::OwnedCallback<const pv::Json&> onSuccess = {};
  pv::OwnedCallback<const Failure&> onFailed = {};
};
/// Calls either `onSuccess` or `onFailed`, once and asynchronously.
void send(Request request);
/// An unsigned POST without a body. `onAnswer` gets the text of the reply, or nothing if none came.
void post(const std::string& url, pv::OwnedCallback<const std::optional<std::string>&> onAnswer);

// Reports are fire-and-forget.
void reportStep(ReportStepType step);
void reportBug(BugInfoType code, const std::string& text);
/// Reports the player as he is now, after a change of his name, level or photo.
void updatePlayer();

/// The signature of a text with the key that we share with the back end.
std::string sign(const std::string& text);
/// "a=1&b=2&sign=…", with URL-encoded values.
std::string signedQuery(const Params& params);

}  // namespace HttpUtil
