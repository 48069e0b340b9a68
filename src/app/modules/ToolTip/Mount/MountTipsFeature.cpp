/*
 * Ties each mount tooltip class to its type, and gives each type at least one sample input. A
 * sample is a function, so its input is built when it is asked for and not at registration.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Mount/MountTips.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace ToolTipSamples;

FEATURE(MountTips) {
  feature.toolTip<ToolTipMount>(ToolTipType::MOUNT);
  feature.toolTipSample("坐骑装备替换", ToolTipType::MOUNT, [] { return MountSlot{.pos = 1}; });

  feature.toolTip<ToolTipMountCard>(ToolTipType::ToolTipMountCard);
  feature.toolTipSample("坐骑卡", ToolTipType::ToolTipMountCard,
                        [] { return cell(item(ItemGroup::mountCard)); });

  feature.toolTip<ToolTipMountIllusion>(ToolTipType::ToolTipMountIllusion);
  feature.toolTipSample("坐骑幻化", ToolTipType::ToolTipMountIllusion, [] {
    return MountLook{.mountCode = 210005, .swallowLevel = 3, .cardDesc = "啸林虎", .stageLevel = 5};
  });

  feature.toolTip<ToolTipMountSoul>(ToolTipType::ToolTipMountSoul);
  feature.toolTipSample("骑魂", ToolTipType::ToolTipMountSoul, [] { return NoInput{}; });

  // The sample answers take a skill's type for its state.
  feature.toolTip<ToolTipMountSoulSkill>(ToolTipType::ToolTipMountSoulSkill);
  const auto addSkill = [&](const char* caption, int skillId, MountSoulQueries::SkillState state) {
    // Copies the id and the state, since both are parameters that are gone once addSkill returns.
    feature.toolTipSample(caption, ToolTipType::ToolTipMountSoulSkill, [=] {
      return MountSoulQueries::SkillItem{skillId, static_cast<int>(state), 2, "追风魂"};
    });
  };
  using enum MountSoulQueries::SkillState;
  addSkill("骑魂技能", 1, SKILL_STATE_ACTIVE);
  // This sample and the next share skill 2 and differ only in state, which decides between the
  // button and the awaken hint.
  addSkill("骑魂技能未用", 2, SKILL_STATE_UNUSED);
  addSkill("骑魂技能未醒", 2, SKILL_STATE_INACTIVE);
}
