#include "art/painter/Effects.h"

#include "art/painter/Lights.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

struct Centre {
  Spot at;
  float half;
};
Centre centreOf(const Sheet& sheet) {
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  return {{w / 2, h / 2}, std::min(w, h) / 2};
}

// clang-format off
// In a box of 64 × 64 on a round face.
constexpr std::string_view eyes[] = {
    "-ink O22 30 3 4.2; -ink O42 30 3 4.2; -95white O21 28.6 1.1 1.2; -95white O41 28.6 1.1 1.2",
    "-ink S.8 3 .8:16 32 22 27 28 32; -ink S.8 3 .8:36 32 42 27 48 32",
    "-ink S2.8:17 25 27 30 17 35; -ink S2.8:47 25 37 30 47 35",
    "-95white O22 30 6.6 7; -95white O42 30 6.6 7; -ink O23 31 3 3.2; -ink O41 31 3 3.2",
    "-ink S2.6:15 30 28 31; -ink S2.6:36 31 49 30",
    "-red M22 36 Q13 29 16 25 Q19 22 22 26 Q25 22 28 25 Q31 29 22 36 Z; -red M42 36 Q33 29 36 25 Q39 22 42 26 Q45 22 48 25 Q51 29 42 36 Z",
    "-ink O22 31 2.6 3; -ink O42 31 2.6 3; -ink S3 1.6:14 21 27 26; -ink S3 1.6:50 21 37 26",
    "-ink O22 30 3 4.2; -95white O21 28.6 1.1 1.2; -ink S.8 3 .8:36 31 42 27 48 31",
};
constexpr std::string_view mouths[] = {
    "-mouth M22 40 Q32 44 42 40 Q41 53 32 53 Q23 53 22 40 Z; -95white M24.5 41.8 Q32 44.6 39.5 41.8 L38.6 44.4 Q32 46.4 25.4 44.4 Z",
    "-ink S.8 2.4 .8:23 42 32 48 41 42",
    "-ink S.8 2.4 .8:24 48 32 42 40 48",
    "-mouth O32 46 4.4 5.4",
    "-ink S2.4:25 45 39 45",
    "-mouth M24 41 L40 41 Q39 48 32 48 Q25 48 24 41 Z; -pink M28 45 L36 45 36 54 Q32 58 28 54 Z",
    "-ink S.8 2.2 2.2 .8:22 45 27 42 32 46 37 42 42 45",
};
constexpr std::string_view extras[] = {
    "-40red O13 38 5 3.4; -40red O51 38 5 3.4",
    "water M50 8 Q58 20 52 22 Q46 22 50 8 Z",
    "-blue S2.4 4 3:19 35 17 42 18 48; -blue S2.4 4 3:45 35 47 42 46 48",
    "red M54 22 Q42 12 46 6 Q50 2 54 7 Q58 2 62 6 Q66 12 54 22 Z",
    "-red S2.4:46 6 50 10 55 8; -red S2.4:58 12 53 15 56 20; -red S2.4:46 18 48 14 44 11",
    "-60white S2.2:46 16 54 16 46 24 54 24; -60white S1.8:55 4 61 4 55 10 61 10",
};
// clang-format on

}  // namespace

std::vector<int> numbersOf(std::string_view name) {
  std::vector<int> numbers;
  bool inside = false;
  for (const char c : name.substr(name.rfind('/') + 1)) {
    const bool digit = c >= '0' && c <= '9';
    if (digit && !inside) numbers.push_back(0);
    if (digit) numbers.back() = numbers.back() % 100000 * 10 + (c - '0');
    inside = digit;
  }
  return numbers;
}

void fitWidth(Sheet& sheet, float units) { sheet.frame({}, static_cast<float>(sheet.width()) / units); }

void softLight(Sheet& sheet, const Path& path, Ink light, float softness, float strength) {
  sheet.fill(sheet.mask(path).soft(softness * sheet.scale()), light, strength);
}

Path ellipticRing(Spot centre, float rx, float ry, float width) {
  return Path().ellipse(centre, rx, ry).ellipse(centre, rx - width, ry - width * 0.6f).hole();
}

void ring(Sheet& sheet, const Look& look) {
  const Centre c = centreOf(sheet);
  const float outer = c.half - 1, inner = outer * 0.8f;
  sheet.fill(Path().ring(c.at, outer, inner), colour::night, 0.9f);
  const Stuff& made = stuff(look.hue.empty() || look.hue == "yellow"    ? "jade"
                            : look.hue == "gray" || look.hue == "black" ? "iron"
                            : look.hue == "brown"                       ? "bronze"
                                                                        : look.hue);
  sheet.fill(Path().ring(c.at, outer - 1, inner + 1),
             along(c.at - Spot{0, outer}, c.at + Spot{0, outer}, {made.light, made.middle, made.dark}));
}

void burst(Sheet& sheet, const Look& look, std::string_view name) {
  const std::vector<int> numbers = numbersOf(name);
  lightBurst(sheet, look, static_cast<float>(numbers.empty() ? 3 : std::clamp(numbers.back(), 0, 8)) / 8);
}

void footMark(Sheet& sheet, const Look& look, std::string_view name) {
  const std::vector<int> numbers = numbersOf(name);
  const float breath = !numbers.empty() && numbers.back() % 2 == 0 ? 0.82f : 1;
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  const Spot at{w / 2, h / 2};
  const float rx = w * 0.46f * breath, ry = std::min(h * 0.46f, rx * 0.55f);
  const Stuff& made = stuff(look.hue.empty()                              ? "jade"
                            : look.hue == "gray" || look.hue == "black"   ? "iron"
                            : look.hue == "brown" || look.hue == "yellow" ? "gold"
                                                                          : look.hue);
  const auto loop = [&](float outer, float inner) {
    return Path().ellipse(at, rx * outer, ry * outer).ellipse(at, rx * inner, ry * inner).hole();
  };
  sheet.fill(sheet.mask(Path().ellipse(at, rx, ry)).soft(3), made.middle, 0.3f);
  sheet.fill(loop(1, 0.9f), made.light, 0.95f);
  sheet.fill(loop(0.72f, 0.67f), made.light, 0.6f);
  for (int i = 0; i < 4; ++i) {
    const float angle = pi / 4 + pi / 2 * static_cast<float>(i);
    const Spot way{std::cos(angle) * rx, std::sin(angle) * ry};
    sheet.fill(Path().polygon({at + way * 0.62f, at + way * 0.84f + Spot{-way.y, way.x} * 0.10f,
                               at + way * 0.84f + Spot{way.y, -way.x} * 0.10f}),
               made.light, 0.9f);
  }
}

void emote(Sheet& sheet, std::string_view name) {
  const std::vector<int> numbers = numbersOf(name);
  const auto which =
      static_cast<std::size_t>(numbers.empty() ? static_cast<int>(hash(name) % 50) : numbers.front());
  const float bob = numbers.size() > 1 && numbers.back() % 2 ? 1.5f : 0;
  const Centre c = centreOf(sheet);
  const float unit = c.half / 33;
  sheet.frame({c.at.x - 32 * unit, c.at.y + (bob - 31) * unit}, unit);
  const OwnStuff own[] = {{"mouth", {ink(0xa2382f), ink(0x8d2c26), ink(0x8d2c26), 0}}};
  draw(sheet,
       which % 9 == 4   ? "flame O32 32 27 26"
       : which % 9 == 7 ? "green O32 32 27 26"
                        : "glow O32 32 27 26",
       own);
  draw(sheet, eyes[which % std::size(eyes)], own);
  draw(sheet, mouths[which % std::size(mouths)], own);
  draw(sheet, extras[which / 2 % std::size(extras)], own);
}

}  // namespace pv::art
