// Limits for data from outside: files, which an update may replace, and what servers send.
//
//   const double size = Limit::fontSize.check(row["size"].toNumber(20), "size");
//
// A limit that only one reader needs is a `Range` beside that reader.
#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <vector>

namespace pv {

/// The values that a number may have, both ends included.
struct Range {
  double least = 0, most = 0;

  bool contains(double value) const { return value >= least && value <= most; }
  /// Returns `value`, or throws `Error`: "`what` must be from 1 to 400, not 9000".
  template <class Number>
  Number check(Number value, std::string_view what) const {
    if (!contains(static_cast<double>(value))) refuse(static_cast<double>(value), what);
    return value;
  }
  /// Parses and checks a number. Text that is not a number throws, too.
  double parse(std::string_view text, std::string_view what) const;

 private:
  [[noreturn]] void refuse(double value, std::string_view what) const;
};

namespace Limit {

/// Positions, sizes, speeds, angles, and any other number without a limit of its own.
inline constexpr Range number{-1e6, 1e6};
inline constexpr Range scale{-100, 100};
inline constexpr Range seconds{0, 3600};
inline constexpr Range fontSize{1, 400};
inline constexpr Range pictureSide{1, 4096};  // of pictures that are painted or cut out
inline constexpr Range pathBytes{0, 512};
inline constexpr Range pathDepth{0, 16};

void logCut(std::size_t count, std::size_t most, std::string_view what);

/// The first `most` entries of a server's list, which is still of use when it is cut. Logs a cut.
template <class T>
std::span<const T> first(const std::vector<T>& list, std::size_t most, std::string_view what) {
  if (list.size() <= most) return list;
  logCut(list.size(), most, what);
  return {list.data(), most};
}

}  // namespace Limit
}  // namespace pv
