/*
 * Shows a ranking of couples as a table, with headings above a list of tiles. A copy of the
 * couples is sorted by their time and goes to the list together with a row template. The template
 * makes the widgets of one row and returns them with a function that writes a couple and its rank
 * into them. Headings and rows use the same column middles, so a change to one of these constants
 * moves both.
 */
#include "app/modules/ToolTip/Social/ToolTipDateCopyRank.h"

#include "app/common/TimeUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace {

using Couple = Proto::Game::SMarryCopyToplistInfoEx;

constexpr Size ROW{330, 70};
constexpr double PANEL_HEIGHT = 375, HEADING_HEIGHT = 32;
constexpr double RANK_X = 36, NAMES_X = 148, TIME_X = 276;  // the middles of the columns
constexpr int RANKS_WITH_BADGE = 3;

std::shared_ptr<PVUI::Label> addCentred(Node& parent, Point place, const TextStyle& style) {
  auto label =
      PVUI::newLabel({.x = place.x, .y = place.y, .anchorPoint = PVUI::POINT_CENTER, .style = style});
  parent.addChild(label);
  return label;
}

PVUI::Tile<Couple> newRow() {
  constexpr double middle = ROW.height / 2;
  const auto row = PVUI::newNode({.width = ROW.width, .height = ROW.height});
  // Hangs down from the row's upper edge, so it parts the row from what is above it.
  row->addChild(PVUI::newImage({.y = ROW.height,
                                .width = ROW.width,
                                .height = 3,
                                .anchorPoint = PVUI::POINT_LEFT_TOP,
                                .style = PVUI::uiSkin(UIType::WINDOW, "sep_line1", {1, 1, 1, 1})}));
  const auto badge = PVUI::newSprite({.x = RANK_X, .y = middle, .scale = 0.85});
  row->addChild(badge);
  const auto number = addCentred(*row, {RANK_X, middle}, tipStyle("text_normal1", 24));
  // The two names share a column: in a row 70 high the middle is 35, which puts them at 48 and 21.
  const auto husband = addCentred(*row, {NAMES_X, middle + 13}, tipStyle("text_normal1"));
  const auto wife = addCentred(*row, {NAMES_X, middle - 14}, tipStyle("text_normal1"));
  const auto time = addCentred(*row, {TIME_X, middle}, tipStyle("text_normal1", 20));

  // Each label is written on every call, so nothing of an earlier couple remains if the same row
  // is filled again.
  return {row, [=](const Couple& couple, int rank) {
            // Ranks 1 to 3 show the pictures rank_1 to rank_3 and an empty number. Rank 4 hides
            // the badge, leaves its picture alone and shows "4" in the same place.
            const bool hasBadge = rank <= RANKS_WITH_BADGE;
            badge->setVisible(hasBadge);
            if (hasBadge) badge->setSource(ResManager::getRes(ResType::RANK, formatText("rank_%d", rank)));
            number->setText(hasBadge ? "" : std::to_string(rank));
            husband->setText(couple.manPlayerName);
            wife->setText(couple.womanPlayerName);
            time->setText(TimeUtil::getFormatTime(couple.passSec));
          }};
}

Node::Ptr newRanking(std::vector<Couple> couples) {
  // The couples come in by value, so sorting doesn't touch the caller's data. The stable sort
  // keeps couples with equal times in the order in which they arrived.
  std::ranges::stable_sort(couples, {}, &Couple::passSec);
  const auto panel = PVUI::newNode({.width = ROW.width, .height = PANEL_HEIGHT});
  const auto addHeading = [&](double x, int textId) {
    addCentred(*panel, {x, PANEL_HEIGHT - 12}, tipStyle("text_title1"))
        ->setText(langReader::getString(textId));
  };
  addHeading(RANK_X, 110603);   // rank
  addHeading(NAMES_X, 110604);  // couple
  addHeading(TIME_X, 110605);   // time
  // The list gets 375 - 32 = 343, room for four whole rows and most of a fifth.
  panel->addChild(PVUI::newTileList<Couple>({.height = PANEL_HEIGHT - HEADING_HEIGHT,
                                             .colCount = 1,
                                             .itemWidth = ROW.width,
                                             .itemHeight = ROW.height,
                                             .itemTemplate = newRow,
                                             .dataProvider = std::move(couples)}));
  return panel;
}

}  // namespace

void ToolTipDateCopyRank::fill(const Proto::Game::SSMarryCopyToplistInfoEx& ranking, ToolTipProvider& tip) {
  tip.content.add([ranking] { return newRanking(ranking.toplistSeq); });
}
