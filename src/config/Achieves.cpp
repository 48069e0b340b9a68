/*
 * Reads the achievement table and looks up its rows, singly by id or together by type.
 */
#include "config/Achieves.h"

static void readFields(config::Fields& field, Achieve::Cond& cond) {
  field("type", cond.type);
  field("id", cond.id);
  field("value", cond.value);
}

static void readFields(config::Fields& field, Achieve& row) {
  field("id", row.id);
  field("type", row.type, {0, 255});
  field("name", row.name);
  field("desc", row.desc);
  field("icon", row.icon);
  field("cond", row.cond);
  field("awards", row.awards);
  field("order", row.order);
}

const Achieve* achieveReader::find(std::int64_t id) { return all().find(id); }

const config::Table<Achieve>& achieveReader::all() { return config::table<Achieve>(); }

// Scans the whole table. The rows are not sorted by `order`, and the pointers lead into the table,
// so callers must not free them. Empty if no row has the type.
std::vector<const Achieve*> achieveReader::getAchieveTypeDataByType(int type) {
  std::vector<const Achieve*> rows;
  for (const Achieve& row : all())
    if (row.type == type) rows.push_back(&row);
  return rows;
}
