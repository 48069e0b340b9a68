/*
 * Registers the estate with the engine: its controller and proxy under one module type, and a
 * window class for each UI path. It also ties one clean-up event to entering the game and to
 * returning to the login. Nothing is opened or requested here.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Villa/Components/VillaEnterKnight.h"
#include "app/modules/Villa/Components/VillaGroceryLayer.h"
#include "app/modules/Villa/Components/VillaHouseLayer.h"
#include "app/modules/Villa/Components/VillaQuestLayer.h"
#include "app/modules/Villa/Components/VillaSettledLayer.h"
#include "app/modules/Villa/Components/VillaSmithyLayer.h"
#include "app/modules/Villa/Components/VillaStageLayer.h"
#include "app/modules/Villa/Components/VillaStageSendView.h"
#include "app/modules/Villa/Components/villaBuildUpLevelLayer.h"
#include "app/modules/Villa/VillaController.h"
#include "app/modules/Villa/VillaEvents.h"

// A window needs its line here to be known under its path.
FEATURE(Villa) {
  feature.controller<VillaController>(ModuleType::VILLA);
  feature.proxy<VillaProxy>(ModuleType::VILLA);
  feature.view<VillaHouseLayer>(UIMap::CREATR_VILLA);
  feature.view<VillaSettledLayer>(UIMap::SETTLED_VILLA);
  feature.view<VillaEnterKnight>(UIMap::ENTER_VILLA);
  feature.view<villaBuildUpLevelLayer>(UIMap::BUILDUP_VILLA);
  feature.view<VillaGroceryLayer>(UIMap::GTOCERY_VILLA);
  feature.view<VillaStageLayer>(UIMap::STAGE_VILLA);
  feature.view<VillaStageSendView>(UIMap::STAGE_SEND_VILLA);
  feature.view<VillaSmithyLayer>(UIMap::SMITHY_VILLA);
  feature.view<VillaQuestLayer>(UIMap::QUEST_VILLA);
  // The buildings and the timer of one stay in the game must not reach into the next.
  const auto leaveEstate = [] { EventDispatcher::dispatchEvent(EventType::VILLA_REMOVELIST); };
  // Both moments send the same event, so its handlers must cope with a second call that finds
  // nothing left to remove. The lambda captures nothing and so stays valid after this function has
  // returned.
  feature.onEntry(leaveEstate);
  feature.onReturnToLogin(leaveEstate);
}
