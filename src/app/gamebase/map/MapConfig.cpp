/*
 * Looks up scenes by map id and finds the teleport that leads from one map towards another. Maps
 * of one link group are joined by a graph, built on the first search, and the route through it
 * gives the next map. Between maps that are not linked, only a single teleport out of the scene is
 * looked for. The current scene is set from outside; other scenes are created when first asked for
 * and kept until `clear`.
 */
#include "app/gamebase/map/MapConfig.h"

#include <algorithm>
#include <limits>
#include <map>

#include "app/gamebase/map/MapLinkGraph.h"
#include "app/gamebase/map/SceneInfo.h"
#include "engine/core/Runtime.h"

namespace MapDefines::MapConfig {
namespace {

struct State {
  std::shared_ptr<SceneInfo> current;
  // Adding to a `std::map` moves no elements, so pointers handed out by `getSceneInfoById` hold
  // until `clear`.
  std::map<int, SceneInfo> others;
  std::map<int, MapLinkGraph> graphByGroup;
};
State& state() { return pv::moduleState<State>(); }

int groupOf(int mapId) {
  const SceneRow* scene = scenesReader::getSceneConfig(mapId);
  // 0 stands for no group, and also for a map without a row.
  return scene ? scene->linkGroup : 0;
}

bool areLinked(int mapId, int otherMapId) {
  const int group = groupOf(mapId);
  // Without the test for 0, any two maps outside all groups would count as linked.
  return group != 0 && group == groupOf(otherMapId);
}

/// Finds a teleport to the other map or into its group.
NextLeg findWayOut(int fromMapId, int toMapId) {
  const SceneRow* scene = scenesReader::getSceneConfig(fromMapId);
  if (!scene || fromMapId == toMapId) return {};
  for (const TeleportRow& teleport : scene->teleports) {
    // Only the first target of a teleport counts here, as in the link graphs.
    if (teleport.type != TeleportTypes::NORMAL || teleport.passTo.empty()) continue;
    const int end = teleport.passTo.front().mapId;
    // The first match in the row's order wins, whether or not another is nearer.
    if (end == toMapId || areLinked(end, toMapId)) return &teleport;
  }
  return {};
}

}  // namespace

const std::shared_ptr<SceneInfo>& curSceneInfo() { return state().current; }
void setCurSceneInfo(std::shared_ptr<SceneInfo> scene) { state().current = std::move(scene); }

const SceneInfo* getSceneInfoById(int mapId) {
  const SceneInfo* current = curSceneInfo().get();
  // Comes before the look-up, so the current scene is never built a second time among the others.
  // Without a current scene, 0 gives null.
  if (mapId == 0 || (current && current->getMapId() == mapId)) return current;
  const SceneRow* row = scenesReader::getSceneConfig(mapId);
  return row ? &state().others.try_emplace(mapId, *row).first->second : current;
}

void initLinkMaps() {
  for (const auto& [group, scenes] : SpecialMapsConfig::getLinkMaps()) {
    MapLinkGraph graph;
    for (const SceneRow* scene : scenes) {
      for (const TeleportRow& teleport : scene->teleports)
        if (teleport.type == TeleportTypes::NORMAL && !teleport.passTo.empty())
          graph.initLink(scene->id, teleport.passTo.front().mapId);
    }
    // Replaces the group's graph, so a repeated call rebuilds it and doesn't add to it.
    state().graphByGroup[group] = std::move(graph);
  }
}

void clear() {
  state().others.clear();
  state().graphByGroup.clear();
}

NextLeg getTeleportBy2MapId(int fromMapId, int toMapId) {
  if (!areLinked(fromMapId, toMapId)) return {};
  if (state().graphByGroup.empty()) initLinkMaps();
  const std::vector<int> route = state().graphByGroup[groupOf(toMapId)].findPath(fromMapId, toMapId);
  // A route begins with the starting map. From 1 to 3 by way of 2 it is {1, 2, 3}, and the next
  // map is 2.
  if (route.size() < 2) return {};
  const int nextMapId = route[1];
  // The row exists: `areLinked` was true, and a map without a row has group 0.
  for (const TeleportRow& teleport : scenesReader::getSceneConfig(fromMapId)->teleports) {
    const bool leadsThere = std::ranges::count(teleport.passTo, nextMapId, &PassTarget::mapId) > 0;
    if (teleport.type == TeleportTypes::NORMAL && leadsThere) return &teleport;
  }
  return nextMapId;
}

std::optional<MapPoint> getNeaRestPostion(int curSceneId, int toSceneId) {
  const NextLeg leg = areLinked(curSceneId, toSceneId) ? getTeleportBy2MapId(curSceneId, toSceneId)
                                                       : findWayOut(curSceneId, toSceneId);
  const auto* teleport = std::get_if<const TeleportRow*>(&leg);
  // A bare map id counts as no position too, as there is no teleport to walk to.
  if (!teleport) return std::nullopt;
  const pv::Point tile = (*teleport)->tile();
  return MapPoint{curSceneId, tile.x, tile.y};
}

bool isOutOfReach(int mapId) {
  const SceneInfo* here = curSceneInfo().get();
  // False outside a scene and on the map itself.
  return here && here->getMapId() != mapId && !getNeaRestPostion(here->getSceneId(), mapId);
}

const NpcRow* getNpcInfoById(int npcId) {
  const NpcRow* npc = scenesReader::findNpcInfo(npcId);
  return npc && groupOf(npc->scene) == SpecialMapsConfig::WORLD_GROUP ? npc : nullptr;
}

const MonsterCenter* getBossCenterInfo(int mapId, int bossCode) {
  const SceneInfo* scene = getSceneInfoById(mapId);
  if (!scene) return nullptr;
  const auto& centers = scene->getMonsterCenters();
  const auto found = std::ranges::find(centers, bossCode, &MonsterCenter::entityId);
  // Points into the scene's own list, so it is valid only as long as that scene.
  return found == centers.end() ? nullptr : &*found;
}

const MonsterCenter* getNearestBossCenterInfo(int mapId, pv::Point pixelRefPos,
                                              const std::set<int>& ignoreOrders) {
  const SceneInfo* scene = getSceneInfoById(mapId);
  if (!scene) return nullptr;
  const MonsterCenter* nearest = nullptr;
  double least = std::numeric_limits<double>::infinity();
  for (const MonsterCenter& center : scene->getMonsterCenters()) {
    const pv::Point tile = center.tile();
    const double distance =
        pv::Point::distance(scene->tile2PixelPos({mapId, tile.x, tile.y}).point(), pixelRefPos);
    // Of equally near centres the first stays, since only a smaller distance replaces it. Centres
    // are skipped by their `order`, not by their boss code.
    if (distance >= least || ignoreOrders.contains(center.order)) continue;
    nearest = &center;
    least = distance;
  }
  return nearest;
}

}  // namespace MapDefines::MapConfig
