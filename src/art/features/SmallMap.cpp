// The markers of the small map and the sheet that it lies on. Each marker has an outline and a colour of its
// own, and a light edge that sets it off from any ground.
#include <cmath>

#include "art/Catalogue.h"

namespace pv::art {
namespace {

// The centre of a marker, in the units that fitMarker sets; the sheets painted in pixels below do
// not use it.
constexpr Spot MIDDLE{32, 32};

/// From now on the sheet is 64 units wide.
void fitMarker(Sheet& sheet) { sheet.frame({}, static_cast<float>(sheet.width()) / 64); }

// Paints from the outside in, as each layer covers the one before: about 1.5 units of shadow and 3
// of paper stay in view around the body. They grow outwards, so an outline has to leave room for
// them: a disc of radius 25 ends at 57, and its shadow, before softening, at 61.5.
void badge(Sheet& sheet, const Path& outline, const char* material) {
  const Mask body = sheet.mask(outline);
  const float unit = sheet.scale();
  sheet.fill(body.grown(4.5f * unit).soft(1.5f * unit), colour::night, 0.85f);
  sheet.fill(body.grown(3 * unit), colour::paper);
  solid(sheet, outline, stuff(material), 0);
}

void paintNpc(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  badge(sheet, Path().ellipse(MIDDLE, 25, 25), "gold");
  sheet.fill(Path::read("O32 27 8 8.5 O32 16.5 4 3.5 M16 47 Q18 37 32 37 Q46 37 48 47 Q32 58 16 47 Z"),
             colour::bronze1);
}

void paintVortex(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  const Path disc = Path().ellipse(MIDDLE, 25, 25);
  badge(sheet, disc, "blue");
  sheet.fill(disc, around(MIDDLE, 25, {ink(0x7fe3f0), ink(0x2673b8), ink(0x16305e)}));
  std::vector<Spot> arm;
  // A spiral of 17 points: the angle runs to 0.24 * 16 = 3.84, a little over half a turn, and the
  // radius from 2 to about 22, inside the disc of 25.
  for (int step = 0; step <= 16; ++step) {
    const float angle = 0.24f * static_cast<float>(step);
    arm.push_back(MIDDLE + Spot{std::cos(angle), std::sin(angle)} * (2 + 5.2f * angle));
  }
  for (const float degrees : {0.0f, 120.0f, 240.0f})
    sheet.fill(Path().stroke(arm, {2, 4.5f, 0.8f}).turned(degrees, MIDDLE), ink(0xf2fdff));
}

void paintMonster(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  // The rounding makes the diamond fit. Sharp corners would reach 29.7 units from the middle and
  // their shadow 34.2, beyond the sheet; a radius of 8 pulls them in to about 26.4.
  badge(sheet, Path().rect(11, 11, 42, 42, 8).turned(45, MIDDLE), "red");
  // A paw print.
  sheet.fill(Path::read("M22 42 Q26 31 32 31 Q38 31 42 42 Q42 48 32 46 Q22 48 22 42 Z "
                        "O19.5 31 3.6 4.6 O27 22.5 3.8 5.2 O37 22.5 3.8 5.2 O44.5 31 3.6 4.6"),
             colour::paper);
}

void paintBoss(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  badge(sheet,
        Path::read("M10 6 L23 15 Q32 11 41 15 L54 6 Q57 20 52 28 Q54 48 32 58 Q10 48 12 28 Q7 20 10 6 Z"),
        "purple");
  draw(sheet,
       "glow M17 27 L29 33 Q22 39 17 27 Z; glow M47 27 L35 33 Q42 39 47 27 Z; ink M21 42 Q32 46 43 42 "
       "Q32 57 21 42 Z; -white M24 43 L29 44 27 50 Z; -white M40 43 L35 44 37 50 Z; gold M32 16 L35 22 32 27 "
       "29 22 Z");
}

void paintChest(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  badge(sheet, Path::read("M8 54 L8 28 Q8 11 24 11 L40 11 Q56 11 56 28 L56 54 Z"), "orange");
  draw(sheet,
       "-45ink R8 31 48 23 0; gold R15 12 5 42 0; gold R44 12 5 42 0; gold R8 28 48 5 0; "
       "gold R26 25 12 15 3; -ink O32 32 2.4 3");
}

// Does without a badge: at 14 pixels a unit is 0.22 of a pixel, so 3 units of paper would hardly
// show, while this dark ring of 9 units is about 2 pixels wide.
void paintDot(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  sheet.fill(Path().ellipse(MIDDLE, 30, 30), colour::night, 0.85f);
  sheet.fill(Path().ellipse(MIDDLE, 21, 21), ink(0xfff3c0));
}

/// The foot of the pole is at a quarter of the width and an eighth of the height.
void paintFlag(Sheet& sheet, const Subject&) {
  fitMarker(sheet);
  sheet.fill(Path().ellipse({16, 56}, 13, 6.5f), colour::night, 0.85f);
  sheet.fill(Path().ellipse({16, 56}, 11, 4.8f), ink(0xfff3c0));
  badge(sheet, Path::read("M18 10 Q36 10 57 22 Q36 27 18 36 Z"), "red");
  // The pole comes after the cloth, to cover the paper edge that the badge spreads to the left of
  // x = 18.
  draw(sheet, "bronze R14 6 4 51 2; gold O16 6 4 4");
}

/// The frame behind a portrait of 100 pixels.
void paintHeadFrame(Sheet& sheet, const Subject&) {
  sheet.fill(sheet.mask(Path().rect(5, 5, 122, 122, 16)).soft(4), colour::night, 0.9f);
  solid(sheet, Path().rect(7, 7, 118, 118, 14), stuff("jade"), 2);
  // 108 leaves 4 pixels on each side of the portrait.
  sheet.fill(Path().rect(12, 12, 108, 108, 9), colour::jade4);
}

/// Old paper with a surveyor's grid and the hills that he has only sketched, seen beyond the edges of the
/// map.
void paintBackdrop(Sheet& sheet, const Subject&) {
  const auto w = static_cast<float>(sheet.width());
  const auto h = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, w, h), around({w / 2, h / 2}, w * 0.8f, {colour::paper2, colour::paper3}));
  // One loop rules both directions up to the longer side. It starts half a cell in, so a width of
  // 640 has its last line at 600, again 40 from the edge.
  for (float at = 40; at < std::max(w, h); at += 80) {
    sheet.fill(Path().rect(at, 0, 1, h), colour::bronze2, 0.25f);
    sheet.fill(Path().rect(0, at, w, 1), colour::bronze2, 0.25f);
  }
  // The fixed seed gives the same hills on each run. The numbers are drawn in sequence, so one
  // more or one fewer draw in the loops moves the hills after it.
  Chance chance(7);
  for (float y = 50; y < h; y += 62) {
    // Hills in a row cannot touch: at the largest size one reaches 38.4 to the right and the next
    // 36 to the left, less than the smallest step of 90.
    for (float x = chance.between(10, 60); x < w; x += chance.between(90, 150)) {
      const Spot foot{x, y + chance.between(-14, 14)};
      const float size = chance.between(0.7f, 1.2f);
      const auto at = [&](float right, float up) { return foot + Spot{right, -up} * size; };
      const Path hill = Path()
                            .stroke({at(-30, 0), at(-12, 22), at(0, 34)}, {1, 2.2f, 3})
                            .stroke({at(0, 34), at(10, 20), at(32, 0)}, {3, 2, 0.8f})
                            .stroke({at(4, 26), at(4, 10)}, {1.4f, 0.6f})
                            .stroke({at(12, 16), at(12, 4)}, {1.2f, 0.6f});
      // The four strokes go into one mask, so that the summit, where two of them meet, is not
      // darkened twice.
      sheet.fill(sheet.mask(hill).soft(0.6f), colour::ink2, 0.45f);
    }
  }
}

void paintRim(Sheet& sheet, const Subject&) {
  const auto side = static_cast<float>(sheet.width());
  const auto band = [side](float from, float to) {
    return Path()
        .rect(from, from, side - 2 * from, side - 2 * from)
        .rect(to, to, side - 2 * to, side - 2 * to)
        .hole();
  };
  // The nine bands all begin at 5 and end ever deeper, so their faint layers add up to about 37%
  // next to the rim and thin out inwards. They begin one pixel under the rim, which is painted
  // over them, so no gap shows.
  for (float depth = 7; depth < 16; ++depth) sheet.fill(band(5, depth), colour::night, 0.05f);
  sheet.fill(band(0, 6), colour::night);
  sheet.fill(band(1, 5), colour::bronze2);
  sheet.fill(band(2, 4), colour::bronze3);
}

}  // namespace

// Entries without a size leave it to the catalogue's default, which suits painters that work in 64
// units. The head frame is drawn in fixed pixels, so its 132 has to change together with the
// numbers in its painter.
void addSmallMap(Catalogue& catalogue) {
  catalogue.add({"map_npc", paintNpc});
  catalogue.add({"map_vortex", paintVortex});
  catalogue.add({"map_monster", paintMonster});
  catalogue.add({"map_boss", paintBoss});
  catalogue.add({"map_chest", paintChest});
  catalogue.add({"map_dot", paintDot, {14, 14}});
  catalogue.add({"map_flag", paintFlag});
  catalogue.add({"map_head_frame", paintHeadFrame, {132, 132}});
  catalogue.add({"map_backdrop", paintBackdrop, {640, 630}});
  catalogue.add({"map_rim", paintRim, {48, 48}});
}

}  // namespace pv::art
