/*
 * Shows the market's search suggestions in a list that follows the search while it is open. The
 * first candidates come with the tooltip's input, later ones through the event of the same type,
 * which replaces the rows in place. A click on a row hides the tooltip and then calls the
 * candidate's own handler.
 */
#include "app/modules/ToolTip/Menu/ToolTipMarketSearch.h"

#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ToolTipManager.h"

using namespace pv;

namespace {

constexpr Size ROW{190, 53};

// Takes the candidate by value because hiding may destroy the row that holds it. The copy keeps
// both the handler and its argument alive for the call. A candidate without a handler only closes
// the tooltip.
void choose(MarketCandidate candidate) {
  ToolTipManager::hide();
  if (candidate.onClick) candidate.onClick(candidate);
}

PVUI::Tile<MarketCandidate> newRow() {
  // Holds what the row currently shows. The fill function overwrites it on reuse, so the click
  // handler need not be replaced.
  const auto shown = std::make_shared<MarketCandidate>();
  const auto row =
      PVUI::newImage({.width = ROW.width,
                      .height = ROW.height,
                      .style = PVUI::uiSkin(UIType::ACCORDION, "accord_info_disa1", {10, 30, 5, 5}),
                      .onClick = [shown] { choose(*shown); }});
  TextStyle style = tipStyle("text_normal1", 20);
  style.outline = 0;
  const auto name = PVUI::newLabel(
      {.x = ROW.width / 2, .y = ROW.height / 2, .anchorPoint = PVUI::POINT_CENTER, .style = style});
  row->addChild(name);
  return {row, [name, shown](const MarketCandidate& candidate) {
            *shown = candidate;
            name->setText(candidate.name);
          }};
}

Node::Ptr newCandidateList(const std::vector<MarketCandidate>& candidates) {
  // The fixed height of 250 shows about 4.7 rows of 53, so longer lists have to scroll.
  const auto list = PVUI::newTileList<MarketCandidate>({.height = 250,
                                                        .colCount = 1,
                                                        .itemWidth = ROW.width,
                                                        .itemHeight = ROW.height,
                                                        .itemTemplate = newRow,
                                                        .dataProvider = candidates});
  list->setName("candidates");
  // The listener captures a plain pointer, since a shared one held by the list's own listener
  // could keep the list alive for good. The view position is set after the new data, so that it
  // applies to the new rows.
  OnStage::listen(*list, EventType::MARKET_SEARCH_TIP,
                  [list = list.get()](const EventType::MarketSearchTip& search) {
                    list->setDataProvider(search.dataProvider);
                    list->setMinViewPos(1);
                  });
  return list;
}

}  // namespace

void ToolTipMarketSearch::fill(const EventType::MarketSearchTip& search, ToolTipProvider& tip) {
  // The lambda keeps a copy of the search, as `search` is only a reference and the list may be
  // built after this call.
  tip.content.add([search] { return newCandidateList(search.dataProvider); });
}
