/*
 * Turns paths into shaded drawings in a shared set of materials. `stuff` finds a material's
 * colours by name, and `solid` and `shadow` lay them down. Both painters turn the path into a mask
 * of pixels first and multiply lengths given in units by the sheet's scale, so a picture keeps its
 * proportions at any size. Fills land on top of each other, so the order of the calls decides what
 * stays visible.
 */
#include "art/painter/Style.h"

namespace pv::art {

const Stuff& stuff(std::string_view name) {
  static constexpr std::pair<std::string_view, Stuff> all[] = {
      {"bronze", {ink(0xf3d897), ink(0xb98642), ink(0x6a4320), 0.8f}},
      {"gold", {ink(0xfff2ad), ink(0xe8b23c), ink(0x9a5f18), 1}},
      {"steel", {ink(0xf2f7f7), ink(0xa9b7bd), ink(0x56656f), 1}},
      {"iron", {ink(0x98a3aa), ink(0x5c676f), ink(0x2d353c), 0.6f}},
      {"silver", {ink(0xffffff), ink(0xcdd6da), ink(0x7c8a94), 1}},
      {"jade", {ink(0xd2f5e0), ink(0x5fb897), ink(0x1f6453), 0.9f}},
      {"wood", {ink(0xc9935a), ink(0x8a5a31), ink(0x4b2c17), 0.3f}},
      {"bamboo", {ink(0xd9dd8f), ink(0x93a548), ink(0x4d6226), 0.4f}},
      {"leaf", {ink(0xb5d982), ink(0x5f9a4a), ink(0x255a36), 0.3f}},
      {"paper", {ink(0xfbf3de), ink(0xe9d9b4), ink(0xb2966a), 0.2f}},
      {"straw", {ink(0xf2dc9c), ink(0xcfa75a), ink(0x84602c), 0.2f}},
      {"clay", {ink(0xe7a878), ink(0xb86e44), ink(0x6d3823), 0.4f}},
      {"stone", {ink(0xc4c6bd), ink(0x888d88), ink(0x4b5152), 0.2f}},
      {"ink", {ink(0x55626b), ink(0x2b343b), ink(0x14191d), 0.5f}},
      {"red", {ink(0xf59a74), ink(0xc8452f), ink(0x701c1a), 0.5f}},
      {"orange", {ink(0xffd38a), ink(0xea8c34), ink(0x97441a), 0.5f}},
      {"pink", {ink(0xffe3e2), ink(0xf0a3ab), ink(0xac5068), 0.4f}},
      {"purple", {ink(0xdcb9ee), ink(0x8f5fb4), ink(0x46295f), 0.5f}},
      {"blue", {ink(0xb9dcf2), ink(0x4b87b4), ink(0x1f4366), 0.5f}},
      {"water", {ink(0xdff7f5), ink(0x6fb9c0), ink(0x23606f), 0.7f}},
      {"green", {ink(0xb9e3a8), ink(0x4d9a62), ink(0x1c4f3a), 0.5f}},
      {"white", {ink(0xffffff), ink(0xe7e9e4), ink(0x9fa9ab), 0.4f}},
      {"flame", {ink(0xfff3ae), ink(0xf79a33), ink(0xb8321d), 0.6f}},
      {"glow", {ink(0xfffbe2), ink(0xf6d87a), ink(0xc98a35), 0.6f}},
      {"skin", {ink(0xffeedd), ink(0xf3cfb0), ink(0xc78c6c), 0.2f}},
      {"bread", {ink(0xfff0d2), ink(0xe9c48a), ink(0xa66c3a), 0.2f}},
  };
  for (const auto& [key, value] : all) {
    // The result refers into the static table, so callers may keep it. Binding by reference in the
    // loop matters: a copied entry would be gone after the return.
    if (key == name) return value;
  }
  throw Error("no stuff \"" + std::string(name) + "\"");
}

// Four layers, from the bottom up: the outline, a gradient over the body, a dark rim at the lower
// right and a light rim at the upper left. With a `plain` material the three colours are equal, so
// gradient and rims vanish into the base.
void solid(Sheet& sheet, const Path& path, const Stuff& stuff, float line) {
  const Mask body = sheet.mask(path);
  if (body.cover.empty()) return;
  const float unit = sheet.scale();
  // The grown mask is filled whole and the body then covers its inside, leaving a border `line`
  // units wide. It must therefore come first.
  if (line > 0) sheet.fill(body.grown(line * unit), ink(0x17130f), 0.92f);
  const Spot corner{static_cast<float>(body.x), static_cast<float>(body.y)};
  const Spot size{static_cast<float>(body.width), static_cast<float>(body.height)};
  // The tone runs across the body's box; boxes are in pixels, tones in units.
  const auto place = [&](Spot at) { return (at - sheet.origin()) * (1 / unit); };
  sheet.fill(body,
             {Tone::Along,
              place(corner),
              place(corner + size),
              {{0.05f, mix(stuff.light, stuff.middle, 0.25f)}, {0.5f, stuff.middle}, {0.95f, stuff.dark}}});
  // The rims' offset in whole pixels: a scale of 2 gives 3.2, rounded to 3. At least 1, since a
  // small scale such as 0.25 would round to 0 and leave the copy unmoved.
  const int step = std::max(1, static_cast<int>(std::lround(unit * 1.6f)));
  // What a copy shifted up and to the left leaves uncovered is the lower right edge.
  sheet.fill(body.without(body.moved(-step, -step).soft(unit * 2)), stuff.dark, 0.75f);
  // The opposite shift, half as far, bares the upper left edge. Its strength runs from 0.4 for a
  // dull material to 1 for a shine of 1; bronze with 0.8 gets 0.88.
  sheet.fill(body.without(body.moved(std::max(1, step / 2), std::max(1, step / 2)).soft(unit)), stuff.light,
             0.4f + 0.6f * stuff.shine);
}

// Fills the whole moved shape, not just the part that peeks out below, so it has to be painted
// before the body that casts it.
void shadow(Sheet& sheet, const Path& path, float distance, float softness, float strength) {
  const float unit = sheet.scale();
  sheet.fill(sheet.mask(path).moved(0, static_cast<int>(std::lround(distance * unit))).soft(softness * unit),
             colour::night, strength);
}

}  // namespace pv::art
