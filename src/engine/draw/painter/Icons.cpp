/*
 * Paints icons, medals and bare emblems into a sheet of whatever size it is given. Measures are in
 * units of 1/64 of the shorter side, so a 128 × 128 sheet has a unit of 2 pixels. The name picks
 * both ground and motif, which makes the same name give the same picture. The ground goes down
 * first, then `centred` adds shadow and motif.
 */
#include "engine/draw/painter/Icons.h"

#include "engine/draw/painter/Controls.h"
#include "engine/draw/painter/Motifs.h"

namespace pv::art {
namespace {

/// Grounds that let any motif stand out: a lit middle, dark towards the edge.
struct Ground {
  Ink middle, edge;
};
constexpr Ground grounds[] = {
    {ink(0x7d9a92), ink(0x1c3431)}, {ink(0x7f95a8), ink(0x1d2b3b)}, {ink(0xa9967a), ink(0x3a2a1c)},
    {ink(0x9a8aa6), ink(0x2c2238)}, {ink(0x9fa3a0), ink(0x272e32)}, {ink(0xb08a78), ink(0x3d211c)},
};

// The division by 7 keeps the ground apart from the angle in `medal`, which is the same hash
// modulo 360. As 360 is a multiple of 6, a plain remainder would tie each ground to a sixth of the
// angles. A hash of 100 gives 100 / 7 = 14 and ground 2.
const Ground& groundOf(std::string_view name) { return grounds[hash(name) / 7 % std::size(grounds)]; }

float unitOf(const Sheet& sheet) { return static_cast<float>(std::min(sheet.width(), sheet.height())) / 64; }

/// Draws the motif `share` as large as the picture, in its middle, with a shadow on the ground.
void centred(Sheet& sheet, const Motif& motif, float share, float drop) {
  const float unit = unitOf(sheet);
  Sheet own(sheet.width(), sheet.height());
  const Spot middle{static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2};
  // The motif's (32, 32) falls on the middle: on a 64 × 64 sheet with a share of 0.8 the box
  // starts at 6.4 and is 51.2 wide.
  own.frame(middle - Spot{32, 32} * (unit * share), unit * share);
  draw(own, motif);
  Mask body{0, 0, own.width(), own.height(), {}};
  body.cover.reserve(static_cast<std::size_t>(own.width()) * static_cast<std::size_t>(own.height()));
  for (int y = 0; y < own.height(); ++y) {
    for (int x = 0; x < own.width(); ++x) body.cover.push_back(own.row(y)[x].a);
  }
  // The shadow must be laid before the motif. The middle pixel tells whether a ground is already
  // there; an emblem on an empty sheet has none.
  sheet.fill(body.moved(0, static_cast<int>(std::lround(drop * unit))).soft(drop * 1.2f * unit),
             colour::night, 0.75f,
             sheet.row(sheet.height() / 2)[sheet.width() / 2].a > 0 ? Sheet::Inside : Sheet::Over);
  sheet.lay(own);
}

}  // namespace

void icon(Sheet& sheet, std::string_view name) {
  const float unit = unitOf(sheet);
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  const Ground& ground = groundOf(name);
  const Path outer = Path().rect(0, 0, w, h, 7 * unit),
             inner = Path().rect(1.4f * unit, 1.4f * unit, w - 2.8f * unit, h - 2.8f * unit, 6 * unit);
  sheet.fill(outer, colour::night);
  const Mask body = sheet.mask(inner);
  sheet.fill(body, around({w / 2, h * 0.45f}, w * 0.72f,
                          {ground.middle, mix(ground.middle, ground.edge, 0.55f), ground.edge}));
  // Subtracting the shape moved down by one pixel leaves a thin light along its upper edge, one
  // pixel high at any size.
  sheet.fill(body.without(body.moved(0, 1)), ink(0xffffff), 0.25f);
  centred(sheet, motifFor(name), 0.8f, 2);
}

void medal(Sheet& sheet, std::string_view name) {
  const float unit = unitOf(sheet);
  const Spot middle{static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2};
  const Ground& ground = groundOf(name);
  const float radius = 31.5f * unit;
  sheet.fill(Path().ellipse(middle, radius, radius), colour::night);
  sheet.fill(Path().ellipse(middle, radius - unit, radius - unit),
             along(middle - Spot{0, radius}, middle + Spot{0, radius},
                   {colour::bronze4, colour::bronze3, colour::bronze2, colour::bronze1}));
  sheet.fill(Path().ellipse(middle, radius - 3.4f * unit, radius - 3.4f * unit), colour::night);
  const Mask body = sheet.mask(Path().ellipse(middle, radius - 4.2f * unit, radius - 4.2f * unit));
  sheet.fill(body,
             around(middle, radius, {ground.middle, mix(ground.middle, ground.edge, 0.6f), ground.edge}));
  // The sweep of a brush behind it.
  const float turn = static_cast<float>(hash(name) % 360);
  // Turned about (32, 32) while still in the box of 64, then scaled and moved; in another order
  // that point would miss the middle.
  const Path sweep = Path::read("S2 13 9 1:12 40 16 18 36 11 52 24")
                         .turned(turn, {32, 32})
                         .scaled(unit, unit)
                         .moved(middle - Spot{32, 32} * unit);
  sheet.fill(sheet.mask(sweep).soft(2 * unit).within(body), mix(ground.middle, ink(0xffffff), 0.6f), 0.4f);
  centred(sheet, motifFor(name), 0.64f, 1.6f);
}

void emblem(Sheet& sheet, std::string_view name, float share) {
  centred(sheet, motifFor(name), share, 2 * share);
}

}  // namespace pv::art
