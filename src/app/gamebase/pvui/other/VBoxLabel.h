// Attributes in columns, as tooltips and the panels of items list them.
#pragma once

#include "app/gamebase/pvui/other/KeyValueLabel.h"

namespace UIPublic {

struct KeyValueRow {
  std::optional<PVUI::Text> key = {}, value = {};
  std::optional<KeyValueStyle> style = {};
};

struct VBoxLabelParams {
  double x = 0, y = 0;
  double margin = 8, minWidth = 0;
  std::vector<KeyValueRow> dataProvider = {};
  KeyValueLabelParams labelParams = {};
  std::vector<KeyValueLabelParams> mulStyle = {};  // one for each row; overrides `labelParams`
};

/// The number of rows is fixed at construction.
class VBoxLabel : public PVUI::Box {
 public:
  explicit VBoxLabel(const VBoxLabelParams& params);
  /// Rows without an entry stay as they are.
  void updateDataProvider(const std::vector<KeyValueRow>& data);

 private:
  double minWidth_;
};
std::shared_ptr<VBoxLabel> newVBoxLabel(const VBoxLabelParams& params = {});

struct VBoxLabelContainerParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double margin = 8;
  std::vector<VBoxLabelParams> dataProvider = {};  // the columns
};

class VBoxLabelContainer : public PVUI::Box {
 public:
  explicit VBoxLabelContainer(const VBoxLabelContainerParams& params)
      : Box(Row, {.margin = params.margin, .autoSize = true}) {}
  void updateDataProvider(const std::vector<std::vector<KeyValueRow>>& dataProvider);
};
std::shared_ptr<VBoxLabelContainer> newVBoxLabelContainer(const VBoxLabelContainerParams& params = {});

}  // namespace UIPublic
