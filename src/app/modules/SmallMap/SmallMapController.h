#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/gamedefine/client/EventType.h"

/// Opens the small map, and tells the open window of changes of map.
class SmallMapController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  void _onShow(const std::any& values) override;

  void enterMapHandler(const EventType::MapEnterMap& entered);
  void jumpToMapHandler(const EventType::SmallMapJumpToMap& jump);
};
