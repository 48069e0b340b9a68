/*
 * Keeps a cell for each row that has been needed and does the visible work once a frame. The
 * public calls and the insert, remove and move steps only renumber cells, mark them dirty or store
 * a pending request. After the frame's update, updateCells creates missing widgets, binds dirty
 * cells, sizes the content, places the rows, then scrolls and selects. The item type stays behind
 * count and newContent, which the List template supplies. Cell changes must come before the data
 * changes, because their ranges rely on the old count.
 */
#include "app/modules/Chat/ChatUI/ChatMemberList.h"

#include "app/gamebase/pvui/basic/Node.h"
#include "engine/core/Log.h"

namespace ChatMemberList {
namespace {

constexpr double SLIDE_SECONDS = 0.3;
// The target and the four rows below it make up the last five, where scrollTo stops.
constexpr int ROWS_BELOW_TARGET = 4;

}  // namespace

void ListBase::build() {
  PVUI::setUp(*this, {.x = geometry_.x,
                      .y = geometry_.y,
                      .width = geometry_.width,
                      .height = geometry_.height,
                      .anchorPoint = geometry_.anchorPoint,
                      .innerWidth = geometry_.width,
                      .innerHeight = geometry_.height,
                      .direction = Vertical});
  addChild(layout_ = PVUI::newNode());
}

void ListBase::entered() {
  ScrollView::entered();
  setUpdate([this](double seconds) { frameSeconds_ = seconds; });
  setAfterUpdate(
      [this] {
        // Placing comes before the clock moves on, so a new slide is first drawn at its starting
        // place.
        updateCells();
        stepSlides(frameSeconds_);
      },
      1);
}

// Cells

bool ListBase::checkIndex(int index, int last, const char* complaint) const {
  if (index >= 1 && index <= last) return true;
  pv::Log::line(complaint);
  return false;
}

ListBase::CellPtr ListBase::cellAt(int index) const {
  const auto found = std::ranges::find(cells_, index, &Cell::index);
  return found == cells_.end() ? nullptr : *found;
}

void ListBase::requireCells(int first, int last) {
  // The range is cut to the rows that exist, so callers may ask beyond either end.
  for (int index = std::max(first, 1); index <= std::min(last, count()); ++index)
    if (!cellAt(index)) cells_.push_back(std::make_shared<Cell>(Cell{.index = index}));
}

void ListBase::shiftCells(int first, int last, int by) {
  for (const CellPtr& cell : cells_) {
    if (cell->index < first || cell->index > last) continue;
    cell->index += by;
    // The binding receives the index, so a renumbered cell must be bound again even though its
    // item is the same.
    cell->dirty = true;
  }
  cellDirty_ = true;
}

void ListBase::setDirtyCell(int index) {
  if (const CellPtr cell = cellAt(index)) cell->dirty = true;
}

bool ListBase::insertCell(int index) {
  // One past the end is allowed, which appends. No cell is made here; updateCells makes it once
  // the row is in view.
  if (!checkIndex(index, count() + 1, "out of range")) return false;
  shiftCells(index, count(), 1);
  insertion_ = Slide{.from = index, .to = index};
  return true;
}

bool ListBase::removeCell(int index) {
  if (!checkIndex(index, count(), "out of range")) return false;
  if (const CellPtr cell = cellAt(index)) {
    if (cell->widget) --itemNum_;
    pv::removeNode(cell->widget);
    std::erase(cells_, cell);
  }
  shiftCells(index + 1, count(), -1);
  // The next selection then reports no previous row, so its callback can't touch the removed one.
  lastSelected_ = nullptr;
  return true;
}

bool ListBase::moveCell(int from, int to) {
  const char* complaint = "moveToIndex out of range";
  if (!checkIndex(from, count(), complaint) || !checkIndex(to, count(), complaint)) return false;
  // Looked up before the shift, because afterwards two cells can share an index. Moving 5 to 2
  // turns rows 2, 3 and 4 into 3, 4 and 5, and only then does the moved cell take 2.
  const CellPtr moved = cellAt(from);
  if (from > to)
    shiftCells(to, from - 1, 1);
  else
    shiftCells(from + 1, to, -1);
  if (moved) {
    moved->index = to;
    moved->dirty = true;
  }
  movement_ = Slide{.from = from, .to = to};
  return true;
}

void ListBase::clearCells() {
  layout_->removeAllChildren();
  cells_.clear();
  itemNum_ = 0;
  cellDirty_ = true;
  lastSelected_ = nullptr;
}

void ListBase::createWidget(const CellPtr& cell) {
  cell->content = newContent();
  const pv::Size size = cell->content.node->getContentSize();
  // The cell owns the widget and the widget owns the click handler, so a strong pointer here would
  // keep both alive forever. The index is read at the tap, so it is right after any shift.
  cell->widget = PVUI::newWidget({.width = size.width,
                                  .height = size.height,
                                  .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                  .touchEnabled = true,
                                  .swallowTouches = true,
                                  .onClick = [this, weak = std::weak_ptr(cell)] { select(weak.lock()); }});
  cell->widget->addChild(cell->content.node);
  layout_->addChild(cell->widget);
  ++itemNum_;
  cellDirty_ = true;
}

// Selecting and scrolling

void ListBase::select(const CellPtr& cell) {
  if (!cell || !cell->widget) return;
  Selection selection{.widget = cell->widget, .node = cell->content.node, .index = cell->index};
  // Selecting the same row twice passes it as both the new and the last one.
  if (const CellPtr last = std::exchange(lastSelected_, cell)) {
    selection.lastNode = last->content.node;
    selection.lastIndex = last->index;
  }
  onSelected_(selection);
}

void ListBase::setSelected(int index) {
  if (!checkIndex(index, count(), "setSelected out of range!")) return;
  // Cells are made from the first row on, because the content is only as high as the cells with
  // widgets. The selection itself waits for updateCells, when the widget exists.
  requireCells(1, index + ROWS_BELOW_TARGET);
  selectedIndex_ = index;
}

void ListBase::scrollTo(int index) {
  // With 20 rows, 18 is cut to 16, which leaves rows 16 to 20 below the top. With fewer than six
  // rows the target is always 1.
  if (checkIndex(index, count(), "setSelected out of range!"))
    scrollToIndex_ = std::min(index, std::max(1, count() - ROWS_BELOW_TARGET));
}

// The frame's work

void ListBase::updateCells() {
  // The distance from the content's top down to the view's lower edge. With a pitch of 66, a view
  // 600 high at the top gives rows 0 to 10, cut to 1 to 10. A pitch of 0 would divide by zero,
  // hence the check.
  const double bottom = getInnerContainerSize().height + getInnerContainerPosition().y;
  const auto rowAt = [this](double distance) { return static_cast<int>(std::ceil(distance / pitch())); };
  if (pitch() > 0) requireCells(rowAt(bottom - getContentSize().height), std::max(rowAt(bottom), 1));
  bindCells();
  if (std::exchange(lastItemNum_, itemNum_) != itemNum_) sizeContent();
  if (std::exchange(cellDirty_, false)) {
    // Every cell has a widget by now, since cells start dirty and bindCells runs until none is.
    for (const CellPtr& cell : cells_) {
      // Upper rows are drawn over lower ones, which shows when a negative gap makes them overlap.
      cell->widget->setLocalZOrder(100 - cell->index);
      // The y axis points up, so row 1 of 10 at a pitch of 66 sits at 594 and row 10 at 0.
      cell->widget->setPosition(0, pitch() * (itemNum_ - placeOf(cell->index)));
    }
  }
  if (const auto target = std::exchange(scrollToIndex_, {}))
    setInnerContainerPosition(getInnerContainerPosition() + pv::Point{0, (*target - 1) * pitch()});
  if (const auto index = std::exchange(selectedIndex_, {})) select(cellAt(*index));
}

void ListBase::bindCells() {
  // Binding may change the list, so the search starts again each time.
  for (;;) {
    const auto found = std::ranges::find(cells_, true, &Cell::dirty);
    if (found == cells_.end()) return;
    const CellPtr cell = *found;
    if (!cell->widget) createWidget(cell);
    // Cleared before binding, so that a change made by the binding itself marks the cell again
    // instead of being lost.
    cell->dirty = false;
    if (cell->index <= count()) cell->content.bind(cell->index);
  }
}

void ListBase::sizeContent() {
  // The last row has no gap after it: 10 rows of 60 with gaps of 6 make 654. An empty list keeps
  // the height of one row.
  const pv::Size size{geometry_.width, pitch() * std::max(1, itemNum_) - geometry_.itemGap};
  layout_->setContentSize(size);
  setInnerContainerSize(size);
  // Content lower than the view is lifted so that it hangs from the top.
  layout_->setPositionY(std::max(0.0, geometry_.height - size.height));
}

double ListBase::placeOf(int index) const {
  // Rows below an inserted one start at their old place. After an insertion at 3, the former row 3
  // is now 4 and goes from 3 through 3.5 at 0.15 seconds to 4.
  if (insertion_ && index > insertion_->to) return index - 1 + insertion_->seconds / SLIDE_SECONDS;
  if (!movement_) return index;
  const auto [from, to, seconds] = *movement_;
  if (index < std::min(from, to) || index > std::max(from, to)) return index;
  // The moved row starts at `from`, and those it passed start one place off. For a move from 5 to
  // 2, row 2 starts at 5 and row 3 at 2.
  const int start = index == to ? from : from < to ? index + 1 : index - 1;
  return std::lerp(start, index, seconds / SLIDE_SECONDS);
}

void ListBase::stepSlides(double seconds) {
  // An insertion runs first; a movement's clock stands still until it is over.
  std::optional<Slide>& slide = insertion_ ? insertion_ : movement_;
  if (!slide) return;
  slide->seconds += seconds;
  if (slide->seconds > SLIDE_SECONDS) slide.reset();
  // Also set when the slide has just ended, so that the next frame puts the rows at their exact
  // places.
  cellDirty_ = true;
}

}  // namespace ChatMemberList
