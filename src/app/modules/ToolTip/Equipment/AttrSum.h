#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "config/Attrs.h"

/// Attributes from several sources, added up by type. A sum that does not fit an `int` is clamped.
class AttrSum {
 public:
  AttrSum() = default;
  explicit AttrSum(const std::vector<AttrValue>& attributes) { add(attributes); }

  AttrSum& add(const std::vector<AttrValue>& attributes, std::int64_t times = 1);
  /// 0 for a type that was never added.
  int operator[](int type) const;
  /// All sums in the order in which attributes are listed. Types that are no attributes are left out.
  std::vector<AttrValue> list() const;
  /// Only the attributes with these keys, in the order of the keys.
  std::vector<AttrValue> list(std::span<const std::string_view> keys) const;

 private:
  std::map<int, int> values_;
};
