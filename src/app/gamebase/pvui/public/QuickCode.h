// Short ways to what is often built.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "engine/nodes/Sprite.h"

namespace UIPublic {

/// In the size of its picture, until the caller gives it another.
std::shared_ptr<pv::Sprite> newScale9Sprite(const std::string& src, const pv::Insets& scaleRect = {});
/// One picture for all states, in place of the style.
std::shared_ptr<PVUI::Button> newButton(PVUI::ButtonParams params, const std::string& src);
/// Says what a page of the test window is about.
std::shared_ptr<PVUI::Label> newUITestDescLabel(const PVUI::Text& text);

}  // namespace UIPublic
