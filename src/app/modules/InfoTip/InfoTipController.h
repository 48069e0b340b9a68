#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/InfoTip/InfoTipEvents.h"

/// Puts the notices that features send into the cache.
class InfoTipController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;
  void onAdd(const EventType::TipInfoAdd& notice);
  void onRemove(const EventType::TipInfoRemove& notice);
};
