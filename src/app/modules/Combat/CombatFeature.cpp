/*
 * Registers the controller, proxy and view of the combat screen and ties them to the session.
 * Entering the game drops a fight that is still open and then plans the loading of pictures;
 * returning to login only drops the fight. The test rows open the defeat view or a small local
 * fight, which is built from two events.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Combat/CombatController.h"
#include "app/modules/Combat/CombatDefeate.h"
#include "app/modules/Combat/CombatProxy.h"

namespace {

constexpr double IDLE_SECONDS = 5;  // after the entry, when the map has its pictures

CombatController& controller() {
  return *GameController::getCtrl<CombatController>(ModuleType::COMBAT_FIGHT);
}

void abandonFight() { controller().abandonFight(); }

void prepareFights() {
  abandonFight();  // the server keeps none over a lost connection
  controller().prefetchPicturesAfter(IDLE_SECONDS);
}

void openTestFight() {
  // Slot 5 is behind the front row, so this fight shows both sides as crowded.
  const auto fighter = [](std::int64_t handle, int modelId, const char* name, bool isFoe) {
    return CombatDef::Fighter{.handle = handle,
                              .modelID = modelId,
                              .pos = 5,
                              .foe = isFoe,
                              .info = {.entityName = name, .level = 1, .hp = 100, .maxHp = 100}};
  };
  // The scene goes first, because fighters can only be added while it is shown.
  EventDispatcher::dispatchEvent(EventType::COMBAT_ENTER_FIGHT_SCENE, {.test = true});
  EventDispatcher::dispatchEvent(
      EventType::COMBAT_ADD_ENTITY,
      {.fighters = {fighter(1, 1001, "少侠", /*isFoe=*/false), fighter(2, 30002, "山贼", /*isFoe=*/true)}});
}

}  // namespace

FEATURE(Combat) {
  feature.controller<CombatController>(ModuleType::COMBAT_FIGHT);
  feature.proxy<CombatProxy>(ModuleType::COMBAT_FIGHT);
  feature.view<CombatDefeate>(UIMap::COMBAT_DEFRATE);
  feature.onEntry(prepareFights);
  feature.onReturnToLogin(abandonFight);
  if (settings().DEBUG) feature.testRow("演武", openTestFight);
  feature.testRow("战败", UIMap::COMBAT_DEFRATE);
}
