// Rows, columns and grids.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Box.h"

namespace PVUI {

struct BoxParams {
  double x = 0, y = 0, width = 0, height = 0;  // a size counts only when both are above 0
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  double margin = 8;                              // after each child; below 0 they overlap
  bool autoSize = false;                          // as large as its children, after each `addChild`
  std::optional<pv::Gravity> linearGravity = {};  // across the box: left in columns, top in rows
};

/// The usual row: as large as its children, which stand on one middle line.
inline BoxParams centeredRow(double margin, double x = 0, double y = 0,
                             pv::Point anchorPoint = POINT_LEFT_BOTTOM) {
  return {x, y, 0, 0, anchorPoint, margin, true, pv::Gravity::CenterVertical};
}

/// Lines up its widgets; other nodes stay where they were put. `forceDoLayout` does so at once, else it
/// happens at the end of the frame.
class Box : public pv::Box {
 public:
  Box(Kind kind, const BoxParams& params);

  using pv::Box::addChild;
  void addChild(const Ptr& child, std::int64_t z, std::int64_t tag) override;
  /// With margins of its own, and the box's gravity unless it has one. The size of the box stays.
  void addLayoutChild(const Ptr& child, pv::LayoutParameter layoutParams, std::int64_t z = 0);
  /// What the children need.
  pv::Size getAutoLayoutSize() const;
  /// True: as large as its children are now. False changes nothing.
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

/// Fills row after row, and is always as large as they are. Nothing is taken out again.
class MultiHBox : public Box {
 public:
  explicit MultiHBox(const MultiHBoxParams& params);

  using Box::addChild;
  void addChild(const Ptr& item, std::int64_t z, std::int64_t tag) override;
  /// The items, not the rows.
  std::vector<Ptr> getChildren() const override { return items_; }

 private:
  MultiHBoxParams params_;
  std::shared_ptr<Box> row_;
  std::vector<Ptr> items_;
};
std::shared_ptr<MultiHBox> newMultiHBox(const MultiHBoxParams& params = {});

}  // namespace PVUI
