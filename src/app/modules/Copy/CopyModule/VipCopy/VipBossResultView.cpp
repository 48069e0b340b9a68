/*
 * Builds the panel for a beaten VIP boss from a layout, the boss's name found through the current
 * map, and cells parsed from the reward text given at construction. A tap on the mask and the
 * timer do the same thing: they dispatch EXIT_COPY and leave the panel standing. The panel removes
 * itself only when ECmdPublicCopyLeftCopy arrives.
 */
#include "app/modules/Copy/CopyModule/VipCopy/VipBossResultView.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/Copy/CopyUtil.h"
#include "app/modules/Map/MapCache.h"
#include "config/Dungeons.h"
#include "config/Monsters.h"
#include "schema/remote/command.h"

namespace {

constexpr double LEAVE_SECONDS = 3;
constexpr double DROP_WITHOUT_REWARDS = 40;

void askToLeave() { EventDispatcher::dispatchEvent(EventType::EXIT_COPY); }

std::string nameOfBossHere() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  // The first VIP dungeon row whose scene is the current map decides the name. Without a scene, a
  // matching row or the boss's config the name stays empty.
  for (const DungeonRow* row :
       CopyConfig::getInfoByCopyType(static_cast<int>(Define::ECopyType::ECopyVipCopy))) {
    const MonsterRow* boss = monstersReader::getMonstersConfig(row->bossCode);
    if (scene && boss && row->scene == scene->getMapId()) return boss->name;
  }
  return {};
}

}  // namespace

void VipBossResultView::setUp() {
  setName("vip_result");
  addChild(PVUI::newMaskLayer({.onClick = askToLeave}));
  const Layout panel = Layout::load("0_UIEdit/copy_vip_result.layout");
  panel.centre();
  addChild(panel.root());

  panel.setText("leadIn", langReader::getString(109744));  // you have beaten
  panel.setText("bossName", nameOfBossHere());
  panel.setColor("bossName", PVUI::getColorType("text_title2"));
  panel.setText("caption", langReader::getString(109743));  // rewards
  panel.setColor("caption", PVUI::getColorType("text_title3"));
  panel.setText("hint", langReader::getString(109606));  // tap to close
  const std::vector<CellItem> rewards = CopyUtil::parseRewards(rewardText_);
  panel.setVisible("caption", !rewards.empty());
  panel.setChild("rewards", newItemRow(rewards));
  // With no rewards the caption is hidden, so the line shifts by 40 to close the gap.
  if (const auto line = panel.get("line"); rewards.empty())
    line->setPositionY(line->getPosition().y - DROP_WITHOUT_REWARDS);

  scheduleOnce(LEAVE_SECONDS, askToLeave);
  listen(Proto::Command::EPublicCommand::ECmdPublicCopyLeftCopy, &VipBossResultView::close);
}
