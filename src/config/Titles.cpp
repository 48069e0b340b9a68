/*
 * Fills the rows of titles and hands out the shared table, in which `find` searches by id.
 */
#include "config/Titles.h"

static void readFields(config::Fields& field, Title& row) {
  field("id", row.id);
  field("name", row.name);
  field("icon", row.icon);
  field("kind", row.kind);
  field("group", row.group, {0, 6});
  field("showArea", row.showArea);
  // 0 must stay in the range, since it marks a title without expiry.
  field("days", row.days, {0, 3650});
  field("active", row.active);
  field("obtain", row.obtain);
}

const Title* titleReader::find(std::int64_t id) { return all().find(id); }

const config::Table<Title>& titleReader::all() { return config::table<Title>(); }
