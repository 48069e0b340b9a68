/*
 * Fills the character window from the player and guild caches and leads on to the other windows.
 * The setup draws head, name and id, then builds five rows and fills them; later updates rewrite
 * either the figures with the title or just the name. Four buttons replace this window by another,
 * while the rename dialog opens on top of it.
 */
#include "app/modules/Player/Title/HeroInfo.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Player/Title/TitleName.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Consts.h"

using Cache::playerCache;

// Serves the job and the guild, with the same text that showTitleName writes for an unknown title.
static std::string orNone(const std::string& name) {
  return name.empty() ? Lang::ClientTexts("Title_notTip") : name;
}

HeroInfo::HeroInfo() : Screen(ResDefine::HEROINFOLAYER_LAYOUT_PATH) {}

void HeroInfo::setUp(const std::any&) {
  const PlayerCache& player = playerCache();
  ui.setPicture("heroImg", player.getHeadPath());
  ui.setText("heroName", player.getRoleName());
  ui.setText("heroIdText", player.getActorId());
  showOtherInfo();

  ui.onTap("heroBtn1", [this] { leaveFor(UIMap::HERO_TITLE_INFO); });
  ui.onTap("heroBtn2", [this] { openTitles(); });
  ui.onTap("heroBtn3", [this] { leaveFor(UIMap::HERO_PRE_INFO); });
  ui.onTap("heroBtn4", [this] { leaveFor(UIMap::HERO_ACHIEVEMENT); });
  ui.get("heroBtn4")
      ->addChild(UIPublic::newRedDot({.x = 78, .y = 78, .key = ACHIEVEMENT_PROMPT, .isDot = true}));
  ui.onTap("alterBtn", [] { openDimmedView(UIMap::HERO_RENAME); });
  ui.onTap("closeBtn", [this] { closeView(); });
}

void HeroInfo::updateView(const std::any& values) {
  const auto what = valuesOf<HeroInfoUpdate>(values);
  if (what == HeroInfoUpdate::values) showValues();
  if (what == HeroInfoUpdate::name) ui.setText("heroName", playerCache().getRoleName());
}

void HeroInfo::showOtherInfo() {
  rows_.clear();
  for (int number = 1; number <= 5; ++number) {
    // The reference is good for one pass only, as the next emplace_back may move the rows.
    const Layout& row = rows_.emplace_back(Layout::load(ResDefine::HEROINFOITEM_LAYOUT_PATH));
    row.root()->setAnchorPoint({0.5, 0.5});
    // Rows go down in steps of 70: the first at 350, the third at 350 - 2 * 70 = 210, the fifth at
    // 70.
    row.root()->setPosition(240, 350 - (number - 1) * 70);
    row.setVisible("aloneBg", number % 2 == 1);
    row.setVisible("bothBg", number % 2 == 0);
    row.setText("nameText", Lang::ClientTexts("player_title_" + std::to_string(number)));
    ui.get("natureBg")->addChild(row.root());
  }
  showValues();
}

// Needs the five rows from showOtherInfo; their order there, by label number, must match the
// indexes here.
void HeroInfo::showValues() {
  PlayerCache& player = playerCache();
  showTitleName(ui, "heroTitlrName", player.getHeroTitleEquip());
  rows_[0].setText("numText", player.getLevel());
  rows_[1].setText("numText", player.getFightValue());
  rows_[2].setText("numText", player.getRenown());
  rows_[3].setText("numText", orNone(Define::MARTITLLAYER(player.getHeroJob())));
  rows_[4].setText("numText", orNone(Cache::guildCache().getName()));
}

void HeroInfo::openTitles() {
  // A level equal to the limit is enough. Below it the tip appears and this window stays.
  if (playerCache().getLevel() < consts().titleOpenLv)
    return MsgManager::showRollTipsMsg(Lang::ClientTexts("title_unenough"));
  leaveFor(UIMap::HERO_NAME_INFO);
}

void HeroInfo::leaveFor(UIMap viewPath) {
  openDimmedView(viewPath);
  closeView();
}
