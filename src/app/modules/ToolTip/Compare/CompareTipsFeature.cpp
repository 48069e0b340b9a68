/*
 * Registers four kinds of comparison tooltip, each followed by samples that produce input for it.
 * The samples are functions, so their items are made when a sample is asked for and not at
 * registration.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Compare/ToolTipCompare.h"
#include "app/modules/ToolTip/Compare/ToolTipCompareWithCur.h"
#include "app/modules/ToolTip/Compare/ToolTipEqpComp.h"
#include "app/modules/ToolTip/Equipment/EquipmentSamples.h"
#include "app/modules/ToolTip/Equipment/ToolTipGemStone.h"

using namespace ToolTipSamples;

// The same attributes serve for each group, so the samples differ only in the kind of piece.
static std::shared_ptr<ItemCell> pieceInBag(ItemGroup group) {
  return cell(item(group, 1, R"({"je_ln":3,"je_sln":5,"je_sn":2})"));
}

FEATURE(CompareTips) {
  feature.toolTip<ToolTipCompareWithCur>(ToolTipType::COMPAREWITHCUR);
  // The group is copied into the callback, because the loop variable is gone by the time the
  // callback runs.
  for (const auto& [caption, group] : {std::pair{"坐骑装备对比", ItemGroup::mountEquipItem},
                                       {"外观装备对比", ItemGroup::fashionEquip},
                                       {"灵光装备对比", ItemGroup::petLightEquip}})
    feature.toolTipSample(caption, ToolTipType::COMPAREWITHCUR, [group] { return pieceInBag(group); });

  feature.toolTip<ToolTipCompareNew>(ToolTipType::COMPARENEW);
  // This kind takes a list of elements, each with its own source and tooltip kind, in place of a
  // single cell.
  feature.toolTipSample("宝石对比", ToolTipType::COMPARENEW, [] {
    return std::vector<CompareElement>{{GemLadder{.level = 7}, ToolTipType::GEMSTONE, true},
                                       {GemLadder{.level = 10, .showGray = true}, ToolTipType::GEMSTONE}};
  });

  feature.toolTip<ToolTipCompare>(ToolTipType::COMPARE);
  feature.toolTipSample("旧式对比", ToolTipType::COMPARE,
                        [] { return pieceInBag(ItemGroup::mountEquipItem); });

  feature.toolTip<ToolTipEqpComp>(ToolTipType::EQUIP_COMP_TIP);
  feature.toolTipSample("聊天装备对比", ToolTipType::EQUIP_COMP_TIP,
                        [] { return cell(raisedSword(), {.cellType = ItemCellType::EQUIPMENT_CHAT_PANEL}); });
}
