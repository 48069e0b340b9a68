/*
 * Keeps a key and its value side by side in a row, with the value pushed right by layout margins
 * so that several rows can line up. Whatever may change the width of a text, be it a new string or
 * a new style, must end in a new arrangement, because the margins are computed from the measured
 * labels.
 */
#include "app/gamebase/pvui/other/KeyValueLabel.h"

using namespace pv;

namespace UIPublic {

KeyValueLabel::KeyValueLabel(const KeyValueLabelParams& params)
    : Box(Row, PVUI::centeredRow(params.margin)), params_(params) {}

void KeyValueLabel::build() {
  const TextStyle keyStyle = params_.style.key.value_or(TextStyle{});
  const TextStyle valueStyle = params_.style.value.value_or(keyStyle);
  addChild(key_ = PVUI::newLabel({.style = keyStyle}));
  addChild(value_ = PVUI::newLabel({.style = valueStyle}));
  // These two are empty, but each makes the row a margin wider, and screens count on that room.
  if (params_.maxWidth) addChild(PVUI::newLabel({.style = valueStyle}));
  addChild(make<Node>());
  setString(params_.value, params_.key);
}

void KeyValueLabel::setString(const std::optional<PVUI::Text>& value, const std::optional<PVUI::Text>& key) {
  if (value) value_->setText(params_.valueHead + value->text() + params_.valueTail);
  if (key) key_->setText(key->text() + params_.keyTail);
  arrangeRow();
}

void KeyValueLabel::updateStyle(const KeyValueStyle& labelStyle) {
  if (labelStyle.key) key_->updateStyle(*labelStyle.key);
  if (const auto& style = labelStyle.value ? labelStyle.value : labelStyle.key) value_->updateStyle(*style);
  arrangeRow();
}

// The value's left margin fills whatever the labels lack to the wanted width. With a key of 50, a
// value of 30 and `keyMinWidth` 80, the width is 110 and the margin 30. With `minWidth` 200 it is
// 120. The right margin is the room left up to `maxWidth`, or 0 if there is none.
void KeyValueLabel::arrangeRow() {
  setAutoSize(true);
  const double key = key_->getContentSize().width, value = value_->getContentSize().width;
  const double width =
      std::max(params_.minWidth, std::max(key, params_.keyMinWidth) + value + params_.offset);
  value_->setLayoutParameter(
      LayoutParameter{.gravity = Gravity::CenterVertical,
                      .left = width - key - value,
                      .right = std::max(params_.maxWidth.value_or(0) - getContentSize().width, 0.0)});
  forceDoLayout();
}

std::shared_ptr<KeyValueLabel> newKeyValueLabel(const KeyValueLabelParams& params) {
  return PVUI::newControl<KeyValueLabel>(params);
}

}  // namespace UIPublic
