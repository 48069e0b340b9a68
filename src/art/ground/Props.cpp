/*
 * Paints stones, crystals, furniture, boats and other things that stand on the ground, and offers
 * them as one Scenery table through props(). An entry is drawn by a painter, by a string of
 * shapes, or by both: the painters handle what chance varies or what a loop describes best, such
 * as the mesh of the net and the teeth of the gear. As the coordinates grow downward, heights
 * above the foot are negative in painters and strings alike. Painters work from back to front, and
 * parts that must line up are built from the same points or the same outline transform.
 */
#include <numbers>

#include "art/ground/Scenery.h"

namespace pv::art {
namespace {

constexpr float pi = std::numbers::pi_v<float>;
// Shared by the lantern and the brazier, so a change here alters the glow of both.
constexpr Ink firelight = ink(0xffa848, 0.9f);

/// A stone with a lit top and a dark right side.
void paintStone(Sheet& sheet, Chance& chance, Spot foot, Spot size) {
  // Turns a corner in units of the stone, x from -1 to 1 and y from 0 at the foot to -1 at the
  // top, into a place on the sheet with some jitter. For a size of 36 by 50, the peak (-0.3, -1)
  // lies 10.8 left of the foot and 50 above it, give or take 3.6 and 4.
  const auto corner = [&](float x, float y) {
    return foot +
           Spot{(x + chance.between(-0.1f, 0.1f)) * size.x, (y + chance.between(-0.08f, 0.08f)) * size.y};
  };
  // Each corner is drawn from chance once and then shared by the outline and the facets. Calling
  // corner again for a facet would give a different point and open gaps along the edges.
  const Spot left = corner(-1, -0.1f), shoulder = corner(-0.8f, -0.66f), peak = corner(-0.3f, -1);
  const Spot back = corner(0.45f, -0.92f), flank = corner(0.9f, -0.5f), right = corner(1, -0.05f);
  const Spot toe = corner(0.35f, 0.1f), heel = corner(-0.55f, 0.08f), middle = corner(0.15f, -0.55f);
  outlined(sheet, Path().polygon({left, shoulder, peak, back, flank, right, toe, heel}),
           along(peak, toe, {ink(0xd8d8c8), ink(0x9aa09a)}), ink(0x30383a, 0.85f));
  sheet.fill(Path().polygon({shoulder, peak, back, middle}), ink(0xf2efde), 0.85f);
  sheet.fill(Path().polygon({middle, back, flank, right, toe}), ink(0x5f6c72), 0.55f);
  // The crack lies within the face, so its points can have a jitter of their own.
  sheet.fill(
      Path().stroke({corner(-0.4f, -0.55f), corner(-0.3f, -0.3f), corner(-0.42f, -0.1f)}, {0.4f, 1.6f, 0.4f}),
      ink(0x566060), 0.6f);
  sheet.fill(Path().ellipse(heel, size.x * 0.4f, size.y * 0.2f), ink(0x6c9450), 0.6f, Sheet::Inside);
}

void paintBoulder(Sheet& sheet, Chance& chance) {
  paintStone(sheet, chance, {0, -4}, {36, chance.between(42, 60)});
  // The small stone is painted second because its foot is 9 lower, which puts it in front of the
  // large one, on either side by chance.
  paintStone(sheet, chance, {chance.below(2) ? 30.0f : -30.0f, 5}, {14, 17});
}

void paintStalagmites(Sheet& sheet, Chance& chance) {
  // From the tallest at the back to the smallest in front: the feet lie at -5.5, -1.75 and 1.5. A
  // cone strays sideways by up to (100 - height) * 0.4, so the tallest stays within 3.2 of the
  // middle while the smallest can stand 25.6 away.
  for (const float height : {92.0f, 62.0f, 36.0f}) {
    const Spot foot{chance.between(-1, 1) * (100 - height) * 0.4f, -height / 8 + 6};
    // The outline is about 100 high, so height / 100 scales it to the wanted size. The width
    // shrinks more slowly, which makes small cones squat: at 36 the scale is 0.69 across but about
    // 0.36 upward. The foot is at the origin, so scaling comes before the move.
    const Path cone =
        Path::read(
            "M-19 0 Q-10 -26 -9 -48 Q-4 -66 -2 -98 Q1 -103 3 -96 Q6 -60 11 -42 Q12 -20 19 0 Q0 8 -19 0")
            .scaled(0.45f + height / 150, height / 100 * chance.between(0.8f, 1.1f))
            .moved(foot);
    outlined(sheet, cone,
             along(foot - Spot{14, 0}, foot + Spot{14, 0}, {ink(0xc0b8b0), ink(0x847f88), ink(0x454554)}));
    Path rings;
    // Rings stop at 0.6 of the height, below the thin tip. Heights of 92, 62 and 36 get three, two
    // and one.
    for (float y = 14; y < height * 0.6f; y += 15)
      rings.stroke({foot + Spot{-8, -y}, foot + Spot{0, 2 - y}, foot + Spot{7, -y}}, {0.4f, 1.6f, 0.4f});
    sheet.fill(rings, ink(0x34343f), 0.45f);
  }
}

void paintCrystals(Sheet& sheet, Chance& chance) {
  // Blue for two draws out of three, violet for the third. One choice colours the whole cluster.
  const Stuff glass = chance.below(3) ? Stuff{ink(0xe0fbff), ink(0x78cdf0), ink(0x3872b8)}
                                      : Stuff{ink(0xf6e6ff), ink(0xb896f0), ink(0x6650b8)};
  // The upright crystal covers the two beside it, and the two that lean furthest come last, in
  // front. The more a crystal leans, the shorter it is: before the random factor the scale is 1 at
  // 0 degrees and 0.53 at 52.
  for (const float lean : {-16.0f, 20.0f, 0.0f, -48.0f, 52.0f}) {
    const float size = chance.between(0.85f, 1.1f) * (1 - std::abs(lean) / 110);
    const auto placed = [&](std::string_view outline) {
      // The order matters: the crystal is scaled and turned about its foot at the origin, and then
      // shifted by a fifth of its lean, so a lean of -48 puts the foot at -9.6. The outline and
      // both facets go through here with the same numbers and so stay aligned.
      return Path::read(outline).scaled(size, size).turned(lean).moved({lean / 5, 0});
    };
    outlined(sheet, placed("M-6 2 L-10 -48 0 -66 10 -48 6 2"), glass.middle, ink(0x1c2450, 0.85f));
    // The lit left facet and the dark right one leave a strip of the middle colour between them.
    sheet.fill(placed("M-6 2 L-10 -48 0 -66 -3 -46 -2 2"), glass.light, 0.85f);
    sheet.fill(placed("M6 2 L10 -48 0 -66 4 -46 3 2"), glass.dark, 0.7f);
  }
}

void paintHaystack(Sheet& sheet, Chance& chance) {
  // The pole and the body of the stack come from a shape string; the loose straws are painted over
  // them afterwards.
  drawScenery(
      sheet,
      "timber S5:0 -80 1 -108; straw M-48 -4 C-56 -50 -24 -90 0 -92 C24 -90 56 -50 48 -4 Q0 12 -48 -4");
  Path straws[2];
  for (int i = 0; i < 90; ++i) {
    const float u = chance.between(-1, 1);
    const float y = chance.between(-80, -14);
    // Follows the rounded side of the stack: at y = -80 straws start up to 15 from the middle, at
    // -14 up to 46. The root needs y above -88, so raising the top of the range past that means
    // changing this number too.
    const Spot from{u * 5.4f * std::sqrt(y + 88), y};
    // Straws hang 14 down and splay outward with u. They alternate between two Paths, 45 dark and
    // 45 light, so that two fills are enough.
    straws[i % 2].stroke({from, from + Spot{u * 4, 14}}, {0.5f, 1.5f, 0.5f});
  }
  sheet.fill(straws[0], ink(0x84602c), 0.6f);
  sheet.fill(straws[1], ink(0xfaecc0), 0.7f);
}

// Chance has no name here because nothing in the net varies. It is still a parameter so that the
// function fits the table's paint member.
void paintNet(Sheet& sheet, Chance&) {
  const Mask net = sheet.mask(
      Path::read("M-58 -92 Q0 -82 58 -92 Q60 -50 48 -26 Q20 -36 0 -18 Q-30 -34 -52 -22 Q-60 -60 -58 -92"));
  Path mesh;
  // Two sets of slanting lines cross to form the mesh. They run 80 sideways over a height of 80,
  // so x has to start far to the left, at -140, for those that lean right to reach the net's left
  // edge near -60.
  for (float x = -140; x < 70; x += 9) {
    mesh.stroke({{x, -96}, {x + 80, -16}}, {1.1f});
    mesh.stroke({{x + 80, -96}, {x, -16}}, {1.1f});
  }
  sheet.fill(net, ink(0xe8dcb8), 0.25f);
  // Cuts the mesh to the outline of the net; uncut, the lines would run far past it on both sides.
  sheet.fill(sheet.mask(mesh).within(net), ink(0x54442c), 0.85f);
}

/// The mill's great wooden gear.
void paintGear(Sheet& sheet, Chance&) {
  // The hub and the supports in the table's shapes use this same point, 0 -92, written out in the
  // string. Moving the axle means changing both.
  constexpr Spot axle{0, -92};
  Path wheel = Path().ring(axle, 76, 58);
  Path spokes;
  // Twenty teeth at 18 degrees make the full circle. A tooth reaches from 72 to 88 out from the
  // axle, so it sinks 4 into the rim, whose outer radius is 76, and stands out by 12.
  for (int i = 0; i < 20; ++i)
    wheel.add(Path().rect(-6, -180, 12, 16, 2).turned(18.0f * static_cast<float>(i), axle));
  // Three bars through the axle make six spokes, so half a turn is enough. They reach 62, a little
  // past the rim's inner radius of 58, and the rim painted after them covers their ends.
  for (float angle = 0.3f; angle < pi; angle += pi / 3) {
    const Spot reach = Spot{std::cos(angle), std::sin(angle)} * 62;
    spokes.stroke({axle - reach, axle + reach}, {11});
  }
  solid(sheet, spokes, stuff("wood"));
  solid(sheet, wheel, stuff("wood"));
}

// Neighbouring string literals join without a gap, and many shapes are split in the middle of
// their numbers. The space before a closing quote is therefore part of the data: without it "O0 "
// and "-19" in the net would run together. Positions in a string are written out in full, so
// moving an object means changing them all, along with any painter that shares the entry.
constexpr Scenery all[] = {
    {.name = "boulder", .size = {96, 72}, .paint = paintBoulder, .shadow = {46, 15}, .wild = true},
    {.name = "stalagmites", .size = {80, 116}, .paint = paintStalagmites, .shadow = {34, 12}, .wild = true},
    {.name = "crystals",
     .size = {80, 80},
     .paint = paintCrystals,
     .shadow = {30, 10},
     .wild = true,
     .light = ink(0x68b8ff, 0.9f)},
    {.name = "haystack", .size = {112, 114}, .paint = paintHaystack, .shadow = {56, 18}},
    {.name = "net",
     .size = {144, 108},
     .paint = paintNet,
     .shapes = "bamboo S5:-62 0 -60 -102 S5:62 0 60 -102; bamboo S4:-70 -92 70 -93; orange O-50 -24 4 4 O0 "
               "-19 4 4 O47 -27 4 4",
     .shadow = {60, 9}},
    {.name = "gear",
     .size = {192, 186},
     .paint = paintGear,
     .shapes = "timber S14:-46 -4 0 -92 S14:46 -4 0 -92; timber R-66 -12 132 14 2; iron O0 -92 14 14; ink O0 "
               "-92 5 5",
     .shadow = {84, 18}},
    {.name = "cracked_bell",
     .size = {112, 128},
     .shapes =
         "bronze S6:-11 -104 -9 -119 9 -119 11 -104; bronze M-46 -6 C-38 -30 -37 -56 -33 -80 Q-26 -106 0 "
         "-107 Q26 -106 33 -80 C37 -56 38 -30 46 -6 Q24 5 0 5 Q-24 5 -46 -6 Z; =45ink S2:-36 -74 0 -69 36 "
         "-74 S2:-38 -38 0 -32 38 -38 S3:-44 -14 0 -5 44 -14; =70gold O-23 -86 3 3 O-8 -84 3 3 O8 -84 3 3 "
         "O23 -86 3 3; ink S1 3 2 1:13 2 8 -14 15 -28 7 -44 12 -58; -90paper S9 5:10 -12 13 -27 S7 4:8 -43 "
         "11 -55; -80paper O30 4 9 3",
     .shadow = {48, 13}},
    {.name = "fence",
     .size = {64, 54},
     .shapes = "bamboo S5:-24 0 -25 -42 S5:-8 1 -7 -47 S5:8 0 8 -41 S5:24 1 25 -46; plank S4:-32 -31 32 -31 "
               "S4:-32 -14 32 -14",
     .shadow = {34, 6}},
    {.name = "laundry",
     .size = {176, 120},
     .shapes = "timber S6:-80 -2 -76 -104 S6:80 -2 76 -104; -ink S1.6:-76 -100 0 -92 76 -100; blue M-62 -98 "
               "L-22 -94 -24 "
               "-62 -14 -58 -14 -44 -32 -50 -32 -30 -54 -32 -54 -54 -70 -50 -70 -64 -60 -68; white R-10 -94 "
               "34 46 1; "
               "=20ink R-10 -74 34 2 0; red M34 -95 L68 -98 70 -54 58 -54 52 -76 48 -54 34 -54",
     .shadow = {76, 9}},
    {.name = "tea_table",
     .size = {128, 84},
     .shapes = "timber O-46 -16 15 9 O46 -16 15 9; timber R-54 -16 16 18 3 R38 -16 16 18 3; timber R-6 -30 "
               "12 28 2; "
               "granite O0 -36 38 15; clay O-8 -48 10 9; clay S3:0 -50 8 -55; clay O-8 -57 4 3; paper O12 "
               "-40 5 4 O22 "
               "-36 5 4; -50white S2 6 4:-14 -62 -18 -70 -12 -80",
     .shadow = {58, 14}},
    {.name = "hens",
     .size = {112, 60},
     .shapes = "white M-40 -12 C-46 -30 -26 -34 -20 -24 L-8 -34 Q-6 -8 -24 -6 Q-36 -4 -40 -12; red O-36 -29 "
               "4 4; white O-36 "
               "-24 6 6; orange M-42 -24 L-48 -21 -42 -20; orange S1.6:-26 -6 -26 2 S1.6:-20 -6 -20 2; clay "
               "M40 -10 C46 -28 "
               "26 -32 20 -22 L8 -32 Q6 -6 24 -4 Q36 -2 40 -10; red O36 -27 4 4; clay O36 -22 6 6; orange "
               "M42 -22 L48 -19 42 "
               "-18; orange S1.6:26 -4 26 4 S1.6:20 -4 20 4; glow O-2 -6 6 5 O6 2 5 4 O-12 4 5 4",
     .shadow = {46, 9}},
    {.name = "pile",
     .size = {64, 56},
     .shapes = "timber R-8 -40 16 62 4; plank O0 -39 8 4; straw S3:-8 -26 0 -23 8 -26 S3:-8 -21 0 -18 8 -21"},
    {.name = "lantern",
     .size = {64, 150},
     .shapes = "granite R-24 -12 24 13 3; timber S7:-12 -10 -12 -142; timber S5:-20 -134 22 -136; -ink "
               "S1.5:15 -134 15 -122; "
               "bronze R9 -125 12 34 1; red O15 -108 13 13; -70glow O13 -109 6 8; -red S3 1:15 -91 15 -76",
     .shadow = {20, 7},
     .light = firelight},
    {.name = "brazier",
     .size = {64, 96},
     .shapes =
         "iron S4:-14 0 -6 -32 S4:14 0 6 -32; flame M-14 -42 C-20 -60 -6 -62 -6 -74 Q2 -70 3 -90 C18 -70 20 "
         "-56 14 -42; "
         "-glow M-7 -42 Q-8 -54 2 -66 Q11 -52 7 -42; iron M-22 -46 L22 -46 Q18 -26 0 -26 Q-18 -26 -22 -46",
     .shadow = {22, 8},
     .light = firelight},
    {.name = "well",
     .size = {128, 130},
     .shapes = "granite M-42 -42 L-42 -10 C-36 10 36 10 42 -10 L42 -42; =40ink S1.2:-42 -26 0 -13 42 -26 "
               "S1.2:-18 -28 -18 -15 S1.2:20 -28 20 -15 S1.2:0 -13 0 4; "
               "granite O0 -42 42 16; ink O0 -42 31 10; -60water O0 -38 22 5; timber S8:-44 -24 -44 -112 "
               "S8:44 -24 44 -112; "
               "plank S11:-50 -102 50 -102; straw R-14 -110 28 16 4; -straw S2:0 -96 0 -76; plank M-10 -78 "
               "L10 -78 8 -58 -8 -58; "
               "iron S3:52 -102 60 -102 60 -86",
     .shadow = {54, 18}},
    {.name = "stall",
     .size = {192, 176},
     .shapes = "timber S6:-74 -2 -74 -132 S6:74 -2 74 -132; plank R-70 -44 140 42 2; =40timber R-70 -31 140 "
               "1.5 0 R-70 -17 140 1.5 0; "
               "plank M-78 -42 L-68 -66 68 -66 78 -42; straw O-44 -54 21 10 O0 -54 21 10 O44 -54 21 10; "
               "orange O-52 -60 7 7 O-37 -60 7 7 O-44 -66 7 7; leaf O-7 -61 9 8 O8 -62 9 8; bread O37 -60 8 "
               "6 O52 -60 8 6 O44 -66 8 6; "
               "paper M-72 -170 L72 -170 92 -122 92 -110 -92 -110 -92 -122; "
               "=red M-72 -170 L-51 -170 -66 -122 -66 -108 -92 -108 -92 -122 M-31 -170 L-10 -170 -13 -122 "
               "-13 -108 -39 -108 -39 -122 "
               "M72 -170 L51 -170 66 -122 66 -108 92 -108 92 -122 M31 -170 L10 -170 13 -122 13 -108 39 -108 "
               "39 -122; =25ink R-92 -122 184 14 0",
     .shadow = {92, 22}},
    {.name = "cart",
     .size = {160, 96},
     .shapes = "timber S6:20 -40 78 -16; straw O-24 -62 40 24; pink O-44 -76 9 8 O-12 -82 9 8 O2 -68 8 7; "
               "white O-28 -80 8 7 O-54 -64 7 7; "
               "plank R-68 -60 96 28 2; =40timber R-68 -47 96 1.5 0; timber S4:-46 -26 2 -26 S4:-22 -50 -22 "
               "-2 S4:-39 -43 -5 -9 S4:-39 -9 -5 -43; "
               "timber O-22 -26 28 28 O~-22 -26 22 22; iron O-22 -26 6 6",
     .shadow = {70, 14}},
    {.name = "rack",
     .size = {128, 146},
     .shapes = "wood S4:-28 -6 -28 -116 S4:0 -6 0 -104 S4:28 -6 28 -130; steel M-28 -142 L-22 -118 -28 -112 "
               "-34 -118 M-3 -100 L-3 -138 Q16 -124 7 -100; "
               "red O-28 -110 6 5; timber S8:-50 -2 -50 -84 S8:50 -2 50 -84; timber S7:-58 -72 58 -72 S7:-58 "
               "-16 58 -16",
     .shadow = {56, 10}},
    {.name = "dummy",
     .size = {80, 120},
     .shapes = "timber S10:0 -2 0 -90 S7:-34 -72 34 -72; straw R-16 -82 32 50 10; straw O0 -98 14 14; red "
               "S5:-16 -50 16 -50 S4:-13 -102 13 -102",
     .shadow = {26, 9}},
    {.name = "signpost",
     .size = {80, 104},
     .shapes = "timber S8:0 -2 0 -98; plank M-26 -92 L24 -92 36 -81 24 -70 -26 -70; plank M26 -64 L-22 -64 "
               "-34 -54 -22 -44 26 -44; "
               "-70ink S2.5:-16 -81 -4 -81 S2.5:3 -81 18 -81 S2.5:-16 -54 0 -54 S2.5:7 -54 17 -54",
     .shadow = {22, 8}},
    {.name = "stele",
     .size = {80, 124},
     .shapes = "granite M-23 -16 L-23 -98 C-20 -124 20 -124 23 -98 L23 -16; stone R-34 -20 68 22 4",
     .sign = {"石敢当", {0, -66}, 28, colour::cinnabar2, true},
     .shadow = {40, 12}},
    {.name = "jars",
     .size = {80, 66},
     .shapes = "clay O-12 -28 22 27; timber O-12 -53 14 5; slate O18 -15 17 18; ink O18 -30 10 3.5",
     .shadow = {38, 12}},
    {.name = "crates",
     .size = {96, 96},
     .shapes = "plank R-42 -46 46 46 2; =60timber S4:-40 -44 2 -2 R-42 -46 46 5 0 R-42 -5 46 5 0; plank R4 "
               "-38 40 40 2; "
               "=60timber S4:42 -36 6 0 R4 -38 40 5 0; plank R-24 -86 42 41 2; =60timber S4:-22 -84 16 -47 "
               "R-24 -86 42 5 0",
     .shadow = {48, 13}},
    {.name = "sacks",
     .size = {96, 72},
     .shapes = "paper M-20 -14 C-26 -44 -10 -54 -5 -56 L-10 -66 10 -66 5 -56 C10 -54 26 -44 20 -14; -wood "
               "S3:-6 -56 6 -56; "
               "bread R-44 -26 46 27 12; paper R-2 -24 46 27 12; =60red O21 -11 6 6",
     .shadow = {46, 13}},
    {.name = "millstone",
     .size = {192, 140},
     .shapes =
         "stone M-80 -46 L-80 -18 C-70 16 70 16 80 -18 L80 -46; granite O0 -46 80 30; -80white O0 -44 62 21; "
         "stone M-48 -84 L-48 -54 C-40 -32 40 -32 48 -54 L48 -84; granite O0 -84 48 18; "
         "=40ink S1.2:-44 -84 44 -84 S1.2:-28 -97 28 -71 S1.2:28 -97 -28 -71; timber S11:0 -84 0 -132; plank "
         "S8:-8 -112 90 -98",
     .shadow = {90, 26}},
    {.name = "boat",
     .size = {224, 96},
     .shapes = "-40white S1 2.5 1:-100 2 0 16 100 2; timber M-108 -44 Q0 -62 108 -48 Q0 -6 -108 -44; plank "
               "S7:-66 -46 -62 -32 S7:72 -48 68 -34; "
               "ink M-34 -28 C-64 -30 -60 -82 -34 -84; straw M-30 -26 Q-26 -70 -38 -84 L30 -84 Q52 -76 50 "
               "-26; =50timber S1.5:-8 -26 -8 -62 -16 -84 S1.5:12 -26 12 -62 4 -84 S1.5:32 -26 32 -62 22 -84 "
               "S1.5:-32 -58 50 -58; "
               "plank M-110 -46 Q0 -12 110 -50 Q92 -4 50 2 Q0 8 -50 2 Q-92 -4 -110 -46; =50timber S1.5:-98 "
               "-28 0 -14 98 -30; bamboo S3.5:60 -36 104 -90",
     .shadow = {104, 18}},
    {.name = "skiff",
     .size = {160, 50},
     .shapes = "-40white S1 2.5 1:-70 2 0 13 70 2; timber M-76 -32 Q0 -50 76 -34 Q0 -2 -76 -32; plank S7:-26 "
               "-38 -24 -22 S7:28 -38 26 -22; "
               "plank M-78 -33 Q0 -8 78 -35 Q62 -2 34 2 Q0 6 -34 2 Q-62 -2 -78 -33; bamboo S3.5:-40 -40 50 8",
     .shadow = {74, 14}},
};

}  // namespace

// Views the constant table without copying it. The array lives as long as the program, so callers
// may keep the span.
std::span<const Scenery> props() { return all; }

}  // namespace pv::art
