/*
 * Registers the guild tooltips, each with a sample. The samples differ in what they hand over:
 * nothing for the buffs, a plain ranking for the siege, and an item cell for the two storages,
 * whose tooltips turn down other input.
 */
#include "app/gamebase/item/ItemCellHouse.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/ToolTip/Guild/ToolTipGuildBuff.h"
#include "app/modules/ToolTip/Guild/ToolTipGuildReward.h"
#include "app/modules/ToolTip/Guild/ToolTipGuildStorage.h"
#include "app/modules/ToolTip/Guild/ToolTipHouse.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace ToolTipSamples;

// Each row has a value for each of the four columns. Seven rows of height 38 need at least 266,
// more than the list's 210, so the sample also shows scrolling.
static SiegeRanking sampleRanking() {
  return {.titles = {{"名次", 80}, {"", 110}, {"击败", 100}, {"助攻", 80}},
          .rows = {{"1", "沈鸥生", "32", "18"},
                   {"2", "祁小铛", "27", "21"},
                   {"3", "莫横舟", "21", "9"},
                   {"4", "乔百味", "16", "25"},
                   {"5", "岑素弦", "12", "30"},
                   {"6", "雷三斗", "9", "4"},
                   {"7", "温提灯", "5", "11"}}};
}

FEATURE(GuildTips) {
  feature.toolTip<ToolTipGuildBuff>(ToolTipType::ToolTipGuildBuff);
  feature.toolTipSample("帮会增益", ToolTipType::ToolTipGuildBuff, [] { return NoInput{}; });

  feature.toolTip<ToolTipGuildReward>(ToolTipType::ToolTipGuildReward);
  feature.toolTipSample("攻城排名", ToolTipType::ToolTipGuildReward, sampleRanking);

  feature.toolTip<ToolTipGuildStorage>(ToolTipType::ToolTipGuildStorage);
  feature.toolTipSample("帮会仓库", ToolTipType::ToolTipGuildStorage, [] {
    return newItemCell({.item = item(ItemGroup::mountEquipItem), .exBtn = {{"兑换"}}});
  });

  feature.toolTip<ToolTipHouse>(ToolTipType::HOUSE_TIP);
  // The return type is written out to hand over a pointer to the base cell; `ToolTipHouse` casts
  // it down again itself.
  feature.toolTipSample("家园仓库", ToolTipType::HOUSE_TIP, []() -> std::shared_ptr<ItemCell> {
    return newItemCellHouse({.item = item(28151, 12)}, {});
  });
}
