#pragma once

#include <functional>
#include <string>
#include <vector>

#include "app/gamebase/pvui/basic/LayerStack.h"

/// The pages of a group buy with a row of tabs above them: one for each tier, or for each thing on sale. A
/// page is built when its tab is first selected.
class GroupTabs : public pv::Node {
 public:
  struct Page {
    std::string caption;
    std::function<Ptr()> creator;
  };
  static constexpr pv::Size PAGE{726, 404};

  explicit GroupTabs(std::vector<Page> pages, double pageHeight = PAGE.height)
      : pages_(std::move(pages)), pageHeight_(pageHeight) {}
  void build() override;

  /// Shows or hides the red dot of a tab, counted from 0.
  void mark(std::size_t place, bool isShown);

 private:
  std::vector<Page> pages_;
  double pageHeight_;
  std::shared_ptr<PVUI::TabBar> tabs_;
};
