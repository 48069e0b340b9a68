// A column of tabs in two levels: heads that fold open onto their rows.
#pragma once

#include "app/gamebase/pvui/basic/Accordion.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/other/ModuleTabBar.h"

namespace UIPublic {

class AccordingTarBar;

struct AccordingTarBarParams {
  double x = 0, y = 0, width = 120, height = 571;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  double gap = 0;
  std::vector<TabSource> tabarSrc = {};
  bool onChangeHead = false;  // also calls `onChange` when a head opens, with its position
  /// Gets the row's key and the previous key: that of a row, or the position of a head opened since.
  PVUI::Callback<AccordingTarBar&, const PVUI::Key&, const std::optional<PVUI::Key>&> onChange = {};
};

/// The rows below one head. They count from 1, and have no list until the head first opens.
class SubTabColumn : public pv::Node {
 public:
  using List = PVUI::TileList<SubTab>;
  SubTabColumn(double width, PVUI::Callback<int> onSelected);

  /// `len` is the visible length. Only the first call sets it.
  void setDataProvider(std::vector<SubTab> rows, double len);
  void setSelected(int row, bool force = false);
  int getSelectedIndex() const;  // 1 when none is selected
  void forceSelected() { setSelected(getSelectedIndex(), true); }
  const std::shared_ptr<List>& getContentList() const { return list_; }

 private:
  PVUI::Callback<int> onSelected_;
  std::shared_ptr<List> list_;
};

/// All heads start folded. Every tap on a head, even one that folds it, calls `onChange` with its current
/// row.
class AccordingTarBar : public PVUI::Accordion {
 public:
  explicit AccordingTarBar(AccordingTarBarParams params);
  void build() override;

  /// A head's key only opens that head. A row's key, or its position among all rows, selects the row. `force`
  /// calls `onChange` even if the row is already selected.
  void setSelectedIndex(const PVUI::Key& index, bool force = false);
  std::shared_ptr<SubTabColumn> getContent(int position) const;

 private:
  void headChanged(const PVUI::AccordionChange& change);
  void openQuietly(int position);
  void selectRow(int position, int row, bool force);
  void report(PVUI::Key key);

  const AccordingTarBarParams params_;
  std::optional<PVUI::Key> current_;
  int reportingHead_ = 0;  // of the row that was reported last
  bool forcing_ = true;    // off while the bar opens a head itself
};
std::shared_ptr<AccordingTarBar> newAccordingTarBar(const AccordingTarBarParams& params = {});

}  // namespace UIPublic
