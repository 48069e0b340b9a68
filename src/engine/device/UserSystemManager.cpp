/*
 * Turns account calls into answers that reach the registered handlers later, through `MainQueue`.
 * Answers come from `script_` if one is set, else from a file.
 */
#include "engine/device/UserSystemManager.h"

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/device/Device.h"
#include "engine/files/EngineUtil.h"

namespace pv {

UserSystemManager& UserSystemManager::getInstance() { return engineState<UserSystemManager>(); }

UserSystemManager::UserSystemManager() {
  Phases::add(Phases::Purge, [this](double) {
    loggedIn_ = nullptr;
    loggedOut_ = nullptr;
    reported_ = nullptr;
  });
}

void UserSystemManager::call(const std::string& name, const std::string& text) {
  Log::journal("sdk", name);
  Result result{script_ ? script_(name, text) : EngineUtil::read("sdk/" + name + ".json")};
  // Must precede the "null" check, which empties the record: that answer still reaches the
  // handler, while no text means no call.
  if (result.c2pim_json.empty()) return;
  if (result.c2pim_json == "null") result = {};
  MainQueue::later([this, result = std::move(result)] {
    if (const auto handler = loggedIn_) handler(result);
  });
}

void UserSystemManager::logout() {
  Log::journal("sdk", "logout");
  MainQueue::later([this] {
    if (const auto handler = loggedOut_) handler();
  });
}

void UserSystemManager::report(Event event) {
  MainQueue::later([this, event] {
    // Set before the handler runs, so `isInited` is already true inside it. The other events leave
    // the flag as it was.
    inited_ |= event == Event::Inited;
    if (const auto handler = reported_) handler(event);
  });
}

void UserSystemManager::update() {
  Log::journal("sdk", "update");
  Device::openAddress(updateAddress_, true);
}

}  // namespace pv
