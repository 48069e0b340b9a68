/*
 * Registers the equipment tooltips under their kinds, each followed by samples for the gallery. A
 * sample is a function that makes the tooltip's input, so the worn piece is read from the pack
 * cache when that function is called. The input type has to be the one that the tooltip of that
 * kind takes.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Equipment/EquipmentSamples.h"
#include "app/modules/ToolTip/Equipment/ToolTipEquipment.h"
#include "app/modules/ToolTip/Equipment/ToolTipEquipmentInfo.h"
#include "app/modules/ToolTip/Equipment/ToolTipEquipmentRune.h"
#include "app/modules/ToolTip/Equipment/ToolTipGemStone.h"
#include "app/modules/ToolTip/Equipment/ToolTipSmeltInfo.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace ToolTipSamples;

FEATURE(EquipmentTips) {
  feature.toolTip<ToolTipEquipment>(ToolTipType::EQUIPMENT);
  feature.toolTipSample("装备", ToolTipType::EQUIPMENT, [] { return cell(item(21007), {}); });
  // `raisedSword` has extras for strengthening, stars, a gem and runes, so the name ends in "+8"
  // and the rune rows can be filled.
  feature.toolTipSample("背包装备", ToolTipType::EQUIPMENT, [] { return cell(raisedSword()); });
  // The function buttons need both a cell of the role panel and a piece that is really worn. If
  // the player wears nothing, the sword takes its place and gets no such buttons.
  feature.toolTipSample("身上装备", ToolTipType::EQUIPMENT,
                        [] { return cell(raisedWornPiece(), {.cellType = ItemCellType::PLAYER_ROLE_PACK}); });

  feature.toolTip<ToolTipEquipmentInfo>(ToolTipType::EQUIPMENT_INFO);
  using enum EquipmentQueries::Function;
  // These are the functions that `isOpen` of the tooltip knows. One that the player has not
  // reached yet gives a message instead of a panel.
  for (const auto& [caption, function] : {std::pair{"强化说明", strengthen},
                                          {"升星说明", promotion},
                                          {"培养说明", cultivate},
                                          {"精炼说明", refine},
                                          {"镶嵌说明", embed},
                                          {"符文说明", rune}})
    feature.toolTipSample(caption, ToolTipType::EQUIPMENT_INFO, [function] { return function; });

  feature.toolTip<ToolTipEquipmentRune>(ToolTipType::EQUIPMENT_RUNE);
  // Level 4 lists the levels 4 to 10, the first in the colour of the current level.
  feature.toolTipSample("符文等级", ToolTipType::EQUIPMENT_RUNE,
                        [] { return RuneLadder{.level = 4, .runeName = "疾风符文", .active = true}; });
  feature.toolTipSample("空符文孔", ToolTipType::EQUIPMENT_RUNE,
                        [] { return RuneLadder{.runeName = "磐石符文", .hole = 3}; });

  feature.toolTip<ToolTipGemStone>(ToolTipType::GEMSTONE);
  feature.toolTipSample("宝石等级", ToolTipType::GEMSTONE, [] { return GemLadder{.index = 3, .level = 5}; });
  feature.toolTipSample("空宝石孔", ToolTipType::GEMSTONE, [] { return GemLadder{.showGray = true}; });

  feature.toolTip<ToolTipSmeltInfo>(ToolTipType::ToolTipSmeltInfo);
  feature.toolTipSample("熔炼说明", ToolTipType::ToolTipSmeltInfo, [] { return NoInput{}; });
}
