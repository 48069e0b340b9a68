// Two arrows that turn pages.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"

namespace UIPublic {

class ChangePageButton;

struct ChangePageButtonParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double margin = 0;                                     // between the two
  PVUI::Callback<ChangePageButton&, int> onChange = {};  // called whenever a page is set, even the same one
};

/// Pages count from 1; there are none until `updateByInfo`. The arrow at an end is hidden.
class ChangePageButton : public PVUI::Box {
 public:
  explicit ChangePageButton(const ChangePageButtonParams& params);
  void build() override;

  /// Unset fields are left unchanged. An invalid page is ignored.
  struct Info {
    std::optional<int> max = {}, curIndex = {};
  };
  void updateByInfo(const Info& info);

 private:
  void turnTo(int index);

  PVUI::Callback<ChangePageButton&, int> onChange_;
  Ptr left_, right_;
  int index_ = 0, max_ = 0;
};
std::shared_ptr<ChangePageButton> newChangePageButton(const ChangePageButtonParams& params = {});

}  // namespace UIPublic
