/*
 * Loads scenes and NPCs and searches them. Teleports and monster centers have no table of their
 * own: they live inside their scene's row, so finding one by id means walking through all scenes.
 * Two readers do more than copy fields, as a scene stamps its id on its teleports and an NPC
 * without a name borrows from a monster. The results point into the shared tables, while the lists
 * and maps around those pointers are built anew for each call.
 */
#include "config/Scenes.h"

#include "config/Monsters.h"
#include "config/Table.h"

// One range serves both sides of a random map, its number of rooms and their sizes.
static constexpr pv::Range RANDOM_MAP_SIZE{0, 256};

// Reads the enum as a number from 0 to last, which must be the highest enumerator: when one is
// added behind it, the callers have to pass the new one. Without the range, the cast would accept
// numbers that name no enumerator.
template <class Enum>
static void readEnum(config::Fields& field, std::string_view name, Enum& value, Enum last) {
  int number = 0;
  field(name, number, {0, static_cast<double>(last)});
  value = static_cast<Enum>(number);
}

// Takes the common base SceneItem, so teleports, monster centers and NPCs share these four fields.
static void readPlace(config::Fields& field, SceneItem& row) {
  field("x", row.x);
  field("y", row.y);
  field("xOffset", row.xOffset);
  field("yOffset", row.yOffset);
}

static void readFields(config::Fields& field, PassTarget& row) {
  field("mapId", row.mapId);
  field("x", row.x);
  field("y", row.y);
}

static void readFields(config::Fields& field, TeleportRow& row) {
  field("id", row.id);
  readPlace(field, row);
  readEnum(field, "type", row.type, MapDefines::TeleportTypes::ENTRANCE);
  readEnum(field, "style", row.style, MapDefines::TeleportStyles::VORTEX3);
  field("name", row.name);
  field("modelId", row.modelId);
  field("visible", row.visible);
  field("titlePosX", row.titlePosX);
  field("titlePosY", row.titlePosY);
  field("passTo", row.passTo);
}

static void readFields(config::Fields& field, MonsterCenter& row) {
  readPlace(field, row);
  field("entityType", row.entityType);
  field("entityId", row.entityId);
  field("npc", row.npc);
  field("order", row.order);
}

static void readFields(config::Fields& field, SceneRow& row) {
  field("id", row.id);
  field("name", row.name);
  field("file", row.file);
  field("maptype", row.maptype);
  field("music", row.music);
  field("miniMap", row.miniMap);
  field("instanceType", row.instanceType);
  field("restrictionType", row.restrictionType);
  field("fightMode", row.fightMode);
  field("hangupType", row.hangupType);
  field("autoHangup", row.autoHangup);
  field("isCross", row.isCross);
  field("randMapWidth", row.randMapWidth, RANDOM_MAP_SIZE);
  field("randMapHeight", row.randMapHeight, RANDOM_MAP_SIZE);
  field("randRoomCnt", row.randRoomCnt, RANDOM_MAP_SIZE);
  field("minRoomSize", row.minRoomSize, RANDOM_MAP_SIZE);
  field("maxRoomSize", row.maxRoomSize, RANDOM_MAP_SIZE);
  field("linkGroup", row.linkGroup);
  field("package", row.package);
  field("petCopy", row.petCopy);
  field("showAttackers", row.showAttackers);
  field("teleports", row.teleports);
  field("monsterCenters", row.monsterCenters);
  // This has to follow the reading of both the id and the teleports. It lets a caller who gets a
  // bare TeleportRow from findTelpetortInfo tell which scene it is in.
  for (TeleportRow& teleport : row.teleports) teleport.scene = row.id;
}

static void readFields(config::Fields& field, NpcRow::Teleport& row) {
  field("type", row.type);
  field("sys", row.sys);
  field("name", row.name);
  field("param1", row.param1);
  field("param2", row.param2);
  field("param3", row.param3);
}

static void readFields(config::Fields& field, NpcRow::Lesson& row) {
  field("skillId", row.skillId);
  field("skillLevel", row.skillLevel);
}

/// Who has no name is met as the leader of those who fight for him.
static void takeAfterLeader(NpcRow& row) {
  // A name of its own, or the lack of fighters, leaves the row as it was read.
  if (!row.name.empty() || row.fighters.empty()) return;
  // The first fighter counts as the leader. This looks into the monster table while the NPC table
  // is still being read.
  const MonsterRow* leader = monstersReader::getMonstersConfig(row.fighters.front());
  if (!leader) return;
  // All five values are replaced together, even where the NPC's row gave a model or scale, so that
  // name, figure and portrait belong to the same monster.
  row.name = leader->name;
  row.modelId = leader->modelId;
  row.modelScale = leader->modelScale;
  row.hasShadow = leader->hasShadow;
  row.avatar = leader->avatarId;
}

static void readFields(config::Fields& field, NpcRow& row) {
  field("id", row.id);
  field("scene", row.scene);
  readPlace(field, row);
  field("dir", row.dir);
  field("dynamic", row.dynamic);
  field("name", row.name);
  field("title", row.title);
  field("type", row.type);
  field("modelId", row.modelId);
  field("modelScale", row.modelScale, {1, 1000});
  field("hasShadow", row.hasShadow);
  field("avatar", row.avatar);
  field("defalutDialog", row.defalutDialog);
  field("assessDialog", row.assessDialog);
  field("tutorDialog", row.tutorDialog);
  field("openUI", row.openUI);
  field("teleportParams", row.teleportParams);
  field("learnInfo", row.learnInfo);
  field("faces", row.faces);
  field("fighters", row.fighters);
  // Stays last, because it tests the name and the fighters and overwrites fields read above; a
  // later read could undo that.
  takeAfterLeader(row);
}

namespace scenesReader {

const SceneRow* getSceneConfig(std::int64_t sceneId) { return config::table<SceneRow>().find(sceneId); }

std::vector<const SceneRow*> getScenes() {
  std::vector<const SceneRow*> scenes;
  for (const SceneRow& scene : config::table<SceneRow>()) scenes.push_back(&scene);
  return scenes;
}

std::string getMapFile(int mapId) {
  const SceneRow* scene = getSceneConfig(mapId);
  // A scene can borrow another map through its file. Otherwise the id is the name, even for an id
  // without a row: 12 gives "Map/mapData/12.tmx".
  return "Map/mapData/" + (scene && !scene->file.empty() ? scene->file : std::to_string(mapId)) + ".tmx";
}

const NpcRow* findNpcInfo(std::int64_t npcId) { return config::table<NpcRow>().find(npcId); }

std::vector<const NpcRow*> getNpcs(int sceneId) {
  std::vector<const NpcRow*> npcs;
  // NPCs are kept in one table for all scenes, so every call scans it whole. An unknown scene
  // gives an empty list.
  for (const NpcRow& npc : config::table<NpcRow>())
    if (npc.scene == sceneId) npcs.push_back(&npc);
  return npcs;
}

SceneCenter findMonsterOrCollectInfo(int entityId) {
  // If several scenes hold the entity, the first in table order wins, and within it the first
  // center. The scene's id is returned along with the center, since the search goes by entity
  // alone.
  for (const SceneRow& scene : config::table<SceneRow>()) {
    for (const MonsterCenter& center : scene.monsterCenters)
      if (center.entityId == entityId) return {scene.id, &center};
  }
  return {};
}

const TeleportRow* findTelpetortInfo(std::int64_t teleportId) {
  // Teleport ids should be unique across all scenes, not just within one, as the first match ends
  // the search.
  for (const SceneRow& scene : config::table<SceneRow>()) {
    for (const TeleportRow& teleport : scene.teleports)
      if (teleport.id == teleportId) return &teleport;
  }
  return nullptr;
}

}  // namespace scenesReader

std::map<int, std::vector<const SceneRow*>> SpecialMapsConfig::getLinkMaps() {
  std::map<int, std::vector<const SceneRow*>> groups;
  // A linkGroup of 0 means that the scene is linked to none. Scenes 1 and 2 with group 7 and scene
  // 3 with 0 give the single group 7, holding 1 and 2 in table order. A group with just one scene
  // is listed too.
  for (const SceneRow& scene : config::table<SceneRow>())
    if (scene.linkGroup != 0) groups[scene.linkGroup].push_back(&scene);
  return groups;
}
