/*
 * Lists the weapon masteries with icon, level and experience, all read from HandArtCache once in
 * setUp.
 */
#include "app/modules/HandArt/Components/WeaponMastery.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/HandArt/Components/HandArtWidgets.h"

static void fillRow(const Layout& row, const HandArt& mastery) {
  // A mastery that is not learned has no entry in the cache and is shown with level 0 and no
  // experience.
  const auto progress = Cache::handArtCache().getProgress(mastery.id);
  HandArtWidgets::showSkillIcon(row, mastery.id);
  HandArtWidgets::showProgress(row, progress);
  row.setText("txt_name", mastery.name);
  row.setText("txt_mastery", Lang::ClientTexts("hand_art_mastery_level", progress.level));
}

WeaponMastery::WeaponMastery() : Screen(ResDefine::WEAPON_MASTERY_LAYOUT_PATH) {}

void WeaponMastery::setUp(const std::any&) {
  ui.onTap("close", [this] { closeView(); });
  // The button only opens the hint panel; a tap on the panel itself hides it again.
  ui.onTap("btn_tips", [this] { ui.setVisible("tipsPanel", true); });
  ui.onTap("tipsPanel", [this] { ui.setVisible("tipsPanel", false); });
  ui.setRows("pnlContent", Cache::handArtCache().getWeaponMastery(),
             {.layout = ResDefine::WEAPON_MASTERY_ITEM_PATH, .height = 140}, fillRow);
}
