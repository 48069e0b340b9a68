#pragma once

#include "app/managers/ResManager.h"
#include "app/modules/ToolTip/ToolTipBase.h"

/// The input of `ToolTipType::SKILL` and `SKILLEX`.
struct SkillTip {
  ResManager::Icon skillIcon = 0;
  std::string skillName = {};
  int skillLevel = 0;
  std::string skillDescription = {};
  double descWidth = 200;  // of the short form

  // For the detailed form
  std::int64_t addCombat = 0;
  std::string effectDesc = {};  // lines of markup, separated by "#"; what stands in "[ ]" is highlighted
};

/// Icon, name, level and description.
class TooltipSkill : public ToolTipFor<SkillTip> {
  void fill(const SkillTip& skill, ToolTipProvider& tip) override;
};

/// The detailed form, with the power that the skill adds, and its effects at the current level.
class TooltipSkillex : public ToolTipFor<SkillTip> {
  void fill(const SkillTip& skill, ToolTipProvider& tip) override;
};
