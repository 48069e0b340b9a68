// Rows and columns.
#pragma once

#include "engine/widgets/Panel.h"

namespace pv {

/// Places its widgets one after the other in the order in which they were added: a row from the left edge, a
/// column from the top edge down. Each keeps its own size, with the margins and the gravity of its layout
/// parameter. Other nodes stay where they are. A change shows at the end of the frame, or after
/// `forceDoLayout`.
class Box : public Panel {
 public:
  enum Kind { Row, Column };
  explicit Box(Kind kind) : kind_(kind) {}
  Kind kind() const { return kind_; }

  using Node::addChild;
  void addChild(const Ptr& child, std::int64_t z, std::int64_t tag) override;
  void childrenChanged() override { layOutLater(); }

  /// The work itself, for all who line up nodes. `gap` comes between neighbours, beside their margins.
  static void arrange(const std::vector<Ptr>& nodes, Kind kind, Size area, double gap = 0);

 protected:
  void layOut() override;
  void sizeChanged() override;

 private:
  Kind kind_;
  std::vector<std::weak_ptr<Node>> order_;
};

}  // namespace pv
