#include "art/ground/Scenery.h"

namespace pv::art {
namespace {

constexpr Stuff greyTiles{ink(0x93a2aa), ink(0x63737f), ink(0x36424d)};
constexpr Stuff greenTiles{ink(0x86b8a0), ink(0x4a8474), ink(0x244c48)};
constexpr Stuff brownTiles{ink(0xc09070), ink(0x8f6048), ink(0x52342a)};
constexpr Stuff thatch{ink(0xecd594), ink(0xc8a660), ink(0x866434)};
constexpr Stuff whitewash{ink(0xf6f0de), ink(0xe8dfc6), ink(0xbfb394)};
constexpr Stuff loam{ink(0xe2c696), ink(0xcfad78), ink(0xa38256)};
constexpr Stuff boards{ink(0xc29a66), ink(0xa67c4e), ink(0x7c5836)};
constexpr Stuff darkWood{ink(0x8c6240), ink(0x66432a), ink(0x40291a)};
constexpr Stuff lacquer{ink(0xd8664a), ink(0xab3b2a), ink(0x6c221c)};

/// A roof seen from the front. Its sides sag, and the ends of its eaves turn up by `lift`.
struct Roof {
  float eaves, ridge;  // heights
  float halfWidth, ridgeHalfWidth;
  float lift = 14;

  /// `u` runs from -1 on the left to 1, and `t` from 0 at the ridge to 1 at the eaves.
  Spot at(float u, float t) const {
    const float spread = lift < 0 ? std::sqrt(t) : t * (0.35f + 0.65f * t);
    return {u * std::lerp(ridgeHalfWidth, halfWidth, spread),
            -std::lerp(ridge, eaves, t) - lift * u * u * u * u * t * t};
  }
  std::vector<Spot> down(float u) const { return {at(u, 0), at(u, 0.33f), at(u, 0.67f), at(u, 1)}; }
  std::vector<Spot> across(float t) const {
    std::vector<Spot> spots;
    for (int i = -8; i <= 8; ++i) spots.push_back(at(static_cast<float>(i) / 8, t));
    return spots;
  }
  /// From the ridge down to `end`.
  Path outline(float end = 1) const {
    Path path = Path().move(at(-1, 0));
    for (int i = 0; i < 8; ++i) path.line(at(1, end * static_cast<float>(i) / 8));
    for (const Spot spot : across(end)) path.line({-spot.x, spot.y});
    for (int i = 7; i > 0; --i) path.line(at(-1, end * static_cast<float>(i) / 8));
    return path;
  }
};

void paintTiles(Sheet& sheet, Chance& chance, const Roof& roof, const Stuff& tiles) {
  outlined(sheet, Path().stroke(roof.across(1), {5, 11, 11, 11, 5}).moved({0, 5}), darkWood.dark);
  outlined(sheet, roof.outline(),
           along({-30, -roof.ridge}, {10, -roof.eaves},
                 {mix(tiles.middle, tiles.dark, 0.4f), tiles.middle, mix(tiles.middle, tiles.light, 0.4f)}));
  Path courses;
  for (float t = 1; t > 0.05f; t -= 13 / (roof.ridge - roof.eaves)) courses.stroke(roof.across(t), {1.2f});
  sheet.fill(courses, tiles.dark, 0.45f);
  Path ribs;
  Path ends;
  Path weathered;
  const float step = 1 / std::round(roof.halfWidth / 15);
  for (float u = step / 2 - 1; u < 1; u += step) {
    ribs.stroke(roof.down(u), {4, 5.5f});
    ends.ellipse(roof.at(u, 1), 4, 4);
    const float t = chance.between(0.05f, 0.8f);
    weathered.stroke({roof.at(u, t), roof.at(u, t + chance.between(0.05f, 0.2f))}, {4.5f});
  }
  sheet.fill(ribs.moved({3, 0}), tiles.dark, 0.75f);
  sheet.fill(ribs, along({0, -roof.ridge}, {0, -roof.eaves}, {tiles.middle, tiles.light}));
  sheet.fill(weathered, ink(0xd4dcc0), 0.3f);
  outlined(sheet, ends, tiles.light, fade(tiles.dark, 0.9f));
  Path ridge = Path().stroke({roof.at(-1, 0), roof.at(1, 0)}, {13});
  for (const float side : {-1.0f, 1.0f}) {
    outlined(sheet, Path().stroke(roof.down(side), {9, 8, 6}), mix(tiles.middle, tiles.dark, 0.4f));
    const Spot end = roof.at(side, 0);
    ridge.stroke({end - Spot{side * 16, 0}, end + Spot{side * 6, -5}, end + Spot{side * 15, -21}},
                 {13, 11, 3});
  }
  outlined(sheet, ridge,
           along({0, -roof.ridge - 9}, {0, -roof.ridge + 7}, {tiles.light, tiles.middle, tiles.dark}));
}

void paintThatch(Sheet& sheet, Chance& chance, const Roof& roof) {
  for (const float end : {1.0f, 0.68f, 0.36f}) {
    Path layer = roof.outline(end);
    Path dark;
    Path light;
    for (float u = -1; u <= 1; u += 4.5f / roof.halfWidth) {
      layer.stroke({roof.at(u, end - 0.1f), roof.at(u, end) + Spot{u * 2, chance.between(1, 8)}}, {7, 2.5f});
      const float from = end - chance.between(0.1f, 0.32f);
      (chance.below(2) ? dark : light)
          .stroke({roof.at(u, from), roof.at(u, std::min(from + 0.2f, end))}, {0.6f, 1.8f, 0.6f});
    }
    sheet.fill(sheet.mask(layer.moved({0, 6})).soft(4 * sheet.scale()), ink(0x3c2814), 0.4f, Sheet::Inside);
    outlined(sheet, layer,
             along(roof.at(-0.05f, end - 0.36f), roof.at(0, end),
                   {thatch.middle, mix(thatch.middle, thatch.light, 0.7f)}),
             ink(0x4c3418, end == 1 ? 0.9f : 0.4f));
    sheet.fill(dark, thatch.dark, 0.6f);
    sheet.fill(light, ink(0xfaecc0), 0.7f);
  }
  outlined(sheet, Path().stroke({roof.at(-1.04f, 0), roof.at(0, 0.02f), roof.at(1.04f, 0)}, {16}),
           along({0, -roof.ridge - 8}, {0, -roof.ridge + 10}, {thatch.light, thatch.dark}));
  Path ties;
  for (float u = -0.9f; u < 1; u += 0.36f) ties.rect(roof.at(u, 0).x - 2, -roof.ridge - 7, 4, 17, 2);
  sheet.fill(ties, darkWood.middle);
}

void paintPost(Sheet& sheet, float x, float bottom, float top, float width, const Stuff& wood) {
  outlined(sheet, Path().rect(x - width / 2, -top, width, top - bottom, 2),
           along({x - width / 2, 0}, {x + width / 2, 0}, {wood.light, wood.middle, wood.dark}));
}

/// Paper behind a lattice.
void paintWindow(Sheet& sheet, Spot centre, Spot size, const Stuff& wood) {
  const Spot corner = centre - size * 0.5f;
  outlined(sheet, Path().rect(corner.x - 4, corner.y - 4, size.x + 8, size.y + 8, 1), wood.middle);
  sheet.fill(Path().rect(corner.x, corner.y, size.x, size.y),
             along(corner, corner + Spot{0, size.y}, {ink(0xc4a870), ink(0xf8e8b8)}));
  Path lattice;
  for (float x = 1; x < 4; ++x) lattice.rect(corner.x + x * size.x / 4 - 1, corner.y, 2, size.y);
  for (float y = 1; y < 4; ++y) lattice.rect(corner.x, corner.y + y * size.y / 4 - 1, size.x, 2);
  sheet.fill(lattice, wood.dark, 0.9f);
}

void paintDoor(Sheet& sheet, Spot sill, float height, const Stuff& wood) {
  const auto placed = [&](std::string_view outline) {
    return Path::read(outline).scaled(1, height / 100).moved(sill);
  };
  outlined(sheet, placed("R-34 -105 68 105 1"), darkWood.dark);
  sheet.fill(placed("R-29 -100 28 98 1 R1 -100 28 98 1"),
             along(sill - Spot{0, height}, sill, {wood.dark, wood.middle, wood.light}));
  sheet.fill(placed("R-20 -100 1 98 0 R-11 -100 1 98 0 R10 -100 1 98 0 R19 -100 1 98 0"), wood.dark, 0.6f);
  outlined(sheet, placed("O-7 -46 3.5 4 O7 -46 3.5 4"), colour::bronze3);
}

struct Storey {
  float halfWidth, floor, ceiling;
  Stuff wall, wood;
  /// A letter for each bay between two posts: d a door, w a window, . a bare wall.
  std::string_view bays;
};

void paintStorey(Sheet& sheet, Chance& chance, const Storey& storey) {
  const float height = storey.ceiling - storey.floor;
  const Path wall = Path().rect(-storey.halfWidth, -storey.ceiling, 2 * storey.halfWidth, height);
  outlined(sheet, wall,
           along({0, -storey.ceiling}, {0, -storey.floor},
                 {storey.wall.light, storey.wall.light, storey.wall.middle}));
  Path stains;
  for (float x = 16 - storey.halfWidth; x < storey.halfWidth - 16; x += 22)
    stains.ellipse({x, -storey.floor - 8}, 16, chance.between(4, 22));
  sheet.fill(sheet.mask(stains).soft(6 * sheet.scale()).within(sheet.mask(wall)), storey.wall.dark, 0.6f);
  const float bay = 2 * storey.halfWidth / static_cast<float>(storey.bays.size());
  float x = -storey.halfWidth;
  for (const char use : storey.bays) {
    if (use == 'd') paintDoor(sheet, {x + bay / 2, -storey.floor}, height - 30, storey.wood);
    if (use == 'w')
      paintWindow(sheet, {x + bay / 2, -storey.floor - height * 0.47f}, {std::min(bay - 30, 52.0f), 42},
                  storey.wood);
    paintPost(sheet, x, storey.floor, storey.ceiling, 11, storey.wood);
    x += bay;
  }
  paintPost(sheet, x, storey.floor, storey.ceiling, 11, storey.wood);
  // The shadow of the eaves.
  sheet.fill(wall, along({0, 14 - storey.ceiling}, {0, 52 - storey.ceiling},
                         {ink(0x2a2030, 0.55f), ink(0x2a2030, 0)}));
}

/// The stone platform of a building, with the building's shadow on the ground to its right.
void paintPlinth(Sheet& sheet, float halfWidth, float height, float depth) {
  const Path ground = Path().polygon({{-halfWidth - 4, 8},
                                      {halfWidth + 14, 12},
                                      {halfWidth + 44, -30},
                                      {halfWidth + 40, -depth},
                                      {-halfWidth, -depth}});
  sheet.fill(sheet.mask(ground).soft(12 * sheet.scale()), ink(0x14282a), 0.36f);
  outlined(sheet, Path().rect(-halfWidth, -height, 2 * halfWidth, height, 2), ink(0x939890));
  Path joints;
  for (float x = 30 - halfWidth; x < halfWidth; x += 41) joints.rect(x, -height, 1.4f, height);
  sheet.fill(joints, ink(0x4c5250), 0.7f);
  sheet.fill(Path().rect(-halfWidth, -height, 2 * halfWidth, 7, 2), ink(0xcfd0c2));
}

void paintSteps(Sheet& sheet, float x, float halfWidth, float top) {
  for (float y = -top + 4; y < 8; y += 9) {
    outlined(sheet, Path().rect(x - halfWidth, y, 2 * halfWidth, 9, 1),
             along({0, y}, {0, y + 9}, {ink(0xdcdccf), ink(0xc4c6ba), ink(0x858b85)}));
    halfWidth += 3;
  }
}

/// A red lantern on a cord that hangs from `hook`.
void paintLantern(Sheet& sheet, Spot hook) {
  sheet.fill(Path::read("R-.8 0 1.6 12 0 R-1.5 36 3 13 1").moved(hook), colour::bronze2);
  outlined(sheet, Path::read("R-6 9 12 29 1").moved(hook), colour::bronze3);
  outlined(sheet, Path::read("O0 23.5 13 12").moved(hook),
           around(hook + Spot{-3, 21}, 16, {ink(0xffb070), ink(0xe0482c), ink(0x9c241c)}));
  sheet.fill(Path::read("S.8:-4 12 -7 23 -4 35 S.8:4 12 7 23 4 35").moved(hook), lacquer.dark, 0.6f);
}

void paintCottage(Sheet& sheet, Chance& chance) {
  const bool doorLeft = chance.below(2);
  paintPlinth(sheet, 138, 14, 130);
  paintStorey(sheet, chance, {128, 12, 132, loam, darkWood, doorLeft ? "dw." : ".wd"});
  paintThatch(sheet, chance,
              {.eaves = 122, .ridge = 246, .halfWidth = 158, .ridgeHalfWidth = 88, .lift = -6});
  // Strings of peppers and of maize dry on the bare wall.
  const Spot hook{doorLeft ? 74.0f : -96.0f, -100};
  const Path string = Path::read("O0 0 5 7 O-2 11 6 7 O2 22 6 7 O-1 33 5 7 O0 43 3 6").moved(hook);
  outlined(sheet, string, lacquer.light);
  outlined(sheet, string.moved({22, -3}), ink(0xf0c450));
}

void paintHut(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 102, 12, 110);
  paintStorey(sheet, chance, {92, 10, 126, boards, darkWood, "wd"});
  paintThatch(sheet, chance,
              {.eaves = 116, .ridge = 222, .halfWidth = 124, .ridgeHalfWidth = 44, .lift = -8});
}

void paintHouse(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 168, 20, 150);
  paintStorey(sheet, chance, {154, 16, 142, whitewash, darkWood, "wdw"});
  paintSteps(sheet, 0, 38, 16);
  outlined(sheet, Path::read("R-46 -104 9 66 0 R37 -104 9 66 0"), lacquer.light);  // couplets beside the door
  paintTiles(sheet, chance, {.eaves = 136, .ridge = 256, .halfWidth = 186, .ridgeHalfWidth = 158, .lift = 10},
             greyTiles);
}

void paintHall(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 214, 32, 180);
  paintStorey(sheet, chance, {190, 28, 166, whitewash, lacquer, "wwdww"});
  paintSteps(sheet, 0, 52, 30);
  for (const float x : {-114.0f, 114.0f}) paintLantern(sheet, {x, -156});
  paintTiles(sheet, chance, {.eaves = 162, .ridge = 250, .halfWidth = 244, .ridgeHalfWidth = 140, .lift = 30},
             greenTiles);
  paintStorey(sheet, chance, {128, 244, 290, lacquer, lacquer, "....."});
  paintTiles(sheet, chance, {.eaves = 288, .ridge = 358, .halfWidth = 178, .ridgeHalfWidth = 96, .lift = 26},
             greenTiles);
}

void paintInn(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 166, 18, 170);
  paintStorey(sheet, chance, {152, 14, 140, boards, darkWood, "wdww"});
  paintSteps(sheet, -38, 38, 14);
  paintTiles(sheet, chance, {.eaves = 136, .ridge = 178, .halfWidth = 186, .ridgeHalfWidth = 140, .lift = 16},
             brownTiles);
  paintStorey(sheet, chance, {126, 176, 272, whitewash, darkWood, "www"});
  Path rail = Path::read("R-134 -202 268 5 1 R-134 -181 268 5 1");
  for (float x = -132; x < 134; x += 13) rail.rect(x, -200, 3.5f, 22);
  outlined(sheet, rail, lacquer.middle);
  paintTiles(sheet, chance, {.eaves = 268, .ridge = 356, .halfWidth = 168, .ridgeHalfWidth = 92, .lift = 24},
             brownTiles);
  for (const float x : {-166.0f, 166.0f}) paintLantern(sheet, {x, -134});
}

void paintPavilion(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 104, 22, 90);
  outlined(sheet, Path::read("M-104 -20 L-88 -70 88 -70 104 -20"),
           along({0, -70}, {0, -20}, {ink(0x868c88), ink(0xc4c6ba)}));
  for (const float x : {-62.0f, 62.0f})
    paintPost(sheet, x, 60, 170, 11, {lacquer.middle, lacquer.dark, lacquer.dark});
  drawScenery(sheet, "granite R-7 -62 14 24 2 R-46 -48 18 15 5 R28 -48 18 15 5; granite O0 -64 27 10");
  for (const float x : {-84.0f, 84.0f}) paintPost(sheet, x, 22, 170, 13, lacquer);
  paintSteps(sheet, 0, 36, 20);
  paintTiles(sheet, chance, {.eaves = 156, .ridge = 246, .halfWidth = 128, .ridgeHalfWidth = 12, .lift = 28},
             greyTiles);
}

/// Two posts under a small roof, with a beam between them.
void paintArch(Sheet& sheet, Chance& chance, float halfWidth, float height, const Stuff& wood,
               const Stuff& tiles) {
  for (const float x : {-halfWidth, halfWidth}) {
    sheet.fill(sheet.mask(Path().ellipse({x + 10, 0}, 30, 11)).soft(7 * sheet.scale()), ink(0x14282a), 0.4f);
    paintPost(sheet, x, 10, height, 18, wood);
    solid(sheet, Path().rect(x - 16, -26, 32, 28, 5), stuff("stone"));
  }
  outlined(sheet, Path().rect(-halfWidth - 24, 24 - height, 2 * halfWidth + 48, 14, 3),
           along({0, 24 - height}, {0, 38 - height}, {wood.light, wood.dark}));
  paintTiles(sheet, chance,
             {.eaves = height,
              .ridge = height + 46,
              .halfWidth = halfWidth + 46,
              .ridgeHalfWidth = halfWidth - 4,
              .lift = 18},
             tiles);
}

void paintGate(Sheet& sheet, Chance& chance) {
  paintArch(sheet, chance, 128, 204, lacquer, greyTiles);
  for (const float x : {-88.0f, 88.0f}) paintLantern(sheet, {x, -166});
}

void paintBellFrame(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 96, 14, 40);
  paintArch(sheet, chance, 64, 176, darkWood, greenTiles);
}

constexpr Scenery all[] = {
    {.name = "cottage", .size = {320, 260}, .paint = paintCottage},
    {.name = "hut", .size = {256, 236}, .paint = paintHut},
    {.name = "house", .size = {384, 284}, .paint = paintHouse},
    {.name = "hall",
     .size = {480, 386},
     .paint = paintHall,
     .shapes = "ink R-46 -274 92 32 2",
     .sign = {"议事堂", {0, -257}, 27}},
    {.name = "inn",
     .size = {384, 384},
     .paint = paintInn,
     .shapes = "timber S4:126 -250 206 -268; blue M172 -259 L204 -266 206 -180 190 -192 173 -176; "
               "clay O128 -20 17 20 O98 -14 13 15; red O128 -39 10 4 O98 -28 8 3",
     .sign = {"酒", {189, -226}, 28, colour::paper}},
    {.name = "pavilion", .size = {256, 280}, .paint = paintPavilion, .shapes = "bronze O0 -262 8 10"},
    {.name = "gate",
     .size = {352, 276},
     .paint = paintGate,
     .shapes = "ink R-60 -190 120 36 3",
     .sign = {"出入平安", {0, -172}, 27}},
    // The bell is gone: a hook with a cut rope is left, and the beam that struck it.
    {.name = "bell_frame",
     .size = {224, 250},
     .paint = paintBellFrame,
     .shapes = "straw S4.5:0 -138 1 -120 -1 -108; -straw S1.6:-1 -108 -6 -97 S1.6:-1 -108 0 -95 S1.6:-1 -108 "
               "5 -98; "
               "iron O0 -138 7 8 O~0 -138 3.5 4.5; red S5 7 3:-46 -140 -43 -118 -48 -96 S5 7 3:46 -140 49 "
               "-120 44 -100; "
               "plank S13:-34 -20 30 -25"},
};

}  // namespace

std::span<const Scenery> buildings() { return all; }

}  // namespace pv::art
