/*
 * Creates the activity window from the values passed on opening, and places it on the window
 * layer.
 */
#include "app/modules/Activity/ActivityModule.h"

#include "app/managers/LayerManager.h"
#include "app/modules/Activity/ActivityWindow.h"

ActivityModule::ActivityModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr ActivityModule::_initRealView(const std::any& values) {
  return ActivityWindow::create(valuesOf<ActivityOpening>(values));
}
