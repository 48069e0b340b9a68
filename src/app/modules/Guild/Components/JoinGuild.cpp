/*
 * Lists guilds that the player can apply to, with a search, a refresh and a way to found a new
 * one. Taps send requests through `GuildController`; the rows are drawn from the cache in
 * `updateView`.
 */
#include "app/modules/Guild/Components/JoinGuild.h"

#include <ranges>

#include "app/common/langReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;

namespace {

constexpr int SHOWN_GUILDS = 4;

void fillRow(const Layout& row, const Protos::CommGuildBasicData& guild) {
  row.setText("txt_name", guild.guildName);
  row.setText("txt_lv", getString(2082105, guild.level));  // level %s
  row.setText("txt_id", "ID：" + std::to_string(guild.guildId));
  row.setText("txt_notice", guild.memo);
  row.setText("txt_lv_limit", getString(2082105, guild.levelLimit));     // level %s
  row.setText("txt_power_limit", getString(2082116, guild.fightLimit));  // power %s
  row.setText("txt_limit", GuildWidgets::approvalText(guild.approveLimit));
  row.onTap("btn_create", [id = guild.guildId] { GuildController::get().applyJoinGuild(id); });
}

}  // namespace

JoinGuild::JoinGuild() : Screen(ResDefine::GUILD_JOIN_LAYOUT_PATH) {}

void JoinGuild::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_search", [this] { search(); });
  ui.onTap("btn_refresh", [this] { refresh(); });
  ui.onTap("btn_create", [] { openDimmedView(UIMap::CREATE_GUILD); });
}

void JoinGuild::updateView(const std::any&) {
  wait_ = pv::Deadline(WAIT);
  // Takes the first four of the cache's list, or fewer if it is shorter.
  ui.setRows("guildList", Cache::guildCache().getGuildList() | std::views::take(SHOWN_GUILDS),
             {.layout = ResDefine::GUILD_ITEM_LAYOUT_PATH, .height = 190}, fillRow);
}

/// Digits alone are an id. All else is a name, "1e5" too.
void JoinGuild::search() {
  const std::string text = ui.getText("TextField_1");
  // Has to come before the test for digits, which an empty text would pass as an id.
  if (text.empty()) return MsgManager::showRollTipsMsg(getString(2082142));  // enter an id or a name
  // "1024" has nothing but digits and is searched as an id; "12a" is searched as a name.
  const bool isId = text.find_first_not_of("0123456789") == text.npos;
  GuildController::get().findGuild(isId ? GuildSearch::byId : GuildSearch::byName, text);
}

void JoinGuild::refresh() {
  // The wait runs from the opening and from each `updateView`, not from the tap. A refused tap
  // doesn't lengthen it.
  if (wait_.secondsLeft() > 0) return MsgManager::showRollTipsMsg(getString(2082115));  // too soon
  GuildController::get().getGuildList();
}
