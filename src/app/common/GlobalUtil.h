// Small helpers that many features share.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Base.h"

namespace pv {
class Node;
}

namespace GlobalUtil {

/// The screen against the design of 750 × 1334.
struct WinSize {
  bool tall = false;
  double extra = 0;  // height beyond the design, 0 or more
  double height = 0;
};
WinSize checkGameWinsize();

/// An amount for narrow places: digits below `from`, else 12.3万 or 1.2亿, cut and not rounded.
std::string getCountLen(std::int64_t amount, std::int64_t from = 100'000);

/// A span in days and the rest; lines without a day show `hours`, all of them.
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

/// The direction as a node's rotation: degrees, clockwise.
double getAngleBy2Pos(pv::Point from, pv::Point to);
/// The letter spacing that makes a text of `count` characters as wide as `reference`.
double getAdditionalKerning(int count, double width, double reference);

struct EffectParams {
  std::shared_ptr<pv::Node> father = {};
  double x = 0, y = 0;
  std::vector<std::string> src = {};  // ".effect" files, played together; none: a burst of stars
  bool isLoop = false;
  std::function<void()> endCallback = {};  // not for loops, nor for an effect that was removed
};
/// The node has no size, and removes itself when all of `src` has played.
std::shared_ptr<pv::Node> playEffect(const EffectParams& params);

/// Whether a name holds anything but letters, digits and Chinese characters.
bool checkStrContainSymbol(std::string_view text);
std::string randomUserName();
std::string randomPassword();

}  // namespace GlobalUtil
