/*
 * Shows a closed packet until `updateView` brings the money, then reveals the sum and closes
 * itself by a timer. A tap on the panel closes it sooner.
 */
#include "app/modules/Guild/Components/GuildPocketOpen.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"

GuildPocketOpen::GuildPocketOpen() : Screen(ResDefine::GUILD_POCKET_OPEN_LAYOUT_PATH) {}

void GuildPocketOpen::setUp(const std::any&) {
  ui.get("clickPanel")->setContentSize(pv::winSize());
  ui.onTap("clickPanel", [this] { closeView(); });
  ui.setVisible("img_open", false);
  ui.setVisible("img_money", false);
}

// Without values no timer starts and the packet stays closed.
void GuildPocketOpen::updateView(const std::any& values) {
  if (!values.has_value()) return;
  ticked_ = 0;
  ticks_ = schedule([this, money = valuesOf<Money>(values)] { tick(money); }, 0.5);
}

// Ticks come every 0.5 seconds: the first reveals the sum, the second does nothing, and the third
// closes the window, so the sum stays for about a second.
void GuildPocketOpen::tick(const Money& money) {
  ++ticked_;
  if (ticked_ == 1) {
    ui.setPicture("img_money", ResDefine::getCoinPath(money.type));
    ui.setVisible("img_money", true);
    ui.setText("sum", money.count);
    ui.setVisible("img_open", true);
    ui.setVisible("img_close", false);
    MsgManager::showGainGodsRollTipsMsg(
        Lang::ClientTexts("guild_pocket_get_money", money.count, Define::AWARDITEMNAMELIST[money.type]));
  } else if (ticked_ == 3) {
    ticks_.stop();
    closeView();
  }
}
