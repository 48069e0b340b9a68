/*
 * Paints small objects from a text notation, one shape after another from back to front. Each
 * entry is read into a manner, a material and a path, and the easel picks the way of painting by
 * the manner. A new body leaves its mask and a blurred copy of it behind, which serves as a height
 * map for light; patterns and blushes that follow are clipped to that body, so the order of
 * entries matters.
 */
#include "art/items/StillLife.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

constexpr Ink WHITE = ink(0xffffff);

constexpr OwnStuff materials[] = {
    {"light", plain(WHITE)},
    {"brown", {ink(0x8a5c3a), ink(0x54331f), ink(0x2a170e), 0.3f}},
    {"leather", {ink(0xd9a06a), ink(0x9c5c32), ink(0x4f2816), 0.45f}},
    {"lacquer", {ink(0xe2674a), ink(0x9c2620), ink(0x470f14), 0.8f}},
    {"indigo", {ink(0x86a9d6), ink(0x3a5c94), ink(0x1a2850), 0.25f}},
    {"teal", {ink(0x9fdcd2), ink(0x3f9391), ink(0x184a55), 0.25f}},
    {"ivory", {ink(0xfffdf4), ink(0xf0e3c6), ink(0xa48b68), 0.6f}},
    {"china", {ink(0xffffff), ink(0xe4eef0), ink(0x869fb2), 1}},
    {"ruby", {ink(0xffc2ac), ink(0xec3338), ink(0x6a0a22), 1}},
    {"sapphire", {ink(0xd8fbff), ink(0x2fa4ee), ink(0x123586), 1}},
    {"amethyst", {ink(0xf6e2ff), ink(0xad6cf2), ink(0x42208a), 1}},
    {"emerald", {ink(0xdcffe0), ink(0x3fca86), ink(0x0d5a48), 1}},
    {"ice", {WHITE, ink(0xcdeefc), ink(0x6b9fd0), 1}},
    {"rose", {ink(0xffc4c8), ink(0xe84a68), ink(0x7e1538), 0.3f}},
};

/// The colour of a material in some light: its shadow at 0, its base colour at a half, its highlight at 1.
Ink shade(const Stuff& stuff, float light) {
  // A light of 0.25 lies halfway between shadow and base colour, 0.75 halfway between base and
  // highlight. Values outside of 0 to 1 are clamped, so callers may add up effects freely.
  light = std::clamp(light, 0.0f, 1.0f);
  return light < 0.5f ? mix(stuff.dark, stuff.middle, light * 2)
                      : mix(stuff.middle, stuff.light, light * 2 - 1);
}

// Three words stand for patterns that fill the box of 64; anything else is read as a path.
Path patternOrOutline(std::string_view text) {
  Path path;
  if (text == "scales") {
    const Path scale = Path::read("S.3 .7 .3:-2.4 0 0 2.2 2.4 0");
    for (float row = 0; row < 22; ++row) {
      // Every other row starts half a scale, 2.5 units, further right, so that the scales overlap
      // like tiles.
      for (float x = std::fmod(row, 2.0f) * 2.5f; x < 64; x += 5) path.add(scale.moved({x, row * 3}));
    }
  } else if (text == "weave") {
    // Starts a full box to the left, because the slanting threads would otherwise leave a corner
    // bare.
    for (float x = -64; x < 64; x += 5.5f) {
      path.stroke({{x, 0}, {x + 64, 64}}, {0.9f});
      path.stroke({{x + 64, 0}, {x, 64}}, {0.9f});
    }
  } else if (text == "grain") {
    const Path line = Path::read("S.2 .8 .3 .7:0 0 18 .8 34 -.6 50 .7 64 0");
    // Each line is shifted by up to 7 units either way, or the bends would stand in columns.
    for (float y = 2; y < 64; y += 3.3f) path.add(line.moved({std::fmod(y * 5, 14.0f) - 7, y}));
  } else {
    path = Path::read(text);
  }
  return path;
}

Spot middleOf(const std::vector<Spot>& spots) {
  // Needs at least one spot, as it divides by their number.
  return std::accumulate(spots.begin(), spots.end(), Spot{}) * (1 / static_cast<float>(spots.size()));
}

/// Twice the area over the perimeter, in pixels: the radius of a disc, the width of a stick.
float thicknessOf(const Mask& body) {
  float area = 0;
  float perimeter = 0.01f;
  // Starts one pixel before the mask, so that the steps at its left and upper edges count towards
  // the perimeter. A stick of 4 by 40 has area 160 and perimeter 88, which gives about 3.6.
  for (int y = body.y - 1; y < body.y + body.height; ++y) {
    for (int x = body.x - 1; x < body.x + body.width; ++x) {
      const float here = body.at(x, y);
      area += here;
      perimeter += std::hypot(body.at(x + 1, y) - here, body.at(x, y + 1) - here);
    }
  }
  return 2 * area / perimeter;
}

class Easel {
 public:
  explicit Easel(Sheet& sheet) : sheet_(sheet), unit_(sheet.scale()) {}

  void paint(char manner, const Path& path, const Stuff& stuff, float opacity) {
    // Opacity matters for the flat line, glow, blush and pattern only; bodies, facets and glints
    // ignore it.
    switch (manner) {
      case '-':
        return sheet_.fill(path, stuff.middle, opacity);
      case '*':
        return sheet_.fill(sheet_.mask(path).soft(4 * unit_), mix(stuff.middle, stuff.light, 0.3f), opacity);
      case '~':
        return sheet_.fill(sheet_.mask(path).soft(2.2f * unit_).within(body_), stuff.middle, opacity);
      case '=':
        return coat(sheet_.mask(path).within(body_), stuff, opacity);
      case '+':
        return glint(path, stuff);
      case '%':
        beginBody(path, stuff, true);
        return cutFacets(path, stuff);
      default:
        beginBody(path, stuff, manner == '#');
        coat(body_, stuff, 1);
    }
  }

 private:
  /// Lays down the shadow and the outline of a new body, and works out its relief.
  void beginBody(const Path& path, const Stuff& stuff, bool isFlat) {
    body_ = sheet_.mask(path);
    if (body_.cover.empty()) return;
    const int drop = static_cast<int>(std::lround(unit_));
    // Shadow, outline and body are laid in this order, each covering the inner part of the one
    // before.
    sheet_.fill(body_.moved(drop, drop * 2).soft(1.6f * unit_), colour::night, 0.4f, Sheet::Inside);
    sheet_.fill(body_.grown(std::max(0.7f * unit_, 0.6f)), mix(stuff.dark, colour::night, 0.62f), 0.9f);
    // A rounded body slopes over most of its thickness, a flat one over a single unit. At least
    // one pixel is kept, so that the blur has an effect on tiny sheets.
    bevel_ = std::max(isFlat ? unit_ : thicknessOf(body_) * 0.8f, 1.0f);
    height_ = body_.soft(bevel_);
  }

  /// Covers a part of the current body with a material, lit by the body's relief.
  void coat(const Mask& part, const Stuff& stuff, float opacity) {
    const auto diagonal = static_cast<float>(body_.width + body_.height);
    for (int y = std::max(part.y, 0); y < std::min(part.y + part.height, sheet_.height()); ++y) {
      for (int x = std::max(part.x, 0); x < std::min(part.x + part.width, sheet_.width()); ++x) {
        const float cover = part.at(x, y) * opacity;
        if (cover <= 0) continue;
        const float across = static_cast<float>(x - body_.x + y - body_.y) / diagonal;
        const Ink lit = colourAt(x, y, across, stuff);
        Sheet::Dot& dot = sheet_.row(y)[x];
        // Dots hold their colour multiplied by alpha. The lit colour is opaque, so plain
        // interpolation of all four values is enough.
        dot = {std::lerp(dot.r, lit.r, cover), std::lerp(dot.g, lit.g, cover), std::lerp(dot.b, lit.b, cover),
               std::lerp(dot.a, 1.0f, cover)};
      }
    }
  }

  /// `across` runs from 0 at the body's top left to 1 at its bottom right.
  Ink colourAt(int x, int y, float across, const Stuff& stuff) const {
    // The slope points downhill, out of the body. A wider blur makes a flatter slope, and
    // multiplying by the bevel evens that out, so that thick and thin bodies are lit alike.
    const Spot slope =
        Spot{height_.at(x - 1, y) - height_.at(x + 1, y), height_.at(x, y - 1) - height_.at(x, y + 1)} *
        (bevel_ * 0.95f);
    const float toLight = -0.6f * slope.x - 0.8f * slope.y;
    const float sideways = 0.8f * slope.x - 0.6f * slope.y;
    const float steepness = std::hypot(slope.x, slope.y);
    const float roughness =
        noise(static_cast<float>(x) / unit_ * 0.6f, static_cast<float>(y) / unit_ * 0.6f, 7) - 0.5f;
    // On a level spot in the body's middle the light is 0.62, roughness aside, a little above the
    // base colour. Steep edges darken on all sides, and dull materials show more roughness.
    const float light = 0.62f + toLight * (0.3f + 0.2f * stuff.shine) - 0.2f * steepness * steepness +
                        (0.5f - across) * 0.36f + roughness * 0.11f * (1 - stuff.shine);
    // The highlight sits where the slope faces the light at 0.55, and is gone 0.29 away from
    // there. Shine is squared, so 0.3 leaves only 0.09 of it.
    const float offPeak = std::hypot(toLight - 0.55f, sideways);
    const float highlight = std::max(0.0f, 1 - offPeak * 3.4f) * stuff.shine * stuff.shine;
    return mix(shade(stuff, light), WHITE, highlight * 0.85f);
  }

  /// A flat table in the middle, and a ring of triangles that each catch the light in their own way.
  void cutFacets(const Path& path, const Stuff& stuff) {
    // Goes under the facets, so that their smoothed edges show no gaps.
    sheet_.fill(body_, stuff.middle);
    for (const Path::Outline& outline : path.outlines()) {
      const std::vector<Spot>& rim = outline.spots;
      const Spot middle = middleOf(rim);
      const auto corner = [&](std::size_t i) { return rim[i % rim.size()]; };
      // The table's corners lie towards the middles of the sides, so each side gets two triangles,
      // one leaning dark and one light.
      const auto inner = [&](std::size_t i) {
        return middle + (middleOf({corner(i), corner(i + 1)}) - middle) * 0.62f;
      };
      const auto facet = [&](Spot a, Spot b, Spot c, float bias) {
        const Spot way = middleOf({a, b, c}) - middle;
        const float toLight = (-0.6f * way.x - 0.8f * way.y) / std::hypot(way.x, way.y, 0.01f);
        // The terms keep the light between 0.02 and 0.98, so no two facets merge by clamping.
        sheet_.fill(Path().polygon({a, b, c}), shade(stuff, 0.5f + 0.34f * toLight + bias));
      };
      Path table;
      table.move(inner(0));
      for (std::size_t i = 0; i < rim.size(); ++i) {
        facet(corner(i), corner(i + 1), inner(i), -0.14f);
        facet(inner(i), corner(i + 1), inner(i + 1), 0.14f);
        table.line(inner(i + 1));
      }
      // The table runs from dark at the top left to bright at the bottom right, against the facets
      // around it. Thickness is in pixels, hence the division by the unit.
      const Spot reach = Spot{0.3f, 0.4f} * (thicknessOf(body_) / unit_ * 1.3f);
      sheet_.fill(table, along(middle - reach, middle + reach,
                               {shade(stuff, 0.36f), shade(stuff, 0.58f), shade(stuff, 0.88f)}));
    }
  }

  void glint(const Path& path, const Stuff& stuff) {
    static const Path star = Path::read("M0 -1 Q.1 -.1 1 0 Q.1 .1 0 1 Q-.1 .1 -1 0 Q-.1 -.1 0 -1 Z");
    for (const Path::Outline& outline : path.outlines()) {
      const Spot middle = middleOf(outline.spots);
      // The first spot's distance from the middle is taken as the radius, which suits a round
      // outline.
      const Spot way = outline.spots.front() - middle;
      const float radius = std::hypot(way.x, way.y);
      sheet_.fill(sheet_.mask(Path().ellipse(middle, radius / 2, radius / 2)).soft(radius * unit_ / 2),
                  stuff.middle, 0.6f);
      sheet_.fill(star.scaled(radius, radius).moved(middle), mix(stuff.light, WHITE, 0.6f));
    }
  }

  Sheet& sheet_;
  float unit_;
  Mask body_, height_;
  float bevel_ = 1;  // in pixels
};

}  // namespace

void paintStillLife(Sheet& sheet, std::string_view shapes) {
  Easel easel(sheet);
  float turn = 0;
  for (Drawing drawing(shapes); drawing.next();) {
    if (drawing.mark("@") == '@') turn = drawing.number(0);
    const char manner = drawing.mark("#%+=~-*");
    const float opacity = drawing.number(100) / 100;
    const Stuff stuff = drawing.stuff(materials).second;
    Path path = patternOrOutline(drawing.outline());
    // A spot at x = 20 gets its twin at 44. Mirroring comes before turning, so the axis turns
    // along with the shape.
    if (drawing.onBothSides()) path.add(path.scaled(-1, 1).moved({64, 0}));
    easel.paint(manner, path.turned(turn, {32, 32}), stuff, opacity);
  }
}

}  // namespace pv::art
