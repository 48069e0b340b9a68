/*
 * Rows of guild bosses are filled from the monster table, with a text in their place when there
 * are none. Opening the window shows the empty state until `showBosses` is called with a list.
 */
#include "app/modules/Guild/Components/GuildBoss.h"

#include "app/gamedefine/client/ResDefine.h"
#include "config/Monsters.h"

static void fillRow(const Layout& row, const GuildBoss::Boss& boss) {
  // An id that the table lacks still gives a row: avatar 0, no name and "Lv.0".
  const MonsterRow* monster = monstersReader::getMonstersConfig(boss.monsterId);
  row.setPicture("img_head", ResDefine::getHeadPath(monster ? monster->avatarId : 0));
  row.setText("txt_bossName", monster ? monster->name : "");
  row.setText("txt_level", "Lv." + std::to_string(monster ? monster->level : 0));
  row.setVisible("txt_notSucc", !boss.isBeaten);
  row.setEnabled("btn_get", boss.isBeaten);
}

GuildBoss::GuildBoss() : Screen(ResDefine::GUILD_BOSS_LAYOUT_PATH) {}

void GuildBoss::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  showBosses({});
}

void GuildBoss::showBosses(const std::vector<Boss>& bosses) {
  ui.setVisible("txt_empty", bosses.empty());
  ui.setRows("ScrollView", bosses, {.layout = ResDefine::GUILD_BOSS_ITEM_LAYOUT_PATH, .height = 160},
             fillRow);
}
