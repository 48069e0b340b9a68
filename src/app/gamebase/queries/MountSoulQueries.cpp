/*
 * Fills a sample of the mount soul with made-up answers, some of them worked out from the
 * arguments.
 */
#include "app/gamebase/queries/MountSoulQueries.h"

MountSoulQueries MountSoulQueries::sample() {
  MountSoulQueries soul;
  soul.getMountSoulInfo.answer({.skillId = 1,
                                .totalAtr = {attrOf("maxLife", 1500), attrOf("physicalAttack", 120),
                                             attrOf("physicalDefense", 80), attrOf("hit", 45)}});
  // The type is cast straight to the enum, so types 0 to 3 show its four states: type 2 gives
  // SKILL_STATE_UNUSED.
  soul.getMountSoulSkillState = [](int type, int) { return static_cast<SkillState>(type); };
  soul.getMountSoulNextSkillItem = [](int type, int level) {
    return SkillItem{.type = type, .level = level + 1, .soulName = "追风魂"};
  };
  soul.getInfoBySkillId.answer({.skillName = "踏浪",
                                .skillDescription = "骑乘时每走十步，下一次闪避提高两成。",
                                .skillIcon = "mount_wave",
                                .skillLevel = 2});
  return soul;
}
