/*
 * Holds independent helpers for amounts, durations, angles, letter spacing and names; the
 * countdown relies on the server time cache, and the random names and passwords on `randomText`.
 */
#include "app/common/GlobalUtil.h"

#include <random>

#include "app/common/Date.h"
#include "app/common/StringUtil.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "engine/core/Utf8.h"
#include "engine/scene/Scene.h"

namespace GlobalUtil {
namespace {

std::string randomText(std::string_view characters, int length) {
  std::random_device source;  // the system's own, fit for passwords
  // Both ends of the range are included, hence the - 1. `characters` must not be empty, or the
  // upper end would wrap.
  std::uniform_int_distribution<std::size_t> any(0, characters.size() - 1);
  std::string text;
  while (length-- > 0) text += characters[any(source)];
  return text;
}

}  // namespace

WinSize checkGameWinsize() {
  const double height = pv::winSize().height;
  return {.tall = height > 1334, .extra = std::max(height - 1334, 0.0), .height = height};
}

std::string getCountLen(std::int64_t amount, std::int64_t from) {
  // The second test matters for a low `from`: without it 999 would become 0.9万.
  if (amount < from || amount < 10'000) return std::to_string(amount);
  const bool large = amount >= 100'000'000;
  // Integer division truncates before the decimal is set: 123,456 gives 123 tenths, so 12.3万, and
  // 123,456,789 gives 12 tenths, so 1.2亿.
  const std::int64_t tenths = amount / (large ? 10'000'000 : 1'000);
  return numberText(static_cast<double>(tenths) / 10) + (large ? "亿" : "万");
}

Span getTime(std::int64_t seconds) {
  // Negative durations count as 0. 90,061 seconds give 1 day, 1 hour, 1 minute and 1 second, with
  // `hours` at 25.
  seconds = std::max<std::int64_t>(seconds, 0);
  return {.day = seconds / 86400,
          .hour = static_cast<int>(seconds / 3600 % 24),
          .min = static_cast<int>(seconds / 60 % 60),
          .sec = static_cast<int>(seconds % 60),
          .hours = seconds / 3600};
}

std::int64_t getLeftTime(std::int64_t end) { return Cache::serverTimeCache().getIntervalTime(end); }

std::int64_t getTimeByDateString(std::string_view text) {
  try {
    Date date;
    date.parse(text);
    return date.toSecond();
  } catch (const pv::Error&) {
    return 0;
  }
}

double getAngleBy2Pos(pv::Point from, pv::Point to) {
  // `atan2` measures counterclockwise with y upwards, so the sign is turned: a target straight
  // above gives -90.
  return -std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi;
}

double getAdditionalKerning(int count, double width, double reference) {
  // The spare width goes into the gaps: 4 characters 80 wide reach 110 with 10 in each of 3 gaps.
  // A single character has no gap.
  return count < 2 ? 0 : (reference - width) / (count - 1);
}

bool checkStrContainSymbol(std::string_view text) {
  // The ranges are code points, so the bytes are decoded first. Spaces and punctuation count as
  // symbols; an empty text has none.
  for (const char32_t c : pv::fromUtf8(text)) {
    const bool latin = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    const bool chinese =
        (c >= 0x3400 && c <= 0x4DBF) || (c >= 0x4E00 && c <= 0x9FFF) || (c >= 0x20000 && c <= 0x323AF);
    if (!latin && !chinese) return true;
  }
  return false;
}

std::string randomUserName() { return randomText("abcdefghijklmnopqrstuvwxyz0123456789", 8); }

std::string randomPassword() {
  // Leaves out l, o, I, O, 0 and 1, which are easily confused.
  return randomText("abcdefghijkmnpqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789", 12);
}

}  // namespace GlobalUtil
