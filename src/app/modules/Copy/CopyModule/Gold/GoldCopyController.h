#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Copy/CopyModule/CopyModule.h"

using GoldCopyModule = EmptyCopyModule;

/// Shown inside the gold dungeon. Its pushes go to the entrance controller.
class GoldCopyController : public Controller {
  std::shared_ptr<View> _initViewClass() override { return pv::make<GoldCopyModule>(); }
};
