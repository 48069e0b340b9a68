/*
 * Builds progress bars that share one layout and differ in pictures, padding and offset. Each
 * factory takes its parameters by value and passes that copy to newBar, which overwrites height,
 * padding, offset, skins and some label settings, so a caller's own values for those are lost.
 */
#include "app/gamebase/pvui/public/ProgressBars.h"

#include "app/gamedefine/client/UIType.h"

namespace UIPublic {

static std::shared_ptr<PVUI::ProgressBar> newBar(PVUI::ProgressBarParams& params, const std::string& look,
                                                 double tips, pv::Point offset = {}) {
  params.height = 30;
  params.progressPadding = {tips, 6};
  params.progressOffset = offset;
  params.showLabel = true;
  params.labelOffsetY = 13.5;
  params.style.label = params.style.label.over({.outline = 2});
  params.style.bgSkin = PVUI::uiSkin(UIType::PROGRESS_BAR, "prog_bar_bg" + look, {15, 15, 0, 0});
  params.style.progressSkin = PVUI::uiSkin(UIType::PROGRESS_BAR, "prog_bar_item" + look, {tips, tips, 5, 5});
  return PVUI::newProgressBar(params);
}

std::shared_ptr<PVUI::ProgressBar> newProgressBar3(PVUI::ProgressBarParams params) {
  return newBar(params, "3", 5);
}

std::shared_ptr<PVUI::ProgressBar> newProgressBar6(PVUI::ProgressBarParams params) {
  return newBar(params, "6", 10, {3, -1});
}

std::shared_ptr<PVUI::ProgressBar> newGuildWarProgressBar(PVUI::ProgressBarParams params) {
  return newBar(params, "_war", 5);
}

std::shared_ptr<PVUI::ProgressBar> newCollectProgressBar(PVUI::ProgressBarParams params) {
  params.labelFormater = [](double value, double maxValue) {
    // Rounding up shows any progress above zero as at least 1%: 1 of 300 is 0.33 and reads 1%. A
    // maximum of 0 would divide by zero, so it reads 100%.
    return numberText(maxValue == 0 ? 100 : std::ceil(value * 100 / maxValue)) + "%";
  };
  return newGuildWarProgressBar(std::move(params));
}

}  // namespace UIPublic
