/*
 * Reads the buff table and answers questions about a buff's row by its id.
 */
#include "config/Buffs.h"

#include "config/Table.h"

static void readFields(config::Fields& field, BuffRow& row) {
  field("id", row.id);
  field("name", row.name);
  field("type", row.type);
  field("icon", row.icon);
  field("effect", row.effect);
  field("stateModel", row.stateModel);
  field("damageTaken", row.damageTaken);
}

namespace buffsReader {

const BuffRow* getBuffsConfig(std::int64_t buffId) { return config::table<BuffRow>().find(buffId); }

bool isBuffsTypeEquality(std::int64_t buffId, int type) {
  const BuffRow* buff = getBuffsConfig(buffId);
  // The null check comes first, so an unknown id matches no type, not even 0.
  return buff && buff->type == type;
}

}  // namespace buffsReader
