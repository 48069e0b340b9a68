/*
 * Fills the icon, progress and face parts that the life skill windows have in common; callers pass
 * a layout that holds widgets of the expected names.
 */
#include "app/modules/HandArt/Components/HandArtWidgets.h"

#include "app/common/Lang.h"
#include "app/gamebase/map/EntityUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"

namespace HandArtWidgets {

void showSkillIcon(const Layout& ui, int skillId) {
  ui.setPicture("img_icon", formatText(ResDefine::HAND_ART_ICON_PATH, skillId));
}

// With 30 of 120 experience the bar stands at 25 and the text reads 30/120; at the top level a
// fixed text replaces the numbers.
void showProgress(const Layout& ui, const HandArtCache::Progress& progress) {
  ui.setPercent("bar_exp", progress.percent());
  ui.setText("txt_exp", progress.isTop ? Lang::ClientTexts("hand_art_weapon_mastery_lv_max")
                                       : formatText("%s/%s", progress.exp, progress.need));
}

void showFace(const Layout& ui, int npcId) {
  // An unknown NPC gets the head picture of model 0.
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  ui.setPicture("img_icon", ResDefine::getHeadPath(npc ? npc->modelId : 0));
  ui.setText("txt_name", MapDefines::EntityUtil::getNpcName(npcId));
}

void openTip(UIMap viewPath, std::any values) {
  openView(viewPath, {.openType = Define::OPEN_WINDOWS_NORMAL}, std::move(values));
}

}  // namespace HandArtWidgets
