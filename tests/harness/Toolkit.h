// An empty scene with all named pictures, for tests of controls.
#pragma once

#include <gtest/gtest.h>

#include "Headless.h"
#include "app/gamebase/pvui/public/UIPublic.h"
#include "app/managers/ResManager.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

struct Workbench {
  explicit Workbench(pv::Size size = {750, 1334}) : app({.size = size}) {
    ResManager::init();
    UIPublic::init();
    pv::Scene::run(scene);
  }
  template <class T>
  std::shared_ptr<T> put(const std::shared_ptr<T>& node) {
    scene->addChild(node);
    return node;
  }

  // Declared before the scene, so it exists when the scene is made and is destroyed after it.
  pv::Headless app;
  std::shared_ptr<pv::Scene> scene = pv::make<pv::Scene>();
};

class Toolkit : public testing::Test, protected Workbench {
 protected:
  // Runs while the workbench still stands, so errors from taking down the scene or the app come
  // too late to count here.
  void TearDown() override { EXPECT_EQ(app.errors(), std::vector<std::string>{}); }
};
