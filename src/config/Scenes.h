// The scenes of the world, with their NPCs, teleports and monster centres. A scene's id is also its map id.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Base.h"

namespace MapDefines {
enum class TeleportTypes {
  NORMAL,
  JUMP,
  FLY,
  ENTRANCE,  // never shown; only its place is used
};
enum class TeleportStyles { NORMAL, JUMP, VORTEX1, VORTEX2, VORTEX3 };
}  // namespace MapDefines

/// The place of something in a scene.
struct SceneItem {
  int x = 0, y = 0;              // the tile
  int xOffset = 0, yOffset = 0;  // pixels from its centre, y up

  pv::Point tile() const { return {static_cast<double>(x), static_cast<double>(y)}; }
};

/// The tile on which a teleport ends.
struct PassTarget {
  int mapId = 0, x = 0, y = 0;
};

struct TeleportRow : SceneItem {
  int id = 0;
  int scene = 0;  // filled in by the reader
  MapDefines::TeleportTypes type{};
  MapDefines::TeleportStyles style{};
  std::string name;
  int modelId = 0;
  bool visible = false;
  int titlePosX = 0, titlePosY = 0;  // pixels
  std::vector<PassTarget> passTo;
};

/// Where monsters or gatherables of one kind live.
struct MonsterCenter : SceneItem {
  int entityType = 0;  // `EEntityType`
  int entityId = 0;    // the row of `monsters.json`
  int npc = 0;         // the NPC as whom they appear, since a tap challenges NPCs alone; 0: as monsters
  int order = 0;
};

struct SceneRow {
  static constexpr const char* FILE = "tables/scenes.json";

  int id = 0;
  std::string name;
  std::string file;  // the name of its tile map, if that is not its id
  int maptype = 0;   // `EMapType`
  int music = 0;     // a key of `sounds.json`
  std::string miniMap;
  int instanceType = 0;
  int restrictionType = 0;  // `EMapRestrictionType` bits
  int fightMode = 0;        // bits: who counts as friend or enemy
  int hangupType = 1;       // `HangupType`
  bool autoHangup = false, isCross = false;
  int randMapWidth = 0, randMapHeight = 0, randRoomCnt = 0, minRoomSize = 0, maxRoomSize = 0;
  int linkGroup = 0;  // shared by maps that teleports join; 0 for none
  int package = 1;
  bool petCopy = false, showAttackers = false;
  std::vector<TeleportRow> teleports;
  std::vector<MonsterCenter> monsterCenters;
};

struct NpcRow : SceneItem {
  static constexpr const char* FILE = "tables/npcs.json";

  /// Where the NPC takes the player.
  struct Teleport {
    int type = 0, sys = 0;                   // `ETelportNpcType`; `sys` 3 marks adventures
    std::string name;                        // a text key
    int param1 = 0, param2 = 0, param3 = 0;  // a scene and its tile, or a dungeon
  };
  struct Lesson {
    int skillId = 0, skillLevel = 0;
  };

  int id = 0, scene = 0;
  int dir = 0;           // `ModelFaces`
  bool dynamic = false;  // present only at times, so it blocks no path
  std::string name, title;
  int type = 0;  // `NpcType` bits
  int modelId = 0;
  int modelScale = 100;  // percent
  bool hasShadow = false;
  int avatar = 0;
  std::vector<int> defalutDialog, assessDialog, tutorDialog;  // ids of `talk.json`
  std::vector<std::string> openUI;                            // a `UIMap` key, a button's picture and caption
  std::vector<Teleport> teleportParams;
  std::vector<Lesson> learnInfo;
  std::vector<int> faces;     // the NPCs whose faces it teaches
  std::vector<int> fighters;  // the monsters that a fight with it is fought against, the leader first

  bool hasType(int bit) const { return (type & bit) != 0; }
};

// The look-ups give null for ids without a row.
namespace scenesReader {

const SceneRow* getSceneConfig(std::int64_t sceneId);
std::vector<const SceneRow*> getScenes();
/// The path of the map's tile map.
std::string getMapFile(int mapId);

const NpcRow* findNpcInfo(std::int64_t npcId);
std::vector<const NpcRow*> getNpcs(int sceneId);
struct SceneCenter {
  int sceneId = 0;
  const MonsterCenter* center = nullptr;
};
/// The first centre of that monster or gatherable, in the first scene that has one.
SceneCenter findMonsterOrCollectInfo(int entityId);
const TeleportRow* findTelpetortInfo(std::int64_t teleportId);

}  // namespace scenesReader

namespace SpecialMapsConfig {

inline constexpr int WORLD_GROUP = 1;
/// The scenes of each link group.
std::map<int, std::vector<const SceneRow*>> getLinkMaps();

}  // namespace SpecialMapsConfig
