/*
 * Finds a kind of thing by name in three families and paints it in layers: its own paint function
 * first, then its shape notation, then its writing. Notated shapes and outlined paths share one
 * outline width, so that things made either way match on the map.
 */
#include "art/ground/Scenery.h"

#include "art/painter/Lettering.h"
#include "art/painter/Motifs.h"

namespace pv::art {
namespace {

constexpr float outlineWidth = 1.1f;

constexpr OwnStuff materials[] = {
    {"timber", {ink(0x96683f), ink(0x6e482b), ink(0x452b1a), 0.1f}},
    {"plank", {ink(0xd0ab78), ink(0xab8253), ink(0x745233), 0.1f}},
    {"slate", {ink(0x7f8e98), ink(0x55636e), ink(0x333d47), 0.1f}},
    {"granite", {ink(0xdcdccf), ink(0xaeb1a8), ink(0x737a78), 0.1f}},
};

}  // namespace

const Scenery* sceneryNamed(std::string_view name) {
  for (const auto family : {plants(), buildings(), props()}) {
    const auto found = std::ranges::find(family, name, &Scenery::name);
    if (found != family.end()) return &*found;
  }
  return nullptr;
}

// The chance comes by value, so whatever paint draws from it leaves the caller's own chance where
// it was.
void paintScenery(Sheet& sheet, const Scenery& scenery, Chance chance) {
  if (scenery.paint) scenery.paint(sheet, chance);
  drawScenery(sheet, scenery.shapes);
  const Scenery::Sign& sign = scenery.sign;
  if (!sign.text.empty())
    sheet.fill(inscription(sign.text, sign.size, sign.upright).moved(sign.centre), sign.paint);
}

void drawScenery(Sheet& sheet, std::string_view shapes) { draw(sheet, shapes, materials, outlineWidth); }

void outlined(Sheet& sheet, const Path& path, const Tone& tone, Ink outline) {
  const Mask body = sheet.mask(path);
  sheet.fill(body.grown(outlineWidth * sheet.scale()), outline);
  sheet.fill(body, tone);
}

}  // namespace pv::art
