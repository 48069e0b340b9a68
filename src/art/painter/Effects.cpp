/*
 * Paints round effects sized to the sheet and offers small helpers for scale and soft edges.
 * burst() and footMark() take their frame from the last number that numbersOf() finds in the name,
 * with a fallback if there is none. ring() and footMark() lay out their paths by the sheet's width
 * and height, so they expect a frame of one unit for one pixel, and they replace some hues by the
 * name of a material.
 */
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

}  // namespace

std::vector<int> numbersOf(std::string_view name) {
  std::vector<int> numbers;
  bool inside = false;
  // Without a slash rfind() gives npos, and adding 1 wraps to 0, so the whole name is read.
  // "fx/burst2_07" gives 2 and 7.
  for (const char c : name.substr(name.rfind('/') + 1)) {
    const bool digit = c >= '0' && c <= '9';
    if (digit && !inside) numbers.push_back(0);
    // Dropping the higher digits first keeps the number below a million, so long runs can't
    // overflow: 1234567 ends as 234567.
    if (digit) numbers.back() = numbers.back() % 100000 * 10 + (c - '0');
    inside = digit;
  }
  return numbers;
}

void fitWidth(Sheet& sheet, float units) { sheet.frame({}, static_cast<float>(sheet.width()) / units); }

void softLight(Sheet& sheet, const Path& path, Ink light, float softness, float strength) {
  // The mask is blurred in pixels, hence the factor.
  sheet.fill(sheet.mask(path).soft(softness * sheet.scale()), light, strength);
}

Path ellipticRing(Spot centre, float rx, float ry, float width) {
  // The hole is narrowed less in height, as on a ring seen at a slant: 50 by 25 with width 10
  // leaves a hole of 40 by 19.
  return Path().ellipse(centre, rx, ry).ellipse(centre, rx - width, ry - width * 0.6f).hole();
}

void ring(Sheet& sheet, const Look& look) {
  const Centre c = centreOf(sheet);
  const float outer = c.half - 1, inner = outer * 0.8f;
  // This dark ring is one pixel wider on both sides than the coloured one above it, which leaves
  // an outline.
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
  // Frame 4 gives 0.5, numbers above 8 count as 8, and a name without a number shows stage 3 of 8.
  lightBurst(sheet, look, static_cast<float>(numbers.empty() ? 3 : std::clamp(numbers.back(), 0, 8)) / 8);
}

void footMark(Sheet& sheet, const Look& look, std::string_view name) {
  const std::vector<int> numbers = numbersOf(name);
  // Even frames are smaller, so a run of numbers pulses.
  const float breath = !numbers.empty() && numbers.back() % 2 == 0 ? 0.82f : 1;
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  const Spot at{w / 2, h / 2};
  // A sheet of 100 by 100 gives radii of 46 and 25.3; at a height of 40 the second is held to
  // 18.4.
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
    // A wedge whose tip points at the centre; its base is spread at right angles to the way out.
    sheet.fill(Path().polygon({at + way * 0.62f, at + way * 0.84f + Spot{-way.y, way.x} * 0.10f,
                               at + way * 0.84f + Spot{way.y, -way.x} * 0.10f}),
               made.light, 0.9f);
  }
}

}  // namespace pv::art
