/*
 * Puts a dialog over the game when the connection is lost. Its text is completed by the reason
 * code kept in the login cache, and its buttons depend on the channel: one to log out, or two to
 * return to the login or reconnect. The button handlers do not remove the dialog themselves;
 * close() does. show(), isShow() and close() share one weak reference in the module state.
 */
#include "app/modules/Login/Components/LinkBackLayer.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/Forever.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/Login/LoginCache.h"
#include "config/Channels.h"
#include "engine/core/Runtime.h"
#include "engine/device/UserSystemManager.h"
#include "engine/scene/Scene.h"
#include "schema/remote/gamedef.h"

using namespace pv;

namespace LinkBackLayer {
namespace {

constexpr int Z_ABOVE_PROLOGUE = 1;

struct State {
  std::weak_ptr<Node> dialog;
};

// A code that matches none of the listed cases gives an empty string, and setUp() then leaves out
// the bracketed line instead of showing empty brackets.
std::string reason() {
  switch (static_cast<Proto::Public::EKickOutReason>(Cache::loginCache().getNetClosedReason())) {
    using enum Proto::Public::EKickOutReason;
    case EKickOutReasonByElseLogin:
      return langReader::getString(101069);  // logged in elsewhere
    case EKickOutReasonByCloseGate:
    case EKickOutReasonByCloseCell:
    case EKickOutReasonByCloseGateMgr:
    case EKickOutReasonByCloseInterMgr:
      return langReader::getString(101070);  // the server restarts
    default:
      return {};
  }
}

class Dialog : public Component {
  void setUp() override {
    setName("LinkBackLayer");
    addChild(PVUI::newMaskLayer());
    addPictures();
    std::string lost = langReader::getString(101065);  // the connection is lost
    if (const auto why = reason(); !why.empty()) lost += "\n      (" + why + ")";
    // The text stands below the centre, where a figure runs while the client reconnects.
    addLine(-33, lost);
    addLine(-78, langReader::getString(101066));  // come back soon

    const std::string back = langReader::getString(101051);  // back to the login
    // The return ends setUp() here, so such a channel gets a single button in the middle, which
    // logs out through the SDK, and neither of the two below.
    if (Channels::canOnlyLogOut(agentConfig().getRealAgent()))
      return addButton(0, back, [] { UserSystemManager::getInstance().logout(); });
    addButton(-120, back, FlowManager::backToLogin);
    addButton(
        120, langReader::getString(101052), [this] { reconnect(); }, /*isOrange=*/true);  // reconnect
  }

  void addPictures() {
    addChild(PVUI::newImage({.x = middle_.x,
                             .y = middle_.y - 50,
                             .width = winSize().width - 40,
                             .height = 228,
                             .style = {.src = ResManager::getRes(ResType::COPY, "success_bg"),
                                       .scale9Rect = pv::Insets{30, 30, 30, 30}}}));
    const auto bust = PVUI::newImage({.x = 135,
                                      .y = middle_.y - 162,
                                      .width = 240,
                                      .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                      .style = {.src = ResManager::getBustImg(420004)}});
    // The negative factor mirrors the bust. As its anchor is the bottom centre, it turns round in
    // place and stays at x 135. Both factors have the size 1.25, which keeps the proportions.
    bust->setScaleX(-1.25);
    bust->setScaleY(1.25);
    UIPublic::runSwayForever(*bust);
    addChild(bust);
  }

  void addLine(double offsetY, const std::string& text) {
    addChild(PVUI::newLabel({.x = 290,
                             .y = middle_.y + offsetY,
                             .anchorPoint = PVUI::POINT_LEFT_CENTER,
                             .text = text,
                             .style = {.size = 22}}));
  }

  // offsetX counts from the middle of the screen. The offsets -120 and 120 put the two buttons 240
  // apart, which at a width of 146 leaves a gap of 94 between them.
  void addButton(double offsetX, const std::string& text, std::function<void()> onClick,
                 bool isOrange = false) {
    addChild(PVUI::newButton({.x = middle_.x + offsetX,
                              .y = middle_.y - 200,
                              .width = 146,
                              .height = 56,
                              .text = text,
                              .isOrangeStyle = isOrange,
                              .onClick = std::move(onClick)}));
  }

  // Shows the waiting animation first and then starts the login, so the mask is already in place
  // while fastLogin() runs. Mask and animation are children of the dialog, so close() takes them
  // away with it.
  void reconnect() {
    // The mask prevents a second tap while the server is asked.
    const auto mask = PVUI::newMaskLayer({.alpha = 0.3});
    mask->addChild(PVUI::newSpxSprite({.x = middle_.x,
                                       .y = middle_.y,
                                       .src = ResManager::getRes(ResType::CHAT, "voice_action"),
                                       .action = "yysc"}));
    addChild(mask);
    FlowManager::fastLogin();
  }

  // Taken once, when the dialog is made. The pictures, lines and buttons are placed from this
  // point, so a later change of the window size does not move them.
  const Point middle_{winSize().width / 2, winSize().height / 2};
};

}  // namespace

void show() {
  if (isShow()) return;
  ToolTipManager::hide();  // those of rewards would lie above the dialog
  const auto dialog = make<Dialog>();
  // Without this the dialog could not be found again: isShow() would stay false, a second show()
  // would add another dialog, and close() would do nothing.
  moduleState<State>().dialog = dialog;
  LayerManager::layers().loadingLayer->addChild(dialog, Z_ABOVE_PROLOGUE);
}

// Both tests are needed: lock() fails once the dialog has been destroyed, while isRunning() covers
// one that is still referenced but no longer in the scene.
bool isShow() {
  const auto dialog = moduleState<State>().dialog.lock();
  return dialog && dialog->isRunning();
}

// Does nothing when no dialog exists. The state needs no reset, since the weak reference expires
// with the dialog.
void close() {
  if (const auto dialog = moduleState<State>().dialog.lock()) dialog->removeFromParent();
}

}  // namespace LinkBackLayer
