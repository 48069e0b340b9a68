/*
 * Turns texts and server error codes into floating tips, red or gold by tip type.
 */
#include "app/managers/MsgManager.h"

#include "app/gamebase/pvui/basic/Tips.h"

namespace MsgManager {

void showRollTipsMsg(std::string_view text) {
  PVUI::tipsFlutterFontShow({.text = std::string(text), .tipType = PVUI::TipType::Warning});
}

void showGainGodsRollTipsMsg(std::string_view text, std::optional<pv::Point> pos) {
  PVUI::tipsFlutterFontShow({.text = std::string(text), .pos = pos, .tipType = PVUI::TipType::Gain});
}

void systemException(int code, std::string_view text) {
  // Without a text the player sees the bare number: code 12 becomes "错误 12".
  showRollTipsMsg(text.empty() ? "错误 " + std::to_string(code) : StringUtil::literal(text));
}

}  // namespace MsgManager
