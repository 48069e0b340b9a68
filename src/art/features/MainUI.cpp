// The frame around the map: bars of dark lacquer with bronze edges, and round badges for its buttons.
#include <algorithm>

#include "art/Catalogue.h"
#include "art/items/Drawings.h"
#include "art/items/StillLife.h"
#include "art/painter/Lettering.h"

namespace pv::art {
namespace {

// clang-format off
/// What the badges show besides the drawings of items, in the same notation.
constexpr ItemDrawing drawings[] = {
    {"trigrams",
     "#bronze M21 5 L43 5 59 21 59 43 43 59 21 59 5 43 5 21 Z; "
     "#ivory M22.4 8.5 L41.6 8.5 55.5 22.4 55.5 41.6 41.6 55.5 22.4 55.5 8.5 41.6 8.5 22.4 Z; "
     "-100ink O32 32 12.5 12.5; -100light M32 21 C47 21 47 43 32 43 C39 43 39 32 32 32 C25 32 25 21 32 21 Z; "
     "-100ink O32 26.5 1.8 1.8; -100light O32 37.5 1.8 1.8; -100lacquer R26 11 12 2 0 R27 15 10 2 0; "
     "@45 -100ink R26 11 5 2 0 R33 11 5 2 0 R27 15 10 2 0; @90 -100lacquer R26 11 12 2 0 R27 15 4 2 0 R33 15 4 2 0; "
     "@135 -100ink R26 11 12 2 0 R27 15 10 2 0; @180 -100lacquer R26 11 5 2 0 R33 11 5 2 0 R27 15 4 2 0 R33 15 4 2 0; "
     "@225 -100ink R26 11 5 2 0 R33 11 5 2 0 R27 15 10 2 0; @270 -100lacquer R26 11 12 2 0 R27 15 4 2 0 R33 15 4 2 0; "
     "@315 -100ink R26 11 12 2 0 R27 15 10 2 0"},
    {"friends",
     "rose M30 54 Q30 35 43 34 Q57 35 58 54 Z; =90ivory S2:38 35 44 43 49 35; ink O43 22 10.5 11 O51 12 4.5 4.5; "
     "skin O43 25 8 8.5; ink M34 23 Q36 12 45 13 Q52 15 52 24 Q44 21 42 17 Q40 22 34 23 Z; -90ink O40 26 1 1.3 O46 26 1 1.3; "
     "teal M5 57 Q6 37 22 36 Q37 37 38 57 Z; =90ivory S2.2:16 37 23 47 28 37; ink O22 8 4.5 4.5; skin O22 25 10 10.5; "
     "ink M11 24 Q10 11 22 11 Q34 11 33 24 Q27 17 22 17 Q17 17 11 24 Z; -90ink O18 26 1.1 1.4 O26 26 1.1 1.4"},
    {"add_friend",
     "teal M6 56 Q7 36 25 35 Q42 36 43 56 Z; =90ivory S2.2:18 36 26 47 32 36; ink O25 7 4.5 4.5; skin O25 24 10.5 11; "
     "ink M13.5 23 Q13 10 25 10 Q37 10 36.5 23 Q30 16 25 16 Q20 16 13.5 23 Z; -90ink O21 25 1.1 1.4 O29 25 1.1 1.4; "
     "#gold M45 24 L53 24 53 32 61 32 61 40 53 40 53 48 45 48 45 40 37 40 37 32 45 32 Z"},
    {"letter",
     "@-10 #paper R6 15 52 35 2.5; -45brown S.9:7 49 25 33 S.9:57 49 39 33; #ivory M6.5 15.5 L57.5 15.5 32 38 Z; "
     "lacquer O32 36 6.5 6.5; -90glow O32 36 3.6 3.6 O~32 36 2.4 2.4"},
    {"gear",
     "#bronze M27 5 L37 5 38 13 41 14 47 9 55 17 50 23 51 26 59 27 59 37 51 38 50 41 55 47 47 55 41 50 38 51 37 59 "
     "27 59 26 51 23 50 17 55 9 47 14 41 13 38 5 37 5 27 13 26 14 23 9 17 17 9 23 14 26 13 Z; "
     "-50brown O32 32 14.5 14.5 O~32 32 13 13; jade O32 32 9 9; +light O29 28 4 4"},
    {"tools",
     "@40 bamboo R30 0 4.4 62 2; =70brown R29 16 7 1.4 0 R29 32 7 1.4 0 R29 48 7 1.4 0; "
     "#steel M30 2 Q14 2 8 16 Q20 9 30 10 Z; @-40 wood R29 14 6 47 2.5; =85red R28 47 8 10 0; #iron R18 5 28 15 3; "
     "=70steel R18 5 5 15 0 R41 5 5 15 0"},
    {"kite",
     "red S2.2 1.4 .6:26 42 16 46 16 54 5 58 S2 1.2 .6:26 42 26 52 20 60; #ivory M53 5 L55 36 25 44 22 13 Z; "
     "=95rose M53 5 L40 23 22 13 Z M25 44 L40 23 55 36 Z; -90brown S1:53 5 25 44 S1:22 13 55 36; gold O40 23 3 3"},
    {"lantern",
     "*70glow O32 30 27 25; gold S1.8:32 1 32 9; red S2.4:27 50 26 62 S2.4:32 50 32 63 S2.4:37 50 38 62; "
     "ruby O32 29 23 18.5; ~60glow O32 29 9 12; =70gold S1:27 11 17 29 27 47 S1:37 11 47 29 37 47 S1:32 11 32 47; "
     "#gold R22 7 20 6 2; #gold R22 45 20 6 2"},
    {"meditation",
     "*70glow O32 26 24 24; ivory M6 51 Q8 42 22 44 L42 44 Q56 42 58 51 Q56 58 32 57 Q8 58 6 51 Z; "
     "teal M25 25 L39 25 Q46 27 52 44 L42 47 22 47 12 44 Q18 27 25 25 Z; =90ivory S2:27 25 33 35 37 25; "
     "=80gold R22 40 20 3 0; skin O12 45 3.4 3 O52 45 3.4 3; ink O32 5 3.6 3.6; skin O32 17 8 8.5; "
     "ink M23.5 16 Q23 7 32 7 Q41 7 40.5 16 Q36 11.5 32 11.5 Q28 11.5 23.5 16 Z; -90ink S.9:27 18 30 18.6 S.9:34 18.6 37 18"},
    {"gate",
     "*80glow O28 38 16 19; -90glow R17 23 22 34 0; lacquer R10 20 7 38 1; lacquer R39 20 7 38 1; "
     "#iron M1 14 Q12 17 17 7 L39 7 Q44 17 55 14 Q52 23 44 23 L12 23 Q4 23 1 14 Z; "
     "#emerald M26 36 L46 36 46 28 63 41 46 54 46 46 26 46 Z"},
    {"haste", "*60glow O32 32 24 20; #gold M7 12 L19 12 35 32 19 52 7 52 22 32 Z; #gold M29 12 L41 12 58 32 41 52 29 52 45 32 Z"},
    {"microphone",
     "gold S4:15 28 18 41 32 47 46 41 49 28; gold R29.5 46 5 10 1; gold R20 54 24 5 2; #ivory R22 4 20 37 10; "
     "-100teal R26 14 12 2.5 1 R26 20 12 2.5 1 R26 26 12 2.5 1"},
    {"die",
     "#ivory R10 10 44 44 9; -100red O32 32 5.5 5.5; "
     "-100brown O21 21 4 4 O43 21 4 4 O21 43 4 4 O43 43 4 4"},
    {"map_pin", "gold M32 60 Q12 38 12 24 C12 -1 52 -1 52 24 Q52 38 32 60 Z; red O32 24 8.5 8.5"},
    {"speech",
     "#ivory M32 9 C51 9 60 18 60 29 C60 41 48 48 30 47 L14 57 17 44 C8 41 4 35 4 29 C4 18 13 9 32 9 Z; "
     "teal O19 28 4 4; teal O32 28 4 4; teal O45 28 4 4"},
    {"horn",
     "red S2 3 5:17 36 14 46 17 57; gold M4 28 L20 26 Q34 22 41 10 L41 54 Q34 42 20 38 L4 36 Z; =80lacquer R14 20 5 24 0; "
     "bronze O41 32 5 22; -100glow S1 3 1:50 23 53 32 50 41 S1 3 1:55 15 61 32 55 49"},
    {"crossed_swords",
     "@-42 #steel M32 -4 L36.5 4 36 45 28 45 27.5 4 Z; lacquer R29.4 48 5.2 15 1.5; gold R22 44 20 5 2.5; "
     "@42 #steel M32 -4 L36.5 4 36 45 28 45 27.5 4 Z; indigo R29.4 48 5.2 15 1.5; gold R22 44 20 5 2.5"},
    {"mountains",
     "glow O46 16 7 7; teal M26 50 L44 22 62 50 Z; jade M2 52 Q14 34 24 9 Q36 32 48 52 Z; =85light M24 8 L32 26 26 22 22 27 17 24 Z; "
     "ivory O15 51 11 5 O30 53 13 5.5 O48 51 12 5"},
    {"smile",
     "gold O32 32 27 27; ~70rose O15 37 5 4 O49 37 5 4; -100brown S1.5 3.4 1.5:17 28 22 22 27 28 S1.5 3.4 1.5:37 28 42 22 47 28; "
     "-100brown M20 36 L44 36 Q42 50 32 50 Q22 50 20 36 Z; -100rose O32 46 6 3.4"},
};
// clang-format on

constexpr std::pair<std::string_view, Stuff> grounds[] = {
    {"jade", {ink(0x58ab92), ink(0x24685a), ink(0x0e2f2b)}},
    {"red", {ink(0xd9714f), ink(0x8f2d20), ink(0x3f1210)}},
    {"blue", {ink(0x6a9cc4), ink(0x2f5479), ink(0x131f33)}},
    {"purple", {ink(0x9a7cba), ink(0x553d75), ink(0x221733)}},
    {"gold", {ink(0xf2cb7a), ink(0xb4782a), ink(0x52300f)}},
    {"black", {ink(0x5f7078), ink(0x2f3a41), ink(0x12171b)}},
};

// The top bar runs from dark to light and the bottom bar from light to dark, so both grow lighter
// towards the map between them.
constexpr Ink LACQUER_LIGHT = ink(0x2b3a3e), LACQUER_DARK = ink(0x11161a);

// No painter below changes the frame of the sheet it is given, so these sizes in pixels also serve
// as units of drawing. Only the extra sheet in place has a frame of its own.
float widthOf(const Sheet& sheet) { return static_cast<float>(sheet.width()); }
float heightOf(const Sheet& sheet) { return static_cast<float>(sheet.height()); }

// The colours go from light to dark and a step back up, which makes a flat strip look like rounded
// metal. Callers give the span that the shine should cover: a bar's edge uses only its own few
// rows, a rim the whole sheet.
Tone bronze(float top, float bottom) {
  return along({0, top}, {0, bottom}, {colour::bronze4, colour::bronze3, colour::bronze2, colour::bronze3});
}

/// Paints one of these drawings or of the items', `side` pixels large. An empty name paints nothing.
void place(Sheet& sheet, std::string_view name, Spot middle, float side) {
  // This must come before the search, which would otherwise throw. It lets "badge:+blue" show its
  // ground alone.
  if (name.empty()) return;
  // The drawings of this file are searched first, so one of them wins over an item's drawing of
  // the same name.
  for (const std::span<const ItemDrawing> list : {std::span<const ItemDrawing>(drawings), itemDrawings()}) {
    const auto found = std::ranges::find(list, name, &ItemDrawing::name);
    if (found == list.end()) continue;
    // The drawing needs a frame of its own, and a separate sheet leaves the target's frame as it
    // was. Both have the same size, so the copy can be laid on without an offset.
    Sheet own(sheet.width(), sheet.height());
    // Drawings are 64 units wide. On a badge 80 pixels wide, side is 56 and the middle {40, 36.8},
    // so the origin falls on {12, 8.8} at a scale of 0.875, and the drawing's own centre {32, 32}
    // lands back on {40, 36.8}.
    own.frame(middle - Spot{side, side} * 0.5f, side / 64);
    paintStillLife(own, found->shapes);
    return sheet.lay(own);
  }
  // Reached only when neither list has the name: a misspelt drawing is an error, unlike a misspelt
  // colour of a badge.
  throw Error("no drawing is called \"" + std::string(name) + "\"");
}

/// A bronze rim with a dark line on both sides.
void rim(Sheet& sheet, const std::function<Path(float inset)>& outline, float width) {
  // The outline is asked for at growing insets and must shrink with them, as each band is what
  // lies between two of them. For a width of 4, the dark band covers insets 0 to 6 and the bronze
  // 1 to 5, which leaves one dark pixel on either side. The bronze has to come second.
  sheet.fill(outline(0).add(outline(width + 2)).hole(), colour::night);
  sheet.fill(outline(1).add(outline(width + 1)).hole(), bronze(0, heightOf(sheet)));
}

/// An auspicious cloud in a box of 64 × 32, as a thin line.
Path cloud() {
  return Path::read(
      "S.6 1.8 1.8 1:22 18 18 20 15 16 19 11 26 13 27 21 19 26 9 23 7 15 13 9 "
      "S1 1.8 1:17 7 24 2 34 4 38 12 S1 1.8 1.6 .6:41 17 37 18 37 13 44 11 49 17 44 24 32 26 "
      "S1.6 .3:44 24 54 25 64 21");
}

/// "badge:gear+blue": a round button with that drawing on a ground of that colour.
void paintBadge(Sheet& sheet, const Subject& subject) {
  // Without a plus, find gives npos, which min turns into the length of the text. Both calls of
  // substr then stay valid: "gear" gives the drawing "gear" and an empty colour.
  const std::size_t plus = std::min(subject.about.find('+'), subject.about.size());
  // The text compared here still begins with the plus, as in "+blue", hence ends_with. A missing
  // or unknown colour falls back to the first ground, jade.
  const auto* found = std::ranges::find_if(
      grounds, [&](const auto& entry) { return subject.about.substr(plus).ends_with(entry.first); });
  const Stuff& ground = (found != std::end(grounds) ? *found : grounds[0]).second;
  // All proportions follow from the width. At 80 pixels the radius is 36.8 and the middle lies at
  // 38.4, a little high, so that 4.8 pixels remain below the disc for its shadow.
  const float side = widthOf(sheet);
  const float radius = side * 0.46f;
  const Spot middle{side / 2, side * 0.48f};
  const auto disc = [&](float inset) { return Path().ellipse(middle, radius - inset, radius - inset); };
  shadow(sheet, disc(0), side * 0.025f, side * 0.025f, 0.6f);
  const Mask face = sheet.mask(disc(2));
  // The light sits 0.35 of the radius above the middle. The gradient's reach of 1.35 is just
  // enough to arrive at the bottom of the disc.
  sheet.fill(face, around(middle - Spot{0, radius * 0.35f}, radius * 1.35f,
                          {ground.light, ground.middle, ground.dark}));
  // Taking a smaller disc, moved down by 2, out of the face leaves a dark edge about 6 pixels deep
  // at the top and 2 at the bottom, so the face looks sunk into its rim.
  sheet.fill(face.without(sheet.mask(disc(6)).moved(0, 2).soft(3)), colour::night, 0.55f);
  // The rim follows the face because it hides the face's edge, which lies at inset 2. The drawing
  // comes after both, so it may reach over the rim.
  rim(sheet, disc, side * 0.04f);
  place(sheet, subject.about.substr(0, plus), middle - Spot{0, side * 0.02f}, side * 0.7f);
}

/// A drawing without a badge.
void paintBadgeIcon(Sheet& sheet, const Subject& subject) {
  // The height alone sets the size, so a wider sheet leaves empty space at both sides.
  place(sheet, subject.about, {widthOf(sheet) / 2, heightOf(sheet) / 2}, heightOf(sheet));
}

/// The bar along the top: its last rows are the shadow that it throws on the map.
void paintTopBar(Sheet& sheet, const Subject&) {
  const float w = widthOf(sheet);
  // The last 14 rows belong to the shadow. At the default height of 112 the lacquer therefore ends
  // at 98.
  const float edge = heightOf(sheet) - 14;
  sheet.fill(Path().rect(0, edge, w, 14),
             along({0, edge}, {0, edge + 14}, {fade(colour::night, 0.45f), fade(colour::night, 0)}));
  sheet.fill(Path().rect(0, 0, w, edge), along({0, 0}, {0, edge}, {LACQUER_DARK, LACQUER_LIGHT}));
  // Five dark rows under three of bronze leave one dark row above the metal and one below it. At a
  // height of 112 these are 93 to 98 and 94 to 97.
  sheet.fill(Path().rect(0, edge - 5, w, 5), colour::night);
  sheet.fill(Path().rect(0, edge - 4, w, 3), bronze(edge - 4, edge));
}

// The metal edge lies at the top here, towards the map, and no rows are set aside for a shadow, so
// the lacquer fills the full height.
void paintBottomBar(Sheet& sheet, const Subject&) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  sheet.fill(Path().rect(0, 0, w, h), along({0, 0}, {0, h}, {LACQUER_LIGHT, LACQUER_DARK}));
  sheet.fill(Path().rect(0, 0, w, 5), colour::night);
  sheet.fill(Path().rect(0, 1, w, 3), bronze(1, 5));
}

/// A tile for the extra height of a tall screen: clouds that fade away from the map. "band:top" is the upper
/// one.
void paintBand(Sheet& sheet, const Subject& subject) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  const bool isTop = subject.about == "top";
  // Turns a distance from the map into a y, so that one set of numbers serves both bands. At a
  // height of 160, a distance of 16 means y = 144 in the upper band and 16 in the lower.
  const auto fromMap = [&](float distance) { return isTop ? h - distance : distance; };
  sheet.fill(Path().rect(0, 0, w, h),
             along({0, fromMap(0)}, {0, fromMap(h)}, {LACQUER_DARK, ink(0x1a2528), LACQUER_DARK}));
  for (int row = 0; row < 3; ++row) {
    // The rows lie 48, 88 and 128 pixels from the map. The 14 is about half the height of a cloud,
    // which is drawn from its top, so this centres it on the row in either band.
    const float y = fromMap(48 + 40 * static_cast<float>(row)) - 14;
    // The step of 125 is half the tile's default width of 250, so tiles join without a seam. Odd
    // rows start at -32.5 and have their last cloud at 217.5: what the right edge cuts off there
    // goes on at the left of the next tile. A new width should stay a multiple of 125. The
    // strength falls from 0.26 to 0.08 over the three rows, and a fourth would bring it below
    // zero.
    for (float x = row % 2 == 0 ? 30 : -32.5f; x < w; x += 125)
      sheet.fill(cloud().moved({x, y}), colour::bronze3, 0.26f - 0.09f * static_cast<float>(row));
  }
  sheet.fill(Path().rect(0, fromMap(16), w, 1.2f), colour::bronze2, 0.7f);
}

/// A ring of jade, broad enough to hide the corners of a square portrait.
void paintPortraitRing(Sheet& sheet, const Subject&) {
  const Spot middle{widthOf(sheet) / 2, heightOf(sheet) / 2};
  // The outer radius follows the sheet but the inner one is fixed. At a width of 140 they are 66
  // and 46: a square portrait of 92 fills the opening, and its corners, about 65 from the middle,
  // still lie under the ring.
  const float outer = middle.x - 4;
  const float inner = 46;
  const Path ring = Path().ring(middle, outer, inner);
  shadow(sheet, ring, 2, 3, 0.6f);
  sheet.fill(ring, along({20, 10}, {110, 130}, {colour::jade3, colour::jade2, colour::jade1}));
  // The curl is drawn around the origin and moved to the middle of the ring's breadth, straight
  // above the centre. Turning it around the centre then keeps it on the ring.
  const Path curl = Path::read("S.6 1.6 1.4 .4:1 0 -1 1 -2 -1.5 1 -3.5 4 -1 2 3 -3 4 -8 2")
                        .moved(middle - Spot{0, (outer + inner) / 2});
  // Sixteen curls, 22.5 degrees apart. The step is exact as a float, so the loop stops at 360
  // without painting the first curl twice.
  for (float degrees = 0; degrees < 360; degrees += 22.5f)
    sheet.fill(curl.turned(degrees, middle), colour::jade4, 0.5f);
  // A rim grows inwards from its radius, by 4.5 pixels here. The inner one therefore starts at 50
  // and ends at 45.5, just covering the edge of the jade at 46.
  for (const float radius : {outer, inner + 4})
    rim(
        sheet, [&](float inset) { return Path().ellipse(middle, radius - inset, radius - inset); }, 2.5f);
}

/// The rim of the small map, with studs in its corners.
void paintMapFrame(Sheet& sheet, const Subject&) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  // The box keeps 4 pixels free at the sides, 3 above and 6 below, since the shadow falls mostly
  // downwards. The corner radius shrinks with the inset, so that the bands of the rim stay
  // parallel.
  const auto box = [&](float inset) {
    return Path().rect(4 + inset, 3 + inset, w - 8 - 2 * inset, h - 9 - 2 * inset, 14 - inset);
  };
  // Only a ring throws the shadow, not the whole box, so that the opening over the map stays
  // clear.
  shadow(sheet, box(0).add(box(7)).hole(), 2, 4, 0.8f);
  rim(sheet, box, 4);
  const Path corner =
      Path::read("M3 15 Q3 2 16 2 L32 3 Q29 11 22 10 Q22 17 17 17 Q17 22 11 22 Q12 29 4 32 Z");
  solid(sheet, corner, stuff("bronze"));
  // The quarter turn works around the origin and leaves the piece to the left of the sheet, and
  // the move brings it into the upper right corner. The lower corners get neither metal nor jade.
  solid(sheet, corner.turned(90).moved({w - 1, -1}), stuff("bronze"));
  solid(sheet, Path().ellipse({12, 11}, 3, 3).ellipse({w - 12, 11}, 3, 3), stuff("jade"));
}

/// A dark plate with a thin rim, for nine-slices. A red one is for titles.
void paintPlate(Sheet& sheet, const Subject& subject) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  // The radius may not exceed half the height: a plate 24 pixels high gets 12, and from 32 upwards
  // it stays at 16. The rim asks for insets of up to 3.6, so a plate has to be higher than about 7
  // pixels.
  const float radius = std::min(h / 2, 16.0f);
  const auto box = [&](float inset) {
    return Path().rect(inset, inset, w - 2 * inset, h - 2 * inset, radius - inset);
  };
  const bool isRed = subject.about == "red";
  // The fill starts one pixel inside, where the rim covers its edge. At 0.94 it lets a trace of
  // what lies behind show through.
  sheet.fill(box(1),
             along({0, 0}, {0, h},
                   {isRed ? colour::cinnabar2 : LACQUER_LIGHT, isRed ? colour::cinnabar1 : LACQUER_DARK}),
             0.94f);
  rim(sheet, box, 1.6f);
}

/// A hollow in a bar, for a number or a text field.
void paintWell(Sheet& sheet, const Subject&) {
  const float w = widthOf(sheet);
  const float h = heightOf(sheet);
  // This lower shape shows only as a thin lip: 1 pixel at the top and 1.4 at the bottom, where its
  // gradient has reached bronze. Dark above and light below is what makes the plate look hollow.
  sheet.fill(Path().rect(0, 0, w, h, h / 2),
             along({0, 0}, {0, h}, {ink(0x05080a), fade(colour::bronze2, 0.8f)}));
  sheet.fill(Path().rect(1, 1, w - 2, h - 2.4f, h / 2 - 1.2f),
             along({0, 0}, {0, h}, {ink(0x07090b), ink(0x151c20)}));
}

/// A red pennant that hangs from the top bar.
void paintPennant(Sheet& sheet, const Subject&) {
  // The pennant leaves 4 pixels at the right and 5 at the bottom for its shadow.
  const float w = widthOf(sheet) - 4;
  const float h = heightOf(sheet) - 5;
  // The inset moves only the lower edge and the slanting right one, so the pennant has no border
  // at the top and left, where it meets the sheet's edge. At the default size, shape(0) slants
  // from {246, 0} to {222, 37} and shape(3) from {241.5, 0} to {220.5, 34}.
  const auto shape = [&](float inset) {
    return Path().polygon({{0, 0}, {w - 1.5f * inset, 0}, {w - 24 - inset / 2, h - inset}, {0, h - inset}});
  };
  shadow(sheet, shape(0), 2, 2, 0.5f);
  // Each fill covers all but the edge of the one before, which leaves a dark line of 1 pixel and a
  // bronze one of 2 along the bottom.
  sheet.fill(shape(0), colour::night);
  sheet.fill(shape(1), colour::bronze3);
  sheet.fill(shape(3), along({0, 0}, {0, h}, {colour::cinnabar1, colour::cinnabar2, ink(0x7e2419)}));
}

void paintBattery(Sheet& sheet, const Subject&) {
  // The inside of the case, 32 × 16 pixels, is cut out and stays transparent. The numbers are
  // plain pixels that fill the default 40 × 20 exactly and don't scale.
  sheet.fill(Path::read("R0 0 36 20 4 R~2 2 32 16 2.5 R37 6 3 8 1"), colour::paper2);
}

/// A knob with an arrow at the right edge; the rest is empty.
void paintFoldKnob(Sheet& sheet, const Subject&) {
  // The centre is 14 pixels from the right edge for a radius of 13.5, so the knob keeps its size
  // and just fits, however wide the sheet is.
  const Spot middle{widthOf(sheet) - 14, heightOf(sheet) / 2};
  sheet.fill(Path().ellipse(middle, 13.5f, 13.5f), colour::night);
  // Naming the lightest colour twice keeps the middle evenly bright, and only the outer part
  // darkens.
  sheet.fill(Path().ellipse(middle, 12.5f, 12.5f),
             around(middle, 13, {colour::bronze4, colour::bronze4, colour::bronze2}));
  sheet.fill(Path::read("M-5 -7 L-1 -7 7 0 -1 7 -5 7 1 0 Z").moved(middle), colour::cinnabar1);
}

/// What shows while the player holds the voice button.
void paintRecording(Sheet& sheet, const Subject& subject) {
  // The subject is passed on, so the plate reads the same name: "recording:red" would get the red
  // ground.
  paintPlate(sheet, subject);
  const float w = widthOf(sheet);
  // The horn and the caption are both placed by the width alone, which suits a square sheet. At
  // 260 the horn is 143 large around {130, 104}, and the caption is 41.6 large at {130, 213.2}.
  place(sheet, "horn", {w / 2, w * 0.4f}, w * 0.55f);
  sheet.fill(inscription(subject.caption, w * 0.16f).moved({w / 2, w * 0.82f}), colour::paper);
}

}  // namespace

void addMainUI(Catalogue& catalogue) {
  catalogue.add({"badge", paintBadge, {80, 80}});
  catalogue.add({"badge_icon", paintBadgeIcon, {48, 48}});
  // Nothing in either bar changes from left to right, so a strip 16 pixels wide can be stretched
  // to any length.
  catalogue.add({"top_bar", paintTopBar, {16, 112}});
  catalogue.add({"bottom_bar", paintBottomBar, {16, 96}});
  catalogue.add({"band", paintBand, {250, 160}});
  catalogue.add({"portrait_ring", paintPortraitRing, {140, 140}});
  catalogue.add({"map_frame", paintMapFrame, {168, 154}});
  catalogue.add({"lacquer_plate", paintPlate, {64, 64}});
  catalogue.add({"lacquer_well", paintWell, {64, 32}});
  catalogue.add({"pennant", paintPennant, {250, 42}});
  catalogue.add({"battery", paintBattery, {40, 20}});
  catalogue.add({"fold_knob", paintFoldKnob, {104, 76}});
  // The painter writes the caption into the plate itself, hence no height for one here.
  catalogue.add({.name = "recording", .paint = paintRecording, .size = {260, 260}, .captionHeight = 0});
}

}  // namespace pv::art
