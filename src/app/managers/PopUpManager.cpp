/*
 * Puts the window in a container of its own, which for a modal pop-up is a half-transparent black
 * touch layer as large as the screen.
 */
#include "app/managers/PopUpManager.h"

#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/managers/LayerManager.h"
#include "engine/scene/Scene.h"

void PopUpManager::addPopUp(const pv::Node::Ptr& window, const pv::Node::Ptr& parent, bool modal) {
  const auto [width, height] = pv::winSize();
  const pv::Node::Ptr container =
      modal ? PVUI::newTouchLayer({.width = width, .height = height, .showColor = {0, 0, 0, 100}})
            : pv::make<pv::Node>();
  (parent ? parent : LayerManager::layers().windowLayer)->addChild(container);
  container->addChild(window);
  // This places the anchor point, so only a window anchored at its centre is really centred.
  window->setPosition(width / 2, height / 2);
}
