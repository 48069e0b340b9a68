/*
 * Shows a siege ranking as a one-column tile list. The template builds the labels of a row once
 * from the column titles, and the function returned with it writes a ranking row's values into
 * them.
 */
#include "app/modules/ToolTip/Guild/ToolTipGuildReward.h"

#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/basic/Widget.h"

static PVUI::Tile<SiegeRanking::Row> newRankRow(const std::vector<SiegeRanking::Column>& titles) {
  constexpr double height = 38;
  const auto row = PVUI::newWidget();
  std::vector<std::shared_ptr<UIPublic::KeyValueLabel>> cells;
  double x = 0;
  for (const auto& [title, width] : titles) {
    cells.push_back(
        UIPublic::newKeyValueLabel({.x = x,
                                    .y = height / 2,
                                    .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                    .key = title,
                                    .margin = 6,
                                    .style = {tipStyle("text_normal3"), tipStyle("text_title1")}}));
    row->addChild(cells.back());
    // Each column starts where the one before ends: widths 80, 110, 100 and 80 give starts at 0,
    // 80, 190 and 290 and a row width of 370.
    x += width;
  }
  row->setContentSize({x, height});
  return {row, [cells](const SiegeRanking::Row& values) {
            // Missing values are written as empty text, so a label doesn't keep what an earlier
            // row put there. Surplus values are ignored.
            for (std::size_t i = 0; i < cells.size(); ++i)
              cells[i]->setString(i < values.size() ? values[i] : "");
          }};
}

void ToolTipGuildReward::fill(const SiegeRanking& ranking, ToolTipProvider& tip) {
  tip.content
      .add([ranking] {
        return PVUI::newTileList<SiegeRanking::Row>(
            {.height = 210,
             .colCount = 1,
             .itemTemplate = [titles = ranking.titles] { return newRankRow(titles); },
             .dataProvider = ranking.rows});
      })
      .key = "ranking";
}
