/*
 * Decides at each start whether the game uses its downloads. `tryStart` keeps the error of a
 * failed step in the engine state and purges the game. The next `open` takes that error: the first
 * time it removes the unpacked packages and mounts them again, after another failure it goes on
 * with the assets alone.
 */
#include "app/managers/update/DownloadedContent.h"

#include <optional>

#include "app/common/HttpUtil.h"
#include "app/managers/update/ResList.h"
#include "app/managers/update/ResPlacing.h"
#include "app/managers/update/UpdateInfo.h"
#include "config/Table.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/files/EngineUtil.h"

namespace DownloadedContent {
namespace {

/// Outlives the restarts of the game.
struct State {
  std::optional<std::string> failure;  // of the start before this one
  bool unpackedAnew = false;
  bool setAside = false;
  std::string retriedList;
};
State& state() { return pv::engineState<State>(); }

void mountPackages() {
  const std::string kind(pv::Device::answers().isArm64 ? ResNames::ARM64 : "");
  // What the patch holds goes before the base.
  for (const auto package : {ResNames::BASE_SCRIPT, ResNames::PATCH_SCRIPT}) {
    const std::string name = std::string(package) + kind;
    if (EngineUtil::exists(name) && !EngineUtil::mount(name)) throw pv::Error(name + " can't be unpacked");
  }
}

}  // namespace

void tryStart(const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    // Without downloads in use another start would meet the same error, so it is passed on.
    if (isSetAside() || EngineUtil::filesBelow(EngineUtil::updateFolder()).empty()) throw;
    state().failure = error.what();
    PVEngine::purgeGame();
  }
}

void open() {
  ResPlacing::finish(EngineUtil::writableFolder(), EngineUtil::updateFolder());
  // Taken out, not just read, so that a later start without a new failure uses the downloads
  // again.
  auto failure = std::exchange(state().failure, std::nullopt);
  if (failure && !std::exchange(state().unpackedAnew, true)) {
    // The downloads may be good, and only what was unpacked of them damaged.
    pv::Log::line("packages are unpacked anew: " + *failure);
    EngineUtil::removePackages();
    failure.reset();
  }
  state().setAside = failure.has_value();
  if (!failure) {
    mountPackages();
    if (!EngineUtil::filesBelow(EngineUtil::updateFolder()).empty()) config::readAll();
    return;
  }

  EngineUtil::useAssetsOnly();
  UpdateInfo::set({{"ResUpdateParams", ""}});  // saved parameters would skip the version request
  const std::string report = "downloaded content is set aside: " + *failure;
  pv::Log::line(report);
  HttpUtil::reportBug(BugInfoType::RES_UPDATE_FAILED, report);
}

bool isSetAside() { return state().setAside; }

bool mayRetry(const std::string& listDigest) {
  // Only the latest digest is remembered: the lists A, A, B give true, false, true. An empty
  // digest at the beginning gives false.
  return std::exchange(state().retriedList, listDigest) != listDigest;
}

}  // namespace DownloadedContent
