#pragma once

#include "app/gamebase/mvc/Proxy.h"

/// Saves the edited settings, on the device and on the server.
class SettingProxy : public Proxy {
 public:
  void saveSetting(const pv::OwnedCallback<>& onSuccess);
  void setAdvanceShield(bool isOpen, const pv::OwnedCallback<>& onEnd);
};
