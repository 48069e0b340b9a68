/*
 * Answers which packages are present, which comes next and which reward is due, from a few numbers
 * kept by the update manager and the reward id in the cache. Packages are fetched in order, so one
 * number, the last complete package, describes them all. `checkPass` is the gate for maps and
 * modules, and it acts as well as answers. Apart from that, a pair of functions watches requests
 * for slow answers.
 */
#include "app/modules/PackageDownload/PackageDownloadUtils.h"

#include <cmath>
#include <map>

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/Cache.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResUpdateManager.h"
#include "app/modules/PackageDownload/PackageDownloadCache.h"
#include "app/modules/PackageDownload/PackageDownloadEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Packages.h"
#include "config/Startup.h"
#include "engine/core/Clock.h"
#include "engine/core/Owner.h"
#include "engine/core/Runtime.h"
#include "engine/files/Json.h"

PackageDownloadCache& Cache::packageDownloadCache() { return ofRole<PackageDownloadCache>(); }

namespace PackageDownloadUtils {
namespace {

constexpr double tolerateTime = 3000;  // milliseconds
constexpr int timesToAlert = 5;

// One entry for each request still open, by id. `series` is shared by all of them, so slow answers
// add up across different requests.
struct Watches : pv::Owner {
  struct Watch {
    pv::Timer timer;
    double begun = 0;
  };
  std::map<int, Watch> running;
  int lastId = 0;
  int series = 0;
};

int stored(const char* name, int byDefault) {
  return static_cast<int>(ResUpdateManager::getUpdateInfo(name, byDefault).toInteger(byDefault));
}

}  // namespace

int getLoadedRes() { return stored("loadedRes", 1); }
void setLoadedRes(int packageId) { ResUpdateManager::setUpdateInfo("loadedRes", packageId); }
int getTriggerId() { return stored("trigger", 1); }
void setTriggerId(int packageId) { ResUpdateManager::setUpdateInfo("trigger", packageId); }
std::int64_t getDownloadTime() { return stored("downloadTime", 0); }
void setDownloadTime(std::int64_t seconds) { ResUpdateManager::setUpdateInfo("downloadTime", seconds); }

std::optional<int> getNextDownload() {
  const int next = getLoadedRes() + 1;
  // With package 1 loaded the next is 2; with 3 loaded, 4 is beyond `maxPID` and there is none.
  return settings().FULL_PACKAGE() || next > maxPID ? std::nullopt : std::optional(next);
}

std::optional<int> getNextReward() {
  const int next = Cache::packageDownloadCache().getRewardID() + 1;
  // Rewards are numbered one below their packages: reward 1 is due once package 2 is loaded, and
  // with only package 1 there is none.
  return settings().FULL_PACKAGE() || next > getLoadedRes() - 1 ? std::nullopt : std::optional(next);
}

std::vector<Reward> getNextRewardItemList() {
  // May run one ahead of `getNextReward`, to show what the package still to come will bring: with
  // reward 0 and package 1 loaded, it lists reward 1.
  const int rewardId = std::min(Cache::packageDownloadCache().getRewardID() + 1, getLoadedRes());
  return FixedGiftBagConfig::getItems(t_download_reward::itemCode(rewardId),
                                      Cache::playerCache().getCareer());
}

std::string getProgressText() {
  const auto& cache = Cache::packageDownloadCache();
  if (cache.getTotalRes() <= 0) return "0%";
  // Tenths of a percent in whole numbers, so that 37.5% isn't changed by rounding errors.
  const std::int64_t total = cache.getTotalRes();
  // Adding `total - 1` rounds up: 3 of 8 bytes give (3000 + 7) / 8 = 375, so 37.5%, and a single
  // byte of a large package already shows 0.1%.
  const std::int64_t tenths = (cache.getCurrentRes() * 1000 + total - 1) / total;
  return numberText(static_cast<double>(tenths) / 10) + "%";
}

bool checkPass(int packageId) {
  if (settings().FULL_PACKAGE()) return true;
  const int loaded = getLoadedRes();
  if (packageId <= loaded) return true;
  MsgManager::showRollTipsMsg(langReader::getString(115047));  // the scene is still being downloaded
  // Stores the next package in order, not the one asked for: asking for 3 with 1 loaded records 2.
  // The log comes after it, because its handler compares the package with this trigger.
  setTriggerId(loaded + 1);
  EventDispatcher::dispatchEvent(EventType::RES_DOWNLOAD_SEND_LOG, {.packageId = loaded + 1});
  return false;
}

// Goes through `checkPass`, so merely asking shows the player the message when the package is
// missing.
bool isPackage2Finished() { return checkPass(2); }
bool isExistMapSource(int mapId) { return checkPass(PackageMaps::packageOf(mapId)); }
bool isExistModuleRes(ModuleType moduleType) {
  return checkPass(PackageModules::packageOf(moduleName(moduleType)));
}

int startCallbackTimer() {
  auto& watches = pv::moduleState<Watches>();
  // The timer repeats, so a single request without an answer adds one every 3 seconds. The count
  // isn't reset by the alert: a sixth delay raises the event again with 6.
  pv::Timer timer = watches.schedule(
      [] {
        const int series = ++pv::moduleState<Watches>().series;
        if (series >= timesToAlert)
          EventDispatcher::dispatchEvent(EventType::INTERFACE_CALLBACK_TIMEOUT, {.series = series});
      },
      tolerateTime / 1000);
  watches.running[++watches.lastId] = {std::move(timer), pv::steadyMilliseconds()};
  return watches.lastId;
}

void stopCallbackTimer(int id) {
  auto& watches = pv::moduleState<Watches>();
  const auto found = watches.running.find(id);
  // An unknown id, or one already stopped, is ignored.
  if (found == watches.running.end()) return;
  // An answer in time ends the series; a late one leaves the count as it stands.
  if (pv::steadyMilliseconds() - found->second.begun <= tolerateTime) watches.series = 0;
  found->second.timer.stop();
  watches.running.erase(found);
}

}  // namespace PackageDownloadUtils
