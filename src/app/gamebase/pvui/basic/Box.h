// Rows, columns and grids.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Box.h"

namespace PVUI {

struct BoxParams {
  double x = 0, y = 0, width = 0, height = 0;  // ignored unless both sides are above 0
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  double margin = 8;                              // after each child; below 0 they overlap
  bool autoSize = false;                          // resizes to fit its children on each `addChild`
  std::optional<pv::Gravity> linearGravity = {};  // cross alignment; default: left or top
};

/// The usual row: sized to fit its children, which are centred vertically.
inline BoxParams centeredRow(double margin, double x = 0, double y = 0,
                             pv::Point anchorPoint = POINT_LEFT_BOTTOM) {
  return {x, y, 0, 0, anchorPoint, margin, true, pv::Gravity::CenterVertical};
}

/// Lines up its widgets; other nodes are not moved. Layout runs at the end of the frame, or on
/// `forceDoLayout`.
class Box : public pv::Box {
 public:
  Box(Kind kind, const BoxParams& params);

  using pv::Box::addChild;
  void addChild(const Ptr& child, std::int64_t z, std::int64_t tag) override;
  /// Adds a child with its own margins; gravity defaults to the box's. Does not resize the box.
  void addLayoutChild(const Ptr& child, pv::LayoutParameter layoutParams, std::int64_t z = 0);
  /// The size that the children need.
  pv::Size getAutoLayoutSize() const;
  /// True resizes the box to fit its current children. False does nothing.
  void setAutoSize(bool on);

 private:
  double margin_;
  bool autoSize_;
  pv::Gravity gravity_;
};
std::shared_ptr<Box> newHBox(const BoxParams& params = {});
std::shared_ptr<Box> newVBox(const BoxParams& params = {});

struct MultiHBoxParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  int col = 1;  // items in a row
  double xGap = 8, yGap = 0;
  pv::Gravity linearGravity = pv::Gravity::Left;  // of the rows
  pv::Gravity linearGravity2 = pv::Gravity::Top;  // of the items in a row
};

/// A grid that fills row by row and resizes to fit. Items can't be removed.
class MultiHBox : public Box {
 public:
  explicit MultiHBox(const MultiHBoxParams& params);

  using Box::addChild;
  void addChild(const Ptr& item, std::int64_t z, std::int64_t tag) override;
  /// The items of the grid, not the rows that hold them.
  std::vector<Ptr> getChildren() const override { return items_; }

 private:
  MultiHBoxParams params_;
  std::shared_ptr<Box> row_;
  std::vector<Ptr> items_;
};
std::shared_ptr<MultiHBox> newMultiHBox(const MultiHBoxParams& params = {});

}  // namespace PVUI
