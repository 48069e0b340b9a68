/*
 * Limits where children are drawn and touched, to a stencil's shape or to a rectangle. Both
 * classes put a push and a pop on the canvas around `Node::drawBranch`, and `cutsOff` tests a
 * point against the same area. The constructor only stores the stencil; `build` must run before
 * `setStencil` can attach one, as it makes the holder.
 */
#include "engine/nodes/ClippingNode.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Coverage.h"

namespace pv {

ClippingNode::ClippingNode(Ptr stencil, bool inverted) : stencil_(std::move(stencil)), inverted_(inverted) {}

void ClippingNode::build() {
  // Keeps the stencil on stage with this node, without showing it.
  struct Holder : Node {
    void drawBranch(Canvas&, const DrawState&) override {}
  };
  holder_ = make<Holder>();
  addProtectedChild(holder_);
  // Emptied first, since `setStencil` returns at once when given the node it already has.
  setStencil(std::exchange(stencil_, nullptr));
}

void ClippingNode::setStencil(Ptr stencil) {
  if (stencil == stencil_) return;
  removeNode(stencil_);
  stencil_ = std::move(stencil);
  if (stencil_) holder_->addChild(stencil_);
}

void ClippingNode::drawBranch(Canvas& canvas, const DrawState& own) {
  if (!stencil_) return Node::drawBranch(canvas, own);
  canvas.pushStencil([&](Canvas& shapes) { stencil_->visit(shapes, own); }, inverted_);
  Node::drawBranch(canvas, own);
  canvas.popStencil();
}

bool ClippingNode::cutsOff(Point onScreen) const {
  if (!stencil_) return false;
  DrawState state;
  state.transform = toScreen();
  const auto shapes = outlines([&](Canvas& canvas) { stencil_->visit(canvas, state); });
  // Normally a point outside the shapes is cut off, when inverted one inside them.
  return covers(shapes, onScreen) == inverted_;
}

Rect ClippingRectangleNode::getClippingRegion() const {
  const Size size = getContentSize();
  return region_.empty() ? Rect{0, 0, size.width, size.height} : region_;
}

void ClippingRectangleNode::drawBranch(Canvas& canvas, const DrawState& own) {
  canvas.pushClip(getClippingRegion(), own);
  Node::drawBranch(canvas, own);
  canvas.popClip();
}

bool ClippingRectangleNode::cutsOff(Point onScreen) const {
  return !getClippingRegion().contains(convertToNodeSpace(onScreen));
}

}  // namespace pv
