// A scrolling multi-line text input.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"

namespace PVUI {

class TextArea;

struct TextAreaStyle {
  TextStyle text = {}, placeHolder = {};  // of the placeholder only the colour is used
  pv::Insets padding = {5, 5, 5, 5};      // between the edges and the text
  SkinStyle bgSkin = {};
  std::optional<pv::Color> bgColor = {};
};

struct TextAreaParams {
  double x = 0, y = 0, width = 200, height = 200;
  pv::Point anchorPoint = POINT_CENTER;
  std::string placeHolder = "请输入文字";
  bool bounceEnabled = true, propagateTouchEvents = true;
  TextAreaStyle style = {};
  Callback<> onFocus = {};
  Callback<TextArea&> onDetach = {};
  Callback<TextArea&, pv::TextField::Event> onChange = {};  // every text and focus event
};

/// Its content grows with the text, and it scrolls to keep the caret visible.
class TextArea : public pv::ScrollView {
 public:
  explicit TextArea(const TextAreaParams& params) : params_(params) {}
  void build() override;

  const std::string& getText() const { return field_->getString(); }
  void setText(const std::string& text);
  void setMaxLen(int characters) { field_->setMaxLength(characters); }

 private:
  void fit();

  TextAreaParams params_;
  std::shared_ptr<pv::TextField> field_;
};
std::shared_ptr<TextArea> newTextArea(const TextAreaParams& params = {});

}  // namespace PVUI
