#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/Base.h"

namespace MapDefines {

/// Where a jump starts and lands, in map pixels.
class JumpData {
 public:
  /// Nothing, a text "x,y#x,y", or a list of points.
  using Source = std::variant<std::monostate, std::string, std::vector<pv::Point>>;

  /// Replaces the jump. False, and no jump, for fewer than two points or a malformed text.
  bool parser(const Source& data);

  std::optional<pv::Point> getFromPos() const { return from_; }
  std::optional<pv::Point> getToPos() const { return to_; }
  /// -1 without a jump.
  double getDistance() const { return from_ ? pv::Point::distance(*from_, *to_) : -1; }

 private:
  std::optional<pv::Point> from_, to_;
};

}  // namespace MapDefines
