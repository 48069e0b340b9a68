// The formation window: its terrace, the circles on it, and small marks.
#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

using namespace colour;

/// A paved terrace above the lake, at dusk.
void paintTerrace(Sheet& sheet, const Subject&) {
  // Works in the sheet's own pixels. The lower parts follow the height, but the sky and hills are
  // fixed to EDGE, and the hills stop at x 530, just past the registered width of 523.
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  constexpr float EDGE = 160;  // the far edge of the paving
  const Path whole = Path().rect(0, 0, width, height, 8);
  sheet.fill(whole, along({0, 0}, {0, EDGE}, {ink(0x1d3a50), ink(0x4d8088), ink(0xdcc493)}));
  sheet.fill(Path::read("M0 160 L0 110 Q40 60 84 104 Q130 112 170 132 Q260 126 300 98 Q340 52 384 100 Q450 "
                        "120 530 84 L530 160 Z"),
             along({0, 70}, {0, EDGE}, {ink(0x35696c), ink(0x93ab98)}), 0.85f);
  sheet.fill(
      Path::read("M0 160 L0 134 Q60 116 140 160 Z M290 160 Q370 118 430 138 Q490 120 530 132 L530 160 Z"),
      jade1, 0.8f);

  sheet.fill(Path().rect(0, EDGE, width, height - EDGE),
             along({0, EDGE}, {0, height}, {ink(0x7b8a80), ink(0x56665f), ink(0x2c3838)}));
  Chance chance(7);
  float y = EDGE;
  // Rows grow by 14% towards the viewer: they start at 160, 186 and about 215.6. The step must add
  // the old depth before enlarging it, or gaps would open between rows. The shift alternates
  // between 0 and 0.5, so the joints of neighbouring rows are staggered.
  for (float depth = 26, shift = 0; y < height; y += depth, depth *= 1.14f, shift = 0.5f - shift) {
    const auto across = [width](float column, float line) {
      // A column is 61.6 wide at y 160 and about 114 at 634. Its width grows evenly with y, so the
      // joints are straight lines that would meet at y -400, which gives the perspective.
      return width / 2 + column * (44 + line * 0.11f);
    };
    // Six columns to either side reach beyond the sheet even in the narrowest row, also when the
    // shift drops half a column on the left.
    for (float column = shift - 6; column < 6; ++column) {
      const Path slab = Path().polygon({{across(column, y) + 1, y + 1},
                                        {across(column + 1, y) - 1, y + 1},
                                        {across(column + 1, y + depth) - 1, y + depth - 1},
                                        {across(column, y + depth) + 1, y + depth - 1}});
      // Slabs are inset by 1 on each side, so the ground shows through as joints, and the varying
      // strength tells neighbours apart.
      sheet.fill(slab, paper2, chance.between(0.07f, 0.17f));
    }
  }
  for (float x = 14; x < width; x += 62)
    solid(sheet, Path().rect(x - 4, EDGE - 24, 8, 27, 2), stuff("stone"), 0.6f);
  // Starts and ends 4 outside the sheet, so that its rounded ends do not show.
  solid(sheet, Path().rect(-4, EDGE - 17, width + 8, 5, 1), stuff("stone"), 0.6f);
  sheet.fill(Path().rect(0, height - 110, width, 110),
             along({0, height - 110}, {0, height - 50}, {fade(night, 0), fade(night, 0.75f)}));
  // Cuts everything so far to the rounded outline, since the paving and the railing run into the
  // corners. The rim is painted afterwards, as a rounded rectangle with a smaller one as its hole,
  // 1.5 wide.
  sheet.keep(sheet.mask(whole));
  sheet.fill(Path(whole).rect(1.5f, 1.5f, width - 3, height - 3, 7).hole(), bronze2);
}

/// Lies in the middle of its sheet, which is as large as the area that takes a drop.
void paintCircle(Sheet& sheet, const Subject& subject) {
  // The origin is the middle and a unit is one pixel, so a larger sheet widens only the margin,
  // not the circle of 116 by 54.
  sheet.frame({static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2}, 1);
  const Path disc = Path().ellipse({0, 0}, 58, 27);
  if (subject.about == "dark") {
    sheet.fill(disc, night, 0.2f);
    sheet.fill(ellipticRing({0, 0}, 58, 27, 2), night, 0.3f);
  } else if (subject.about == "lit") {
    softLight(sheet, Path().ellipse({0, 0}, 64, 32), ink(0xffd66e), 6, 0.95f);
    sheet.fill(disc, around({0, 0}, 58, {ink(0xfffbe6), ink(0xffdf80), ink(0xf0a83a)}), 0.85f);
    sheet.fill(ellipticRing({0, 0}, 60, 29, 4), ink(0xfffbe6));
  } else {
    // The default look, for any subject but "dark" and "lit". The same disc 6 lower, in darker
    // bronze, gives the plate its thickness.
    softLight(sheet, Path().ellipse({0, 8}, 61, 29), night, 3, 0.55f);
    sheet.fill(disc.moved({0, 6}), bronze1);
    sheet.fill(disc, along({0, -27}, {0, 27}, {bronze4, bronze3, bronze2}));
    sheet.fill(Path().ellipse({0, 0}, 54, 24), along({0, -24}, {0, 24}, {jade1, jade2}));
    sheet.fill(ellipticRing({0, 0}, 43, 18.5f, 1.6f), jade3, 0.6f);
    softLight(sheet, Path().ellipse({0, 0}, 26, 9), night, 4, 0.45f);
  }
}

// Paints a card as two nested rectangles, with a rim as wide as `line`. The inner radius shrinks
// with it, from 9 to 6 for a rim of 3, so the rim keeps its width round the corners.
void paintPlate(Sheet& sheet, Ink rim, float line, Ink top, Ink bottom) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, width, height, 9), rim);
  sheet.fill(Path().rect(line, line, width - 2 * line, height - 2 * line, 9 - line),
             along({0, 0}, {0, height}, {top, bottom}));
}

/// The faint dots of all nine positions, for the strip.
void paintGrid(Sheet& sheet) {
  // No frame is set here, so these are the sheet's own units: dots 28 apart, which span 10 to 74
  // both ways.
  for (const float y : {14.0f, 42.0f, 70.0f})
    for (const float x : {14.0f, 42.0f, 70.0f}) sheet.fill(Path().ellipse({x, y}, 4, 4), paper, 0.18f);
}

void paintOrderPlate(Sheet& sheet) {
  fitWidth(sheet, 80);
  // The pointer goes first. The disc reaches down to y 31 and hides its base, so only the tip down
  // to 35 shows.
  sheet.fill(Path().polygon({{36, 28}, {44, 28}, {40, 35}}), bronze3);
  sheet.fill(Path().ellipse({40, 20}, 11, 11), bronze3);
  sheet.fill(Path().ellipse({40, 20}, 9.6f, 9.6f), night);
}

void paintPart(Sheet& sheet, const Subject& subject) {
  const std::string_view part = subject.about;
  // Names are compared whole, so "locked" does not catch "locked_selected". Both selected cards
  // have the brighter rim, twice as wide as that of the others. An empty or unknown name falls
  // through to the plain card at the end.
  if (part == "grid") return paintGrid(sheet);
  if (part == "order") return paintOrderPlate(sheet);
  if (part == "selected") return paintPlate(sheet, bronze4, 3, jade2, jade1);
  if (part == "locked") return paintPlate(sheet, ink3, 1.5f, ink1, night);
  if (part == "locked_selected") return paintPlate(sheet, bronze4, 3, ink2, ink1);
  if (part == "own") return paintPlate(sheet, bronze3, 1.5f, ink(0x54391c), ink(0x2c1e10));
  paintPlate(sheet, bronze2, 1.5f, mix(ink2, jade1, 0.5f), ink1);
}

}  // namespace

void addFormations(Catalogue& catalogue) {
  catalogue.add({"terrace", paintTerrace, {523, 634}});
  catalogue.add({"formationcircle", paintCircle, {150, 150}});
  catalogue.add({"formationpart", paintPart, {48, 48}});  // by default a card
}

}  // namespace pv::art
