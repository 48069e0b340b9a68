/*
 * Sends the login's requests over HTTP and over the game connection, and puts results into the
 * login cache. httpGetEntranceInfo() has to succeed first, because it fills entrance_ with the
 * addresses for the server list, login info and notices; the account requests and the recommended
 * server use the centre address instead. Requests on the game connection go through send(), which
 * notes them in pending_ until takePending() claims the answer or disconnect() forgets them.
 * accountFixed_ is set from connecting until disconnecting and keeps late login info from changing
 * the account.
 */
#include "app/modules/Login/LoginProxy.h"

#include "app/common/HttpUtil.h"
#include "app/common/langReader.h"
#include "app/export/PimNetEngine.h"
#include "app/globalvar/Settings.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Login/LoginCache.h"
#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "engine/net/Http.h"
#include "engine/net/RecordType.h"
#include "engine/scene/Touch.h"

using pv::Json;
using pv::Http::urlEncode;

namespace {

void tip(int text) {
  EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {langReader::getString(text)});
}

/// The back end says yes by 1 or "1".
bool isOne(const Json& value) { return value == Json(1) || value == Json("1"); }
bool succeeded(const Json& reply) { return isOne(reply["ret"]); }

/// The player's own choice wins.
void recommend(const LoginCache::Server& server) {
  // Ends here without an event both for an empty server and when one is already chosen.
  if (!server || Cache::loginCache().getLoginServerInfo()) return;
  Cache::loginCache().setLoginServerInfo(server);
  EventDispatcher::dispatchEvent(EventType::LOGIN_RECOMMEND_SERVER_UPDATED);
}

// Searches only the first group of the list for the id SRV_ID. Without a match nothing is
// recommended.
void recommendTestServer() {
  for (const auto& server : Cache::loginCache().getServerList().serverList.front())
    if (server.id() == settings().SRV_ID) return recommend(server);
}

// Text that is not JSON becomes a null value, which has no "ret" of 1, so the callers need no
// separate error path.
Json decoded(const std::string& text) { return pv::jsonDecode(text).value_or(Json()); }

}  // namespace

// A missing address is answered like a failed request, with nullopt and on the next frame, so the
// caller's callback does not run inside its own call. The query is appended without a separator,
// so the address must already end with whatever has to stand before it.
void LoginProxy::ask(const std::string& url, const std::string& query,
                     std::function<void(const std::optional<std::string>&)> answer) {
  if (!url.empty()) return HttpUtil::post(url + query, owned(std::move(answer)));
  // The entrance, which tells the address, could not be reached.
  onNextFrame([answer = std::move(answer)] { answer(std::nullopt); });
}

void LoginProxy::httpGetEntranceInfo(const LoginRequest& request) {
  const auto& build = settings();
  ask(build.ENTRY_URL,
      "id=" + std::to_string(build.ENTRANCE_ID) + "&game_code=" + urlEncode(build.PRODUCT_CODE),
      [this, request](const std::optional<std::string>& text) {
        // Silence counts as a failure, so that the player hears of it.
        const Json reply = decoded(text.value_or(""));
        if (!succeeded(reply)) return request.onFailed();
        // Replaced as a whole and only on success, so a failed repeat keeps the addresses already
        // known.
        entrance_ = {.serverListURL = reply["server_list_url"].toText(),
                     .loginURL = reply["login_url"].toText(),
                     .noticeURL = reply["notice_url"].toText(),
                     .updateListURL = reply["update_list_url"].toText(),
                     .updatePackURL = reply["update_pack_url"].toText(),
                     .openUpdate = isOne(reply["open_update"])};
        // Called after entrance_ is filled, because the caller may ask for the server list
        // straight away.
        request.onSuccess();
      });
}

void LoginProxy::httpGetServerList(const LoginRequest& request) {
  const auto& build = settings();
  const std::string query = "ret=1&&uid=" + urlEncode(Cache::loginCache().getUserName()) +
                            "&salt=" + urlEncode(build.TEST_ACCOUTSLAT) +
                            "&channelCode=" + urlEncode(build.AGENT_CODE) + "&ver=1.00.00";
  ask(entrance_.serverListURL, query, [request](const std::optional<std::string>& text) {
    const Json reply = decoded(text.value_or(""));
    if (!succeeded(reply)) return request.onFailed();
    // The cache is filled before the callback runs; httpRecommendServer() relies on that when it
    // searches the list in its own callback.
    Cache::loginCache().updateServerList(reply);
    request.onSuccess();
  });
}

void LoginProxy::httpGetLoginInfo(const LoginRequest& request) {
  auto& cache = Cache::loginCache();
  const std::string agent = urlEncode(settings().AGENT_CODE);
  const std::string query = "uid=" + urlEncode(cache.getUserName()) + "&udid=0&channel=" + agent +
                            "&sub_channel=" + agent +
                            "&plat=pc&serverid=" + std::to_string(cache.getCurSelectServerId());
  // Each request takes the next number and compares it on arrival. If requests 1 and 2 are both
  // under way, the reply to 1 finds the counter at 2 and changes nothing.
  ask(entrance_.loginURL, query,
      [this, request, number = ++loginInfoAsked_](const std::optional<std::string>& text) {
        if (!text) return request.onFailed();
        const auto fields = StringUtil::split(*text, ",");
        // A late reply must not replace what the player has typed since, nor the account that is logged in.
        const bool inTime = number == loginInfoAsked_ && !accountFixed_;
        // The reply is a comma-separated line whose second and third fields carry one leading
        // character each: "1,xanna,ypw" gives the name "anna" and the password "pw". Empty fields
        // are ruled out first, since substr(1) throws on an empty string.
        if (inTime && fields.size() >= 3 && fields[0] == "1" && !fields[1].empty() && !fields[2].empty()) {
          Cache::loginCache().setUserName(fields[1].substr(1));
          Cache::loginCache().setPassword(fields[2].substr(1));
        }
        // Success means that a reply came, even if nothing was taken from it.
        request.onSuccess();
      });
}

void LoginProxy::httpNotice(const LoginRequest& request) {
  ask(entrance_.noticeURL, "", [request](const std::optional<std::string>& text) {
    const Json reply = decoded(text.value_or(""));
    // This reply says yes by 1 or "true", not by "1", so succeeded() does not fit here.
    if (reply["ret"] != Json(1) && reply["ret"] != Json("true")) return request.onFailed();
    Cache::loginCache().updataServerNotice(reply);
  });
}

void LoginProxy::httpRecommendServer(const LoginRequest& request) {
  // A server that is already chosen needs no recommendation, and the caller may go on.
  if (Cache::loginCache().getLoginServerInfo()) return request.onSuccess();
  if (!settings().SDK_LOGIN) {
    // Without the SDK only the test server can be recommended, and it has to be found in the
    // server list, so both are required.
    if (!LoginCache::usesTestServer() || entrance_.serverListURL.empty()) return request.onFailed();
    const auto listed = owned([request] {
      recommendTestServer();
      request.onSuccess();
    });
    return httpGetServerList({.onSuccess = listed, .onFailed = request.onFailed});
  }
  // Copied now, so that the reply can be compared with the account selected by then.
  const std::string name = Cache::loginCache().getUserName();
  HttpUtil::send({.action = HttpActionType::GET_RECOMMEND_SERVER,
                  .ip = agentConfig().centerURL,
                  .params = {{"uid", name}},
                  .onSuccess = owned([request, name](const Json& reply) {
                    // The account may have been switched meanwhile.
                    if (name == Cache::loginCache().getUserName()) recommend({reply["server"]});
                    request.onSuccess();
                  }),
                  .onFailed = owned([request](const HttpUtil::Failure&) { request.onFailed(); })});
}

void LoginProxy::httpAccount(const char* action, const char* step, const AccountRequest& request) {
  // These two are always sent, even with an empty name; the other fields go along only when filled
  // in.
  std::vector<std::pair<std::string, StringUtil::Argument>> params{{"step", step},
                                                                   {"userName", request.userName}};
  for (const auto& [name, value] :
       {std::pair("password", &request.password), std::pair("newPassword", &request.newPassword),
        std::pair("phoneNum", &request.phoneNum), std::pair("auth_code", &request.validationCode)})
    if (!value->empty()) params.emplace_back(name, *value);
  // An impatient tap must not repeat the request: a second change would come with the old password. Its touch
  // is kept away at first, and later the same request is not sent while the first waits.
  pv::TouchDispatch::guardTap();
  // Action and signed parameters together form the key, so requests that differ in any sent value
  // do not hold each other up. It relies on equal parameters giving equal text.
  const std::string asked = action + HttpUtil::signedQuery(params);
  // If the same request is already waiting, its callbacks are replaced and nothing is sent. A form
  // that was closed and opened again thus gets the answer to the first request.
  if (!accountsAsked_.insert_or_assign(asked, request).second) return;
  HttpUtil::send({.action = action,
                  .ip = agentConfig().centerURL,
                  .params = std::move(params),
                  .onSuccess = owned([this, asked](const Json& reply) {
                    // Taken out before the callback runs, so that the callback may send the same
                    // request again.
                    const auto answered = accountsAsked_.extract(asked).mapped();
                    // Checked because calling an empty std::function throws.
                    if (answered.onSuccess) answered.onSuccess(reply["result"].toText());
                  }),
                  .onFailed = owned([this, asked](const HttpUtil::Failure& failure) {
                    // Removed on failure too, or the same request could not be sent again.
                    const auto answered = accountsAsked_.extract(asked).mapped();
                    if (failure.reason.empty())
                      tip(101079);  // no server information
                    else
                      EventDispatcher::dispatchEvent(EventType::LOGIN_SHOW_TIPS, {failure.reason});
                    answered.onFailed();
                  })});
}

void LoginProxy::connectServer() {
  const auto address = Cache::loginCache().getLoginIpAndPort();
  // Checked before disconnecting, so a missing address leaves an existing connection as it is.
  if (!address) return tip(101047);  // no server address
  disconnect();
  // Must follow disconnect(), which clears the flag. From here on a late reply with login info is
  // ignored.
  accountFixed_ = true;
  PimNetEngine::connect(address->ip, address->port);
}

// Also lets login info change the account again, since none is in use on a connection any more.
void LoginProxy::disconnect() {
  accountFixed_ = false;
  forgetPending();
  FlowManager::closeConnection();
}

void LoginProxy::send(pv::RecordRef request, std::int64_t actorId) {
  const auto tapped = std::make_shared<pv::TappedRequest>(request);
  if (pv::TappedRequests::add(tapped)) return;
  if (PimNetEngine::send(request)) {
    // Pending holds the tap only weakly, so this empty callback carries a strong reference past
    // the end of the method.
    if (tapped->isSent) PimNetEngine::whenDealtWith([tapped] {});
    // The key is the request's message type, by which takePending() finds it. The role id is kept
    // for the answer to entering the game.
    return pending_.push_back({request.type().key, actorId, tapped});
  }
  // The request was not sent and leaves no pending entry. The form that opens next lets the player
  // start over.
  tip(101065);  // the connection is lost
  EventDispatcher::dispatchEvent(EventType::LOGIN_COMMON, {LoginCommand::loginView});
}

std::optional<LoginProxy::Pending> LoginProxy::takePending(pv::MessageKey key) {
  // Finds the oldest entry of the type, so two requests of one type are matched with their answers
  // in the order of sending.
  const auto found = std::ranges::find(pending_, key, &Pending::key);
  if (found == pending_.end()) {
    pv::Log::line("ignored an answer to the login request " + std::to_string(key.id) +
                  ", which was not sent");
    return std::nullopt;
  }
  // Copied first, because erasing the entry invalidates what found points to.
  const Pending request = *found;
  pending_.erase(found);
  return request;
}

void LoginProxy::loginAuthAccount() {
  auto& cache = Cache::loginCache();
  if (!cache.isUserNameValid()) return tip(101076);  // enter an account
  // An account of the channel's SDK has a session in place of a password.
  const bool sdk = settings().SDK_LOGIN;
  if (!sdk && !cache.isPasswordValid()) return tip(101077);  // enter a password
  Protos::ClientLoginAuth auth{.serverId = static_cast<std::uint32_t>(cache.getCurSelectServerId()),
                               .accountName = cache.getUserName(),
                               .accountPwd = sdk ? agentConfig().tokenKey : cache.getPassword()};
  // For this agent the configured server replaces the selected one, while the password is replaced
  // only if a default is configured.
  if (agentConfig().getRealAgent() == "test") {
    auth.serverId = static_cast<std::uint32_t>(settings().SRV_ID);
    if (!settings().DEFAULT_PASSWORD.empty()) auth.accountPwd = settings().DEFAULT_PASSWORD;
  }
  // The server has not answered yet, so what is saved is the account tried, not one that was
  // accepted.
  cache.saveLastLoginUserInfo();
  send(auth);
}

// Names no account, so it belongs after the login has been accepted on this connection, which is
// when onLoginAuth() calls it.
void LoginProxy::selectActorList() { send(Protos::ClientSelectActorList{}); }

// Goes past send() and leaves no pending entry, which is why onSelectRandName() claims none.
void LoginProxy::selectRandName(int sex) {
  // Also asked while the creation view is being built, so a failure must not change the view.
  if (!PimNetEngine::sendProto(Protos::ClientSelectRandName{.sex = static_cast<std::uint8_t>(sex)}))
    tip(101065);  // the connection is lost
}

void LoginProxy::createActor(const Protos::ClientCreateActor& wish) {
  if (wish.actorName.empty()) return tip(101053);  // name your role
  send(wish);
}

void LoginProxy::reqEnterGame(std::int64_t actorId, int x, int y) {
  // The role id goes into the message and also into the pending entry, from which onReqEnterGame()
  // learns which role is now played.
  send(Protos::ClientReqEnterGame{.actorId = actorId, .posx = x, .posy = y, .platfrom = "noplatfrom"},
       actorId);
}

// Leaves the cached role list alone; onDeleteActor() deals with the result.
void LoginProxy::reqDeleteRole(std::int64_t actorId) { send(Protos::ClientDeleteActor{.actorId = actorId}); }
