/*
 * Drives the download of resource packages as a state machine whose state lives in the shared
 * cache: Idle, Started, Comparing, Downloading and back to Idle. A login, a finished package, a
 * received reward or a start request leads to `download`, which handles one package at a time.
 * Progress and end come back through handlers, which update the cache first and dispatch events
 * afterwards, so that listeners read fresh values. A check every 60 seconds starts or stops the
 * download as the player's wish, the settings and the network allow.
 */
#include "app/modules/PackageDownload/PackageDownloadController.h"

#include "app/common/HttpUtil.h"
#include "app/gamedefine/client/FunctionIconType.h"
#include "app/gamedefine/client/ModuleType.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/MainUI/ActivityIconEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/PackageDownload/PackageDownloadCache.h"
#include "app/modules/PackageDownload/PackageDownloadUtils.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "schema/binary/default.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsgex.h"

namespace Utils = PackageDownloadUtils;
using EventDispatcher::dispatchEvent;

namespace {

// Owns the timer of `sim`, which is static and so has no controller to schedule on.
struct Simulation : pv::Owner {};

PackageDownloadCache& cache() { return Cache::packageDownloadCache(); }

void tellWelfare() {
  dispatchEvent(EventType::WELFARE_IS_REWARD_CAN_GET_EX);
  dispatchEvent(EventType::WELFARE_TARBAR_WARNING);
}

}  // namespace

void PackageDownloadController::_onInit() {
  using Self = PackageDownloadController;
  listen(Proto::Command::EGateCommand::ECmdGateDownLoadRewardInfo, &Self::onRewardInfo);
  listen(&Self::onEnterScene);
  listen(EventType::RES_DOWNLOAD_START_REQ, &Self::onStartReq);
  listen(EventType::RES_DOWNLOAD_STOP_REQ, &Self::onStopReq);
  listen(EventType::LOGIN_LOGIN_GAME_SERVER_SUCCESS, &Self::onLogin);
  listen(EventType::RES_DOWNLOAD_REWARD_SUCCESS, &Self::onRewardSuccess);
  listen(EventType::RES_DOWNLOAD_NETWORK_TASK_STOP, &Self::onNetworkTaskStop);
  listen(EventType::RES_DOWNLOAD_SEND_LOG, &Self::onSendLog);
  listen(EventType::SETTING_SAVE_SETTING_REQ, &Self::checkContinue);
  listen(EventType::RES_DOWNLOAD_MAINUI_TIPS, &Self::onMainuiTips);
}

// When to download

bool PackageDownloadController::canDownload() const {
  const SettingData& chosen = Cache::settingCache().native;
  // The player's wish outweighs the settings, but `onEnd` clears it, so it is spent when a package
  // ends and the settings decide about the next one.
  return cache().isDownloadByPlayer() ||
         (chosen.downloadPlaying &&
          (chosen.downloadWithoutWifi || pv::Device::answers().network == pv::Device::Network::WiFi));
}

void PackageDownloadController::checkContinue() {
  // Safe to repeat every minute: a start is ignored while a download is under way, and a stop
  // leaves an idle state as it is.
  if (canDownload())
    dispatchEvent(EventType::RES_DOWNLOAD_START_REQ);
  else
    dispatchEvent(EventType::RES_DOWNLOAD_STOP_REQ);
}

void PackageDownloadController::startNetworkTask() {
  networkTask_ = schedule([this] { checkContinue(); }, 60);
}
void PackageDownloadController::stopNetworkTask() { networkTask_.stop(); }

/// A pending start would bring the network check back, so it stops too.
void PackageDownloadController::onNetworkTaskStop() {
  stopNetworkTask();
  nextStart_.stop();
}

void PackageDownloadController::onLogin() {
  // Forgets the map of the previous session. The second of delay gives the scene message time to
  // set it again; if it is still 0 by then, `checkMap` does nothing.
  mapId_ = 0;
  nextStart_ = scheduleOnce(1, [this] {
    checkMap();
    autoDownload();
  });
}

void PackageDownloadController::onEnterScene(const Protos::ServerActorEnterScene& place) {
  mapId_ = static_cast<int>(place.sceneId);
}

/// A map whose pictures are still missing is no place to be: the main city is always there.
void PackageDownloadController::checkMap() const {
  constexpr int mainCity = 104003;
  // `isExistMapSource` does more than answer: for a missing package it also tells the player,
  // records the trigger and sends a log.
  if (mapId_ != 0 && !Utils::isExistMapSource(mapId_))
    dispatchEvent(EventType::MAP_PASS_REQ,
                  {.type = Proto::Public::EPassTypeEx::EPassTypeExPassId, .id = mainCity});
}

void PackageDownloadController::autoDownload() {
  const auto next = Utils::getNextDownload();
  if (next && canDownload()) download(*next);
  // The check starts even when nothing was downloaded now, so that a later switch to Wi-Fi or a
  // changed setting is noticed.
  startNetworkTask();
}

void PackageDownloadController::onStartReq() {
  // Doesn't ask `canDownload`: whoever sends the request has decided that already.
  if (const auto next = Utils::getNextDownload()) download(*next);
  tellWelfare();
}

void PackageDownloadController::onStopReq() {
  if (cache().getDownloadState() != PackageDownloadCache::Idle) {
    ResUpdateManager::stopDownload();
    cache().setDownloadState(PackageDownloadCache::Idle);
    // Names no package, which marks this end as a stop and not as a finished package.
    dispatchEvent(EventType::RES_DOWNLOAD_END, {.success = true});
    stopTimeCounter();
  }
  tellWelfare();
}

// A download

void PackageDownloadController::download(int packageId) {
  // Keeps a second download from starting; several events and timers may ask for one at the same
  // time.
  if (cache().getDownloadState() != PackageDownloadCache::Idle) return;
  dispatchEvent(EventType::RES_DOWNLOAD_SEND_LOG, {.packageId = packageId});
  // The state leaves Idle before the update manager is called, so its handlers can only move it on
  // from Started.
  cache().setDownloadState(PackageDownloadCache::Started);
  dispatchEvent(EventType::RES_DOWNLOAD_START_REP);
  startTimeCounter();
  // The first two arguments are the same id, so the range covers just this package. The handlers
  // that use `this` are wrapped in `owned`; the comparing one uses only the shared cache and needs
  // no owner.
  const bool begun = ResUpdateManager::downloadRes(
      packageId, packageId, 2, 2,
      {.end = owned([=, this](int code, const std::string&, bool) { onEnd(packageId, code); }),
       .comparing =
           [](const ResUpdateManager::Progress&) {
             cache().setDownloadState(PackageDownloadCache::Comparing);
             dispatchEvent(EventType::RES_COMPARE_CALLBACK);
           },
       .downloading = owned([this](const ResUpdateManager::Progress& dict) { onDownloading(dict); })});
  if (!begun) {
    // Another update is under way; the network check asks again.
    cache().setDownloadState(PackageDownloadCache::Idle);
    stopTimeCounter();
  }
  tellWelfare();
}

void PackageDownloadController::onDownloading(const ResUpdateManager::Progress& dict) {
  const auto& [compared, downloaded] = dict;
  cache().setTotalRes(compared.totalByte);
  // Bytes that needed no download count as done. With 100 in the package, 70 to fetch, 20 fetched
  // and 1 in the buffer, the result is 100 - 70 + 20 + 1 = 51.
  cache().setCurrentRes(compared.totalByte - downloaded.totalByte + downloaded.successByte +
                        downloaded.failedByte + downloaded.bufferByte);
  cache().setDownloadState(PackageDownloadCache::Downloading);
  dispatchEvent(EventType::RES_DOWNLOAD_CALLBACK);
}

void PackageDownloadController::onEnd(int packageId, int code) {
  cache().setDownloadByPlayer(false);
  cache().setDownloadState(PackageDownloadCache::Idle);
  const bool complete = code == 1 || code == 2 || code == 5;
  // Recorded before the end is announced, so that a listener asking for the next download or
  // reward already counts this package.
  if (complete) Utils::setLoadedRes(packageId);
  dispatchEvent(EventType::RES_DOWNLOAD_END, {.success = complete, .packageId = packageId});
  if (complete) {
    // Only a complete package schedules the next one. After a failure the periodic check tries
    // again, and the time spent so far is kept and added to.
    nextStart_ = scheduleOnce(10, [this] { autoDownload(); });
    dispatchEvent(EventType::RES_DOWNLOAD_SEND_LOG,
                  {.packageId = packageId, .isFinish = true, .downloadTime = Utils::getDownloadTime()});
    // Reset only after the log has taken the time, so that the next package counts from zero.
    Utils::setDownloadTime(0);
  }
  stopTimeCounter();
  tellWelfare();
}

void PackageDownloadController::startTimeCounter() {
  // Writes the stored total every 5 seconds, so it grows in steps of 5 and a stop loses the
  // seconds since the last step.
  timeCounter_ = schedule([] { Utils::setDownloadTime(Utils::getDownloadTime() + 5); }, 5);
}
void PackageDownloadController::stopTimeCounter() { timeCounter_.stop(); }

// Rewards, the icon, reports

void PackageDownloadController::onRewardInfo(const Proto::Game::SIntType& reward) {
  cache().setRewardID(reward.value);
}

void PackageDownloadController::onRewardSuccess(const EventType::ResDownloadRewardSuccess& reward) {
  // Must come before `getNextReward`, which counts on from this id.
  cache().setRewardID(reward.rewardId);
  const auto next = Utils::getNextDownload();
  const bool goesOn = next && canDownload();
  if (goesOn) download(*next);
  // The window stays of use while a package is being fetched or another reward waits; it is told
  // to close only when neither is so.
  if (goesOn || Utils::getNextReward())
    dispatchEvent(EventType::RES_DOWNLOAD_HAS_NEXT);
  else
    dispatchEvent(EventType::RES_DOWNLOAD_WIN_CLOSE);
  tellWelfare();
}

void PackageDownloadController::onMainuiTips(const EventType::ResDownloadMainuiTips& tips) {
  const std::string icon = FunctionIconType::DOWNLOAD_PACKAGE;
  if (tips.isShow) {
    dispatchEvent(EventType::ACTIVITY_ICON_ADD, {.iconType = icon, .showNow = true});
    // The countdown serves as a text label: `format` returns the progress while bytes are coming
    // in and an empty string in the other states.
    dispatchEvent(EventType::ACTIVITY_ICON_COUNT_DOWN, {.iconType = icon, .timeTotal = 999999, .format = [] {
                                                          return cache().getDownloadState() ==
                                                                         PackageDownloadCache::Downloading
                                                                     ? Utils::getProgressText()
                                                                     : std::string();
                                                        }});
  } else if (cache().getDownloadState() == PackageDownloadCache::Idle || !cache().isDownloadByPlayer()) {
    dispatchEvent(EventType::ACTIVITY_ICON_REMOVE, {.iconType = icon});
  }
  // The prompt is handled apart from the icon: it is removed when the icon is hidden, and also
  // when the icon is shown without dot or circle.
  const std::string type = MainUICache::getActivityPromptType(icon);
  if (tips.isShow && (tips.showRedDot || tips.showCircle))
    dispatchEvent(
        EventType::PUBLIC_ADD_PROMPT,
        {.promptType = type, .promptKey = icon, .isDot = tips.showRedDot, .isCircle = tips.showCircle});
  else
    dispatchEvent(EventType::PUBLIC_REMOVE_PROMPT, {.promptType = type, .promptKey = icon});
}

void PackageDownloadController::onSendLog(const EventType::ResDownloadSendLog& log) {
  // True when the player has already run into the lack of this package. It adds 10 to `dtype`:
  // with trigger 2, package 2 reports 11 at its start and 12 at its end, while package 3 reports 1
  // and 2.
  const bool awaited = Utils::getTriggerId() >= log.packageId;
  HttpUtil::send({.action = HttpActionType::PACKAGE_LOG,
                  .ip = agentConfig().testCenterURL,
                  .params = {{"os_code", static_cast<int>(settings().platform)},
                             {"platform", agentConfig().getRealAgent()},
                             {"username", Cache::loginCache().getLoginUserInfo().username},
                             {"serverId", Cache::loginCache().getServerId()},
                             {"time", pv::Clock::now()},
                             {"ptype", log.packageId},
                             {"dtype", (log.isFinish ? 2 : 1) + (awaited ? 10 : 0)},
                             {"dtime", log.downloadTime}}});
}

bool PackageDownloadController::sim(int, int, int, int, ResUpdateManager::Handlers handlers) {
  constexpr std::int64_t whole = 100 << 20;
  // Shared, because the callback's own captures are const and the count must last from tick to
  // tick.
  const auto step = std::make_shared<int>(0);
  // The owner is module state, since this stands in for the update manager, which lasts as long as the game.
  pv::moduleState<Simulation>().schedule(
      [=, handlers = std::move(handlers)] {
        ResUpdateManager::Progress dict{.cRecord = {.totalNum = 1, .totalByte = whole, .comparedNum = 1},
                                        .dRecord = {.totalNum = 1, .totalByte = whole}};
        dict.dRecord.bufferByte = std::int64_t{++*step} << 20;
        // Each tick adds 1 MiB to the buffer, so tick 37 shows as 37%. Tick 100 calls `end`
        // instead, with a code that `onEnd` takes as complete, and later ticks call nothing.
        if (*step < 100 && handlers.downloading) handlers.downloading(dict);
        if (*step == 100 && handlers.end) handlers.end(1, {}, false);
      },
      0.05, 104);
  return true;
}
