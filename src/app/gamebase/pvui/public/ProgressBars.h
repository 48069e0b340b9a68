// Bars in the game's own looks. Value, width and place are the caller's; pictures and height are not.
#pragma once

#include "app/gamebase/pvui/basic/ProgressBar.h"

namespace UIPublic {

std::shared_ptr<PVUI::ProgressBar> newProgressBar3(PVUI::ProgressBarParams params = {});
std::shared_ptr<PVUI::ProgressBar> newProgressBar6(PVUI::ProgressBarParams params = {});
std::shared_ptr<PVUI::ProgressBar> newGuildWarProgressBar(PVUI::ProgressBarParams params = {});
/// On the map, while the player gathers something. Its percentage is rounded up.
std::shared_ptr<PVUI::ProgressBar> newCollectProgressBar(PVUI::ProgressBarParams params = {});

}  // namespace UIPublic
