// A single-line text input.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/TextField.h"

namespace PVUI {

class TextInput;

struct TextInputStyle {
  TextStyle label = {}, placeHolder = {};  // the placeholder is grey by default
  SkinStyle bgSkin = {};
  double opacity = 255;
};

struct TextInputParams {
  double x = 0, y = 0, width = 200, height = 40;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  std::string text = {}, placeHolder = {};
  int maxLength = -1;  // characters; 0 or less: no limit
  pv::TextField::Mode inputMode = pv::TextField::Mode::SingleLine;
  pv::TextField::Flag inputFlag = pv::TextField::Flag::Sensitive;
  pv::TextField::ReturnType returnType = pv::TextField::ReturnType::Done;
  TextInputStyle style = {};
  Callback<TextInput&> onFocusIn = {}, onFocusOut = {}, onChange = {}, onBackSpace = {};
};

/// Return, or a tap elsewhere, ends the focus.
class TextInput : public pv::TextField {
 public:
  explicit TextInput(const TextInputParams& params);
  void build() override;
  void deleteBackward() override;

 private:
  TextInputParams params_;
};
std::shared_ptr<TextInput> newTextInput(const TextInputParams& params = {});

/// The default background of text inputs.
SkinStyle textInputSkin();

}  // namespace PVUI
