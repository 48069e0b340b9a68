/*
 * Recolours single colours or whole pictures on the processor: first hue, saturation and
 * brightness, then grey, then the blend to white. `withEffect` rounds the effect to steps, looks
 * for it among the variants kept with the region, and on a miss reads the pixels back, changes
 * them and adds the result to the atlas.
 */
#include "engine/draw/PictureEffect.h"

#include "engine/draw/Atlas.h"

namespace pv {
namespace {

/// Turns the hue, and shifts saturation and brightness. Channels from 0 to 1.
void turn(double (&c)[3], const PictureEffect& effect) {
  const double high = std::max({c[0], c[1], c[2]}), low = std::min({c[0], c[1], c[2]}), range = high - low;
  double hue = 0;  // in sixths of a turn
  if (range > 0) {
    if (high == c[0])
      hue = (c[1] - c[2]) / range;
    else if (high == c[1])
      hue = 2 + (c[2] - c[0]) / range;
    else
      hue = 4 + (c[0] - c[1]) / range;
  }
  // Half a turn, pi, is three sixths: red at 0 becomes cyan at 3.
  hue += effect.hue * 3 / std::numbers::pi;
  const double value = std::clamp(high + effect.brightness, 0.0, 1.0);
  // What has no colour gets none.
  const double saturation = range > 0 ? std::clamp(range / high + effect.saturation, 0.0, 1.0) : 0;
  for (int i = 0; i < 3; ++i) {
    // The second `fmod` brings a negative hue into 0 to 6. For pure red the places are 5, 3 and 1,
    // so red keeps the full value while green and blue lose the saturated part.
    const double at = std::fmod(std::fmod(hue + (i == 0 ? 5 : i == 1 ? 3 : 1), 6) + 6, 6);
    c[i] = value - value * saturation * std::clamp(std::min(at, 4 - at), 0.0, 1.0);
  }
}

}  // namespace

Color PictureEffect::applied(Color color) const {
  double c[3] = {color.r / 255.0, color.g / 255.0, color.b / 255.0};
  if (hue != 0 || saturation != 0 || brightness != 0) turn(c, *this);
  if (grey) c[0] = c[1] = c[2] = 0.3 * c[0] + 0.59 * c[1] + 0.11 * c[2];
  const auto channel = [&](double value) {
    return static_cast<std::uint8_t>(std::lround((value + (1 - value) * white) * 255));
  };
  return {channel(c[0]), channel(c[1]), channel(c[2]), color.a};
}

Pixels PictureEffect::applied(Pixels pixels) const {
  Color before, after = applied(before);
  // Alpha is neither compared nor written, so a run of one colour counts as one even where its
  // transparency varies.
  for (std::size_t i = 0; i < pixels.rgba.size(); i += 4) {
    std::uint8_t* p = &pixels.rgba[i];
    // Painted pictures have long runs of one colour.
    if (const Color color{p[0], p[1], p[2]}; color != before) {
      before = color;
      after = applied(color);
    }
    p[0] = after.r;
    p[1] = after.g;
    p[2] = after.b;
  }
  return pixels;
}

PictureEffect PictureEffect::stepped() const {
  // A hue of 0.3 becomes 10 / 32 = 0.3125; white has eighths only, so 0.3 becomes 0.25.
  const auto step = [](double value, double parts) { return std::round(value * parts) / parts; };
  return {grey, step(hue, 32), step(saturation, 32), step(brightness, 32),
          step(std::clamp(white, 0.0, 1.0), 8)};
}

const Region& withEffect(const Region& region, const PictureEffect& effect) {
  const PictureEffect wanted = effect.stepped();
  if (wanted.none() || region.white) return region;
  auto& variants = region.variants;
  for (const auto& [known, variant] : variants)
    if (known == wanted) return *variant;
  // New variants go to the end, so the first is the oldest.
  if (variants.size() >= 16) variants.erase(variants.begin());
  variants.emplace_back(wanted, Atlas::add(wanted.applied(Atlas::read(region))));
  return *variants.back().second;
}

}  // namespace pv
