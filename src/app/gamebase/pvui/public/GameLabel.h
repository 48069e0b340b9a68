// Texts in the game's art fonts.
#pragma once

#include "app/gamebase/pvui/basic/Label.h"

namespace UIPublic {

/// On the upper edge of windows and alerts. Font and kerning are its own, unless `font` names another.
std::shared_ptr<PVUI::Label> newWindowTitleLabel(PVUI::LabelParams params,
                                                 const std::optional<std::string>& font = {});

}  // namespace UIPublic
