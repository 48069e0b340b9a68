/*
 * Turns a list of shapes into a picture just large enough to hold them. paint() takes the area
 * from box(), moves the frame so that the area's corner falls on the sheet's corner, lets draw()
 * lay down the shapes in list order and finally erases along the fade. While draw() runs, the mask
 * of the latest solid is kept, because the markings after it are clipped by it. fingerprint()
 * walks through the same data without painting.
 */
#include "art/painter/Cutout.h"

#include <bit>

namespace pv::art {
namespace {

constexpr float line = 0.8f;

/// Flat colour with one shade and a rim of light: gradients would break at every joint.
void paintSolid(Sheet& sheet, const Mask& body, const Stuff& stuff) {
  const float unit = sheet.scale();
  const auto pixels = [&](float length) { return static_cast<int>(std::lround(length * unit)); };
  sheet.fill(body.moved(0, pixels(1.6f)), colour::night, 0.18f, Sheet::Inside);
  // The outline is the body itself, grown and dark, so it has to be filled before the body covers
  // its inside.
  sheet.fill(body.grown(line * unit), mix(stuff.dark, ink(0x17110e), 0.72f));
  sheet.fill(body, mix(stuff.middle, stuff.light, 0.16f));
  // A ninth of the shorter side, held between 1.2 and 4 units: a body 27 units wide gets a shade
  // of 3, one of 90 gets 4.
  const int shade =
      pixels(std::clamp(static_cast<float>(std::min(body.width, body.height)) / unit / 9, 1.2f, 4.0f));
  // Taking away a copy moved up and to the left leaves a soft band along the lower right; the next
  // line does the reverse for the light.
  sheet.fill(body.without(body.moved(-shade * 2 / 3, -shade).soft(unit)), stuff.dark, 0.42f);
  sheet.fill(body.without(body.moved(pixels(1), pixels(1))), stuff.light, 0.3f + 0.5f * stuff.shine);
}

}  // namespace

Area Cutout::box() const {
  Spot low{1e6, 1e6}, high{-1e6, -1e6};
  for (const Shape& shape : shapes) {
    if (shape.manner == Shape::Marking) continue;
    for (const auto& outline : shape.path.outlines()) {
      for (const Spot spot : outline.spots) {
        low = {std::min(low.x, spot.x), std::min(low.y, spot.y)};
        high = {std::max(high.x, spot.x), std::max(high.y, spot.y)};
      }
    }
  }
  // Without a single spot the limits are still crossed, as for a cutout with nothing but markings,
  // and the area is empty.
  if (low.x > high.x) return {};
  const auto before = [](float place) { return static_cast<int>(std::floor(place - 2 * line)); };
  const auto length = [](int from, float to) {
    // Rounds up to an even number: from -12 to 9.3 the far end becomes 11, the length 23, and the
    // result 24.
    return (static_cast<int>(std::ceil(to + 2 * line)) - from + 1) / 2 * 2;
  };
  return {before(low.x), before(low.y), length(before(low.x), high.x), length(before(low.y), high.y)};
}

std::uint64_t Cutout::fingerprint() const {
  std::uint64_t sum = hash("");
  // The rotation makes the order of the values count, and floats enter by their exact bits.
  const auto add = [&](auto... values) {
    ((sum = (std::rotl(sum, 23) ^ std::bit_cast<std::uint32_t>(values)) * 0x100000001b3u), ...);
  };
  add(fade.whole, fade.gone);
  for (const auto& [word, path, stuff, manner, wash] : shapes) {
    add(static_cast<int>(manner), wash, stuff.shine);
    for (const Ink tone : {stuff.light, stuff.middle, stuff.dark}) add(tone.r, tone.g, tone.b);
    for (const auto& outline : path.outlines())
      for (const Spot spot : outline.spots) add(spot.x, spot.y);
  }
  return sum;
}

void Cutout::draw(Sheet& sheet) const {
  Mask body;
  for (const Shape& shape : shapes) {
    const Mask own = sheet.mask(shape.path);
    if (own.cover.empty()) continue;
    if (shape.manner == Shape::Solid)
      paintSolid(sheet, body = own, shape.stuff);
    else
      sheet.fill(shape.manner == Shape::Marking ? own.within(body) : own, shape.stuff.middle, shape.wash);
  }
}

Pixels Cutout::paint(float density) const {
  const Area area = box();
  const Spot corner{static_cast<float>(area.x), static_cast<float>(area.y)};
  const Spot size{static_cast<float>(area.width), static_cast<float>(area.height)};
  Sheet sheet(static_cast<int>(size.x * density), static_cast<int>(size.y * density));
  // A corner at (-12, -20) with density 2 puts the joint at pixel (24, 40).
  sheet.frame(corner * -density, density);
  draw(sheet);
  // Equal heights, as by default, mean no fade.
  if (fade.whole != fade.gone) {
    sheet.fill(Path().rect(corner.x, corner.y, size.x, size.y),
               along({0, fade.whole}, {0, fade.gone}, {ink(0, 0), ink(0)}), 1, Sheet::Erase);
  }
  return sheet.finish();
}

}  // namespace pv::art
