#include "app/modules/Login/LoginProxy.h"

#include "app/common/HttpUtil.h"
#include "app/common/langReader.h"
#include "app/export/PimNetEngine.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Login/LoginCache.h"
#include "engine/files/Json.h"
#include "engine/net/Http.h"

using pv::Json;
using pv::Http::urlEncode;

namespace {

void tip(int text) {
  EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(text)});
}

void call(const std::function<void()>& function) {
  if (function) function();
}

/// The back end marks a success by 1 or "1".
bool succeeded(const Json& reply) { return reply["ret"] == Json(1) || reply["ret"] == Json("1"); }

Json decoded(const std::string& text) { return pv::jsonDecode(text).value_or(Json()); }

}  // namespace

void LoginProxy::ask(const std::string& url, const std::string& query,
                     std::function<void(const std::optional<std::string>&)> answer) {
  if (url.empty()) return;
  pv::Http::request(
      "POST", url + query, "",
      [alive = std::weak_ptr(self_), answer = std::move(answer)](const auto&, const auto& text) {
        if (alive.lock()) answer(text);
      });
}

void LoginProxy::httpGetEntranceInfo(const LoginRequest& request) {
  const auto& build = settings();
  ask(build.ENTRY_URL,
      "id=" + std::to_string(build.ENTRANCE_ID) + "&game_code=" + urlEncode(build.PRODUCT_CODE),
      [this, request](const std::optional<std::string>& text) {
        // Silence counts as a failure, so that the player hears of it.
        const Json reply = decoded(text.value_or(""));
        if (!succeeded(reply)) return call(request.onFailed);
        serverListURL_ = reply["server_list_url"].toText();
        loginURL_ = reply["login_url"].toText();
        noticeURL_ = reply["notice_url"].toText();
        call(request.onSuccess);
      });
}

void LoginProxy::httpGetServerList(const LoginRequest& request) {
  const auto& build = settings();
  const std::string query = "ret=1&&uid=" + urlEncode(Cache::loginCache().getUserName()) +
                            "&salt=" + urlEncode(build.TEST_ACCOUTSLAT) +
                            "&channelCode=" + urlEncode(build.AGENT_CODE) + "&ver=1.00.00";
  ask(serverListURL_, query, [request](const std::optional<std::string>& text) {
    const Json reply = decoded(text.value_or(""));
    if (!succeeded(reply)) return call(request.onFailed);
    Cache::loginCache().updateServerList(reply);
    call(request.onSuccess);
  });
}

void LoginProxy::httpGetLoginInfo(const LoginRequest& request) {
  auto& cache = Cache::loginCache();
  const std::string agent = urlEncode(settings().AGENT_CODE);
  const std::string query = "uid=" + urlEncode(cache.getUserName()) + "&udid=0&channel=" + agent +
                            "&sub_channel=" + agent +
                            "&plat=pc&serverid=" + std::to_string(cache.getCurSelectServerId());
  ask(loginURL_, query, [this, request, number = ++loginInfoAsked_](const std::optional<std::string>& text) {
    if (!text) return call(request.onFailed);
    const auto fields = StringUtil::split(*text, ",");
    // An answer that was overtaken must not replace what the player has typed since.
    if (number == loginInfoAsked_ && fields.size() >= 3 && fields[0] == "1" && !fields[1].empty() &&
        !fields[2].empty()) {
      Cache::loginCache().setUserName(fields[1].substr(1));
      Cache::loginCache().setPassword(fields[2].substr(1));
    }
    call(request.onSuccess);
  });
}

void LoginProxy::httpNotice(const LoginRequest& request) {
  ask(noticeURL_, "", [request](const std::optional<std::string>& text) {
    const Json reply = decoded(text.value_or(""));
    if (reply["ret"] != Json(1) && reply["ret"] != Json("true")) return call(request.onFailed);
    Cache::loginCache().updataServerNotice(reply);
    call(request.onSuccess);
  });
}

void LoginProxy::httpRecommendServer() {
  // In the account form the player chooses.
  if (!settings().SDK_LOGIN || Cache::loginCache().getLoginServerInfo()) return;
  HttpUtil::send({.action = HttpActionType::GET_RECOMMEND_SERVER,
                  .ip = agentConfig().centerURL,
                  .params = {{"uid", Cache::loginCache().getUserName()}},
                  .onSuccess = [](const Json& reply) {
                    auto& cache = Cache::loginCache();
                    if (cache.getLoginServerInfo() || reply["server"].size() == 0) return;
                    cache.setLoginServerInfo({reply["server"]});
                    EventDispatcher::dispatchEvent(EventType::LOGIN_RECOMMEND_SERVER_UPDATED);
                  }});
}

void LoginProxy::httpAccount(const char* action, const char* step, const AccountRequest& request) {
  std::vector<std::pair<std::string, StringUtil::Argument>> params{{"step", step},
                                                                   {"userName", request.userName}};
  for (const auto& [name, value] :
       {std::pair("password", &request.password), std::pair("newPassword", &request.newPassword),
        std::pair("phoneNum", &request.phoneNum), std::pair("auth_code", &request.validationCode)})
    if (!value->empty()) params.emplace_back(name, *value);
  HttpUtil::send({.action = action,
                  .ip = agentConfig().centerURL,
                  .params = std::move(params),
                  .onSuccess =
                      [onSuccess = request.onSuccess](const Json& reply) {
                        if (onSuccess) onSuccess(reply["result"].toText());
                      },
                  .onFailed =
                      [](const HttpUtil::Failure& failure) {
                        if (failure.reason.empty()) return tip(101079);
                        EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {failure.reason});
                      }});
}

void LoginProxy::connectServer() {
  const auto address = Cache::loginCache().getLoginIpAndPort();
  if (!address) return tip(101047);
  PimNetEngine::connect(address->ip, address->port);
}

void LoginProxy::loginAuthAccount() {
  auto& cache = Cache::loginCache();
  if (!cache.isUserNameValid()) return tip(101076);
  // An account of the channel's SDK has a session in place of a password.
  const bool sdk = settings().SDK_LOGIN;
  if (!sdk && !cache.isPasswordValid()) return tip(101077);
  Protos::ClientLoginAuth auth{.serverId = static_cast<std::uint32_t>(cache.getCurSelectServerId()),
                               .accountName = cache.getUserName(),
                               .accountPwd = sdk ? agentConfig().tokenKey : cache.getPassword()};
  if (agentConfig().getRealAgent() == "test") {
    auth.serverId = static_cast<std::uint32_t>(settings().SRV_ID);
    auth.accountPwd = settings().DEFAULT_PASSWORD;
  }
  cache.saveLastLoginUserInfo();
  PimNetEngine::sendProto(auth);
}

void LoginProxy::selectActorList() { PimNetEngine::sendProto(Protos::ClientSelectActorList{}); }

void LoginProxy::selectRandName(int sex) {
  PimNetEngine::sendProto(Protos::ClientSelectRandName{.sex = static_cast<std::uint8_t>(sex)});
}

void LoginProxy::createActor(const Protos::ClientCreateActor& wish) {
  if (wish.actorName.empty()) return tip(101053);
  PimNetEngine::sendProto(wish);
}

void LoginProxy::reqEnterGame(std::int64_t actorId, int x, int y) {
  entering_ = actorId;
  PimNetEngine::sendProto(
      Protos::ClientReqEnterGame{.actorId = actorId, .posx = x, .posy = y, .platfrom = "noplatfrom"});
}

void LoginProxy::reqDeleteRole(std::int64_t actorId) {
  PimNetEngine::sendProto(Protos::ClientDeleteActor{.actorId = actorId});
}
