#pragma once

#include <deque>

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/modules/Activity/ActivityEvents.h"

/// A long list that is built over several frames: five rows or what was in view at once, then one in each
/// frame.
class PacedList : public Component {
 public:
  explicit PacedList(pv::Size size) : size_(size) {}

  /// Replaces all rows, and those that are still to come.
  void setRows(const std::vector<ActivityRow>& rows);
  int getRowCount() const { return list_->getItemNum(); }

 private:
  void setUp() override;
  void addNext();

  static constexpr int AT_ONCE = 5;

  pv::Size size_;
  std::shared_ptr<PVUI::AdaptList> list_;
  std::deque<ActivityRow> pending_;
  pv::Timer pace_;
  int atOnce_ = AT_ONCE;
};
