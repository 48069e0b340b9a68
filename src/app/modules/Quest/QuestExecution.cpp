/*
 * Turns the next step of a quest into an order to the map. executeQuest picks the goal: the
 * finishing NPC, the accepting NPC, or the first open target that can be walked to. goToPlace and
 * goToTarget then look up its position and dispatch an event that also says what to do there. If
 * the goal lies in another scene, the order may name a teleport NPC instead.
 */
#include "app/modules/Quest/QuestExecution.h"

#include <optional>

#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapGotoEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestEvents.h"

using Define::EQuestTargetType;
using EventDispatcher::dispatchEvent;
using namespace EventType;

namespace {

/// The NPC that leads to a place in another scene; null if there is none, or the player is there already.
const NpcRow* findTeleportNpc(int telportNpc, int sceneId, const SceneInfo& here) {
  if (telportNpc <= 0 || sceneId == here.getSceneId()) return nullptr;
  return scenesReader::findNpcInfo(telportNpc);
}

void goToPlace(const QuestRow::Place& place, const SceneInfo& here) {
  const NpcRow* npc = scenesReader::findNpcInfo(place.npc);
  // The NPC must stand in the scene that the quest names, or no order is given.
  if (!npc || npc->scene != place.scene) return;
  const NpcRow* teleportNpc = findTeleportNpc(place.telportNpc, place.scene, here);
  dispatchEvent(MAP_GOTO_AND_TALK, {MapPlace::of(teleportNpc ? *teleportNpc : *npc)});
}

std::optional<MapPlace> locate(const QuestRow::Target& target, const QuestRow& quest) {
  // An entity with scene 0 has no usable place, so the search goes on in the static tables.
  if (const auto* entity = Cache::questCache().checkFindNpcInDynEntitys(target.findnpc, quest);
      entity && entity->sceneId != 0)
    return MapPlace{entity->entityId,
                    {entity->sceneId, static_cast<double>(entity->x), static_cast<double>(entity->y)}};
  if (target.type == EQuestTargetType::qtCollect) {
    if (const auto [sceneId, centre] = scenesReader::findMonsterOrCollectInfo(target.findnpc); centre)
      return MapPlace::of(sceneId, *centre);
  } else if (const NpcRow* npc = scenesReader::findNpcInfo(target.findnpc)) {
    return MapPlace::of(*npc);
  }
  return std::nullopt;
}

/// False if the target has no place, or is of a kind that can't be walked to.
bool goToTarget(const QuestRow::Target& target, const QuestRow& quest, const SceneInfo& here) {
  std::optional<MapPlace> place = locate(target, quest);
  if (!place) return false;
  // In a dungeon the order names the target itself, even if it lies in another scene.
  const NpcRow* teleportNpc = here.getMapType() == Define::EMapType::mapDungeon
                                  ? nullptr
                                  : findTeleportNpc(target.telportNpc, place->tile.mapId, here);
  if (teleportNpc) place = MapPlace::of(*teleportNpc);

  // A teleport NPC has to be talked to, so the action meant for the target is replaced. The result
  // is true so that the switch can return it directly.
  const auto order = [&](const auto& action) {
    if (teleportNpc)
      dispatchEvent(MAP_GOTO_AND_TALK, {*place});
    else
      dispatchEvent(action, {*place});
    return true;
  };
  switch (static_cast<EQuestTargetType>(target.type)) {
    using enum EQuestTargetType;
    case qtMonster:
      return order(MAP_GOTO_AND_ATTACK);
    case qtCollect:
      return order(MAP_GOTO_AND_COLLECT);
    case qtTalk:
    case qtMasterShip:
    case qtTeleport:
    case qtFight:
    case qtFightNpc:
    case qtSkillLevel:
      return order(MAP_GOTO_AND_TALK);
    case qtTurnInItem:
      // The callback holds only the id and looks the quest up when it runs, so it judges by the
      // counters of that moment.
      dispatchEvent(MAP_GOTO_AND_OPENUI, {.npc = *place, .callfunc = [qid = quest.id] {
                                            // It may be finished or given up by now.
                                            if (needsItems(qid)) dispatchEvent(QUEST_OPEN_MATERIAL, {qid});
                                          }});
      return true;
    default:
      return false;
  }
}

}  // namespace

bool needsItems(int questId) {
  const auto quest = Cache::questCache().getTarceTaskWithQID(questId);
  if (!quest || !quest->config) return false;
  const auto& targets = quest->config->targets;
  // An acceptable quest has no counters yet and so needs nothing. Open targets of other kinds
  // don't matter, even earlier ones.
  for (std::size_t k = 0; k < std::min(targets.size(), quest->value.size()); ++k)
    if (targets[k].type == Define::EQuestTargetType::qtTurnInItem && quest->value[k] < targets[k].count)
      return true;
  return false;
}

void executeQuest(const QuestEntry& entry) {
  const SceneInfo* here = Cache::mapCache().getCurSceneInfo();
  if (!entry.config || !here) return;
  const QuestRow& quest = *entry.config;
  if (entry.isFinish) return goToPlace(quest.comp, *here);
  // An offered quest has no counters, so the loop below would do nothing for it.
  if (Cache::questCache().getQuestState(quest.id) == Define::QUEST_STATE_CANACCEPT)
    return goToPlace(quest.prom, *here);
  // A target that can't be walked to is passed over. With counts 5, 1 and counters 2, 0 the first
  // is tried, and the second only if goToTarget returns false.
  for (std::size_t k = 0; k < std::min(quest.targets.size(), entry.value.size()); ++k)
    if (entry.value[k] < quest.targets[k].count && goToTarget(quest.targets[k], quest, *here)) return;
}
