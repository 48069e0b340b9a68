/*
 * Looks up texts by number in a table read from a file when the cached state is built, and spells
 * numbers in Chinese numerals, in groups of four digits.
 */
#include "app/common/langReader.h"

#include <map>

#include "config/Table.h"
#include "engine/core/Log.h"

namespace langReader {
namespace {

struct State {
  State() { config::readFile("lang/texts.json", texts); }
  std::map<int, std::string> texts;
};

// `gap` remembers zeros after a written digit and puts a single 零 before the next one: 1005 gives
// 一千零五. Trailing zeros add nothing, and 0 gives an empty text.
std::string belowTenThousand(int number) {
  const char* const digits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
  std::string out;
  bool gap = false;
  int unit = 1000;
  for (const char* place : {"千", "百", "十", ""}) {
    const int digit = number / unit % 10;
    unit /= 10;
    if (digit) out += std::string(gap ? digits[0] : "") + digits[digit] + place;
    gap = !digit && !out.empty();
  }
  return out;
}

}  // namespace

const std::string& text(int id) {
  auto& texts = config::cached<State>().texts;
  // An unknown id is stored with its fallback text, so the error is logged once while the cache
  // lives and the returned reference stays valid.
  const auto [text, missing] = texts.try_emplace(id, "#" + std::to_string(id));
  if (missing) pv::Log::error("lang/texts/ has no " + std::to_string(id));
  return text->second;
}

std::string getChineseNumString(int number) {
  if (number == 0) return "零";
  if (number < 0) return "负" + getChineseNumString(-number);
  std::string out = belowTenThousand(number / 10000);
  if (!out.empty()) out += "万";
  const int rest = number % 10000;
  // A rest below 1000 has lost its leading zeros, so the 零 is added here: 10200 is 一万零二百.
  if (!out.empty() && rest && rest < 1000) out += "零";
  out += belowTenThousand(rest);
  // Drops a leading 一 before 十: 12 is 十二, and 120000 is 十二万.
  return out.starts_with("一十") ? out.substr(std::string_view("一").size()) : out;
}

}  // namespace langReader
