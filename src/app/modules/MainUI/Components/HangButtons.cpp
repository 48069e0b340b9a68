/*
 * Wires three buttons of one layout: two open a hang-up screen through the main interface, and the
 * third folds or unfolds that pair. setUp() hides all three, and setHnagShow() later reveals the
 * toggle with the pair unfolded.
 */
#include "app/modules/MainUI/Components/HangButtons.h"

#include <string>

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/MainUI/MainUI.h"

HangButtons::HangButtons(MainUI& view) : Component(ResDefine::MAIN_HANGLAYER_PATH), view_(view) {}

void HangButtons::setUp() {
  ui.onTap("main_hang_btn", [this] { view_.showHangupPanel(MainUI::HangupScreen::offline); });
  ui.onTap("speed_btn", [this] { view_.showHangupPanel(MainUI::HangupScreen::speedUp); });
  ui.onTap("btn_hang", [this] { setUnfolded(!isUnfolded_); });
  ui.setVisible("btn_hang", false);
  setUnfolded(false);
}

void HangButtons::setHnagShow() {
  ui.setVisible("btn_hang", true);
  setUnfolded(true);
}

void HangButtons::setExpTextShow() {
  // Without hang-up info the text falls back to "0/m"; a value of 120 reads "120/m".
  const auto& info = Cache::autoFightCache().getHangUpInfo();
  ui.setText("exp_text", std::to_string(info ? info->expValue : 0) + "/m");
}

void HangButtons::setUnfolded(bool unfolded) {
  isUnfolded_ = unfolded;
  ui.setVisible("main_hang_btn", unfolded);
  ui.setVisible("speed_btn", unfolded);
  ui.setText("hang_text", Lang::ClientTexts(unfolded ? "main_hang_fold" : "main_hang_unfold"));
}
