/*
 * Builds a mask layer with an animated sign on it and hands it to the LayerManager; a weak pointer
 * in the module state lets a later `close` find it again without keeping it alive.
 */
#include "app/modules/Login/Components/PreloadLayer.h"

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "engine/core/Runtime.h"

namespace PreloadLayer {
namespace {

struct State {
  std::weak_ptr<pv::Node> layer;
};

}  // namespace

void show() {
  auto& shown = pv::moduleState<State>().layer;
  // A layer that still exists but is no longer running does not count, so a new one is built then.
  if (const auto layer = shown.lock(); layer && layer->isRunning()) return;
  const Layout ui = Layout::load("0_UIEdit/login_preload.layout");
  ui.centre();
  ui.setChild("wheel", PVUI::newSpxSprite(
                           {.src = ResManager::getRes(ResType::CHAT, "voice_action"), .action = "yysc"}));
  const auto layer = PVUI::newMaskLayer({.alpha = 1});
  layer->setName("preload");
  layer->addChild(ui.root());
  shown = layer;
  LayerManager::add2LoadingLayer(layer);
}

void close() {
  if (const auto layer = pv::moduleState<State>().layer.lock()) layer->removeFromParent();
}

}  // namespace PreloadLayer
