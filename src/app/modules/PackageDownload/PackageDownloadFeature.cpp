/*
 * Connects the package download to the life of the game. A return to the login stops it, and the
 * controller exists only where updates are in use.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/PackageDownload/PackageDownloadController.h"
#include "app/modules/PackageDownload/PackageDownloadEvents.h"

FEATURE(PackageDownload) {
  feature.onReturnToLogin([] {
    // The timers stop first; otherwise a pending start or the periodic check could begin the
    // download anew.
    EventDispatcher::dispatchEvent(EventType::RES_DOWNLOAD_NETWORK_TASK_STOP);
    EventDispatcher::dispatchEvent(EventType::RES_DOWNLOAD_STOP_REQ);
  });
  if (settings().IGNORE_UPDATE) return;  // only the update learns where packages come from
  feature.controller<PackageDownloadController>(ModuleType::PACKAGE_DOWNLOAD);
  feature.testRow("下载图标", [] {
    EventDispatcher::dispatchEvent(EventType::RES_DOWNLOAD_MAINUI_TIPS, {.isShow = true, .showRedDot = true});
  });
}
