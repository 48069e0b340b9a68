/*
 * Builds the common screen for the end of a run and the row of reward cells that can be placed on
 * it. The mask goes in first, then the layout with the plate, the player's figure and the turning
 * rays. The subclass's `fill` comes last, because it relies on `ui` being loaded and the plate
 * having its size.
 */
#include "app/modules/Copy/PassPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/widgets/ScrollView.h"

constexpr double FIGURE_SCALE = 2.6;

void PassPanel::setUp() {
  addChild(PVUI::newMaskLayer({.alpha = 0.7, .onClick = [this] { onMaskTapped(); }}));
  ui = Layout::load("0_UIEdit/copy_pass.layout");
  ui.centre();
  addChild(ui.root());

  ui.get("plate")->setContentSize(plateSize_);
  const auto winner = UIPublic::newShowEntity(
      {.modelId = Cache::playerCache().getModelId(), .scale = FIGURE_SCALE, .isNotTouch = true});
  winner->dress(Cache::playerCache().getPlayerModuleList());
  ui.setChild("winner", winner);
  UIPublic::runRotateForever(*ui.get("rays"), {.speed = 0.5});
  ui.setText("hint", langReader::getString(109606));  // tap to close
  fill();
}

pv::Node::Ptr PassPanel::newRewardList(const std::vector<CellItem>& items, double width) {
  constexpr double GAP = 8, STEP = ITEM_CELL_DEFAULT_SIZE + GAP;
  const auto list = pv::make<pv::ScrollView>();
  list->setName("rewards");
  list->setDirection(pv::ScrollView::Horizontal);
  list->setBounceEnabled(false);
  list->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  // There is one gap fewer than there are cells: two cells take 2 * STEP - GAP. Without items the
  // sum is -GAP, which is raised to 0.
  const double length = std::max(0.0, STEP * static_cast<double>(items.size()) - GAP);
  list->setContentSize({std::min(length, width), ITEM_CELL_DEFAULT_SIZE});
  list->setInnerContainerSize({length, ITEM_CELL_DEFAULT_SIZE});
  list->setTouchEnabled(length > width);  // else a tap beside the cells closes the panel
  // `x` is the centre of a cell, so the first one lies half a cell from the edge.
  for (double x = ITEM_CELL_DEFAULT_SIZE / 2; const CellItem& item : items) {
    list->addChild(newItemCell({.x = x, .y = ITEM_CELL_DEFAULT_SIZE / 2, .item = item}));
    x += STEP;
  }
  return list;
}
