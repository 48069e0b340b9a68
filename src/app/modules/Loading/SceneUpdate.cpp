/*
 * Runs the update before the login. `showUpdateScene` either finishes at once with saved
 * parameters or asks the server for the version while a notice fades. Once both the reply and the
 * fade are there, `manageUpdateInfoDictionary` sends the player to a new app or has the resources
 * checked, and the progress handlers draw what that reports. `onUpdateEnd` then either calls the
 * stored handler or stops at an exit dialog. These steps share one `State`, which `run` clears
 * before it starts.
 */
#include "app/modules/Loading/SceneUpdate.h"

#include <cmath>

#include "app/common/HttpUtil.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/public/LogoLayer.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "app/managers/ResUpdateManager.h"
#include "app/modules/Loading/UpdateDescription.h"
#include "app/modules/Loading/UpdateLayer.h"
#include "engine/core/Clock.h"
#include "engine/core/Limits.h"
#include "engine/core/Runtime.h"
#include "engine/device/UserSystemManager.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/Json.h"
#include "engine/files/KeyValueStore.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

namespace SceneUpdate {
namespace {

constexpr std::size_t mostBackupHosts = 16;

// Moves forward only, until `cleanup`. The download display is set up on leaving `Comparing`, so a
// download report that comes before any comparison doesn't build it.
enum class Step { None, Comparing, Downloading };

struct State : pv::Owner {
  std::function<void(bool)> updateEndHandler;
  bool isNowRestart = false;
  std::weak_ptr<UpdateLayer> layer;
  bool showingAnimation = false;  // a reply waits until the notice has faded
  // The server's reply, kept until the fade is over. `manageUpdateInfoDictionary` takes it out, so
  // it is used once.
  std::optional<pv::Json> updateInfoDict;
  Step currentStep = Step::None;
  std::int64_t lastDownloaded = 0;
  bool isForcedUpdate = false;
  bool confirm3G = false;  // the player agreed to a mobile network
  // Fractions from 0 to 1, despite the names: what the bar shows, where it is heading, and the
  // step it takes at each call of `moveBar`.
  double curPercent = 0, proBarPercent = 0, proBarSpeed = 0;
  pv::Timer downingBarTimer;

  // Leaves the handler, the restart flag and `confirm3G` alone. `onUpdateEnd` relies on this,
  // since it reads the handler after the cleanup, and consent to a mobile network holds for a
  // later run too.
  void cleanup() {
    currentStep = Step::None;
    lastDownloaded = 0;
    isForcedUpdate = showingAnimation = false;
    updateInfoDict.reset();
  }
};
State& state() { return pv::moduleState<State>(); }

/// Calls `show` with the layer of the update, if its scene still exists.
template <class Show>
void onLayer(const Show& show) {
  // The scene owns the layer and the state holds it weakly. When the layer is gone, the whole
  // callback is skipped, including any change of state inside it. The lock keeps the layer alive
  // during the call.
  if (const auto layer = state().layer.lock()) show(*layer);
}

/// A number may come as a text of digits; anything else is 0.
double numberOf(const pv::Json& value) {
  return value.isText() ? static_cast<double>(StringUtil::toNumber(value.toText()).value_or(0))
                        : value.toNumber();
}

void hideInfo() {
  onLayer([](UpdateLayer& layer) {
    layer.removeCompareInfo();
    layer.showInfo("");
  });
}

// The end

void onUpdateEnd(int code, const std::string& info = {}, bool exParam = false) {
  State& now = state();
  now.downingBarTimer.stop();
  // Has to come before the closing text, because it blanks the same line.
  hideInfo();
  // What a running game has read of the old tables stays in its memory.
  if ((code == 1 || code == 2) && exParam && now.isNowRestart && now.isForcedUpdate) code = 110;
  onLayer([&](UpdateLayer& layer) {
    // The end of the notice's fade would replace this text.
    if (std::exchange(now.showingAnimation, false)) layer.getBottomTips()->stopAllActions();
    // Extra information follows in brackets, as in "(404)" after a failed request.
    layer.showInfo(UpdateDescription(code) + (info.empty() ? "" : "(" + info + ")"));
  });
  // Codes below 100 go on to the game. Of the others, 104 to 108 stop only a forced update, and
  // the rest always stop: 7 goes on, 103 stops, 105 depends on `isForcedUpdate`. After a stop the
  // handler is not called, and the exit dialog is the last step.
  if (code >= 100 && (code < 104 || code > 108 || now.isForcedUpdate))
    return onLayer([&](UpdateLayer& layer) {
      layer.createExitTip(code == 110 ? 311 : 351);  // the update is done, restart; loading has failed
    });
  // The background of the login takes a while to paint, and the login would begin on black.
  const auto background = TextureManager::load(ResManager::getRes(ResType::LOGIN, "create_role_back"));
  background->prefetch();
  // The closure holds the background as well, so the texture stays in use until the delay is over.
  now.scheduleOnce(1.5, [exParam, background] {
    onLayer([](UpdateLayer& layer) { layer.showInfo(UpdateDescription(350)); });
    state().cleanup();
    // Runs after the cleanup and from a copy. The handler may therefore start another update,
    // which replaces the stored function, without destroying the one being executed.
    if (const auto handler = state().updateEndHandler) handler(exParam);
  });
}

// Progress

void onCheckingHandler(const ResUpdateManager::Progress& dict) {
  const auto& [total, bytes, compared] = dict.cRecord;
  // A total of 0 means there is nothing to compare, and it must not reach the division below.
  if (total == 0) return hideInfo();
  if (state().currentStep == Step::None) {
    onLayer([](UpdateLayer& layer) { layer.removeCompareInfo(); });
    state().currentStep = Step::Comparing;
  }
  // Whole numbers, rounded down: 50 of 120 shows 41%.
  onLayer([&, done = compared * 100 / total](UpdateLayer& layer) {
    layer.showInfo(UpdateDescription(312) + " " + std::to_string(done) + "%");
  });
}

void moveBar() {
  State& now = state();
  if (now.curPercent == now.proBarPercent) return;
  // The cap keeps the bar from running past its target. A target below the present value is taken
  // in one step, since the minimum picks it.
  now.curPercent = std::min(now.curPercent + now.proBarSpeed, now.proBarPercent);
  onLayer([&](UpdateLayer& layer) { layer.setProgressBarPercent(now.curPercent); });
}

void beginDownload() {
  onLayer([](UpdateLayer& layer) {
    layer.createProgressBar();
    layer.createDownloadInfo();
    layer.setRollTipsPosition(pv::winSize().width / 2, 150);
    if (pv::Device::answers().network != pv::Device::Network::WiFi) layer.createNetworkTip();
  });
  // Stands outside `onLayer`, so the step advances even without a layer and the next report
  // doesn't begin the download again.
  state().currentStep = Step::Downloading;
}

void onDownloadingHandler(const ResUpdateManager::Progress& dict) {
  State& now = state();
  const std::int64_t total = dict.dRecord.totalByte;
  // Finished and buffered bytes together are capped at the total, so the fraction doesn't exceed
  // 1.
  const std::int64_t downloaded = std::min(dict.dRecord.successByte + dict.dRecord.bufferByte, total);
  if (total == 0) return hideInfo();
  if (now.currentStep == Step::Comparing) beginDownload();

  const double fraction = static_cast<double>(downloaded) / static_cast<double>(total);
  now.proBarPercent = fraction;
  // Covers the gap in 45 steps, so the bar glides between reports. From 0.10 to 0.55 it moves 0.01
  // at a time.
  now.proBarSpeed = (fraction - now.curPercent) / 45;
  if (!now.downingBarTimer.isRunning()) now.downingBarTimer = now.schedule(moveBar, 0);

  // The growth since the last report. It is labelled as a speed per second, which assumes reports
  // one second apart. A count that falls back gives 0.
  const std::int64_t speed = std::max<std::int64_t>(downloaded - now.lastDownloaded, 0);
  now.lastDownloaded = downloaded;
  // The total picks the unit for both amounts, so 512 KB of 2 MB reads as 0.5 MB beside 2 MB. The
  // speed picks its own unit.
  const Amount fast = amountOf(speed, speed), done = amountOf(downloaded, total),
               all = amountOf(total, total);
  onLayer([&](UpdateLayer& layer) {
    layer.HideInfo();
    layer.setDownloadPercent(static_cast<int>(fraction * 100));
    layer.setDownloadSpeed(fast.number + " " + fast.unit + "/s");
    layer.setCurrentDownloadNum(done.number + done.unit + "/" + all.number + all.unit);
  });
}

// What the back end says

bool checkNetWorkStatus(bool check, const std::function<void()>& callback) {
  // Returns true when the callback has already run, and false when it waits for the player's
  // consent. In that case it runs only if the player agrees in the dialog, and without a layer
  // there is no dialog to agree in.
  if (!check || state().confirm3G || pv::Device::answers().network == pv::Device::Network::WiFi) {
    callback();
    return true;
  }
  onLayer([&](UpdateLayer& layer) {
    // The callback is copied, since the player answers after this function has returned.
    layer.createDownloadAppTip([callback] {
      state().confirm3G = true;
      callback();
    });
  });
  return false;
}

void updateApp(const std::string& address) {
  // An address that can't be opened ends the update with 103, which always stops at the exit
  // dialog.
  if (!pv::Device::canOpenAddress(address, true)) return onUpdateEnd(103);
  checkNetWorkStatus(true, [address] {
    UserSystemManager::getInstance().setUpdateAddress(address);
    UserSystemManager::getInstance().update();
  });
}

void keepSwitches(const pv::Json& reply) {
  // The two switches turn on only for a value equal to the number 1, and anything else turns them
  // off. They are set before `manageUpdateInfoDictionary` reads `IN_AUDITING`.
  Settings& now = settings();
  now.AGENT_SUFFIX = reply["platform"].toText();
  now.IN_AUDITING = reply["verifyApp"] == pv::Json(1);
  now.CLOSE_TRADE = reply["extend"]["closeTrade"] == pv::Json(1);
  now.AGENT_LOGIN = reply["htPlatform"].toText();
  pv::KeyValueStore::setText("CustomerServiceQQ", reply["customerInfo"]["qq"].toText());
  pv::KeyValueStore::setText("CustomerServicePhone", reply["customerInfo"]["tel"].toText());
  storeSwitches();
}

ResUpdateManager::Params paramsOf(const pv::Json& reply) {
  ResUpdateManager::Params params{.latCodeVersion = reply["resListVer"].toText(),
                                  .resURL = reply["resUrl"].toText(),
                                  .md5 = reply["md5"].toText(),
                                  .forceUpVersion = numberOf(reply["resForVer"]),
                                  .latResVersion = numberOf(reply["latResVer"])};
  if (const pv::Json& control = reply["resDownCtr"]; !control.isNull()) {
    // Clamped before the cast, because converting a number too large for an `int` is undefined.
    // The value packs two settings: 3050 gives 3 for `repeatToBackup` and 50 for `percent`.
    const int value = static_cast<int>(std::clamp(numberOf(control), 0.0, 1e9));
    params.repeatToBackup = value / 1000;
    params.percent = value % 1000;
  }
  for (const auto& domain : pv::Limit::first(reply["domain"].list(), mostBackupHosts, "backup hosts"))
    params.backupDomains.push_back(domain.toText());
  return params;
}

void manageUpdateInfoDictionary() {
  State& now = state();
  // Both the arrival of the reply and the end of the fade lead here. Taking the reply out of the
  // state lets just one of them act on it, and a call without a reply returns below.
  const auto reply = std::exchange(now.updateInfoDict, std::nullopt);
  if (!reply) return;
  const pv::Json& app = (*reply)["app"];
  // A new app is demanded only if the server forces it and names a version other than this one.
  // The rest of the reply is then left unused.
  if (numberOf((*reply)["force"]) == 1 && !app.isNull() && app != pv::Json(settings().APP_VERSION))
    return updateApp((*reply)["ipaPlist"].toText());

  keepSwitches(*reply);
  const auto params = paramsOf(*reply);
  // Must be known before any call of `onUpdateEnd` below, which uses it to decide whether the game
  // may go on.
  now.isForcedUpdate = ResUpdateManager::isForced(params);
  ResUpdateManager::init(params);
  HttpUtil::reportStep(ReportStepType::STEP_3);
  // Desktop builds and builds under audit skip the resource check. Code 7 is below 100, so they go
  // on to the login.
  if (settings().platform == pv::Device::Platform::Desktop || settings().IN_AUDITING) return onUpdateEnd(7);
  ResUpdateManager::checkRes(
      {.end = onUpdateEnd, .comparing = onCheckingHandler, .downloading = onDownloadingHandler});
}

void toGetUpdateInfo() {
  // Skipped while the stored version equals the running one, so the mark returns to 1 only for a
  // different app version.
  if (ResUpdateManager::getUpdateInfo("rMarkVer", "") != pv::Json(settings().APP_VERSION)) {
    ResUpdateManager::setUpdateInfo("rMark", 1);
    ResUpdateManager::setUpdateInfo("rMarkVer", settings().APP_VERSION);
  }
  HttpUtil::send({.action = HttpActionType::GET_VERSION,
                  .ip = agentConfig().centerURL,
                  .params = {{"appVer", settings().APP_VERSION},
                             {"codeVer", Settings::SCRIPT_VERSION()},
                             {"osCode", static_cast<int>(settings().platform)},
                             {"platform", settings().AGENT_CODE},
                             {"channelId", agentConfig().getRealAgent()},
                             {"serverVer", 1},
                             {"time", pv::Clock::now()}},
                  .retryTimes = 3,
                  .retryDelay = 1,
                  .onSuccess =
                      [](const pv::Json& data) {
                        state().updateInfoDict = data;
                        // During the fade the reply just waits in the state, and the end of the
                        // animation picks it up.
                        if (!state().showingAnimation) manageUpdateInfoDictionary();
                      },
                  .onFailed =
                      [](const HttpUtil::Failure& data) {
                        // With code -1 the text shows the status, otherwise the code itself. Both
                        // 101 and 102 stop at the exit dialog.
                        const bool unreachable = data.code == -1;
                        onUpdateEnd(unreachable ? 101 : 102,
                                    std::to_string(unreachable ? data.status : data.code));
                      }});
}

// The beginning

void showWaiting(UpdateLayer& layer) {
  layer.showInfo(UpdateDescription(317));
  layer.setRollTipsPosition(pv::winSize().width / 2, 60);
  layer.showRollTips();
}

void doUpdateAfterAnimation() {
  onLayer([](UpdateLayer& layer) {
    const auto notice = layer.getBottomTips();
    // Without a notice the flag stays false, so the reply is handled as soon as it comes.
    if (!notice) return showWaiting(layer);
    state().showingAnimation = true;
    // The fade ends after 2.5 seconds. The flag is cleared first, so a reply that is still on its
    // way will be handled on arrival.
    notice->runAction(pv::Act::sequence({pv::Act::delay(1.5), pv::Act::fadeOut(1), pv::Act::call([&layer] {
                                           state().showingAnimation = false;
                                           showWaiting(layer);
                                           manageUpdateInfoDictionary();
                                         })}));
  });
  // Sent while the notice is still fading, to save time. The flag must be set by now, because the
  // reply checks it.
  toGetUpdateInfo();
}

void showUpdateScene() {
  const auto scene = pv::make<pv::Scene>();
  const auto layer = pv::make<UpdateLayer>();
  scene->addChild(layer);
  scene->on(pv::Node::Exit, [] { TextureManager::removeUnused(); });
  // Set before the scene runs, so that `onLayer` finds the layer from the first step on.
  state().layer = layer;
  pv::Scene::run(scene);

  HttpUtil::reportStep(ReportStepType::STEP_2);
  // With saved parameters the handler is called at once with false, and the server is not asked
  // for a version.
  if (ResUpdateManager::initWithSaveParams()) {
    if (const auto handler = state().updateEndHandler) handler(false);
  } else {
    scene->onNextFrame(doUpdateAfterAnimation);
  }
}

}  // namespace

void run(std::function<void(bool)> onUpdateEnd, bool restart) {
  // Comes first, so that nothing left from an earlier run, such as an unused reply, reaches this
  // one.
  state().cleanup();
  state().updateEndHandler = std::move(onUpdateEnd);
  state().isNowRestart = restart;
  showUpdateScene();
}

std::shared_ptr<pv::Scene> createLogoScene() {
  const auto scene = pv::make<pv::Scene>();
  scene->addChild(LogoLayer::createLogoLayer());
  // The caller has to run the returned scene; one second into its action the update scene takes
  // over. No handler is set on this way in, so the end calls one only if an earlier `run` left it.
  scene->runAction(pv::Act::sequence({pv::Act::delay(1), pv::Act::call(showUpdateScene)}));
  return scene;
}

void onAlertHandler(std::function<void()> confirmCallback, std::function<void()> cancelCallback,
                    std::int64_t size) {
  // Without a layer no dialog appears, and neither callback is called.
  onLayer([&](UpdateLayer& layer) {
    layer.createUpdateTip(std::move(confirmCallback), std::move(cancelCallback), size);
  });
}

Amount amountOf(std::int64_t bytes, std::int64_t reference) {
  // Rounds up to a tenth, so a small amount doesn't read as 0: one byte counts as 0.1 MB, and
  // 1,600,000 bytes as 1.6 MB.
  const auto tenths = [bytes](double unit) {
    return numberText(std::ceil(static_cast<double>(bytes) / unit * 10) / 10);
  };
  // `reference` alone chooses the unit, so amounts that share it can be compared at a glance.
  if (reference >= 1'048'576) return {tenths(1'048'576), "MB"};
  if (reference >= 1024) return {tenths(1024), "KB"};
  return {std::to_string(bytes), "B"};
}

}  // namespace SceneUpdate
