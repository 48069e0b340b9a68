/*
 * Loads the layout, if there is one, before setUp, which can therefore use `ui`.
 */
#include "app/gamebase/mvc/Component.h"

void Component::build() {
  if (layoutPath_) {
    ui = Layout::load(layoutPath_);
    setContentSize(ui.root()->getContentSize());
    addChild(ui.root());
  }
  setUp();
}
