/*
 * Opens with the tip hidden, writes the fighting value into the foot and locks the promote button.
 * The value is read once and does not follow later changes.
 */
#include "app/modules/Player/Title/HeroTitleInfo.h"

#include "app/common/langReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

HeroTitleInfo::HeroTitleInfo() : Screen(ResDefine::HEROTITLELAYER_LAYOUT_PATH) {}

void HeroTitleInfo::setUp(const std::any&) {
  ui.setVisible("tipShowImg", false);
  ui.onTap("tipBtn", [this] { ui.setVisible("tipShowImg", true); });
  ui.onTap("Panel_2", [this] { ui.setVisible("tipShowImg", false); });
  ui.onTap("closeBtn", [this] {
    closeView();
    openDimmedView(UIMap::HERO_INFO);
  });

  const Layout foot = ui.in("addAllBg");
  foot.setText("promoteBtn", langReader::getString(110804));  // not open yet
  foot.setEnabled("promoteBtn", false);
  foot.setText("frontText", Cache::playerCache().getFightValue());
  const auto current = foot.get("frontText");
  // Places the next label right behind the figure, whose width is known only after its text is
  // set.
  foot.get("nextText")->setPositionX(current->getPositionX() + current->getContentSize().width);
}
