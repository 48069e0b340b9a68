/*
 * Signs requests, posts them to the back end and sorts the answers into success and failure.
 * `send` builds the body once and hands it to `trySend`, whose callback asks `failureOf` for the
 * outcome and then calls back or schedules another try. Reports go through `report`, which adds
 * the common parameters and sets neither retries nor callbacks, so their failures pass silently.
 * `post` skips both the signing and the judging.
 */
#include "app/common/HttpUtil.h"

#include <memory>

#include "app/common/Scheduler.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/files/Digest.h"
#include "engine/files/Json.h"
#include "engine/net/Http.h"

namespace HttpUtil {
namespace {

/// What has failed in a request to the back end; nothing if it succeeded.
std::optional<Failure> failureOf(const std::string& status, const std::optional<pv::Json>& reply) {
  // Without a JSON record under status 200 the code stays -1, which `trySend` takes as leave to
  // retry. A status that is not a number becomes 0.
  if (status != "200" || !reply || !reply->isRecord())
    return Failure{.status = static_cast<int>(StringUtil::toNumber(status).value_or(0))};
  const pv::Json& code = (*reply)["code"];
  // A null code counts as success, just as 0 does.
  if (code.isNull() || code == pv::Json(0)) return std::nullopt;
  return Failure{.code = static_cast<int>(code.toInteger(1)), .reason = (*reply)["reason"].toText()};
}

// The callbacks hold `request`, which keeps it alive until the last answer. With 2 retries there
// are up to 3 posts, and `onFailed` hears only of the last.
void trySend(const std::shared_ptr<Request>& request, const std::string& body, int triesLeft) {
  const auto answered = [=](const std::string& status, const std::optional<std::string>& text) {
    const auto reply = text ? pv::jsonDecode(*text) : std::nullopt;
    const auto failure = failureOf(status, reply);
    if (!failure) {
      if (request->onSuccess) request->onSuccess(*reply);
    } else if (failure->code == -1 && triesLeft > 0) {
      // Sends the same body again, so the signature and any time in the parameters stay those of
      // the first try.
      Scheduler::scheduleOnce(request->retryDelay, [=] { trySend(request, body, triesLeft - 1); });
    } else if (request->onFailed) {
      request->onFailed(*failure);
    }
  };
  pv::Http::request("POST", request->ip + "?action=" + request->action, body, answered);
}

void report(const char* action, Params params) {
  // The common parameters go in front, and the signature covers them in this order.
  params.insert(params.begin(), {{"appVer", settings().APP_VERSION},
                                 {"platform", agentConfig().getRealAgent()},
                                 {"device", pv::Device::id()},
                                 {"time", pv::Clock::now()}});
  send({.action = action, .ip = agentConfig().centerURL, .params = std::move(params)});
}

}  // namespace

std::string sign(const std::string& text) { return pv::PVMD5(text + agentConfig().logkey); }

// The signature covers the query as it is sent, with values already encoded, but not itself. Names
// are not encoded, so they must be fit for a URL as they are. Without parameters the result is
// just "sign=…", the signature of an empty text.
std::string signedQuery(const Params& params) {
  std::string query;
  for (const auto& [name, value] : params)
    query += (query.empty() ? "" : "&") + name + "=" + pv::Http::urlEncode(value.text());
  return query + (query.empty() ? "sign=" : "&sign=") + sign(query);
}

void send(Request request) {
  // The body and the number of tries are read before `request` is moved from below.
  const std::string body = signedQuery(request.params);
  const int tries = request.retryTimes;
  trySend(std::make_shared<Request>(std::move(request)), body, tries);
}

void post(const std::string& url, pv::OwnedCallback<const std::optional<std::string>&> onAnswer) {
  // The status is dropped, so `onAnswer` cannot tell an error page from a proper reply.
  pv::Http::request("POST", url, "",
                    [onAnswer](const auto& /*status*/, const auto& text) { onAnswer(text); });
}

void reportStep(ReportStepType step) { report("report_step", {{"step", static_cast<int>(step)}}); }

void reportBug(BugInfoType code, const std::string& text) {
  report(HttpActionType::REPORT_BUG, {{"code", static_cast<int>(code)}, {"text", text}});
}

void updatePlayer() {
  // Values are read at the moment of the call, so the cache must already hold the change.
  auto& player = Cache::playerCache();
  report(HttpActionType::UPDATE_PLAYER, {{"role", player.getEntityInfo().handle},
                                         {"name", player.getEntityInfo().entityName},
                                         {"level", player.getLevel()},
                                         {"photo", player.getPhoto()}});
}

}  // namespace HttpUtil
