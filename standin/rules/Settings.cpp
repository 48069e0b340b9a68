// The settings that the server keeps for a role, as the text that its client sent.
#include "Rules.h"
#include "engine/files/Json.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsg.h"
#include "schema/remote/player.h"

namespace standin {
namespace {

using namespace Proto::Game;

constexpr std::size_t LONGEST_TEXT = 1024;

struct SysSettings {
  std::string text = "{}";
  SAVED(SysSettings, text);
};

void pushSettings(Role& role) {
  role.push(Proto::Command::EGateCommand::ECmdGateSysSetting,
            SSysSetting{.actorId = static_cast<int>(role.id()), .jsStr = role.state<SysSettings>().text});
}

void save(Role& role, const IPlayerProxy::saveSysSetting& call) {
  require(call.jsStr.size() <= LONGEST_TEXT, "设置过长");
  const auto json = pv::jsonDecode(call.jsStr);
  require(json && json->isRecord(), "设置无效");
  role.state<SysSettings>().text = call.jsStr;
}

}  // namespace

void addSettingRules(GameServer& server) {
  server.on(save);
  server.onEntry(Entry::other, pushSettings);
}

}  // namespace standin
