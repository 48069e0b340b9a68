/*
 * Lays out a row of cells and fills them at once or one after the other. `build` makes the fixed
 * cells and, last, a node for the cells in flight; `updateDataProvider` needs both. When items pop
 * in, the fixed cells start empty and each gets its data as the flying copy ends its action.
 * `newItemRow` wraps this in a widget sized to the items.
 */
#include "app/gamebase/item/ItemDisplayComponents.h"

#include "app/gamebase/pvui/basic/Widget.h"
#include "engine/scene/Action.h"

using namespace pv;

void ItemDisplayComponents::build() {
  setCascadeOpacityEnabled(true);
  for (int i = 0; i < params_.num; ++i) {
    cells_.push_back(newItemCell({.x = i * params_.xoffSet,
                                  .size = ITEM_CELL_DEFAULT_SIZE * params_.scale,
                                  .data = newItemCellData()}));
    addChild(cells_.back());
  }
  addChild(flying_ = make<Node>());
}

void ItemDisplayComponents::updateDataProvider(std::vector<CellItem> items) {
  // The timer's callback holds its own copy of the former list and would go on popping in old
  // items over the new ones.
  nextPop_.stop();
  flying_->removeAllChildren();
  // Keeps the indexes below within `cells_`. With no cells the list becomes empty too, so the
  // early return protects `front()`.
  if (items.size() > cells_.size()) items.resize(cells_.size());
  for (std::size_t i = 0; i < cells_.size(); ++i)
    cells_[i]->setItem(i < items.size() && !params_.isJump ? items[i] : CellItem());
  if (!params_.isJump || items.empty()) return;

  popIn(cells_.front(), items.front());
  if (const int more = static_cast<int>(items.size()) - 1; more > 0) {
    // The first item is already under way, so the counter is raised before use: with 4 items
    // `more` is 3 and the indexes are 1, 2 and 3. The counter sits behind a pointer because the
    // lambda can't change a captured value and its copies must share one count.
    const auto popNext = [this, items, next = std::make_shared<std::size_t>(0)] {
      ++*next;
      popIn(cells_[*next], items[*next]);
    };
    nextPop_ = schedule(popNext, params_.duration, more);
  }
}

void ItemDisplayComponents::popIn(const std::shared_ptr<ItemCell>& place, const CellItem& item) {
  const auto data = newItemCellData({.itemData = item});
  const auto cell =
      newItemCell({.x = place->getPositionX(), .size = ITEM_CELL_DEFAULT_SIZE * 5, .data = data});
  cell->setEnabled(false);
  // The order matters: the fixed cell takes the data before the flying one removes itself, so the
  // item doesn't vanish in between.
  cell->runAction(Act::sequence({Act::ease(Act::scaleTo(params_.duration, params_.scale), Ease::sineOut),
                                 Act::call([place, data] { place->setData(data); }), Act::removeSelf()}));
  flying_->addChild(cell);
}

Node::Ptr newItemRow(std::vector<CellItem> items, const ItemRowParams& params) {
  std::erase_if(items, [](const CellItem& item) { return item.is(ItemDataType::EMPTY); });
  const int count = std::min(static_cast<int>(items.size()), params.most);
  const double side = ITEM_CELL_DEFAULT_SIZE * params.scale;
  const auto cells = make<ItemDisplayComponents>(ItemDisplayComponents::Params{
      .xoffSet = side + params.gap, .num = count, .scale = params.scale, .isJump = params.isJump});
  // The first cell is centred on the origin of `cells`, so half a side moves its corner to the
  // corner of the row.
  cells->setPosition(side / 2, side / 2);
  cells->updateDataProvider(std::move(items));

  // The last cell has no gap after it: three cells of side 80 with a gap of 10 give 3 * 90 - 10 =
  // 260. Without items the result would be negative, hence the 0.
  const auto row = PVUI::newWidget({.x = params.x,
                                    .y = params.y,
                                    .width = std::max(count * (side + params.gap) - params.gap, 0.0),
                                    .height = side,
                                    .anchorPoint = params.anchorPoint});
  row->addChild(cells);
  return row;
}
