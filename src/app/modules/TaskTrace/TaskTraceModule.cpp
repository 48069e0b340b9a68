/*
 * Hangs the panel under a named node on the main interface's layer; `panel()` needs
 * `_initRealView` to have run.
 */
#include "app/modules/TaskTrace/TaskTraceModule.h"

#include "app/managers/LayerManager.h"

TaskTraceModule::TaskTraceModule() { setLayer(LayerManager::layers().mainUILayer); }

pv::Node::Ptr TaskTraceModule::_initRealView(const std::any&) {
  const auto node = pv::make<pv::Node>();
  node->setName("task_trace");
  panel_ = pv::make<TaskTraceGuidePeriodLayer>();
  node->addChild(panel_);
  return node;
}
