/*
 * Registers the controller, the proxy and a test row of meditation only where remote calls are
 * enabled, while the entry hook that empties the invitation cache is set up in either case.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Meditate/MeditateCache.h"
#include "app/modules/Meditate/MeditateController.h"
#include "app/modules/Meditate/MeditateProxy.h"

FEATURE(Meditate) {
  // The server drops invitations with the connection.
  feature.onEntry([] { Cache::meditateCache().clear(); });
  if (!settings().REMOTE_CALLS) return;
  feature.controller<MeditateController>(ModuleType::MEDITATE);
  feature.proxy<MeditateProxy>(ModuleType::MEDITATE);
  feature.testRow("双修邀请", [] { EventDispatcher::dispatchEvent(EventType::MEDITATE_OPEN_ASK_EVENT); });
}
