/*
 * Finds what a drop id awards.
 */
#include "config/Drops.h"

#include "config/Table.h"

static void readFields(config::Fields& field, DropRow& row) {
  field("id", row.id);
  field("awards", row.awards);
}

const DropRow* scriptdrops::find(int dropId) { return config::table<DropRow>().find(dropId); }

// Returns a copy. An empty list can also mean a row without awards; `find` tells the two apart.
std::vector<Cost> scriptdrops::awardsOf(int dropId) {
  const DropRow* row = find(dropId);
  return row ? row->awards : std::vector<Cost>{};
}
