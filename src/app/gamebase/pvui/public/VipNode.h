// A player's VIP level.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

struct VipNodeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "";
};
/// A badge of 41 × 22.
class VipNode : public PVUI::Widget {
 public:
  explicit VipNode(const VipNodeParams& params);
  void build() override;
  void setString(const PVUI::Text& value = "") { level_->setText(value); }

 private:
  std::shared_ptr<PVUI::Label> level_;
};
std::shared_ptr<VipNode> newVipNode(const VipNodeParams& params = {});

/// An icon and the level.
class MainUIVipNode : public PVUI::Box {
 public:
  explicit MainUIVipNode(const PVUI::Text& text);
  void build() override;
  void setString(const PVUI::Text& str);

 private:
  std::shared_ptr<PVUI::Label> level_;
};
std::shared_ptr<MainUIVipNode> newMainUIVipNode(const PVUI::Text& text = "");

struct MainUIVipLabelParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  PVUI::Text text = 0;
  bool isNotNeedZero = false;  // level 0 shows nothing
};
/// "VIP12", from a picture for the word and one for each digit.
class MainUIVipLabelNode : public PVUI::Box {
 public:
  explicit MainUIVipLabelNode(const MainUIVipLabelParams& params)
      : Box(Row, PVUI::centeredRow(0)), isNotNeedZero_(params.isNotNeedZero) {}

  /// Text that is not a number counts as 0.
  void setString(const PVUI::Text& num);
  const std::string& getString() const { return shown_; }

 private:
  bool isNotNeedZero_;
  std::string shown_;
};
std::shared_ptr<MainUIVipLabelNode> newMainUIVipLabelNode(const MainUIVipLabelParams& params = {});

}  // namespace UIPublic
