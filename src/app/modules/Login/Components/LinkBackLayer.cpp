#include "app/modules/Login/Components/LinkBackLayer.h"

#include "app/common/langReader.h"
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
#include "app/modules/Login/LoginCache.h"
#include "config/Channels.h"
#include "engine/core/Runtime.h"
#include "engine/device/UserSystemManager.h"
#include "engine/scene/Scene.h"
#include "schema/remote/gamedef.h"

using namespace pv;

namespace LinkBackLayer {
namespace {

struct State {
  std::weak_ptr<Node> dialog;
};

std::string reason() {
  switch (static_cast<Proto::Public::EKickOutReason>(Cache::loginCache().getNetClosedReason())) {
    using enum Proto::Public::EKickOutReason;
    case EKickOutReasonByElseLogin:
      return langReader::getString(101069);
    case EKickOutReasonByCloseGate:
    case EKickOutReasonByCloseCell:
    case EKickOutReasonByCloseGateMgr:
    case EKickOutReasonByCloseInterMgr:
      return langReader::getString(101070);
    default:
      return {};
  }
}

void addButton(const Node::Ptr& dialog, double x, int text, std::function<void()> onClick) {
  dialog->addChild(PVUI::newButton({.x = winSize().width / 2 + x,
                                    .y = winSize().height / 2 - 200,
                                    .width = 146,
                                    .height = 56,
                                    .text = langReader::getString(text),
                                    .onClick = [onClick = std::move(onClick)](auto&, auto) { onClick(); }}));
}

/// Keeps the buttons from a second tap while the server is asked.
void wait(const Node::Ptr& dialog) {
  const auto mask = PVUI::newMaskLayer({.alpha = 0.3});
  mask->addChild(PVUI::newSpxSprite({.x = winSize().width / 2,
                                     .y = winSize().height / 2,
                                     .src = ResManager::getRes(ResType::CHAT, "voice_action"),
                                     .action = "yysc"}));
  dialog->addChild(mask);
}

Node::Ptr create() {
  const double middle = winSize().width / 2, height = winSize().height / 2;
  const Node::Ptr dialog = PVUI::newMaskLayer();
  dialog->setName("LinkBackLayer");
  const auto panel = PVUI::newImage({.x = middle,
                                     .y = height - 30,
                                     .width = winSize().width - 40,
                                     .height = 228,
                                     .style = {.src = ResManager::getRes(ResType::COPY, "success_bg"),
                                               .scale9Rect = pv::Insets{30, 30, 30, 30}}});
  dialog->addChild(panel);
  const auto bust = PVUI::newImage({.x = 135,
                                    .y = height - 142,
                                    .width = 240,
                                    .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                    .style = {.src = ResManager::getBustImg(420004)}});
  bust->setScaleX(-1.25);
  bust->setScaleY(1.25);
  UIPublic::runSwayForever(*bust);
  dialog->addChild(bust);

  std::string lost = langReader::getString(101065);
  if (const auto why = reason(); !why.empty()) lost += "\n      (" + why + ")";
  dialog->addChild(PVUI::newLabel({.x = 290,
                                   .y = height + 5,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .text = lost,
                                   .style = {.size = 22}}));
  dialog->addChild(PVUI::newLabel({.x = 290,
                                   .y = height - 45,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .text = langReader::getString(101066),
                                   .style = {.size = 22}}));

  if (Channels::canOnlyLogOut(agentConfig().getRealAgent())) {
    addButton(dialog, 0, 101051, [] { UserSystemManager::getInstance().logout(); });
    return dialog;
  }
  addButton(dialog, -120, 101051, FlowManager::backToLogin);
  addButton(dialog, 120, 101052, [weak = std::weak_ptr(dialog)] {
    if (const auto shown = weak.lock()) wait(shown);
    FlowManager::fastLogin();
  });
  return dialog;
}

}  // namespace

void show() {
  if (isShow()) return;
  const auto dialog = create();
  moduleState<State>().dialog = dialog;
  LayerManager::add2LoadingLayer(dialog);
}

bool isShow() {
  const auto dialog = moduleState<State>().dialog.lock();
  return dialog && dialog->isRunning();
}

void close() {
  if (const auto dialog = moduleState<State>().dialog.lock()) dialog->removeFromParent();
}

}  // namespace LinkBackLayer
