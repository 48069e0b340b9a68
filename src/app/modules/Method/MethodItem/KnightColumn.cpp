/*
 * Fills the scroll list with the player, then up to eight knights, then an entry for recruiting
 * while there is room, and turns touches on a knight's cell into a drag on the board. One touch
 * can scroll the list or carry a knight, and the direction of the finger decides which. Whether a
 * cell is marked and disabled is read from the board, so the marks must be refreshed after units
 * move there.
 */
#include "app/modules/Method/MethodItem/KnightColumn.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

namespace {

constexpr std::size_t MOST_KNIGHTS = 8;
constexpr double WIDTH = 175, ROOM_PER_ROW = 108, ROW_HEIGHT = 106, LEFT = -18;
constexpr double SIDEWAYS_SLOP = 8;

}  // namespace

void KnightColumn::updateKeHero() {
  std::vector<Knight> team = Cache::heroCache().getTeamHeroData();
  // Counted before the team is cut. Three knights need five rows, for the player, the knights and
  // the recruit entry; ten knights need nine, for the player and the eight that are shown.
  const std::size_t rows = team.size() <= MOST_KNIGHTS ? team.size() + 2 : MOST_KNIGHTS + 1;
  team.resize(std::min(team.size(), MOST_KNIGHTS));
  for (const auto& [id, cell] : cells_) board_.returnKnight(id);  // the finger loses its cell
  cells_.clear();
  list_->removeAllChildren();
  list_->setInnerContainerSize({WIDTH, ROOM_PER_ROW * static_cast<double>(rows)});

  const PlayerCache& player = Cache::playerCache();
  // The player's cell is not kept in the map, so upDataHeroBtnData never enables it and the player
  // can't be dragged from here.
  addCell(player.getModelId(), player.getRoleName(), player.getLevel()).setEnabled("palyer_item_bg", false);
  for (const Knight& knight : team) {
    const Layout cell = cells_[knight.id] = addCell(knight.id, knight.row->name, knight.level);
    cell.get<pv::Widget>("palyer_item_bg")
        ->onTouch(
            [this, id = knight.id](pv::Widget& area, pv::TouchPhase phase) { onCellTouch(id, area, phase); });
  }
  if (team.size() < MOST_KNIGHTS) addRecruitEntry();
}

// Rows are placed from the top down by the number of children already added, so a cell must join
// the list before the next one asks. With an inner height of 540 the first row is at 424 and the
// second at 318.
double KnightColumn::nextRowY() const {
  return list_->getInnerContainerSize().height -
         ROW_HEIGHT * static_cast<double>(list_->getChildrenCount() + 1) - 10;
}

Layout KnightColumn::addCell(int modelId, const std::string& name, int level) {
  const bool isPlayer = modelId == Cache::playerCache().getModelId();
  const Layout cell = Layout::load(ResDefine::METHOD_LAYOUT_PATH_HEADITEMLAY);
  cell.root()->setName("cell_" + std::to_string(modelId));
  cell.placeAt({LEFT, nextRowY()});
  cell.in("player_head_bg").setPicture("head", headPathOf(modelId));
  cell.setVisible("player_frame_bg", isPlayer);
  cell.setVisible("player_frame_bgTwo", !isPlayer);
  cell.setText("role_name", name);
  cell.setText("role_level", "LV " + std::to_string(level));
  cell.setPicture("badge", isPlayer ? ResDefine::METHOD_BG : ResDefine::METHOD_FRONT);
  cell.setVisible("badge", isPlayer);
  list_->addChild(cell.root());
  return cell;
}

void KnightColumn::addRecruitEntry() {
  const Layout entry = Layout::load("0_UIEdit/method_recruit_entry.layout");
  entry.placeAt({LEFT, nextRowY()});
  entry.onTap("btn_recruit_entry", [] { openDimmedView(UIMap::METHODRECRUIT); });
  list_->addChild(entry.root());
}

void KnightColumn::upDataHeroBtnData() {
  for (const auto& [id, cell] : cells_) {
    cell.setEnabled("palyer_item_bg", !board_.stands(id));
    cell.setVisible("badge", board_.stands(id));
  }
}

void KnightColumn::onCellTouch(int knightId, pv::Widget& cell, pv::TouchPhase phase) {
  const pv::Point touch = cell.getTouchEndPosition();
  if (phase == pv::TouchPhase::Began) {
    // Remembered so that the scrolling done before the finger turned to the board can be undone.
    scrolledAtLift_ = list_->getInnerContainerPosition();
    return board_.liftKnight(knightId, touch);
  }
  if (!cell.isPropagateTouchEvents()) list_->setInnerContainerPosition(scrolledAtLift_);
  if (phase == pv::TouchPhase::Moved) {
    // Once the finger heads for the board, the column stops scrolling with it and goes back.
    const pv::Point way = touch - cell.getTouchBeganPosition();
    // A way of 10 right and 4 up is a drag, since 10 exceeds both 4 and the slop of 8. A way of 20
    // right and 25 down still scrolls, unless the finger has left the list.
    if (way.x > std::max(std::abs(way.y), SIDEWAYS_SLOP) || !list_->hitTest(touch))
      cell.setPropagateTouchEvents(false);
    return board_.moveKnight(knightId, touch);
  }
  // Each phase other than Began and Moved ends the touch here. Without this reset the next touch
  // on the cell could not scroll the list.
  cell.setPropagateTouchEvents(true);
  // Released over its own cell, the knight goes back and onChange_ is not called.
  if (cell.hitTest(touch)) return board_.returnKnight(knightId);  // also after scrolling
  board_.dropKnight(knightId, touch);
  // Has to follow the drop, because the marks are read from where the board now has the knight.
  upDataHeroBtnData();
  onChange_();
}
