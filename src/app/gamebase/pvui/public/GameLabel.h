// Texts in the game's art fonts. Each factory sets the font, and the kerning that the font is made for.
#pragma once

#include "app/gamebase/pvui/basic/Label.h"

namespace UIPublic {

/// The path of an art font, by its name in the font table.
std::string artFont(std::string_view name);

/// The title of windows and alerts. `font` overrides the default font file.
std::shared_ptr<PVUI::Label> newWindowTitleLabel(PVUI::LabelParams params,
                                                 const std::optional<std::string>& font = {});
std::shared_ptr<PVUI::Label> newTitleYellowLabel(PVUI::LabelParams params = {});
/// A font in the style is kept.
std::shared_ptr<PVUI::Label> newActivityNameLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newDramaTextLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newStageLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newTaskTraceSelectedLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newTaskTraceUnSelectedLabel(PVUI::LabelParams params = {});

// Power
std::shared_ptr<PVUI::Label> newFightUiLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newPowerLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newFightLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newLostTitleLabel(PVUI::LabelParams params = {});
/// A gain or loss of power. Its kerning is 6 less than the style's.
std::shared_ptr<PVUI::Label> newMainUIPowerLabel(PVUI::LabelParams params = {}, bool isMinus = false);

// VIP
std::shared_ptr<PVUI::Label> newVipLabel(PVUI::LabelParams params = {}, std::string_view font = "vip",
                                         double additionalKerning = -10);
std::shared_ptr<PVUI::Label> newVipMainLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newVipLabelText(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newVipDec1Label(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newVipDec2Label(PVUI::LabelParams params = {});

// These keep the kerning of the style.
std::shared_ptr<PVUI::Label> newInstanceWave(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newLuckyGoLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newFundNumberLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newTanbaoLabel(PVUI::LabelParams params = {});
/// The captions of selected tabs.
std::shared_ptr<PVUI::Label> newTarBarLabel(PVUI::LabelParams params = {});
std::shared_ptr<PVUI::Label> newTarBarLabelOrange(PVUI::LabelParams params = {});

}  // namespace UIPublic
