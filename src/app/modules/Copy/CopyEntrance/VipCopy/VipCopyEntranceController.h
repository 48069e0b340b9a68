#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Copy/CopyEvents.h"

/// Shows the VIP dungeon's entrance and sends its request.
class VipCopyEntranceController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override { listen(EventType::VIP_COPY_ENTER_RES, &VipCopyEntranceController::onEnter); }

  void onEnter(const EventType::VipCopyEnterRes& wish);
};
