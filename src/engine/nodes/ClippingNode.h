// Nodes that show only a part of their children. Touches outside that part pass them by.
#pragma once

#include "engine/scene/Node.h"

namespace pv {

/// Shows its children within the shape of another node, or outside it. Any node serves as a stencil; it
/// stands in this node's coordinates and moves like a child, but is not seen itself. Without a stencil
/// everything is shown.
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

/// Shows its children within a rectangle, at first its own.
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
