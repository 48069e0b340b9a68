#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The window of the small map. It shows the scene in which it was opened: the loading view closes it at
/// each change of scene.
class SmallMapModule : public Screen {
 public:
  /// The values of `updateView`, which this window ignores.
  struct Update {
    enum class Reason { changeMap, jumpToMap };
    Reason reason{};
    int mapId = 0;
  };

  SmallMapModule();

 private:
  void setUp(const std::any& values) override;
};
