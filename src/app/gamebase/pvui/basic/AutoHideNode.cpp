/*
 * Shows a long run of items with a few cells that are recycled as the viewport moves over them. A
 * pass of `forceUpdate` works out which lines are in sight, hides the cells outside them, takes
 * idle cells for positions that lack one, then places the cells and refills the stale ones. The
 * methods that react to data changes correct `cells_` and set stale flags, which the next pass
 * picks up. `cells_` holds the shown cells by position, `idle_` the hidden ones.
 */
#include "app/gamebase/pvui/basic/AutoHideNode.h"

#include "app/gamebase/pvui/basic/TileListData.h"
#include "engine/core/App.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {

AutoHideNode::AutoHideNode(AutoHideNodeParams params) : params_(std::move(params)) {
  setCascadeOpacityEnabled(true);
  setCascadeColorEnabled(true);
}

// Tries the template once, so that an unusable one fails here and not while scrolling. The cell
// also supplies the default item size and then waits as the first idle one.
void AutoHideNode::build() {
  const CellPtr first = newCell();
  if (!first) throw Error("[PVUI] newAutoHideNode() invalid params.itemTemplate");
  const Size size = first->widget->getContentSize();
  item_ = {std::max(params_.itemWidth.value_or(size.width), 1.0),
           std::max(params_.itemHeight.value_or(size.height), 1.0)};
  idle_.push_back(first);
}

// Items

void AutoHideNode::setData(std::shared_ptr<TileData> data) {
  // The grid is struck from both the old and the new data first, so the new data lists it once
  // even if it is the same object.
  const auto self = std::static_pointer_cast<AutoHideNode>(shared_from_this());
  // Shared data outlives the lists that have shown it.
  for (TileData* shared : {data_.get(), data.get()})
    if (shared)
      std::erase_if(shared->grids_, [&](const auto& grid) { return grid.expired() || grid.lock() == self; });
  data_ = std::move(data);
  data_->grids_.push_back(self);
  reset();
}

int AutoHideNode::getTileNum() const { return data_ ? data_->count() : 0; }

// Shifts the shown cells from `from` onwards. Taking the whole map out first keeps a moved key
// from hitting one not yet moved: with 1 to 5 shown, an insert at 3 turns 3, 4, 5 into 4, 5, 6 and
// leaves 3 for the next pass to fill.
void AutoHideNode::renumber(int from, int by) {
  stale_ = true;
  for (auto& [pos, cell] : std::exchange(cells_, {})) {
    if (pos >= from) {
      TouchDispatch::noteRow(*cell->widget);
      cell->pos += by;
      cell->stale = cell->stale || cell->content.isNumbered;
    }
    cells_[cell->pos] = cell;
  }
}

void AutoHideNode::insert(int pos) { renumber(pos, 1); }

// The removed item's cell must leave the map before the shift, or it would move to `pos - 1` and
// displace the cell there.
void AutoHideNode::remove(int pos, bool isAction) {
  if (const auto found = cells_.find(pos); found != cells_.end()) {
    hide(found->second);
    cells_.erase(found);
  }
  renumber(pos, -1);
  if (isAction) slide(pos);
}

// An item without a cell needs nothing, because a cell is refilled whenever it is given a
// position.
void AutoHideNode::update(int pos) {
  const auto found = cells_.find(pos);
  if (found == cells_.end()) return;
  found->second->stale = stale_ = true;
}

void AutoHideNode::reset() {
  for (const auto& [pos, cell] : std::exchange(cells_, {})) hide(cell);
  stale_ = true;
  forceUpdate();
}

void AutoHideNode::setMinViewPos(int pos) {
  if (params_.onMinViewPos) params_.onMinViewPos(pos);
}

// With 3 selected, choosing 5 reports (5, 3). Choosing 3 again reports (0, 3) with
// `isCancelState`, else (3, 0) if forced, else nothing. Without data the count is 0, so the range
// check also keeps a null `data_` from being used.
void AutoHideNode::setSelected(int pos, bool force) {
  if (!params_.onSelected || pos < 1 || pos > getTileNum()) return;
  const Ptr self = shared_from_this(), view = params_.rectNode.lock();  // the callback may remove both
  const int last = data_->getSelected();
  if (pos != last) {
    data_->setSelected(pos);
    params_.onSelected(pos, last);
  } else if (params_.isCancelState) {
    data_->setSelected(0);
    params_.onSelected(0, last);
  } else if (force) {
    params_.onSelected(pos, 0);
  }
}

std::vector<int> AutoHideNode::getViewItemPos() const {
  std::vector<int> all;
  for (const auto& [pos, cell] : cells_) all.push_back(pos);
  return all;
}

Node::Ptr AutoHideNode::getNode(int pos) const {
  const auto found = cells_.find(pos);
  return found == cells_.end() ? nullptr : found->second->content.node;
}

// Places

Size AutoHideNode::sizeOf(int columns, int rows) const {
  const auto length = [](int count, double size, double gap) {
    return count * size + std::max(count - 1, 0) * gap;
  };
  return {length(columns, item_.width, params_.itemRowGap), length(rows, item_.height, params_.itemColGap)};
}

Size AutoHideNode::getSize() const {
  // Rounds up, so that a partly filled last line counts: 11 items in lines of 5 give (11 + 4) / 5
  // = 3.
  const int lines = (getTileNum() + lineLength() - 1) / lineLength();
  return params_.isVertical ? sizeOf(lineLength(), lines) : sizeOf(lines, lineLength());
}

Point AutoHideNode::getCenter(int pos) const {
  const int local = getLocalPos(pos) - 1;
  // The eighth place in lines of 5 has index 7, hence column 2, row 1. A grid that scrolls by
  // columns swaps them to column 1, row 2.
  int column = local % lineLength(), row = local / lineLength();
  if (!params_.isVertical) std::swap(column, row);
  return {item_.width / 2 + column * (item_.width + params_.itemRowGap),
          -item_.height / 2 - row * (item_.height + params_.itemColGap)};
}

AutoHideNode::Lines AutoHideNode::linesInSight(const Node& view) const {
  // Node by node, not through screen coordinates: in these an opening window may still have no size.
  Transform out = toParent();
  for (const Node* node = getParent(); node && node != &view; node = node->getParent())
    out = node->toParent() * out;
  const Size size = view.getContentSize();
  const Rect seen = out.inverse().apply(Rect{0, 0, size.width, size.height});
  // Rows run down from the origin, towards negative y, so their distances are the negated
  // coordinates.
  const auto [from, to] =
      params_.isVertical ? std::pair(-seen.top(), -seen.y) : std::pair(seen.x, seen.right());
  const double length = params_.isVertical ? item_.height : item_.width;
  const double pitch = std::max(length + (params_.isVertical ? params_.itemColGap : params_.itemRowGap), 1.0);
  // With items of 50 and a gap of 10, a view from 120 to 300 gives floor(70 / 60) + 2 = 3 and
  // ceil(300 / 60) = 5. A line that merely touches the edge is left out.
  return {std::max(static_cast<int>(std::floor((from - length) / pitch)) + 2, 1),
          static_cast<int>(std::ceil(to / pitch))};
}

// Nodes

AutoHideNode::CellPtr AutoHideNode::newCell() {
  TileContent content = params_.itemTemplate ? params_.itemTemplate() : TileContent{};
  if (!content.node) return nullptr;
  const auto cell = std::make_shared<Cell>(Cell{make<pv::Widget>(), std::move(content)});
  const Node::Ptr& node = cell->content.node;
  const Size size = node->getContentSize();
  const Point anchor = node->getAnchorPoint();
  // Puts the node's lower-left corner on the widget's origin, whatever its anchor.
  node->setPosition(anchor.x * size.width, anchor.y * size.height);
  cell->widget->setContentSize(size);
  cell->widget->addChild(node);
  cell->widget->setVisible(false);
  if (params_.onSelected) {
    cell->widget->setTouchEnabled(true);
    cell->widget->setSwallowTouches(params_.swallowTouches);
    // A strong pointer would make the cell own itself through its widget's callback. An idle cell
    // still has its old position, so its taps must be dropped.
    cell->widget->onClick([this, weak = std::weak_ptr(cell)](pv::Widget&) {
      if (const auto tapped = weak.lock(); tapped && !tapped->idle) setSelected(tapped->pos, params_.isForce);
    });
  }
  addChild(cell->widget);
  return cell;
}

/// Reuses an idle cell, if possible the one that showed this position last, since it has the least to change.
AutoHideNode::CellPtr AutoHideNode::takeCell(int pos) {
  if (idle_.empty()) return newCell();
  auto found =
      std::find_if(idle_.begin(), idle_.end(), [&](const CellPtr& cell) { return cell->pos == pos; });
  // Without a match, the cell hidden most recently is taken.
  if (found == idle_.end()) --found;
  const CellPtr cell = *found;
  idle_.erase(found);
  return cell;
}

void AutoHideNode::hide(const CellPtr& cell) {
  cell->idle = true;
  cell->widget->setVisible(false);
  idle_.push_back(cell);
}

void AutoHideNode::place(const Cell& cell) const {
  Point at = getCenter(cell.pos);
  // Sliding happens only in lines of one item, so the distance between the first two centres is
  // one step. A way of 1 puts the item back where it was before the deletion.
  if (slidePos_ > 0 && cell.pos >= slidePos_) at = at + (getCenter(2) - getCenter(1)) * slideWay_;
  cell.widget->setPosition(at);
  cell.widget->setLocalZOrder(params_.isReverseZOrder ? -cell.pos : cell.pos);
}

void AutoHideNode::slide(int pos) {
  const int line = lineOf(pos);
  // Nothing slides when lines hold several items, when the last item was the one removed, or when
  // the gap is out of sight.
  if (lineLength() > 1 || pos > getTileNum() || line < lines_.first || line > lines_.last) return;
  // A slide that began at an earlier item already moves these.
  if (slidePos_ > 0 && slidePos_ < pos) return;
  // Another deletion at the same place adds a step to what is left: 0.4 becomes 1.4, so the items
  // do not jump.
  slideWay_ = slidePos_ == pos ? slideWay_ + 1 : 1;
  slidePos_ = pos;
  constexpr double seconds = 0.3;
  constexpr int tag = 1;
  runAction(Act::value(seconds, slideWay_, 0,
                       [this](double way) {
                         slideWay_ = way;
                         if (way <= 0) slidePos_ = 0;
                         stale_ = true;
                       }),
            tag);
}

void AutoHideNode::forceUpdate() {
  const Ptr self = shared_from_this(), view = params_.rectNode.lock();
  if (!view) return;
  // Runs before the lines are measured, since the callback may move the grid or change the data;
  // the count is read again below.
  if (const int count = getTileNum(); std::exchange(itemNum_, count) != count && params_.onItemNumChange)
    params_.onItemNumChange();
  const Lines lines = linesInSight(*view);
  // The new lines are stored even when `stale_` alone forces the pass. The flag is cleared before
  // the work, so a change made by a callback below survives for the next pass.
  if (std::exchange(lines_, lines) == lines && !stale_) return;
  stale_ = false;

  const int count = getTileNum();
  // Cells are freed before any are taken, so those that scroll out serve the lines that scroll in.
  std::erase_if(cells_, [&](const auto& entry) {
    const int line = lineOf(entry.first);
    if (entry.first <= count && line >= lines.first && line <= lines.last) return false;
    hide(entry.second);
    return true;
  });
  for (int local = (lines.first - 1) * lineLength() + 1; local <= lines.last * lineLength(); ++local) {
    const int pos = getUserPos(local);
    if (pos < 1 || pos > count || cells_.count(pos) > 0) continue;
    const CellPtr cell = takeCell(pos);
    if (!cell) continue;
    cell->pos = pos;
    cell->idle = false;
    cell->stale = true;
    cell->widget->setVisible(true);
    cells_[pos] = cell;
  }

  // Filling a cell may change the items, or even remove the list.
  std::vector<CellPtr> stale;
  for (const auto& [pos, cell] : cells_) {
    place(*cell);
    if (cell->stale) stale.push_back(cell);
  }
  // An earlier fill may have hidden this cell, hence the check. Its flag is cleared before the
  // call, so that an `update` from within it is not lost.
  for (const CellPtr& cell : stale)
    if (!cell->idle && std::exchange(cell->stale, false) && cell->content.setState)
      guard([&] { cell->content.setState(cell->pos); });
}

void AutoHideNode::entered() {
  setAfterUpdate([this] { forceUpdate(); }, 1);
}

// Drops an unfinished slide, whose offset would otherwise stay until its last step, and has the
// cells placed anew.
void AutoHideNode::cleanedUp() {
  slidePos_ = 0;
  stale_ = true;
}

std::shared_ptr<AutoHideNode> newAutoHideNode(AutoHideNodeParams params) {
  // Must be read before `params` is moved away.
  const auto view = params.rectNode.lock();
  auto grid = make<AutoHideNode>(std::move(params));
  if (view) view->addChild(grid);
  return grid;
}

}  // namespace PVUI
