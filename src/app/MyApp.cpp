/*
 * Runs the start of the client as a chain of callbacks: `startup`, `load`, `initLoadingEnv`,
 * `onUpdateEnd`, then the game flow. Steps that may have to wait are passed on through
 * `DownloadedContent::tryStart`, so code placed after such a call can run before the step has
 * finished. What a step needs belongs inside it or before it in the chain.
 */
#include "app/MyApp.h"

#include "app/common/EmergencyMeasures.h"
#include "app/common/HttpUtil.h"
#include "app/common/Interface2C.h"
#include "app/gamebase/pvui/public/UIPublic.h"
#include "app/globalvar/Settings.h"
#include "app/managers/FlowManager.h"
#include "app/managers/ResManager.h"
#include "app/managers/ResUpdateManager.h"
#include "app/managers/SoundManager.h"
#include "app/managers/update/DownloadedContent.h"
#include "app/modules/Loading/SceneUpdate.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Test/TestUtil.h"
#include "engine/draw/TextureManager.h"

namespace {

/// Each kind of phone has textures of its own.
void checkTextureFormat() {
  const auto platform = settings().platform;
  // The desktop keeps the texture manager's defaults, without remapping or suffix.
  if (platform == pv::Device::Platform::Desktop) return;
  TextureManager::setReMap(settings().REMAP_RES);
  TextureManager::setTextureSubfix(platform == pv::Device::Platform::IOS ? "pvr" : "rgd");
}

void initNativeSetting() {
  auto& cache = Cache::settingCache();
  cache.load();
  // The cache has to be loaded by now, or the sound manager would get values from before the load.
  SoundManager::setIsSilence(cache.server.silence);
  SoundManager::setMusicVolume(cache.server.musicVolume);
  SoundManager::setSoundVolume(cache.server.soundVolume);
}

void onUpdateEnd() {
  restoreSwitches();
  initNativeSetting();
  HttpUtil::reportStep(ReportStepType::STEP_4);
  FlowManager::run();
}

void initLoadingEnv() {
  // Read only here, after the start check, because that check may have set `IGNORE_UPDATE`.
  if (settings().IGNORE_UPDATE)
    onUpdateEnd();
  else
    SceneUpdate::run([](bool) { DownloadedContent::tryStart(onUpdateEnd); });
}

void load() {
  DownloadedContent::open();
  ResUpdateManager::missingResAutoDownload();
  ResManager::init();
  UIPublic::init();
  HttpUtil::reportStep(ReportStepType::STEP_1);
  checkTextureFormat();
  // The check calls back after a reply or a time-out, so a server that is out of reach delays the
  // start but doesn't stop it.
  if (settings().START_CHECK)
    EmergencyMeasures::run([] { DownloadedContent::tryStart(initLoadingEnv); });
  else
    initLoadingEnv();
}

}  // namespace

void MyApp::startup() {
  Interface2C::init();
  Interface2C::setShow(TestUtil::Show);
  pv::Device::answers().platform = settings().platform;
  DownloadedContent::tryStart(load);
}
