/*
 * Rolls an endless column with just two cells, one above the other, inside a clipping window. key_
 * belongs to the lower cell and sunk_ tells how far that has moved down; when it has left by a
 * full height, the cells swap roles and the one now on top gets the next key. The public methods
 * mostly set state_, and roll() acts on it at each update.
 */
#include "app/gamebase/pvui/public/ScrollActionNode.h"

#include "app/gamebase/pvui/basic/Node.h"

using namespace pv;

namespace UIPublic {

void ScrollActionNode::build() {
  const auto window = make<ClippingRectangleNode>();
  addProtectedChild(window);
  for (int i = 0; i < 2; ++i)
    cells_.push_back({PVUI::newWidget({.anchorPoint = PVUI::POINT_LEFT_BOTTOM}), params_.itemTemplate()});

  const Size size = params_.width && params_.height ? Size{*params_.width, *params_.height}
                                                    : cells_.front().content.node->getContentSize();
  setContentSize(size);
  window->setContentSize(size);
  for (const Cell& cell : cells_) {
    const Ptr& content = cell.content.node;
    const Point anchor = content->getAnchorPoint();
    const Size own = content->getContentSize();
    // Puts the lower left corner of the content on that of its cell, whatever its anchor: an
    // anchor of 0.5 and a width of 100 give x 50.
    content->setPosition(anchor.x * own.width, anchor.y * own.height);
    cell.node->setContentSize(size);
    cell.node->addChild(content);
    window->addChild(cell.node);
  }
  setCurKey(params_.curKey.value_or(1));
  // Has to follow setCurKey, which sets the state to Stopped.
  if (params_.isStart && !params_.curKey) startAction();
}

void ScrollActionNode::entered() {
  setUpdate([this](double seconds) { roll(seconds); });
}

void ScrollActionNode::stopActionTo(int num) {
  if (num < 1) return;
  state_ = Stopping;
  target_ = wrapped(num);
}

void ScrollActionNode::setCurKey(int key) {
  state_ = Stopped;
  key_ = wrapped(key);
  sunk_ = 0;
  placeCells();
  fill(0);
  fill(1);
}

int ScrollActionNode::wrapped(int key) const {
  const int count = params_.itemNum;
  // With five items, key 6 becomes 1 and key 0 becomes 5. Adding count handles the negative
  // remainder that C++ gives for keys below 1.
  return wraps() ? ((key - 1) % count + count) % count + 1 : key;
}

void ScrollActionNode::fill(std::size_t place) {
  const int key = wrapped(key_ + static_cast<int>(place));
  cells_[place].content.setState(key, key, false);
}

void ScrollActionNode::roll(double seconds) {
  if (state_ == Stopped) return;
  if (state_ == Stopping && !wraps()) return arrive();
  const double height = getContentSize().height;
  sunk_ += seconds * params_.speed.value_or(8 * height);
  // Item by item, so that none slips past its stop. What a long frame leaves over is made up for later.
  for (int turns = 0; turns < 2 && sunk_ >= height; ++turns) {
    sunk_ -= height;
    key_ = wrapped(key_ + 1);
    // The former upper cell already shows the new key_, so only the one that left below needs
    // filling.
    std::swap(cells_[0], cells_[1]);
    fill(1);
    if (state_ == Stopping && key_ == target_) return arrive();
  }
  placeCells();
}

void ScrollActionNode::placeCells() {
  // After two turns in one update sunk_ may still exceed the height; the limit keeps the upper
  // cell from sinking past the window.
  const double height = getContentSize().height, sunk = std::min(sunk_, height);
  cells_[0].node->setPositionY(-sunk);
  cells_[1].node->setPositionY(height - sunk);
}

void ScrollActionNode::arrive() {
  // The state is settled before onEnd is called, so the callback can start the column again
  // without being overruled.
  state_ = Stopped;
  sunk_ = 0;
  placeCells();
  params_.onEnd(*this, key_);
}

std::shared_ptr<ScrollActionNode> newScrollActionNode(const ScrollActionParams& params) {
  return PVUI::newControl<ScrollActionNode>(params);
}

}  // namespace UIPublic
