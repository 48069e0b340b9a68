/*
 * Paints glowing shapes pixel by pixel from formulas of heat. A shape function takes a place
 * measured from the middle of the sheet and answers how hot it is there. shine() walks the pixels,
 * asks the shape, and turns the heat into colour and opacity. light() picks the shape by a word,
 * while lightBurst() mixes three shapes and rescales the place as the burst ages.
 */
#include "art/painter/Lights.h"

#include <numbers>

namespace pv::art {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

/// A place on the sheet, from -1 to 1 both ways. `turn` runs clockwise from 0 to 1, and begins on the right.
struct Place {
  float x, y, far, turn;
};

// A bell curve: 1 at distance 0, about 0.37 where the distance equals the width. Width 0 gives 0
// rather than a division by zero, which rays() needs where its `full` is 0.
float bell(float distance, float width) {
  return width > 0 ? std::exp(-distance * distance / (width * width)) : 0;
}
// The floor wraps negative values upwards: -0.25 becomes 0.75. shine() uses this for the negative
// half of atan2.
float fraction(float value) { return value - std::floor(value); }
/// 0 at `from`, 1 at `to`, and smooth between them.
float rise(float value, float from, float to) {
  // `from` may be the larger one, and then the result falls: rise(0.975, 1, 0.95) is 0.5. The two
  // must differ, or this divides by zero.
  const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

/// One of `count` spokes: how far the place is off its middle (1: at the neighbour), and a chance of its own.
struct Spoke {
  float off, chance;
  Spoke(const Place& at, int count) {
    const float along = at.turn * static_cast<float>(count);
    off = std::abs(2 * fraction(along) - 1);
    // The whole part of `along` is shared by a spoke, so its places agree on the chance. A turn of
    // 0.25 with 13 spokes gives 3.25: spoke 3, `off` 0.5.
    chance = Chance(static_cast<std::uint64_t>(along) * 7919 + 5).unit();
  }
};

// The shapes tell the heat of a place: 0 is nothing, 1 is white.

float ball(const Place& at) { return 0.42f * bell(at.far, 0.55f) + 0.3f * bell(at.far, 0.2f); }

float star(const Place& at) {
  const auto ray = [](float along, float across) {
    const float rest = std::max(1 - std::abs(along), 0.0f);
    return bell(across, 0.02f + 0.13f * rest * rest) * std::sqrt(rest);
  };
  // The second ray is the first with x and y swapped. Taking the larger one keeps the crossing
  // from doubling its heat.
  return std::max(ray(at.x, at.y), ray(at.y, at.x)) * 0.85f + 0.4f * bell(at.far, 0.42f);
}

float wave(const Place& at) {
  const float out = at.far - 0.88f;
  // Divided by the distance, x and y keep little but the direction, so the wake varies around the
  // ring. The 0.01 avoids dividing by zero in the middle.
  const float wake =
      0.04f + 0.12f * noise(at.x / (at.far + 0.01f) * 7 + 9, at.y / (at.far + 0.01f) * 7 + 9, 1);
  return 0.85f * (out > 0 ? bell(out, 0.03f) : std::exp(out / wake));
}

/// Two comets on one round.
float circle(const Place& at) {
  const float out = at.far - 0.8f, along = fraction(at.turn * 2);
  // The heat grows towards the head and fades in the last 4 percent, which hides the jump of
  // `along` from 1 to 0.
  const float comet = along * along * rise(along, 1, 0.96f);
  return 0.3f * bell(out, 0.025f) + 0.1f * bell(out, 0.1f) +
         comet * (0.7f * bell(out, 0.02f + 0.045f * along) + 0.3f * bell(out, 0.13f));
}

float slash(const Place& at) {
  // `side` goes from -1 to 1 while the turn goes from 0.23 to 0.77, so the arc lies on the left
  // and `full` is 0 at its tips.
  const float side = (at.turn - 0.5f) / 0.27f, full = 1 - side * side, depth = 0.88f - at.far;
  // Past the tips the square root below would have no real value, and at 0 the last line would
  // divide by zero.
  if (full <= 0) return 0;
  const float aura = 0.22f * full * bell(depth - 0.05f, 0.12f);
  if (depth < 0) return aura + std::sqrt(full) * bell(depth, 0.014f);
  const float hairs = 0.55f + 0.9f * noise(at.far * 42, at.turn * 5, 2);
  return aura + std::sqrt(full) * std::pow(std::max(1 - depth / (0.36f * full * hairs), 0.0f), 1.5f);
}

float streak(const Place& at) {
  const float full = rise(at.x, -1.05f, -0.55f) * rise(at.x, 1.15f, -0.6f);
  return std::sqrt(full) * (0.85f * bell(at.y, 0.3f * full) + 0.25f * bell(at.y, 0.7f * full));
}

float impact(const Place& at) {
  const Spoke spoke(at, 13);
  // Between spokes `off` is 1 and the reach stays at 0.36; towards a spoke's middle it grows by a
  // share that its chance sets.
  const float reach = 0.36f + (0.2f + 0.44f * spoke.chance) * std::pow(1 - spoke.off, 1.8f);
  return (0.26f + 0.62f * (1 - at.far / reach)) * rise(at.far, reach, reach - 0.07f) +
         0.2f * bell(at.far, 0.5f);
}

float rays(const Place& at) {
  const Spoke spoke(at, 17);
  const float out = (at.far - 0.58f - 0.22f * spoke.chance) / 0.2f, full = std::max(1 - out * out, 0.0f);
  return 0.9f * std::sqrt(full) * bell(spoke.off, 0.15f * full);
}

/// Rings with the eight trigrams between them.
float seal(const Place& at) {
  float heat = 0.8f * bell(at.far - 0.93f, 0.018f) + 0.5f * bell(at.far - 0.87f, 0.009f) +
               0.7f * bell(at.far - 0.54f, 0.014f) + 0.16f * bell(at.far - 0.76f, 0.26f);
  const int trigram = static_cast<int>(at.turn * 8);
  const float angle = (fraction(at.turn * 8) - 0.5f) * pi / 4;
  // Measuring along and across the middle of the eighth makes the bars straight instead of bent
  // around the centre.
  const float out = at.far * std::cos(angle), side = std::abs(at.far * std::sin(angle));
  for (int line = 0; line < 3; ++line) {
    // A set bit breaks the bar in the middle. Trigram 5, binary 101, has bars 0 and 2 broken and
    // bar 1 whole.
    const float gap = trigram >> line & 1 ? rise(side, 0.015f, 0.035f) : 1;
    heat +=
        0.7f * bell(out - 0.63f - 0.07f * static_cast<float>(line), 0.018f) * rise(side, 0.16f, 0.14f) * gap;
  }
  return heat;
}

float swirl(const Place& at) {
  // Adding the distance to the turn bends the three arms into spirals.
  const float along = fraction(at.turn * 3 + at.far * 1.7f);
  const float arm = std::pow(along, 3.0f) * rise(along, 1, 0.94f);
  const float hairs = 0.75f + 0.5f * noise(at.far * 30, 0, 3);
  return (arm * hairs + 0.1f) * rise(at.far, 0.98f, 0.55f) * rise(at.far, 0.05f, 0.4f);
}

float bubble(const Place& at) {
  const float out = at.far - 0.86f;
  const float skin = out > 0 ? 0.62f * bell(out, 0.04f) : 0.07f + 0.55f * std::exp(out / 0.12f);
  return skin + 0.8f * bell(at.far - 0.66f, 0.055f) * bell(at.turn - 0.62f, 0.05f);
}

float leaf(const Place& at) {
  const float full = std::max(1 - at.x * at.x / 0.8f, 0.0f), across = at.y - 0.25f * (full - 0.5f);
  const float blade =
      rise(std::abs(across), 0.55f * full + 0.01f, 0.55f * full - 0.12f) * rise(full, 0, 0.2f);
  return blade * (0.45f + 0.3f * bell(across, 0.1f)) + 0.12f * bell(at.far, 0.7f);
}

using Shape = float (*)(const Place&);
Shape shapeOf(std::string_view words) {
  static constexpr std::pair<std::string_view, Shape> shapes[] = {
      {"star", star},     {"wave", wave},     {"circle", circle}, {"slash", slash},
      {"streak", streak}, {"impact", impact}, {"rays", rays},     {"seal", seal},
      {"swirl", swirl},   {"bubble", bubble}, {"leaf", leaf}};
  // The order of the table decides, not that of the words: "circle wave" gives the wave.
  for (const auto& [name, shape] : shapes)
    if (words.find(name) != words.npos) return shape;
  return ball;
}

/// The colours of a light from cool to hot. The cool rim is strong in colour, so that light shows on bright
/// grounds as well.
Tone coloursOf(std::string_view hue) {
  const auto tone = [](std::uint32_t rim, std::uint32_t body, std::uint32_t bright) {
    return along({}, {}, {ink(rim), ink(body), ink(bright), ink(0xffffff)});
  };
  if (hue == "blue") return tone(0x1c56d8, 0x3fa9f5, 0xb4ecff);
  if (hue == "green") return tone(0x0f8f5a, 0x3fd68a, 0xc6ffcf);
  if (hue == "red") return tone(0xb3140f, 0xf5482a, 0xffc07a);
  if (hue == "purple") return tone(0x5a1aa0, 0xa14fe0, 0xe6bcff);
  return tone(0xe06a10, 0xffb52e, 0xffefa6);
}

template <class Heat>
void shine(Sheet& sheet, const Look& look, const Heat& shape) {
  const Tone colours = coloursOf(look.hue);
  const auto across = [](int pixel, int count) {
    // Measures at the middle of the pixel: four pixels lie at -0.75, -0.25, 0.25 and 0.75.
    return static_cast<float>(2 * pixel + 1) / static_cast<float>(count) - 1;
  };
  for (int row = 0; row < sheet.height(); ++row) {
    for (int column = 0; column < sheet.width(); ++column) {
      const float x = across(column, sheet.width()), y = across(row, sheet.height()), far = std::hypot(x, y);
      // Pixels outside the round keep what the sheet already holds.
      if (far >= 1) continue;
      const float heat = shape({x, y, far, fraction(std::atan2(y, x) / (2 * pi))}) * rise(far, 1, 0.95f);
      const Ink colour = colours.at(std::min(heat, 1.0f));
      const float alpha = std::min(heat * 1.8f, 1.0f);
      // The colour is multiplied by its alpha, so all four channels fade together.
      sheet.row(row)[column] = {colour.r * alpha, colour.g * alpha, colour.b * alpha, alpha};
    }
  }
}

}  // namespace

void light(Sheet& sheet, const Look& look, std::string_view words) { shine(sheet, look, shapeOf(words)); }

void lightBurst(Sheet& sheet, const Look& look, float age) {
  // The size starts at 0.3, so the divisions below are sound for an age from 0 to 1.
  const float size = 0.3f + 0.7f * std::sqrt(age), rest = 1 - age;
  shine(sheet, look, [&](const Place& at) {
    const Place in{at.x / size, at.y / size, at.far / size, at.turn};
    // The ball fades with the square of the rest; ring and rays keep their strength until the age
    // passes a third. At age 1 both are 0.
    return rest * rest * ball(in) * 1.4f + std::min(1.5f * rest, 1.0f) * std::max(0.8f * wave(in), rays(in));
  });
}

}  // namespace pv::art
