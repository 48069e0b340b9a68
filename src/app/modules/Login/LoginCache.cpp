/*
 * Keeps what the login knows and moves it between the back end's JSON, the key-value store and the
 * screens. Stored keys carry the channel's name, so channels do not overwrite each other's data.
 * The constructor only sets defaults; readLocalSavedInfo() has to be called to bring back the
 * stored server list, account name and chosen server. Changes of the server list and pauses in
 * typing the account name are announced as events, while the rest is read through getters. Lists
 * from the back end are filtered and cut to a fixed size before they are shown.
 */
#include "app/modules/Login/LoginCache.h"

#include "app/common/GlobalUtil.h"
#include "app/common/StringUtil.h"
#include "app/gamedefine/client/FileDataType.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "engine/core/Limits.h"
#include "engine/core/Runtime.h"
#include "engine/files/KeyValueStore.h"

using pv::Json;
using pv::jsonDecode;

namespace {

// Upper bounds for lists whose length the back end decides.
constexpr std::size_t mostServers = 1000, mostNotices = 30;

struct State {
  LoginCache cache;
};

/// Numbers come as such or as text.
std::int64_t number(const Json& value) {
  // Text that is no number counts as 0, and a fraction is cut off: "12.7" gives 12.
  return value.isText() ? static_cast<std::int64_t>(StringUtil::toNumber(value.toText()).value_or(0))
                        : value.toInteger();
}

/// Each channel has accounts of its own.
std::string formatUserDefaultKeyWithAgent(const char* key) {
  // For the channel "test" a key "a" becomes "a_test".
  return std::string(key) + "_" + agentConfig().getRealAgent();
}

// Text that cannot be decoded yields a null value instead of an error, so callers check the type
// before they use it.
Json stored(const char* key) {
  return jsonDecode(pv::KeyValueStore::getText(formatUserDefaultKeyWithAgent(key), "")).value_or(Json());
}

}  // namespace

LoginCache& Cache::loginCache() { return pv::moduleState<State>().cache; }

std::int64_t LoginCache::Server::id() const { return number(record["serverid"]); }
// The cast does not check the range, so a number outside the enumeration comes through and callers
// need a branch for unknown states.
ServerStatus LoginCache::Server::status() const {
  return static_cast<ServerStatus>(number(record["status"]));
}
std::string LoginCache::Server::caption() const { return std::to_string(id()) + "\u3000" + name(); }

// An empty role record means that the player has no role there. The level stays empty if it was
// not sent, which keeps "unknown" apart from level 0.
std::optional<LoginCache::RoleInfo> LoginCache::Server::roleInfo() const {
  const Json& role = record["roleInfo"];
  if (role.size() == 0) return std::nullopt;
  RoleInfo info{.career = static_cast<int>(number(role["career"])),
                .photo = number(role["photo"]),
                .actorId = number(role["player_id"]),
                .name = role["name"].toText(),
                .serverId = static_cast<int>(number(role["server_id"]))};
  if (!role["level"].isNull()) info.level = static_cast<int>(number(role["level"]));
  return info;
}

LoginCache::LoginCache() { switchAccount(); }

// Stopping the timer keeps a recommendation that was scheduled for the old name from being
// requested after the switch. The server list and the notices stay, as they do not belong to an
// account.
void LoginCache::switchAccount() {
  session_ = {};
  chosenServerInfo_ = loginedServerInfo_ = {};
  loginUserInfo_ = {settings().DEFAULT_USERNAME, ""};
  loginAccountInfo_ = {};
  deleteRole_ = {};
  fixedTip_.reset();
  recommendTimer_.stop();
  clear();
}

// Drops the chosen server, the roles and the pending marks, but keeps the account name, the
// password and the session.
void LoginCache::clear() {
  chosenServerInfo_ = {};
  loginActor_.reset();
  createActor_.reset();
  actorList_.clear();
  closedReason_ = -1;
  gettingUsername_ = false;
  gettingUsernameDict_.clear();
}

void LoginCache::readLocalSavedInfo() {
  storedServerList_ = stored(FileDataType::LOGIN_SERVER_LIST);
  // A version counts only together with its list. If version 7 is stored but its list cannot be
  // read, the version falls back to 1, so that saveServerList() accepts list 7 again instead of
  // skipping it as known.
  serverListVer_ = storedServerList_.isNull()
                       ? 1
                       : pv::KeyValueStore::getInteger(
                             formatUserDefaultKeyWithAgent(FileDataType::LOGIN_SERVER_LIST_VERSION), 1);
  // With an SDK login or a preset user name the stored account and server are ignored; the server
  // list above is read in either case.
  if (settings().SDK_LOGIN || !settings().DEFAULT_USERNAME.empty()) return;
  if (const Json account = stored(FileDataType::LOGIN_LAST_LOGIN_USER_INFO); account.isRecord())
    loginUserInfo_.username = account["username"].toText();
  if (const Json server = stored(FileDataType::CHOSEN_SERVER_INFO); server.isRecord())
    chosenServerInfo_ = {server};
}

// The password must be present but is not written. With no chosen server, the one stored earlier
// stays on disk.
void LoginCache::saveLastLoginUserInfo(bool unflush) {
  if (settings().SDK_LOGIN || !isUserNameValid() || !isPasswordValid()) return;
  pv::KeyValueStore::setText(formatUserDefaultKeyWithAgent(FileDataType::LOGIN_LAST_LOGIN_USER_INFO),
                             Json().set("username", loginUserInfo_.username).print());
  if (chosenServerInfo_)
    pv::KeyValueStore::setText(formatUserDefaultKeyWithAgent(FileDataType::CHOSEN_SERVER_INFO),
                               chosenServerInfo_.record.print());
  if (!unflush) pv::KeyValueStore::flush();
}

void LoginCache::saveServerList(const Json& data, bool unflush) {
  const std::int64_t version = number(data["serverVerion"]);
  // Version 0, which unreadable text also gives, and the version already held leave memory and
  // disk untouched, and nothing is flushed.
  if (version == 0 || version == serverListVer_) return;
  serverListVer_ = version;
  pv::KeyValueStore::setInteger(formatUserDefaultKeyWithAgent(FileDataType::LOGIN_SERVER_LIST_VERSION),
                                version);
  if (data["serverList"].isList()) {
    storedServerList_ = data["serverList"];
    pv::KeyValueStore::setText(formatUserDefaultKeyWithAgent(FileDataType::LOGIN_SERVER_LIST),
                               storedServerList_.print());
  }
  if (!unflush) pv::KeyValueStore::flush();
}

void LoginCache::updateServerList(const Json& data) {
  // Each region needs a list at the same index. The back end's servers go into the first one, and
  // the other two stay empty. Assigning the whole struct also resets the default indexes to 1.
  serverListInfo_ = {.region = {"新服", "火爆", "合服"}, .serverList = {{}, {}, {}}};
  // The limit applies before entries that are no records are dropped, so 1200 entries give at most
  // 1000 servers.
  for (const Json& server : pv::Limit::first(data["srvlist"].list(), mostServers, "servers"))
    if (server.isRecord()) serverListInfo_.serverList[0].push_back({server});
  // Sent after the list is complete, because listeners may read getServerList() at once.
  EventDispatcher::dispatchEvent(EventType::LOGIN_SERVER_LIST_UPDATED);
}

bool LoginCache::usesTestServer() {
  return agentConfig().getRealAgent() == "test" && !settings().LOGIN_IP.empty() && settings().LOGIN_PORT != 0;
}

std::optional<LoginCache::Address> LoginCache::getLoginIpAndPort() const {
  if (usesTestServer()) return Address{settings().LOGIN_IP, settings().LOGIN_PORT};
  const std::string ip = chosenServerInfo_.record["ip"].toText();
  const std::int64_t port = number(chosenServerInfo_.record["port"]);
  // The range is checked on the 64-bit value, before it is narrowed to int: port 70000 yields no
  // address.
  if (ip.empty() || port <= 0 || port > 65535) return std::nullopt;
  return Address{ip, static_cast<int>(port)};
}

void LoginCache::setUserName(const std::string& value) {
  if (value == loginUserInfo_.username) return;
  loginUserInfo_.username = value;
  // Assigning a new timer replaces the running one: if "ab" becomes "abc" after 0.2 s, only "abc"
  // is requested. Setting the same name again returns above and does not restart the wait.
  recommendTimer_ = scheduleOnce(0.4, [this] {
    // The name is marked before the event goes out, so that an immediate answer finds the mark and
    // removes it.
    gettingUsernameDict_.insert(getUserName());
    // The name is captured by value, since the player may have typed another one by the time the
    // answer comes. Success and failure both remove the mark; if clear() has already done so,
    // erasing does nothing.
    const auto unmark = owned([this, name = getUserName()] { gettingUsernameDict_.erase(name); });
    EventDispatcher::dispatchEvent(EventType::LOGIN_HTTP_RECOMMEND_SRV,
                                   {{.onSuccess = unmark, .onFailed = unmark}});
  });
}

void LoginCache::updataServerNotice(const Json& data) {
  noticeData_.clear();
  const std::int64_t now = Cache::serverTimeCache().getServerTime();
  for (const Json& entry : data["result"].list()) {
    if (!entry.isRecord()) continue;
    Notice notice{.title = entry["title"].toText(),
                  .content = entry["content"].toText(),
                  .starttime = entry["starttime"].toText(),
                  .endtime = entry["endtime"].toText(),
                  .is_new = static_cast<double>(number(entry["is_new"])),
                  .status = static_cast<int>(number(entry["status"]))};
    // A notice without an end time is in force whatever its start time says. Otherwise both ends
    // of the period are included.
    const bool inForce =
        notice.endtime.empty() || (GlobalUtil::getTimeByDateString(notice.starttime) <= now &&
                                   now <= GlobalUtil::getTimeByDateString(notice.endtime));
    if (inForce) noticeData_.push_back(std::move(notice));
  }
  // Higher values come first, and equal ones keep the back end's order: 0, 2, 1, 2 becomes 2, 2,
  // 1, 0.
  std::stable_sort(noticeData_.begin(), noticeData_.end(),
                   [](const Notice& a, const Notice& b) { return a.is_new > b.is_new; });
  // Cutting after the sort makes sure that the notices dropped are those at the end of the order.
  noticeData_.resize(pv::Limit::first(noticeData_, mostNotices, "notices").size());
}

void LoginCache::setLoginServerReturn(Session session) {
  session_ = std::move(session);
  // A separate copy, so that removeActorList() can empty it without changing the session.
  actorList_ = session_.actorList;
  loginActor_.reset();
  const auto place = static_cast<std::size_t>(session_.defaultId);
  // The place counts from 1: with three roles, 2 selects index 1, while 0 or 4 leaves no role
  // selected. The test for a positive value is needed because a negative one turns into a huge
  // unsigned number in the cast.
  if (session_.defaultId > 0 && place <= actorList_.size()) loginActor_ = actorList_[place - 1];
}
