// Small helpers that many features share.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/Base.h"

namespace GlobalUtil {

/// The screen size compared with the design size of 750 × 1334.
struct WinSize {
  bool tall = false;
  double extra = 0;  // height beyond the design, 0 or more
  double height = 0;
};
WinSize checkGameWinsize();

/// Abbreviates an amount: plain digits below `from`, else 12.3万 or 1.2亿, truncated.
std::string getCountLen(std::int64_t amount, std::int64_t from = 100'000);

/// A duration split into units. `hours` is the total, for formats without days.
struct Span {
  std::int64_t day = 0;
  int hour = 0, min = 0, sec = 0;
  std::int64_t hours = 0;
};
Span getTime(std::int64_t seconds);
/// Seconds until `end` by the server's clock, never below 0.
std::int64_t getLeftTime(std::int64_t end);
/// "YYYY-MM-DD hh:mm:ss" in local time, as seconds since 1970; 0 for any other text.
std::int64_t getTimeByDateString(std::string_view text);

/// The direction from one point to another as a node rotation: degrees, clockwise.
double getAngleBy2Pos(pv::Point from, pv::Point to);
/// The letter spacing that makes a text of `count` characters as wide as `reference`.
double getAdditionalKerning(int count, double width, double reference);

/// Whether a name contains anything but letters, digits and Chinese characters.
bool checkStrContainSymbol(std::string_view text);
std::string randomUserName();
std::string randomPassword();

}  // namespace GlobalUtil
