/*
 * Registers the pet tooltips, each with sample inputs that are built on demand by small functions.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Pet/PetTips.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace ToolTipSamples;

FEATURE(PetTips) {
  feature.toolTip<ToolTipPetLight>(ToolTipType::PET_LIGHT);
  feature.toolTipSample("宠物光环", ToolTipType::PET_LIGHT, [] { return PetLight{.code = 3}; });

  feature.toolTip<ToolTipPetPieces>(ToolTipType::PET_PIECES);
  feature.toolTipSample("宠物碎片", ToolTipType::PET_PIECES,
                        [] { return cell(item(ItemGroup::petPieces, 12)); });

  feature.toolTip<ToolTipPetSkill>(ToolTipType::PET_SKILL);
  // One type gets two samples, captioned as an active and a passive skill, since the tooltip draws
  // those two differently.
  feature.toolTipSample("宠物主动技能", ToolTipType::PET_SKILL, [] { return PetSkill{1}; });
  feature.toolTipSample("宠物被动技能", ToolTipType::PET_SKILL, [] { return PetSkill{2}; });
}
