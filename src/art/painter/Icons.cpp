/*
 * Paints small pictures from named motifs: on a square tile, on a round medal or with no ground at
 * all, plus empty tiles and a grey version of a finished sheet. The name picks the motif and, for
 * empty tiles and medals, one of the grounds through its hash. Rims, rings and shadows are
 * measured in units of 1/64 of the sheet's shorter side, so they grow with the picture. The ground
 * comes first; the motif is drawn on a sheet of its own, whose alpha then gives the shape of the
 * shadow laid beneath it.
 */
#include "art/painter/Icons.h"

#include "art/painter/Controls.h"
#include "art/painter/Motifs.h"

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

// Depends on the name alone, so a tile and a medal of the same name share their colours.
const Ground& groundOf(std::string_view name) { return grounds[hash(name) / 7 % std::size(grounds)]; }

// A sheet of 128 by 96 gives 96 / 64 = 1.5 pixels.
float unitOf(const Sheet& sheet) { return static_cast<float>(std::min(sheet.width(), sheet.height())) / 64; }

Mask shapeOf(const Sheet& sheet) {
  Mask mask{0, 0, sheet.width(), sheet.height(), {}};
  mask.cover.reserve(static_cast<std::size_t>(sheet.width()) * static_cast<std::size_t>(sheet.height()));
  for (int y = 0; y < sheet.height(); ++y) {
    for (int x = 0; x < sheet.width(); ++x) mask.cover.push_back(sheet.row(y)[x].a);
  }
  return mask;
}

// `drop` is in units: 2 on a 128 pixel sheet moves the shadow 4 pixels down and softens it by 4.8.
// `blend` governs the shadow alone, and the motif goes on last to cover it.
void layWithShadow(Sheet& sheet, const Sheet& motif, float drop, Sheet::Blend blend) {
  const float down = drop * unitOf(sheet);
  sheet.fill(shapeOf(motif).moved(0, static_cast<int>(std::lround(down))).soft(down * 1.2f), colour::night,
             0.75f, blend);
  sheet.lay(motif);
}

/// The motif, `share` as large as the picture and in its middle.
Sheet centred(const Sheet& sheet, const Motif& motif, float share) {
  const float unit = unitOf(sheet) * share;
  Sheet own(sheet.width(), sheet.height());
  // Puts the motif's point (32, 32) on the middle of the sheet. With 128 pixels and a share of
  // 0.84 the unit is 1.68 and the origin 64 - 53.76 = 10.24.
  own.frame(Spot{static_cast<float>(sheet.width()), static_cast<float>(sheet.height())} * 0.5f -
                Spot{32, 32} * unit,
            unit);
  draw(own, motif.shapes);
  return own;
}

/// What lies within the rim of a tile.
Mask inside(const Sheet& sheet) {
  const float unit = unitOf(sheet), rim = 1.4f * unit;
  return sheet.mask(Path().rect(rim, rim, static_cast<float>(sheet.width()) - 2 * rim,
                                static_cast<float>(sheet.height()) - 2 * rim, 6 * unit));
}

void lay(Sheet& sheet, const Ground& ground) {
  const auto w = static_cast<float>(sheet.width()), h = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, w, h, 7 * unitOf(sheet)), colour::night);
  const Mask body = inside(sheet);
  sheet.fill(body, around({w / 2, h * 0.45f}, w * 0.72f,
                          {ground.middle, mix(ground.middle, ground.edge, 0.55f), ground.edge}));
  // The body less itself one pixel lower leaves a thin light along the upper edge.
  sheet.fill(body.without(body.moved(0, 1)), ink(0xffffff), 0.25f);
}

}  // namespace

void tile(Sheet& sheet, std::string_view name) { lay(sheet, groundOf(name)); }
void pale(Sheet& sheet) {
  for (int y = 0; y < sheet.height(); ++y) {
    for (int x = 0; x < sheet.width(); ++x) {
      Sheet::Dot& dot = sheet.row(y)[x];
      // The weights add up to 1, so 0.85 is what darkens; the factors below tint slightly towards
      // blue. Alpha stays, which keeps the outline.
      const float grey = (0.3f * dot.r + 0.59f * dot.g + 0.11f * dot.b) * 0.85f;
      dot = {grey, grey * 1.01f, grey * 1.03f, dot.a};
    }
  }
}

void layOnTile(Sheet& sheet, const Sheet& motif) {
  Sheet cut = motif;
  // Cut before the shadow is made, so that the shadow follows the clipped shape. The copy leaves
  // the caller's motif whole.
  cut.keep(inside(sheet));
  layWithShadow(sheet, cut, 2, Sheet::Inside);
}

void icon(Sheet& sheet, std::string_view name) {
  // All goods lie on the same ground: the colour around them tells their quality.
  lay(sheet, {ink(0x8b9893), ink(0x20282c)});
  layWithShadow(sheet, centred(sheet, motifFor(name), 0.84f), 2, Sheet::Inside);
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
  // Each disc covers the middle of the one before. Of radii 31.5, 30.5, 28.1 and 27.3 units there
  // remain a dark rim, a bronze ring 2.4 wide and a dark line of 0.8.
  const Mask body = sheet.mask(Path().ellipse(middle, radius - 4.2f * unit, radius - 4.2f * unit));
  sheet.fill(body,
             around(middle, radius, {ground.middle, mix(ground.middle, ground.edge, 0.6f), ground.edge}));
  // The sweep of a brush behind it.
  const float turn = static_cast<float>(hash(name) % 360);
  // Turned about (32, 32) while still in motif measures, so that it stays centred once scaled and
  // moved.
  const Path sweep = Path::read("S2 13 9 1:12 40 16 18 36 11 52 24")
                         .turned(turn, {32, 32})
                         .scaled(unit, unit)
                         .moved(middle - Spot{32, 32} * unit);
  // Clipped after softening, or the blur would spill onto the ring.
  sheet.fill(sheet.mask(sweep).soft(2 * unit).within(body), mix(ground.middle, ink(0xffffff), 0.6f), 0.4f);
  layWithShadow(sheet, centred(sheet, motifFor(name), 0.64f), 1.6f, Sheet::Inside);
}

void emblem(Sheet& sheet, std::string_view name, float share) {
  layWithShadow(sheet, centred(sheet, motifFor(name), share), 2 * share, Sheet::Over);
}

}  // namespace pv::art
