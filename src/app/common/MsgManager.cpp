/*
 * Turns texts into floating tips. The other functions end in `showRollTipsMsg`, which picks the
 * type of tip.
 */
#include "app/common/MsgManager.h"

#include "app/gamebase/pvui/basic/Tips.h"

namespace MsgManager {

void showRollTipsMsg(std::string_view text, bool gain) {
  PVUI::tipsFlutterFontShow(
      {.text = std::string(text), .tipType = gain ? PVUI::TipType::Gain : PVUI::TipType::Warning});
}

void showGainGodsRollTipsMsg(std::string_view text) { showRollTipsMsg(text, true); }

void systemException(int code, std::string_view text) {
  // A text is escaped to show literally; without one, the bare code is shown.
  showRollTipsMsg(text.empty() ? "错误 " + std::to_string(code) : StringUtil::literal(text));
}

}  // namespace MsgManager
