// Scenes by map id, and the ways between them.
#pragma once

#include <memory>
#include <optional>
#include <set>
#include <variant>

#include "app/gamebase/map/MapPoint.h"
#include "config/Scenes.h"

class SceneInfo;

namespace MapDefines::MapConfig {

/// What `MapCache::getCurSceneInfo` answers: null outside a scene. The map cache sets it.
const std::shared_ptr<SceneInfo>& curSceneInfo();
void setCurSceneInfo(std::shared_ptr<SceneInfo> scene);

/// The current scene for 0, for its own id and for an id without a row; else a scene without a tile map.
const SceneInfo* getSceneInfoById(int mapId);

/// Builds the link graphs. The first look-up does so by itself.
void initLinkMaps();
/// Forgets the link graphs and all scenes but the current one.
void clear();

/// Nothing, the teleport to take, or the next map's id if no teleport leads there.
using NextLeg = std::variant<std::monostate, const TeleportRow*, int>;
/// The first leg of the shortest route between two maps of one group.
NextLeg getTeleportBy2MapId(int fromMapId, int toMapId);
/// The tile of the teleport that leads towards the other scene.
std::optional<MapPoint> getNeaRestPostion(int curSceneId, int toSceneId);
/// Whether no way leads there from the current scene, such as a dungeon. An errand to that map waits until
/// the player has left.
bool isOutOfReach(int mapId);

/// Null unless the NPC stands on one of the world's maps.
const NpcRow* getNpcInfoById(int npcId);
/// The first centre of that boss, or null.
const MonsterCenter* getBossCenterInfo(int mapId, int bossCode);
const MonsterCenter* getNearestBossCenterInfo(int mapId, pv::Point pixelRefPos,
                                              const std::set<int>& ignoreOrders = {});

}  // namespace MapDefines::MapConfig
