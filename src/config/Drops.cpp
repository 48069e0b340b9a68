#include "config/Drops.h"

#include "config/Table.h"

static void readFields(config::Fields& field, DropRow& row) {
  field("id", row.id);
  field("awards", row.awards);
}

std::vector<Cost> scriptdrops::awardsOf(int dropId) {
  const DropRow* row = config::table<DropRow>().find(dropId);
  return row ? row->awards : std::vector<Cost>{};
}
