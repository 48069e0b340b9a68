/*
 * Fills monster rows from their table and finds them by id. The NPC reader in Scenes.cpp calls
 * this lookup while its own rows are still loading, so reading a monster must not in turn need the
 * NPC table.
 */
#include "config/Monsters.h"

#include "config/Table.h"

static void readFields(config::Fields& field, MonsterRow& row) {
  field("id", row.id);
  field("name", row.name);
  field("level", row.level);
  field("entityType", row.entityType);
  field("modelId", row.modelId);
  // A percentage of at least 1 keeps the figure from vanishing or being mirrored.
  field("modelScale", row.modelScale, {1, 1000});
  field("hasShadow", row.hasShadow);
  field("boss", row.boss);
  field("typeExtend", row.typeExtend);
  field("showType", row.showType);
  field("bloodNum", row.bloodNum, {0, 1000});
  field("avatarId", row.avatarId);
  field("avatarScale", row.avatarScale, {1, 1000});
  field("attackModel", row.attackModel);
  field("dropId", row.dropId);
  field("hp", row.hp);
  field("attack", row.attack);
  field("attackSpeed", row.attackSpeed);
  field("skills", row.skills);
  field("lifeShare", row.lifeShare, {1, 100});
}

const MonsterRow* monstersReader::getMonstersConfig(std::int64_t id) {
  return config::table<MonsterRow>().find(id);
}
