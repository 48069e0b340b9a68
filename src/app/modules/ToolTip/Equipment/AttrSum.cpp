/*
 * Adds up attribute lists in a map by type and returns the sums either in the configured order or
 * picked by key.
 */
#include "app/modules/ToolTip/Equipment/AttrSum.h"

#include <algorithm>
#include <climits>

AttrSum& AttrSum::add(const std::vector<AttrValue>& attributes, std::int64_t times) {
  // The sum is formed in 64 bits and clamped before it is stored: 2147483647 plus 5 stays
  // 2147483647. With `times` 0 the values stay as they are, but each type still gets an entry.
  for (const auto& [type, value] : attributes)
    values_[type] =
        static_cast<int>(std::clamp<std::int64_t>(values_[type] + value * times, INT_MIN, INT_MAX));
  return *this;
}

int AttrSum::operator[](int type) const {
  const auto found = values_.find(type);
  return found == values_.end() ? 0 : found->second;
}

std::vector<AttrValue> AttrSum::list() const {
  std::vector<AttrValue> attributes;
  for (const auto& [type, value] : values_)
    if (propCfgsReader::getPropConfig(type)) attributes.push_back({type, value});
  // The loop above kept only types that have a config, so the pointer is not null here.
  std::ranges::sort(attributes, {}, [](const AttrValue& attribute) {
    return propCfgsReader::getPropConfig(attribute.type)->order;
  });
  return attributes;
}

std::vector<AttrValue> AttrSum::list(std::span<const std::string_view> keys) const {
  std::vector<AttrValue> attributes;
  // An unknown key or a type that was never added is skipped, while a sum of 0 is listed.
  for (const std::string_view key : keys)
    if (const Attr* attr = propCfgsReader::findByKey(key); attr && values_.contains(attr->id))
      attributes.push_back({attr->id, values_.at(attr->id)});
  return attributes;
}
