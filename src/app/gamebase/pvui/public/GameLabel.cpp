/*
 * Each factory picks a font file and a kerning, and both meet in inFile(), which writes them into
 * the style and creates the label. Most factories go through in(), which first turns a name from
 * the font table into a path. The params are taken by value, so changing them here leaves the
 * caller's copy alone.
 */
#include "app/gamebase/pvui/public/GameLabel.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

namespace UIPublic {
namespace {

using Made = std::shared_ptr<PVUI::Label>;
using Params = PVUI::LabelParams;

Made inFile(Params& params, std::string font, std::optional<double> kerning) {
  params.style.font = std::move(font);
  // No value keeps the kerning of the style, whereas 0 replaces it with 0.
  if (kerning) params.style.additionalKerning = kerning;
  return PVUI::newBMFontLabel(params);
}

Made in(Params& params, std::string_view font, std::optional<double> kerning = {}) {
  return inFile(params, artFont(font), kerning);
}

}  // namespace

std::string artFont(std::string_view name) {
  return ResManager::getResSub(ResType::FONT, FontType::FNT, name);
}

Made newTitleYellowLabel(Params params) { return in(params, "title_yel", 0); }
Made newDramaTextLabel(Params params) { return in(params, "dramaText", -5); }
Made newStageLabel(Params params) { return in(params, "pet_level", -4); }
Made newTaskTraceSelectedLabel(Params params) { return in(params, "task_name_sel", -5); }
Made newTaskTraceUnSelectedLabel(Params params) { return in(params, "task_name_dis", -5); }
Made newFightUiLabel(Params params) { return in(params, "fight_ui", 0); }
Made newFightLabel(Params params) { return in(params, "fight_main", -5); }
Made newLostTitleLabel(Params params) { return in(params, "lost_title", -3); }
Made newVipMainLabel(Params params) { return in(params, "VIP_main", -8); }
Made newVipLabelText(Params params) { return in(params, "vip_lable", -2); }
Made newVipDec1Label(Params params) { return in(params, "vip_dec1", 21); }
Made newVipDec2Label(Params params) { return in(params, "vip_dec2", 21); }
Made newLuckyGoLabel(Params params) { return in(params, "lucky_diamond"); }
Made newFundNumberLabel(Params params) { return in(params, "fund_number"); }
Made newTanbaoLabel(Params params) { return in(params, "tanbao"); }
Made newTarBarLabel(Params params) { return in(params, "tap_sel"); }
Made newPowerLabel(Params params) { return newFightUiLabel(std::move(params)); }

// `font` is a ready path and is not looked up in the font table, unlike the names given to in().
Made newWindowTitleLabel(Params params, const std::optional<std::string>& font) {
  return inFile(params, font.value_or(artFont("title_ui")), 0);
}

Made newActivityNameLabel(Params params) {
  // Only the font can come from the style; its kerning is replaced by -2.
  return inFile(params, params.style.font.value_or(artFont("activity_name")), -2);
}

Made newMainUIPowerLabel(Params params, bool isMinus) {
  // The offset adds to the style: -4 becomes -10, and an unset kerning becomes -6.
  return in(params, isMinus ? "power_num_minus" : "power_num_add",
            params.style.additionalKerning.value_or(0) - 6);
}

Made newVipLabel(Params params, std::string_view font, double additionalKerning) {
  return in(params, font, additionalKerning);
}

Made newInstanceWave(Params params) {
  // This font lies among the COPY resources, so artFont() can't find its path.
  return inFile(params, ResManager::getResSub(ResType::COPY, "copySweep", "instance_wave"), {});
}

Made newTarBarLabelOrange(Params params) {
  // -5 is only a fallback here; a kerning in the style wins.
  return in(params, "tab_sel_act", params.style.additionalKerning.value_or(-5));
}

}  // namespace UIPublic
