/*
 * Loads the layout file anew in `_initRealView` and runs `setUp` on it before the root joins the
 * stage.
 */
#include "app/gamebase/mvc/Screen.h"

#include "app/managers/LayerManager.h"

Screen::Screen(const char* layoutPath) : layoutPath_(layoutPath) {
  setLayer(LayerManager::layers().windowLayer);
}

pv::Node::Ptr Screen::_initRealView(const std::any& values) {
  ui = Layout::load(layoutPath_);
  ui.centre();
  setUp(values);
  return ui.root();
}
