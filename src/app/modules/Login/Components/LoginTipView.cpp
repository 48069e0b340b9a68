/*
 * Shows a text in an alert dialog with the login's own background and a single OK button. show()
 * hands part() to the alert manager as the template for the dialog's pieces, and keeps a weak
 * reference by which close() finds the dialog.
 */
#include "app/modules/Login/Components/LoginTipView.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ResManager.h"
#include "engine/core/Runtime.h"

namespace LoginTipView {
namespace {

struct State {
  std::weak_ptr<Alert::Dialog> dialog;
};

// Supplies two pieces by name. For the close button it gives an empty widget 50 high, which has a
// size but no picture; any other name gets a null pointer.
pv::Node::Ptr part(std::string_view name) {
  if (name == Alert::ALERT_CLOSE) return PVUI::newWidget({.height = 50});
  if (name == Alert::ALERT_BACK)
    return PVUI::newImage({.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                           .style = {.src = ResManager::getRes(ResType::LOGIN, "win_back"),
                                     .scale9Rect = pv::Insets{60, 60, 70, 60}}});
  return nullptr;
}

}  // namespace

void show(const std::string& text) {
  auto& dialog = pv::moduleState<State>().dialog;
  if (const auto shown = dialog.lock(); shown && shown->isRunning()) return;
  // dialog refers to the module state, so this assignment also serves close() and the check in the
  // next show().
  dialog = AlertManager::show({.contentText = text,
                               .contentTextWidth = 300,
                               .no = true,
                               .noText = langReader::getString(100000),  // OK
                               .mask = true,
                               .itemTemplate = part});
}

void close() {
  if (const auto dialog = pv::moduleState<State>().dialog.lock()) dialog->removeFromParent();
}

}  // namespace LoginTipView
