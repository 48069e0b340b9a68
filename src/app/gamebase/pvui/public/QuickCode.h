// Shorthand factories for common controls.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "engine/nodes/Sprite.h"

namespace UIPublic {

/// Initially the size of its picture.
std::shared_ptr<pv::Sprite> newScale9Sprite(const std::string& src, const pv::Insets& scaleRect = {});
/// Uses one picture for all states, instead of the style.
std::shared_ptr<PVUI::Button> newButton(PVUI::ButtonParams params, const std::string& src);
/// The description label of a page in the test window.
std::shared_ptr<PVUI::Label> newUITestDescLabel(const PVUI::Text& text);

}  // namespace UIPublic
