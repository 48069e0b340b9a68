/*
 * Registers the tracker's controller under its module type and adds a test row that shows the
 * extras. The extras hang under one mask on the window layer, so removing the mask removes them
 * all.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/managers/LayerManager.h"
#include "app/modules/TaskTrace/Layers/TaskTraceExtras.h"
#include "app/modules/TaskTrace/TaskTraceController.h"
#include "engine/scene/Scene.h"

/// Shows the pieces that the tracker has no place for. A tap closes them.
static void showExtras() {
  const auto cover =
      PVUI::newMaskLayer({.alpha = 0.8, .onClick = [](pv::Node& mask) { mask.removeFromParent(); }});
  const auto bar = pv::make<TaskTraceProgressBar>();
  bar->setPosition(0, pv::winSize().height / 2);
  bar->setProgress(0.6);
  bar->addChild(newTaskTraceLight());
  // Sample queries are on just while the boss name is read; left on, they would also serve later
  // callers.
  useSampleQueries(true);
  bar->addChild(PVUI::newLabel({.x = 4, .y = 40, .text = getDungeonBossName(1), .style = {.size = 24}}));
  useSampleQueries(false);
  cover->addChild(bar);
  LayerManager::add2WindowLayer(cover);
}

FEATURE(TaskTrace) {
  feature.controller<TaskTraceController>(ModuleType::TASK_TRACE);
  feature.testRow("追踪附件", showExtras);
}
