/*
 * Lets a dungeon test act from both ends: it dispatches client events or pushes server messages,
 * waits for the client to settle, and then compares the screen with the server's own state. What
 * stands in the scene is read from the stage, whose handles in turn start the fights. The
 * champion's level and properties are set before the game is entered.
 */
#pragma once

#include "Heard.h"
#include "StoryTest.h"
#include "app/export/PimNetEngine.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/MainUI/MainUICache.h"
#include "config/Scenes.h"
#include "rules/dungeon/Dungeons.h"
#include "rules/fight/Fights.h"
#include "rules/scene/Stage.h"
#include "schema/binary/turnbase.h"

class DungeonTest : public StoryTest {
 protected:
  static constexpr int VILLAGE = 1, CAVERN = 2, MILL = 3, FERRYMAN = 602;

  /// With a role that wins every fight with one blow for each foe.
  void enterAsChampion() {
    standin::raiseToLevel(role(), 40);
    standin::setProperties(role(), {{Define::PropertyIndex::P_OUT_ATTACK, 100'000},
                                    {Define::PropertyIndex::P_HITRATE, 2 * standin::Combatant::SURE_HIT}});
    enterGame();
    wait(2.5);
  }
  void waitForScene() {
    // Gives the loading screen time to appear, as the condition below would hold at once before it
    // has.
    wait();
    waitUntil([this] { return !has("scene_loading"); });
    wait();
  }
  template <class Payload>
  void raise(const Event<Payload>& event, const Payload& payload) {
    EventDispatcher::dispatchEvent(event, payload);
    waitForScene();
  }
  void push(pv::RecordRef message) {
    server().push(message);
    wait();
  }
  std::vector<Protos::ServerEntityAppear> entities(Define::EEntityType type) {
    std::vector<Protos::ServerEntityAppear> found;
    for (const auto& [handle, entity] : standin::stageOf(role()).entities())
      if (entity.entityType == type) found.push_back(entity);
    return found;
  }
  /// Challenges the monsters that are in the scene now, without walking there.
  void beatMonsters() {
    for (const auto& monster : entities(Define::EEntityType::enNpc)) {
      // Entities of this type may also be people to talk to, who have no fighters and cannot be
      // challenged.
      if (scenesReader::findNpcInfo(monster.entityId)->fighters.empty()) continue;
      PimNetEngine::sendProto(Protos::ClientReqEnterTurnBase{.handle = monster.handle});
      watchFight();
    }
  }
  int scene() { return static_cast<int>(role().place.sceneId); }
  static MainUIModes mode() { return Cache::mainUICache().getCurMode(); }
};
