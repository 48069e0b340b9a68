/*
 * Dresses the engine's text field with a skin, a grey placeholder and the limits and modes from
 * its parameters, and sorts its events into the caller's callbacks. The constructor passes on only
 * the placeholder and the label style; `build` applies the rest.
 */
#include "app/gamebase/pvui/basic/TextInput.h"

#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace PVUI {

SkinStyle textInputSkin() { return uiSkin(UIType::TEXT_INPUT, "default_bg", {12, 12, 12, 12}); }

TextInput::TextInput(const TextInputParams& params)
    : TextField(params.placeHolder, newTextStyle(params.style.label)), params_(params) {}

void TextInput::build() {
  TextField::build();
  const TextInputStyle& style = params_.style;
  updatePlaceHolderStyle(newTextStyle(style.placeHolder.over({.color = COLOR_GRAY_6})));
  const SkinStyle skin = style.bgSkin.over(textInputSkin());
  const auto cap = skin2CapInsets(skin);
  // A skin without cap insets passes an empty rectangle.
  setBackground(*skin.src, cap ? cap->inner : Rect{});
  setPadding(10);
  setReturnType(params_.returnType);
  setInputMode(params_.inputMode);
  setInputFlag(params_.inputFlag);
  setMaxLength(params_.maxLength);
  setContentSize({params_.width, params_.height});
  setOpacity(style.opacity);
  // Whatever is neither gaining nor losing the focus counts as a change of the text.
  onEvent([this](TextField&, Event event) {
    if (event == Attach)
      params_.onFocusIn(*this);
    else if (event == Detach)
      params_.onFocusOut(*this);
    else
      params_.onChange(*this);
  });
  setString(params_.text);
}

void TextInput::deleteBackward() {
  // The base deletes first, so `onBackSpace` sees the text that remains. It is called even if
  // there was nothing to delete.
  TextField::deleteBackward();
  params_.onBackSpace(*this);
}

std::shared_ptr<TextInput> newTextInput(const TextInputParams& params) {
  return newControl<TextInput>(params);
}

}  // namespace PVUI
