/*
 * Maps attribute ids, keys and names to rows of one table, and adds up amounts of attributes. Ids
 * go through the table's own lookup, while keys and names are searched row by row.
 */
#include "config/Attrs.h"

#include "config/Table.h"

static void readFields(config::Fields& field, Attr& row) {
  field("id", row.id);
  field("key", row.key);
  field("name", row.name);
  field("order", row.order);
  field("rate", row.rate);
  field("aliases", row.aliases);
}

// Not static, unlike the reader above, because other tables with amounts in their rows use it too.
void readFields(config::Fields& field, AttrValue& attr) {
  field("type", attr.type);
  field("value", attr.value);
}

namespace propCfgsReader {
namespace {

// The first row that fits wins, so a key or alias given twice yields the earlier row.
template <class Fits>
const Attr* find(const Fits& fits) {
  for (const Attr& attr : config::table<Attr>())
    if (fits(attr)) return &attr;
  return nullptr;
}

}  // namespace

const Attr* getPropConfig(int id) { return config::table<Attr>().find(id); }

const Attr* findByKey(std::string_view key) {
  return find([&](const Attr& attr) {
    return attr.key == key || std::find(attr.aliases.begin(), attr.aliases.end(), key) != attr.aliases.end();
  });
}

const Attr* findByName(std::string_view name) {
  return find([&](const Attr& attr) { return attr.name == name; });
}

std::int64_t getPower(const std::vector<AttrValue>& attributes) {
  std::int64_t power = 0;
  // Types without a row are skipped: 600 of a known attribute and 50 of type 0 give 600.
  for (const auto& [type, value] : attributes)
    if (getPropConfig(type)) power += value;
  return power;
}

}  // namespace propCfgsReader

AttrValue attrOf(std::string_view key, int value) {
  const Attr* attr = propCfgsReader::findByKey(key);
  return {attr ? attr->id : 0, value};
}
