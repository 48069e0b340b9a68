/*
 * Looks rows up by level in one shared table and gives 0 where a level has no row.
 */
#include "config/Levels.h"

#include "config/Table.h"

namespace {

struct Level {
  static constexpr const char* FILE = "tables/levels.json";
  int id = 0;
  std::int64_t exp = 0;
  int worldExp = 0;
};

void readFields(config::Fields& field, Level& row) {
  field("id", row.id);
  field("exp", row.exp);
  field("worldExp", row.worldExp);
}

const config::Table<Level>& levels() { return config::table<Level>(); }

}  // namespace

std::int64_t levelupexps::get(int level) {
  const Level* row = levels().find(level);
  return row ? row->exp : 0;
}

int levelupexps::size() { return static_cast<int>(levels().size()); }

int WorldLevelConfig::getExpByLevelDistance(int distance) {
  // Distances past the last row share its bonus: with 50 rows of ids 1 to 50, a distance of 70
  // reads row 50.
  const Level* row = levels().find(std::min(distance, levelupexps::size()));
  return row ? row->worldExp : 0;
}
