// The list of the bag's gems that the inlay and the composition window share.
#pragma once

#include "app/gamebase/mvc/Layout.h"
#include "app/modules/Player/Pack/BagRecord.h"

class GemGrid {
 public:
  struct Options {
    int leastCount = 0;  // smaller stacks are shaded and take no taps
    std::function<void(const BagRecord&)> onTap;
  };

  /// Fills the scroll view of that name with five cells a row, and selects none. The layout's "no_gems" is
  /// shown for an empty list.
  void show(const Layout& ui, std::string_view scrollView, std::vector<BagRecord> gems,
            const Options& options);

  const std::vector<BagRecord>& gems() const { return gems_; }
  /// Null if none is selected.
  const BagRecord* selected() const { return selected_ ? &gems_[*selected_] : nullptr; }
  void select(std::optional<std::size_t> index);

 private:
  std::vector<BagRecord> gems_;
  std::vector<Layout> cells_;
  std::optional<std::size_t> selected_;
};
