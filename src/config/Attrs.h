// Attributes of fighters, by the server's property index.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace config {
class Fields;
}

struct Attr {
  static constexpr const char* FILE = "tables/attrs.json";

  int id = 0;
  std::string key, name;
  int order = 0;                     // position in lists
  bool rate = false;                 // hundredths of a percent
  std::vector<std::string> aliases;  // other keys for this attribute
};

/// An amount of an attribute, as items, titles and skills grant it.
struct AttrValue {
  int type = 0;  // the `id` of an `Attr`
  int value = 0;

  bool operator==(const AttrValue&) const = default;
};

/// Makes an amount from the attribute's key: `attrOf("maxLife", 600)`. An unknown key gives type 0, which is
/// no attribute.
AttrValue attrOf(std::string_view key, int value);
void readFields(config::Fields& field, AttrValue& attr);

namespace propCfgsReader {

/// Null for properties that are no attributes.
const Attr* getPropConfig(int id);
/// Finds an attribute by its key, such as "maxLife".
const Attr* findByKey(std::string_view key);
/// Finds an attribute by the name that players read.
const Attr* findByName(std::string_view name);
/// The fighting power that attributes add to the role or knight who gains them: one for each point.
std::int64_t getPower(const std::vector<AttrValue>& attributes);

}  // namespace propCfgsReader
