// Controls as elements of a rich text: `text->pushBackElement(PVUI::newRichElementLabel({.text = "…"}))`.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "engine/widgets/RichText.h"

namespace PVUI {

// The control is created at once and becomes the element's only filled field, so its params alone
// decide its looks. The element shares ownership, which keeps the control alive until it is pushed
// into a text.
inline pv::RichElement newRichElementButton(const ButtonParams& params) {
  return {.node = newButton(params)};
}
inline pv::RichElement newRichElementLabel(const LabelParams& params) { return {.node = newLabel(params)}; }
inline pv::RichElement newRichElementImage(const ImageParams& params) { return {.node = newImage(params)}; }
inline pv::RichElement newRichElementSpx(const SpxSpriteParams& params) {
  return {.node = newSpxSprite(params)};
}

}  // namespace PVUI
