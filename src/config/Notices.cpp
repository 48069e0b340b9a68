/*
 * Loads all notice templates into a map by key when config::cached builds the Notices holder,
 * whose constructor reads the file. Lookups then share that map.
 */
#include "config/Notices.h"

#include "config/Table.h"

static void readFields(config::Fields& field, NoticeRow& row) {
  field("msgValue", row.msgValue);
  field("broadcastArea", row.broadcastArea);
  field("broadcastType", row.broadcastType);
}

namespace {

struct Notices {
  Notices() { config::readFile("tables/notices.json", byKey); }
  std::map<std::string, NoticeRow> byKey;
};

}  // namespace

const NoticeRow* PropertyMessageConfig::getInfoByKey(std::string_view key) {
  const auto& rows = config::cached<Notices>().byKey;
  // The map compares plain strings, so the view must become one first.
  const auto found = rows.find(std::string(key));
  return found == rows.end() ? nullptr : &found->second;
}
