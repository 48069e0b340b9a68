// Runs code as the callback of a tap, for tests without a screen.
#pragma once

#include <functional>

#include "Headless.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"

/// Calls `act` inside a tap. Waits first, so that it is not the second half of a double tap.
inline void byTap(pv::Headless& app, const std::function<void()>& act) {
  const auto button = pv::make<pv::Widget>();
  button->setAnchorPoint({0, 0});
  button->setContentSize({10, 10});
  button->setTouchEnabled(true);
  button->onClick([&](pv::Widget&) { act(); });
  if (!pv::Scene::running()) pv::Scene::run(pv::make<pv::Scene>());
  pv::Scene::running()->addChild(button, 1000);
  app.run(0.4);
  app.tap(pv::Point{5, 5});
  button->removeFromParent();
}
