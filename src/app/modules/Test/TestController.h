// The developers' keys, and their test window.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "engine/scene/Keyboard.h"

/// F1 shows figures of the drawing, F2 the grid of the map, F3 its obstacles, F4 the test window.
class TestController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;

 private:
  void onKey(pv::Key key);
};
