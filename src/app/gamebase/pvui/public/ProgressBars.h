// Progress bars in the game's styles. The caller sets value, width and position; pictures and height are
// fixed.
#pragma once

#include "app/gamebase/pvui/basic/ProgressBar.h"

namespace UIPublic {

std::shared_ptr<PVUI::ProgressBar> newProgressBar3(PVUI::ProgressBarParams params = {});
std::shared_ptr<PVUI::ProgressBar> newProgressBar6(PVUI::ProgressBarParams params = {});
std::shared_ptr<PVUI::ProgressBar> newGuildWarProgressBar(PVUI::ProgressBarParams params = {});
/// The bar that the map shows while the player gathers something. Its percentage is rounded up.
std::shared_ptr<PVUI::ProgressBar> newCollectProgressBar(PVUI::ProgressBarParams params = {});

}  // namespace UIPublic
