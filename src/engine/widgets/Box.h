// Rows and columns.
#pragma once

#include "engine/widgets/Panel.h"

namespace pv {

/// Lays out its widgets in the order in which they were added: a row from the left, a column from the top.
/// Each keeps its size and is placed by the margins and gravity of its layout parameter. Nodes that are not
/// widgets are not moved. Layout runs at the end of the frame, or on `forceDoLayout`.
class Box : public Panel {
 public:
  enum Kind { Row, Column };
  explicit Box(Kind kind) : kind_(kind) {}
  Kind kind() const { return kind_; }

  using Node::addChild;
  void addChild(const Ptr& child, std::int64_t z, std::int64_t tag) override;
  void childrenChanged() override { layOutLater(); }

  /// The layout algorithm, for use on any nodes. `gap` is added between neighbours, on top of their margins.
  static void arrange(const std::vector<Ptr>& nodes, Kind kind, Size area, double gap = 0);

 protected:
  void layOut() override;
  void sizeChanged() override;

 private:
  Kind kind_;
  std::vector<std::weak_ptr<Node>> order_;
};

}  // namespace pv
