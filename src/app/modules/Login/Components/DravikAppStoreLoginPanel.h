// Asks for account and password on the channel whose SDK has no window of its own for that.
#pragma once

#include <functional>

#include "engine/device/UserSystemManager.h"

namespace DravikAppStoreLoginPanel {

struct Params {
  std::function<void(const UserSystemManager::Result&)> callback;  // gets the SDK's result, unchecked
};
/// Does nothing if it is already shown.
void show(const Params& params);
void hide();

}  // namespace DravikAppStoreLoginPanel
