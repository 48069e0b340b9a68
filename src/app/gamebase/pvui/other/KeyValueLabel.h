// "攻击：120": a name and its value in a row.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Label.h"

namespace UIPublic {

struct KeyValueStyle {
  std::optional<PVUI::TextStyle> key = {}, value = {};  // `value` defaults to the key's style
};

struct KeyValueLabelParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  std::optional<PVUI::Text> key = {}, value = {};
  std::string keyTail = {}, valueHead = {}, valueTail = {};
  double margin = 8;
  // These move the value to the right without widening the row's size:
  double offset = 0;
  double keyMinWidth = 0;               // left-aligns the values of several rows
  double minWidth = 0;                  // right-aligns them
  std::optional<double> maxWidth = {};  // x of further children
  KeyValueStyle style = {};
};

class KeyValueLabel : public PVUI::Box {
 public:
  explicit KeyValueLabel(const KeyValueLabelParams& params);
  void build() override;

  /// An unset argument leaves that label unchanged.
  void setString(const std::optional<PVUI::Text>& value, const std::optional<PVUI::Text>& key = {});
  void updateStyle(const KeyValueStyle& labelStyle);
  const PVUI::Label& keyLabel() const { return *key_; }
  const PVUI::Label& valueLabel() const { return *value_; }

 private:
  void arrangeRow();

  KeyValueLabelParams params_;
  std::shared_ptr<PVUI::Label> key_, value_;
};
std::shared_ptr<KeyValueLabel> newKeyValueLabel(const KeyValueLabelParams& params = {});

}  // namespace UIPublic
