#include "app/modules/Login/AgentLogin.h"

#include "app/globalvar/Settings.h"
#include "app/modules/Login/LoginCache.h"
#include "config/Channels.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Json.h"
#include "engine/net/Http.h"

using pv::Json;

namespace AgentLogin {
namespace {

/// Owns the answers, which update the cache also when the form that asked is gone.
struct State : pv::Owner {};

std::string textOf(const Json& value) { return value.isText() ? value.toText() : value.print(); }

std::vector<std::pair<std::string, StringUtil::Argument>> paramsOf(const ChannelLogin& channel,
                                                                   const Json& data) {
  std::vector<std::pair<std::string, StringUtil::Argument>> params;
  for (const auto& [name, field] : channel.fields)
    if (!data[field].isNull()) params.emplace_back(name, textOf(data[field]));
  for (const auto& [name, field] : channel.decoded)
    if (!data[field].isNull()) params.emplace_back(name, pv::Http::urlDecode(textOf(data[field])));
  if (channel.platform == "agent") params.emplace_back("platform", settings().AGENT_CODE);
  if (channel.platform == "realAgent") params.emplace_back("platform", agentConfig().getRealAgent());
  if (channel.version) params.emplace_back("version", Settings::SCRIPT_VERSION());
  params.emplace_back("time", pv::Clock::now());
  return params;
}

std::string tokenOf(const ChannelLogin& channel, const Json& data, const Json& reply) {
  const std::string session = textOf(data["tokenKey"]), own = reply["access_token"].toText();
  if (channel.token == "session") return session;
  return own.empty() && channel.token == "any" ? pv::Http::urlDecode(session) : own;
}

void notify(const ChannelLogin& channel, const Json& reply, const User& user) {
  std::string text;
  if (channel.notice == "login")
    text =
        Json().set("code", 0).set("loginInfo", Json().set("uid", user.name).set("token", user.token)).print();
  if (channel.notice == "info") text = reply["jsonInfo"].toText();
  if (!text.empty()) UserSystemManager::getInstance().extraAPI(AgentConfig::SDK_LOGIN_VERIFICATION, text);
}

}  // namespace

void getUserInfo(const Json& data, std::function<void(const User&)> successCallback,
                 std::function<void(const HttpUtil::Failure&)> failedCallback) {
  const ChannelLogin* const channel = Channels::findLogin(data["us_type"].toText());
  if (!channel) return;
  // Only the newer base packages of such a channel send the field.
  if (channel->fields.contains("game_channel_id"))
    pv::Log::line(data["game_channel_id"].isNull() ? "old base package: no game_channel_id"
                                                   : "new base package: has game_channel_id");
  pv::Owner& owner = pv::moduleState<State>();
  HttpUtil::send({.action = channel->action.empty() ? settings().AGENT_CODE : channel->action,
                  .ip = agentConfig().loginURL,
                  .params = paramsOf(*channel, data),
                  .onSuccess = owner.owned([=](const Json& reply) {
                    pv::Log::line("http调用成功!");
                    Cache::loginCache().setGettingUsername(false);
                    const Json& id = reply["user_id"];
                    if (id.isNull() || (channel->needsToken && reply["access_token"].isNull())) return;
                    const User user{.name = textOf(id), .token = tokenOf(*channel, data, reply)};
                    notify(*channel, reply, user);
                    if (successCallback) successCallback(user);
                  }),
                  .onFailed = owner.owned([=](const HttpUtil::Failure& failure) {
                    pv::Log::line(formatText("http调用失败! %s  %s", failure.code, failure.reason));
                    Cache::loginCache().setGettingUsername(false);
                    if (failedCallback) failedCallback(failure);
                  })});
}

}  // namespace AgentLogin
