/*
 * Binds the short and the detailed skill tooltip to their types and offers the same sample for
 * both. Its effect text has two separators and three bracketed values, so the detailed form shows
 * three highlighted lines.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Skill/SkillTips.h"

static SkillTip sampleSkill() {
  return {.skillIcon = "sample",
          .skillName = "点水剑",
          .skillLevel = 7,
          .skillDescription = "剑尖如蜻蜓点水，一触即走，连刺身前的敌人。",
          .addCombat = 1260,
          .effectDesc = "造成[168%]外功伤害#连刺[3]次#[25%]的机会使敌人流血"};
}

FEATURE(SkillTips) {
  feature.toolTip<TooltipSkill>(ToolTipType::SKILL);
  feature.toolTip<TooltipSkillex>(ToolTipType::SKILLEX);

  feature.toolTipSample("技能", ToolTipType::SKILL, sampleSkill);
  feature.toolTipSample("技能详情", ToolTipType::SKILLEX, sampleSkill);
}
