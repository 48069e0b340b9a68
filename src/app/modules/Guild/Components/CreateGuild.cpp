/*
 * A player names a guild here and pays to found it. When the name field loses the focus, a local
 * symbol check runs first, and only a name that passes it goes out with `GUILD_CHECK_NAME`.
 * `updateAccord` takes the verdict, and `create` reads the flag which both steps leave behind. The
 * price colour and the later check of funds use the ingots read once in `setUp`.
 */
#include "app/modules/Guild/Components/CreateGuild.h"

#include "app/common/GlobalUtil.h"
#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/widgets/TextField.h"

using namespace EventType;
using EventDispatcher::dispatchEvent;

static constexpr pv::Color BROWN{0xc8, 0x95, 0x5a};

CreateGuild::CreateGuild() : Screen(ResDefine::GUILD_CREATE_LAYOUT_PATH) {}

void CreateGuild::setUp(const std::any&) {
  const int money = GuildCache::getCreateGuildCost();
  ingots_ = Cache::playerCache().getPlayerYB();
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_create", [this] { create(); });
  ui.setText("txt_cost", money);
  // A price equal to the ingots can be paid: 500 of 500 is shown in brown, and `create` lets it
  // pass too.
  ui.setColor("txt_cost", money <= ingots_ ? BROWN : GuildWidgets::TOO_EXPENSIVE);
  ui.setVisible("okState", false);
  ui.setVisible("notokState", false);
  ui.get<pv::TextField>("TextField_1")->onEvent([this](pv::TextField&, pv::TextField::Event event) {
    if (event == pv::TextField::Detach) checkName();
  });
}

void CreateGuild::checkName() {
  const std::string name = getName();
  isAccord_ = !GlobalUtil::checkStrContainSymbol(name);
  if (!isAccord_) return updateAccord(false);
  ui.setVisible("okState", false);
  ui.setVisible("notokState", false);
  dispatchEvent(GUILD_CHECK_NAME, {name});
}

void CreateGuild::updateAccord(bool accord) {
  // The verdict can only confirm what the symbol check has allowed. A late yes for an earlier name
  // doesn't revive one that has since failed locally.
  isAccord_ = isAccord_ && accord;
  ui.setVisible("okState", isAccord_);
  ui.setVisible("notokState", !isAccord_);
}

void CreateGuild::create() {
  const auto refuse = [](const std::string& reason) { MsgManager::showRollTipsMsg(reason); };
  // The first refusal ends the attempt, so the player sees one reason at a time: level, then name,
  // then ingots.
  if (Cache::playerCache().getLevel() < GuildConfig::rules().levelLimit)
    return refuse(Lang::ClientTexts("common_level_tips", GuildConfig::rules().levelLimit));
  if (!isAccord_) return refuse(langReader::getString(2082111));  // the name can't be used
  // too few ingots
  if (GuildCache::getCreateGuildCost() > ingots_) return refuse(langReader::getString(2082141));
  dispatchEvent(GUILD_CREATE_GUILD, {getName(), ui.getText("TextField_2")});
}
