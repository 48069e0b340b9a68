/*
 * Fills a sample of pet skills in which skill 1 is active and any other id gives the same passive
 * skill.
 */
#include "app/gamebase/queries/PetSkillQueries.h"

#include "app/common/StringUtil.h"

PetSkillQueries PetSkillQueries::sample() {
  PetSkillQueries skills;
  skills.getSkillOfLook.answer(1);
  skills.getInfoBySkillId = [](int skillId) {
    if (skillId == 1) return Skill{"狐火", "吐出一团狐火，灼伤一名对手。", "fox_fire", 1, false, 5000};
    return Skill{"灵嗅", "总能先一步闻到草丛里的好东西。", "fox_nose", 2, true};
  };
  skills.getSkillLevel.answer(2);
  // Level 2 reads 10%; the doubled sign prints one.
  skills.getUpgradeDesc = [](int, int level) { return formatText("当前效果提高%d%%。", level * 5); };
  return skills;
}
