/*
 * Builds borders, separator lines and corner pieces from `BorderFrame` records. `newFrame` chooses
 * a builder by the record's type and then applies what all types share, such as position, tag and
 * opacity. Several records are gathered under one holder node.
 */
#include "app/gamebase/pvui/custom/BorderFrame.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI {
namespace {

// An explicit `src` wins; otherwise the style number is appended to the name, so style 2 gives
// "border_frame2".
std::string skinOf(const BorderFrame& data, const char* name) {
  return data.src.empty() ? ResManager::getUIRes(UIType::WINDOW, name + std::to_string(data.style))
                          : data.src;
}

std::shared_ptr<Frame> newBorder(const BorderFrame& data) {
  const std::string src = skinOf(data, "border_frame");
  auto border = make<Frame>(src);
  const Size own = border->getContentSize();
  const auto cap = skin2CapInsets({.src = src, .scale9Rect = data.scale9Rect});
  // Without insets of its own the middle third stretches: for a picture of 90 x 60 that is the
  // area at (30, 20), 30 wide and 20 high.
  border->setCapInsets(cap ? cap->inner : Rect{own.width / 3, own.height / 3, own.width / 3, own.height / 3});
  border->setContentSize({data.w, data.h});
  border->setAnchorPoint(POINT_LEFT_BOTTOM);
  return border;
}

std::shared_ptr<Frame> newLine(const BorderFrame& data, double length, double thickness) {
  auto line = make<Frame>(skinOf(data, "sep_line"));
  const Size own = line->getContentSize();
  const auto& [left, right, top, bottom] = data.insetRect;
  line->setInsets(fitInsets({left, right, top, bottom}, own));
  // A length or thickness of 0 keeps the picture's own.
  line->setContentSize({length > 0 ? length : own.width, thickness > 0 ? thickness : own.height});
  line->setAnchorPoint(POINT_LEFT_BOTTOM);
  return line;
}

std::shared_ptr<Frame> newFrame(const BorderFrame& data) {
  std::shared_ptr<Frame> frame;
  double y = data.y;
  switch (data.type) {
    case BorderFrame::Border:
      frame = newBorder(data);
      break;
    case BorderFrame::HorizontalLine:
      frame = newLine(data, data.w, data.h);
      break;
    case BorderFrame::VerticalLine:
      // Height is passed as the length and width as the thickness. With x=10, y=20, w=4 and h=100
      // the corner goes to (10, 120), and the turned line reaches down to 20.
      frame = newLine(data, data.h, data.w);
      frame->setRotation(90);  // about its corner, so it hangs down from there
      y += data.h;
      break;
    case BorderFrame::Corner:
      frame = newCornerAdorn(data.style);
      break;
    default:
      throw Error("no border frame of type " + std::to_string(data.type));
  }
  frame->setPosition(data.x, y);
  if (data.tag) frame->setTag(*data.tag);
  frame->ex = data.ex;
  if (data.opacity) frame->setOpacity(*data.opacity);
  // Only switched on here, so a bottom corner keeps the flip that `newCornerAdorn` gave it.
  if (data.flippedY) frame->setFlippedY(true);
  // Comes after the builders, whose own anchor it replaces.
  if (data.anchorPoint) frame->setAnchorPoint(*data.anchorPoint);
  return frame;
}

}  // namespace

Node::Ptr newBorderFrame(const std::vector<BorderFrame>& frames) {
  if (frames.empty()) throw Error("no border frames");
  // A single frame is returned itself, without a holder, so its position and tag are those of the
  // returned node.
  if (frames.size() == 1) return newFrame(frames.front());
  auto holder = make<Node>();
  for (const BorderFrame& data : frames) holder->addChild(newFrame(data));
  return holder;
}

Node::Ptr newBorderFrame(int id) { return newBorderFrame(BorderFrames::get(id)); }

std::shared_ptr<Frame> newCornerAdorn(int direction) {
  // The picture is drawn for the upper right corner, and mirrored for the others.
  const bool left = direction == CORNER_ADORN_LEFT_TOP || direction == CORNER_ADORN_LEFT_BOTTOM;
  const bool bottom = direction == CORNER_ADORN_LEFT_BOTTOM || direction == CORNER_ADORN_RIGHT_BOTTOM;
  auto corner = make<Frame>(ResManager::getUIRes(UIType::WINDOW, "cornerAdorn"));
  corner->setFlippedX(left);
  corner->setFlippedY(bottom);
  // Anchored at the corner it decorates, so the piece extends inwards from its position.
  corner->setAnchorPoint({left ? 0.0 : 1.0, bottom ? 0.0 : 1.0});
  return corner;
}

}  // namespace PVUI
