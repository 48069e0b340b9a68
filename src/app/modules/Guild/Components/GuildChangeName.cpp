/*
 * The new name is typed here and handed to the controller, while the price shown is compared with
 * the player's ingots for its colour.
 */
#include "app/modules/Guild/Components/GuildChangeName.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/Components/GuildWidgets.h"
#include "app/modules/Guild/GuildController.h"
#include "app/modules/Player/PlayerCache.h"

GuildChangeName::GuildChangeName() : Screen(ResDefine::GUILD_CHANGE_NAME_LAYOUT_PATH) {}

void GuildChangeName::setUp(const std::any&) {
  constexpr pv::Color light{0xf6, 0xf1, 0xe3};
  const int price = GuildCache::getCreateGuildCost();
  // Having exactly the price is enough: 500 ingots for a price of 500 give the light colour.
  const bool canPay = price <= Cache::playerCache().getPlayerYB();
  ui.setText("txt_cost", "花" + std::to_string(price) + "元宝改名");
  ui.setColor("txt_cost", canPay ? light : GuildWidgets::TOO_EXPENSIVE);
  ui.onTap("close", [this] { closeView(); });
  ui.onTap("btn_sure", [this] { GuildController::get().guildChangeName(ui.getText("TextField_2")); });
}
