/*
 * Advances a cursor across a container in which y falls from line to line. Nodes are placed by
 * their lower left corner, after which the cursor moves right by the node's width and the gap, so
 * the order of the calls is the reading order.
 */
#include "app/modules/Chat/ChatUtils/LineFlow.h"

#include "app/gamebase/pvui/basic/Label.h"

namespace {

bool isLoneMark(std::string_view text) {
  return text == "，" || text == "。" || text == "？" || text == "！";
}

}  // namespace

void LineFlow::newLine() { position_ = {params_.contentOffsetX, position_.y - params_.lineH - params_.yGap}; }

void LineFlow::addLines(const std::vector<std::string>& lines, const PVUI::TextStyle& style) {
  for (const std::string& line : lines) {
    const bool isFirst = &line == &lines.front();
    if (isLoneMark(line) && (!isFirst || lines.size() == 1)) continue;
    if (!isFirst) newLine();
    if (!line.empty()) add(PVUI::newLabel({.text = line, .style = style}));
  }
}

void LineFlow::addElement(const pv::Node::Ptr& node) {
  breakBefore(*node);
  add(node);
}

void LineFlow::addBlock(const pv::Node::Ptr& node) {
  breakBefore(*node);
  // The node is anchored at its bottom, so the cursor first drops by the extra height: 60 high
  // with lineH 23 lowers y by 37, and the node's top stays level with the line's.
  position_.y -= std::max(0.0, node->getContentSize().height - params_.lineH);
  add(node);
}

void LineFlow::breakBefore(const pv::Node& node) {
  if (position_.x + node.getContentSize().width + params_.xGap > params_.contentWidth) newLine();
}

void LineFlow::add(const pv::Node::Ptr& node) {
  node->setAnchorPoint(PVUI::POINT_LEFT_BOTTOM);
  node->setPosition(position_);
  container_.addChild(node);
  position_.x += node->getContentSize().width + params_.xGap;
}
