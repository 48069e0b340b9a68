#include "app/modules/Guild/Components/GuildChangeName.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Player/PlayerCache.h"

GuildChangeName::GuildChangeName() : Screen(ResDefine::GUILD_CHANGE_NAME_LAYOUT_PATH) {}

void GuildChangeName::setUp(const std::any&) {
  constexpr pv::Color light{0xf6, 0xf1, 0xe3};
  const bool canPay = GuildCache::getCreateGuildCost() <= Cache::playerCache().getPlayerYB();
  ui.setColor("txt_cost", canPay ? light : GuildWidgets::TOO_EXPENSIVE);
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_sure", [this] { GuildController::get().guildChangeName(ui.getText("TextField_2")); });
}
