/*
 * Registers the ranking controller, but only where remote calls are enabled.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Rank/RankController.h"

FEATURE(Rank) {
  if (!settings().REMOTE_CALLS) return;
  feature.controller<RankController>(ModuleType::RANK);
}
