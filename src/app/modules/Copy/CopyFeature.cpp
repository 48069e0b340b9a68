/*
 * Registers the controller, the proxy and the views of the dungeons, and ties them to the session.
 * Entry and return to login both end the visit, but only entry then shows the first clears that
 * have waited.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Copy/Adveture/AdvetureView.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyController.h"
#include "app/modules/Copy/CopyProxy.h"
#include "app/modules/Copy/CopyTranscript/CopyTranscriptLayer.h"

static void endVisit() {
  // The windows are closed while the cache still holds the visit that they were opened for.
  CopyController::get().hide();
  Cache::copyCache().clearVisit();
}

static Features::Action showing(Define::ECopyType entrance) {
  return [entrance] { EventDispatcher::dispatchEvent(EventType::SHOW_COPY_ENTRANCE, {entrance, true}); };
}

FEATURE(Copy) {
  feature.controller<CopyController>(ModuleType::COPY);
  feature.proxy<CopyProxy>(ModuleType::COPY);
  feature.view<AdvetureView>(UIMap::ADVETUREVIEW);
  feature.view<CopyTranscriptLayer>(UIMap::COPYTRANSCRIPT);
  feature.staysAtEntry(UIMap::COPYTRANSCRIPT);  // a first clear is told only once
  feature.onEntry([] {
    // Comes first because it hides the result panels, which could otherwise take away what is
    // shown next.
    endVisit();
    CopyController::get().tellFirstClears();
  });
  feature.onReturnToLogin(endVisit);
  feature.testRow("奇遇层数", UIMap::ADVETUREVIEW);

  // Ends the registration early, so whatever is added below depends on this setting too.
  if (!settings().REMOTE_CALLS) return;
  feature.testRow("银币副本", showing(Define::ECopyType::ECopyGold));
  feature.testRow("贵宾擂台", showing(Define::ECopyType::ECopyVipCopy));
}
