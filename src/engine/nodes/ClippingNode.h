// Nodes that clip their children. Touches outside the visible part don't reach the children.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// Clips its children to the shape of a stencil node, or to the outside of it. The stencil can be any node;
/// it is positioned like a child but not drawn. Without a stencil nothing is clipped.
class ClippingNode : public Node {
 public:
  explicit ClippingNode(Ptr stencil = nullptr, bool inverted = false);
  void build() override;

  void setStencil(Ptr stencil);
  const Ptr& getStencil() const { return stencil_; }
  void setInverted(bool on) { inverted_ = on; }
  bool isInverted() const { return inverted_; }

  void drawBranch(Canvas& canvas, const DrawState& own) override;
  bool cutsOff(Point onScreen) const override;

 private:
  Ptr holder_, stencil_;
  bool inverted_;
};

/// Clips its children to a rectangle, by default its own bounds.
class ClippingRectangleNode : public Node {
 public:
  void setClippingRegion(const Rect& rect) { region_ = rect; }
  Rect getClippingRegion() const;

  void drawBranch(Canvas& canvas, const DrawState& own) override;
  bool cutsOff(Point onScreen) const override;

 private:
  Rect region_;
};

}  // namespace pv
