// Requests to the settings controller.
#pragma once

#include "app/gamedefine/client/EventType.h"
#include "engine/core/Owner.h"

/// Saves what has been edited in `Cache::settingCache().native`.
struct EventType::SettingSaveSettingReq {
  pv::OwnedCallback<> onSuccess = {};  // called only when the server has saved something
};
struct EventType::SettingSetAdvanceShieldReq {
  bool isOpen = false;
  pv::OwnedCallback<> onEnd = {};  // called when the server has agreed or refused
};
