/*
 * Paints the fronts of buildings with their foot at the origin, and lists them together with
 * scenery made of shapes alone. Painters take heights above the ground and negate them, since y
 * runs down on the sheet. Order gives depth: the plinth with its shadow comes first, then the
 * storey, then the roof, which hides the top of the walls; an upper storey follows the roof below
 * it. The same chance passes through the painters in turn, so an added or dropped draw alters what
 * later ones get. Light comes from the left.
 */
#include "art/ground/Scenery.h"

namespace pv::art {
namespace {

// Tones run from light through middle to dark. The painters shade by these places, so a new stuff
// must keep the order.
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
  // A negative value lets the ends of the eaves droop and also makes the sides bulge, as the
  // thatched roofs need.
  float lift = 14;

  /// `u` runs from -1 on the left to 1, and `t` from 0 at the ridge to 1 at the eaves.
  Spot at(float u, float t) const {
    // The share of the way from the ridge's half width to that of the eaves. Halfway down, a tiled
    // roof has covered 0.5 * 0.675 = 0.34 of it and hangs inside the straight line, while thatch
    // has covered 0.71 and bulges outside. The root needs a t of 0 or more.
    const float spread = lift < 0 ? std::sqrt(t) : t * (0.35f + 0.65f * t);
    // The fourth power keeps the eaves nearly level in the middle: a lift of 30 raises them by 30
    // at u = 1 but by less than 2 at u = 0.5. The square of t makes the effect fade towards the
    // ridge.
    return {u * std::lerp(ridgeHalfWidth, halfWidth, spread),
            -std::lerp(ridge, eaves, t) - lift * u * u * u * u * t * t};
  }
  std::vector<Spot> down(float u) const { return {at(u, 0), at(u, 0.33f), at(u, 0.67f), at(u, 1)}; }
  std::vector<Spot> across(float t) const {
    std::vector<Spot> spots;
    for (int i = -8; i <= 8; ++i) spots.push_back(at(static_cast<float>(i) / 8, t));
    return spots;
  }
  /// The outline of the roof from the ridge down to `end`.
  Path outline(float end = 1) const {
    Path path = Path().move(at(-1, 0));
    // Goes down the right side, along the lower edge from right to left and up the left side. The
    // spots of across run from left to right, so their x is negated, which works because the roof
    // is symmetrical. Both side loops leave out the lower corners, since across supplies them.
    for (int i = 0; i < 8; ++i) path.line(at(1, end * static_cast<float>(i) / 8));
    for (const Spot spot : across(end)) path.line({-spot.x, spot.y});
    for (int i = 7; i > 0; --i) path.line(at(-1, end * static_cast<float>(i) / 8));
    return path;
  }
};

void paintTiles(Sheet& sheet, Chance& chance, const Roof& roof, const Stuff& tiles) {
  // The board under the eaves goes first and 5 lower, so that the roof painted over it leaves only
  // its lower edge in sight.
  outlined(sheet, Path().stroke(roof.across(1), {5, 11, 11, 11, 5}).moved({0, 5}), darkWood.dark);
  outlined(sheet, roof.outline(),
           along({-30, -roof.ridge}, {10, -roof.eaves},
                 {mix(tiles.middle, tiles.dark, 0.4f), tiles.middle, mix(tiles.middle, tiles.light, 0.4f)}));
  Path courses;
  // Courses lie 13 pixels of height apart, counted up from the eaves. A roof 120 high gives a step
  // of 0.108 and nine courses, and the bound of 0.05 keeps them off the ridge. With the ridge
  // below the eaves, t would grow and the loop would not end.
  for (float t = 1; t > 0.05f; t -= 13 / (roof.ridge - roof.eaves)) courses.stroke(roof.across(t), {1.2f});
  sheet.fill(courses, tiles.dark, 0.45f);
  Path ribs;
  Path ends;
  Path weathered;
  // Rounded so that whole ribs fill the width evenly. A half width of 186 gives a step of 1/12, so
  // 24 ribs about 15.5 apart at the eaves, the first one half a step in from the edge. A half
  // width under 7.5 would round to 0 and leave no valid step.
  const float step = 1 / std::round(roof.halfWidth / 15);
  for (float u = step / 2 - 1; u < 1; u += step) {
    ribs.stroke(roof.down(u), {4, 5.5f});
    ends.ellipse(roof.at(u, 1), 4, 4);
    // The stretch ends at 0.8 + 0.2 = 1 at most, so it does not pass the eaves.
    const float t = chance.between(0.05f, 0.8f);
    weathered.stroke({roof.at(u, t), roof.at(u, t + chance.between(0.05f, 0.2f))}, {4.5f});
  }
  sheet.fill(ribs.moved({3, 0}), tiles.dark, 0.75f);
  sheet.fill(ribs, along({0, -roof.ridge}, {0, -roof.eaves}, {tiles.middle, tiles.light}));
  sheet.fill(weathered, ink(0xd4dcc0), 0.3f);
  outlined(sheet, ends, tiles.light, fade(tiles.dark, 0.9f));
  // Gathers the ridge and its two upturned tips in one path. Painted last, it gets one outline all
  // around and covers the upper ends of the ribs and of the side tiles.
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

// Lays three layers of straw. Each reaches from the ridge down to its own end, and the longest is
// painted first, so a shorter one lies on top and leaves the lower part of the one before in
// sight.
void paintThatch(Sheet& sheet, Chance& chance, const Roof& roof) {
  for (const float end : {1.0f, 0.68f, 0.36f}) {
    Path layer = roof.outline(end);
    Path dark;
    Path light;
    // The step is a share of the half width, which puts the strands about 4.5 pixels apart at the
    // eaves: some 70 in a layer for a half width of 158.
    for (float u = -1; u <= 1; u += 4.5f / roof.halfWidth) {
      layer.stroke({roof.at(u, end - 0.1f), roof.at(u, end) + Spot{u * 2, chance.between(1, 8)}}, {7, 2.5f});
      // In the shortest layer, whose end is 0.36, this is still 0.04 or more, so Roof::at gets no
      // negative t for its root.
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
  // The roll passes the ends of the ridge by 4 percent and sags in the middle by 0.02 of the
  // roof's height, about 2.5 pixels on a roof 124 high.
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
  // Three bars each way make four by four panes. A bar is 2 thick, so 1 is taken off to centre it:
  // with a width of 52 the first runs from 12 to 14.
  for (float x = 1; x < 4; ++x) lattice.rect(corner.x + x * size.x / 4 - 1, corner.y, 2, size.y);
  for (float y = 1; y < 4; ++y) lattice.rect(corner.x, corner.y + y * size.y / 4 - 1, size.x, 2);
  sheet.fill(lattice, wood.dark, 0.9f);
}

void paintDoor(Sheet& sheet, Spot sill, float height, const Stuff& wood) {
  // The outlines are written for a door 100 high with the middle of its sill at the origin. Only
  // the height is scaled: in the house, 142 - 16 - 30 = 96 gives 0.96, while the frame stays 68
  // wide. Bays with a door need about that width; the narrowest here has 75.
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
  // Heights above the ground. On the plinths below, the floor lies 2 to 4 under the top of the
  // stone, and ceilings lie above the eaves, so that no gap opens between stone, wall and roof.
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
  // Cut to the wall, because the tallest stains reach 14 below the floor and blurring widens them
  // further.
  sheet.fill(sheet.mask(stains).soft(6 * sheet.scale()).within(sheet.mask(wall)), storey.wall.dark, 0.6f);
  // Bays are equally wide. There must be at least one letter, since their number is the divisor.
  const float bay = 2 * storey.halfWidth / static_cast<float>(storey.bays.size());
  float x = -storey.halfWidth;
  for (const char use : storey.bays) {
    if (use == 'd') paintDoor(sheet, {x + bay / 2, -storey.floor}, height - 30, storey.wood);
    // Leaves at least 15 of wall on either side and stops at a width of 52: a bay of 76 gets a
    // window of 46, one of 84 a window of 52.
    if (use == 'w')
      paintWindow(sheet, {x + bay / 2, -storey.floor - height * 0.47f}, {std::min(bay - 30, 52.0f), 42},
                  storey.wood);
    // The left post of the bay, painted after its door so that it covers the edge of the frame in
    // a narrow bay. One more post after the loop closes the right end, so three bays have four
    // posts.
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
  // The depth reaches up the sheet, which stands for the ground behind the front, and serves only
  // the shadow. The stone and the walls are painted over it, so it shows mainly on the right, up
  // to 44 past the plinth.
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
  // Steps are 9 high and go down past the ground line, each 3 wider on either side than the one
  // above. A top of 16 gives three of them, at y = -12, -3 and 6.
  for (float y = -top + 4; y < 8; y += 9) {
    outlined(sheet, Path().rect(x - halfWidth, y, 2 * halfWidth, 9, 1),
             along({0, y}, {0, y + 9}, {ink(0xdcdccf), ink(0xc4c6ba), ink(0x858b85)}));
    halfWidth += 3;
  }
}

/// A red lantern on a cord that hangs from `hook`.
void paintLantern(Sheet& sheet, Spot hook) {
  // Measured down from the hook: a cord of 12, a body centred on 23.5 and a tassel that ends at
  // 49. The body is painted over cord, tassel and caps, so that just their ends show.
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
  // The bare bay is the outer 85 pixels of the wall, on the side away from the door. With the
  // second string 22 to the right of the first, the pair hangs at 74 and 96 or at -96 and -74,
  // inside that bay either way.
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
  // Painted before the lower roof, so that the board under its eaves covers the hooks.
  for (const float x : {-114.0f, 114.0f}) paintLantern(sheet, {x, -156});
  paintTiles(sheet, chance, {.eaves = 162, .ridge = 250, .halfWidth = 244, .ridgeHalfWidth = 140, .lift = 30},
             greenTiles);
  // Starts at 244, which is 6 below the ridge of the lower roof, and is narrower than that ridge,
  // 128 against 140. Painted after that roof, it stands on it without a gap.
  paintStorey(sheet, chance, {128, 244, 290, lacquer, lacquer, "....."});
  paintTiles(sheet, chance, {.eaves = 288, .ridge = 358, .halfWidth = 178, .ridgeHalfWidth = 96, .lift = 26},
             greenTiles);
}

void paintInn(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 166, 18, 170);
  paintStorey(sheet, chance, {152, 14, 140, boards, darkWood, "wdww"});
  // The steps must meet the door: four bays of 76 start at -152, so the middle of the second is
  // -152 + 1.5 * 76 = -38. Change the bays or the half width and this moves too.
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

// With no walls, depth comes from the order and from the height on the sheet. The floor narrows
// from 104 in front to 88 at the back, the rear posts start at 60 and closer together, the table
// follows them, and the front posts start at 22. The roof comes last and hides the tops of the
// posts, which end at 170, above eaves at 156.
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
  // The stone foot is painted after the post and hides its lower end.
  for (const float x : {-halfWidth, halfWidth}) {
    sheet.fill(sheet.mask(Path().ellipse({x + 10, 0}, 30, 11)).soft(7 * sheet.scale()), ink(0x14282a), 0.4f);
    paintPost(sheet, x, 10, height, 18, wood);
    solid(sheet, Path().rect(x - 16, -26, 32, 28, 5), stuff("stone"));
  }
  // The beam spans from 24 to 38 below the given height, and what hangs from it relies on that. A
  // height of 204 puts its lower edge at 166, where paintGate hooks its lanterns; 176 puts it at
  // 138, where the rope in the shapes of the bell frame begins.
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

// The buildings of the estate. Each is known at a glance by its outline and by what stands before it.

void paintGrocery(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 158, 14, 140);
  paintStorey(sheet, chance, {142, 12, 140, boards, darkWood, "w.w"});
  paintTiles(sheet, chance, {.eaves = 136, .ridge = 226, .halfWidth = 172, .ridgeHalfWidth = 140, .lift = 12},
             brownTiles);
}

void paintDistillery(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 150, 12, 130);
  // The door takes the left bay, which ends near x = -45. The two bare ones lie behind the vat and
  // the jars that the shapes add from x = -8 to the right.
  paintStorey(sheet, chance, {134, 10, 128, loam, darkWood, "d.."});
  paintThatch(sheet, chance,
              {.eaves = 118, .ridge = 214, .halfWidth = 158, .ridgeHalfWidth = 104, .lift = -6});
}

void paintKitchen(Sheet& sheet, Chance& chance) {
  // Smoke and chimney go first so that the roof covers the foot of the chimney, which reaches down
  // to 154, far below the ridge at 222. The smithy does the same.
  drawScenery(
      sheet,
      "-30white S10 22 34 20:84 -282 96 -306 82 -336 100 -366; clay R66 -284 36 130 2; slate R60 -290 "
      "48 12 2; =40ink S1.2:66 -262 102 -262 S1.2:66 -240 102 -240 S1.2:66 -218 102 -218");
  paintPlinth(sheet, 150, 14, 130);
  paintStorey(sheet, chance, {134, 12, 130, whitewash, darkWood, "w.d"});
  paintTiles(sheet, chance, {.eaves = 126, .ridge = 222, .halfWidth = 162, .ridgeHalfWidth = 128, .lift = 8},
             greyTiles);
}

void paintSmithy(Sheet& sheet, Chance& chance) {
  drawScenery(sheet,
              "-45ink S12 26 40 24:-84 -270 -98 -300 -80 -330 -96 -360; granite R-106 -276 44 130 2; "
              "slate R-112 -282 56 14 2; -70flame O-84 -280 14 6");
  paintPlinth(sheet, 150, 14, 130);
  paintStorey(sheet, chance, {134, 12, 132, darkWood, darkWood, "..w"});
  paintTiles(sheet, chance, {.eaves = 128, .ridge = 204, .halfWidth = 166, .ridgeHalfWidth = 118, .lift = 4},
             {ink(0x6e7880), ink(0x454f58), ink(0x232a30)});
}

void paintCommandHall(Sheet& sheet, Chance& chance) {
  paintPlinth(sheet, 160, 56, 140);
  // A top of 52 gives seven steps, and their half width grows from 46 to 64. They may precede the
  // storey here because its wall starts at 54, above the highest step.
  paintSteps(sheet, 0, 46, 52);
  paintStorey(sheet, chance, {112, 54, 160, lacquer, lacquer, ".d."});
  paintTiles(sheet, chance, {.eaves = 156, .ridge = 246, .halfWidth = 146, .ridgeHalfWidth = 40, .lift = 26},
             greyTiles);
}

// Entries without a painter, such as altar and plot, consist of shapes and at most a sign. A board
// among the shapes and the sign on it are placed separately and must move together: the gate's
// board spans from -190 to -154, so its sign is centred on -172.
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
    {.name = "grocery",
     .size = {352, 250},
     .paint = paintGrocery,
     .shapes =
         "timber S6:-112 -2 -112 -98 S6:112 -2 112 -98; plank R-108 -42 216 40 2; =40timber R-108 -29 216 "
         "1.5 "
         "0 R-108 -15 216 1.5 0; plank M-118 -40 L-106 -62 106 -62 118 -40; "
         "straw O-78 -52 24 10 O-26 -52 24 10 O26 -52 24 10 O78 -52 24 10; orange O-88 -58 8 8 O-70 -58 8 8 "
         "O-79 -66 8 8; leaf O-36 -60 11 9 O-17 -60 11 9; red O18 -58 8 8 O35 -58 8 8 O26 -66 8 8; bread O70 "
         "-59 10 7 O88 -59 10 7 O79 -66 10 7; "
         "paper M-112 -126 L112 -126 136 -88 136 -78 -136 -78 -136 -88; =blue M-112 -126 L-80 -126 -98 -88 "
         "-98 -76 -136 -76 -136 -88 M-48 -126 L-16 -126 -20 -88 -20 -76 -58 -76 -58 -88 M16 -126 L48 -126 "
         "58 -88 58 -76 20 -76 20 -88 M80 -126 L112 -126 136 -88 136 -76 98 -76 98 -88; ink R-52 -172 104 36 "
         "2",
     .sign = {"杂货", {0, -154}, 30}},
    {.name = "distillery",
     .size = {330, 236},
     .paint = paintDistillery,
     .shapes =
         "-35white S8 16 24 14:30 -104 24 -126 38 -148 30 -170; timber M-8 -6 L-2 -60 62 -60 68 -6 Q30 6 -8 "
         "-6; =40ink S2:-5 -24 65 -24 S2:-3 -44 63 -44; bamboo M2 -60 L58 -60 38 -98 22 -98; bamboo S6:54 "
         "-70 84 -62 96 -40; "
         "clay O104 -24 24 26 O140 -18 20 21 O122 -58 22 23; red O104 -48 14 6 O140 -37 12 5 O122 -80 13 6; "
         "paper M97 -34 L104 -41 111 -34 104 -27 M134 -19 L140 -25 146 -19 140 -13 M115 -60 L122 -67 129 -60 "
         "122 -53",
     .sign = {"酿", {122, -59}, 15, colour::cinnabar1}},
    {.name = "kitchen",
     .size = {330, 300},
     .paint = paintKitchen,
     .shapes =
         "-45white S8 18 28 16:-96 -92 -104 -112 -90 -132 -100 -152; granite M-148 -4 L-148 -44 -42 -44 -42 "
         "-4; "
         "ink R-112 -30 34 26 8; flame M-108 -6 Q-110 -20 -98 -28 Q-82 -18 -84 -6; "
         "bamboo R-128 -62 66 18 3 R-124 -78 58 16 3; straw M-122 -78 Q-95 -98 -68 -78; "
         "=40timber R-128 -54 66 1.5 0 R-124 -71 58 1.5 0; "
         "red S2:18 -96 18 -52 S2:36 -96 36 -60; red O18 -84 5 8 O18 -70 5 8 O18 -56 5 8 O36 -84 5 8 O36 "
         "-68 5 8; clay O4 -12 15 15; paper O4 -24 9 4"},
    {.name = "flower_market",
     .size = {320, 210},
     .shapes =
         "-30ink O8 -20 150 30; timber S9:-124 -6 -124 -150 S9:124 -6 124 -150 S9:-44 -36 -44 -150 S9:44 -36 "
         "44 "
         "-150; timber S8:-146 -148 146 -148; bamboo S6:-136 -164 136 -164; "
         "leaf O-120 -160 30 20 O-76 -170 34 20 O-28 -164 32 18 O22 -172 34 20 O70 -164 32 18 O116 -160 30 "
         "20; "
         "purple O-128 -150 7 12 O-98 -152 7 14 O-60 -152 7 13 O-12 -150 7 14 O38 -152 7 13 O86 -152 7 14 "
         "O126 "
         "-148 7 12; pink O-112 -168 8 7 O-84 -178 8 7 O-32 -174 8 7 O18 -182 8 7 O64 -174 8 7 O112 -170 8 "
         "7; "
         "plank R-132 -74 264 14 2; leaf O-112 -86 18 14 O-68 -88 18 14 O-22 -86 18 14 O24 -88 18 14 O70 -86 "
         "18 "
         "14 O112 -88 18 14; red O-120 -94 8 8 O-104 -92 8 8 O-112 -102 8 8; glow O-76 -96 8 8 O-60 -94 8 8 "
         "O-68 -104 8 8; pink O-30 -94 8 8 O-14 -92 8 8 O-22 -102 8 8; white O16 -96 8 8 O32 -94 8 8 O24 "
         "-104 "
         "8 8; purple O62 -94 8 8 O78 -92 8 8 O70 -102 8 8; orange O104 -96 8 8 O120 -94 8 8 O112 -104 8 8; "
         "plank R-146 -24 292 16 2; clay R-140 -48 34 26 4 R-92 -48 34 26 4 R-44 -48 34 26 4 R8 -48 34 26 4 "
         "R58 "
         "-48 34 26 4 R106 -48 34 26 4; leaf O-123 -54 20 13 O-75 -54 20 13 O-27 -54 20 13 O25 -54 20 13 O75 "
         "-54 "
         "20 13 O123 -54 20 13; orange O-131 -62 8 8 O-115 -62 8 8; purple O-83 -62 8 8 O-67 -62 8 8; red "
         "O-35 "
         "-62 8 8 O-19 -62 8 8; pink O17 -62 8 8 O33 -62 8 8; glow O67 -62 8 8 O83 -62 8 8; white O115 -62 8 "
         "8 "
         "O131 -62 8 8"},
    {.name = "altar",
     .size = {300, 270},
     .shapes =
         "-30ink O12 -34 150 52; granite M-142 -46 L-142 -24 C-120 30 120 30 142 -24 L142 -46; granite O0 "
         "-46 "
         "142 44; =30ink O0 -46 128 38; granite M-98 -70 L-98 -50 C-84 -12 84 -12 98 -50 L98 -70; granite O0 "
         "-70 "
         "98 30; -50red O0 -70 74 21; timber S8:-118 -48 -118 -196 S8:118 -48 118 -196; red M-116 -194 L-80 "
         "-194 "
         "-82 -110 -99 -122 -116 -108 M116 -194 L80 -194 82 -110 99 -122 116 -108; "
         "-40white S8 18 30 22:0 -158 -12 -186 8 -214 -8 -246; bronze S10:-28 -66 -24 -96 S10:28 -66 24 -96 "
         "S10:0 -60 0 -92; bronze M-46 -132 L46 -132 Q48 -84 0 -82 Q-48 -84 -46 -132; bronze R-54 -140 108 "
         "12 4; "
         "bronze R-46 -162 10 26 4 R36 -162 10 26 4; =40ink S2:-42 -116 42 -116; red S3:-12 -138 -12 -164 "
         "S3:0 "
         "-138 0 -170 S3:12 -138 12 -164; glow O-12 -165 3 4 O0 -171 3 4 O12 -165 3 4"},
    {.name = "practice_stage",
     .size = {340, 220},
     .shapes =
         "-30ink O10 -20 166 34; timber M-150 -64 L-150 -8 150 -8 150 -64; =50ink R-150 -40 300 2 0 R-150 "
         "-24 300 "
         "2 0 R-100 -64 2 56 0 R-50 -64 2 56 0 R0 -64 2 56 0 R50 -64 2 56 0 R100 -64 2 56 0; plank M-156 -62 "
         "L-128 -128 128 -128 156 -62; =40timber S1.5:-104 -62 -85 -128 S1.5:-52 -62 -43 -128 S1.5:0 -62 0 "
         "-128 "
         "S1.5:52 -62 43 -128 S1.5:104 -62 85 -128; -70red O0 -94 64 22; -80paper O0 -94 48 15; "
         "timber S7:-130 -126 -130 -212 S7:130 -126 130 -212; red M-128 -210 L-82 -198 -128 -170; red M128 "
         "-210 "
         "L82 -198 128 -170; timber S6:-96 -124 -96 -176 S6:-40 -124 -40 -176 S5:-104 -160 -32 -160 S5:-104 "
         "-138 "
         "-32 -138; steel S4:-84 -128 -84 -186 S4:-68 -128 -68 -192 S4:-52 -128 -52 -186; timber S6:52 -122 "
         "60 -150 "
         "S6:100 -122 92 -150; red O76 -160 32 28; paper O76 -160 24 20; ink O76 -160 7 6; "
         "granite R-34 -12 68 10 1 R-28 -24 56 12 1 R-22 -38 44 14 1 R-18 -52 36 14 1"},
    {.name = "smithy",
     .size = {330, 290},
     .paint = paintSmithy,
     .shapes = "granite M-120 -4 L-116 -104 -32 -104 -28 -4; ink M-104 -12 L-104 -58 Q-74 -92 -44 -58 L-44 "
               "-12; flame "
               "M-98 -12 Q-102 -44 -86 -50 Q-82 -66 -72 -76 Q-64 -58 -56 -50 Q-46 -36 -50 -12; glow M-86 -12 "
               "Q-86 -34 "
               "-72 -50 Q-60 -34 -62 -12; iron M6 -44 L74 -44 Q66 -34 52 -32 L50 -20 60 -14 18 -14 28 -20 26 "
               "-32 Q8 "
               "-34 6 -44; timber R18 -14 44 16 2; flame S6:26 -48 60 -48; timber S5:62 -60 92 -86; iron R84 "
               "-100 22 16 "
               "2; timber R104 -34 42 32 4; -70water O125 -34 19 6; ink R-38 -170 76 32 2",
     .sign = {"铁匠", {0, -154}, 26}},
    {.name = "command_post",
     .size = {330, 290},
     .paint = paintCommandHall,
     .shapes = "timber S7:-140 -52 -140 -270 S7:140 -52 140 -270; red M-138 -268 L-92 -256 -98 -212 -138 "
               "-196; red M138 "
               "-268 L92 -256 98 -212 138 -196; blue M-134 -180 L-104 -172 -110 -140 -134 -130; blue M134 "
               "-180 L104 -172 "
               "110 -140 134 -130; ink R-22 -206 44 44 3",
     .sign = {"令", {0, -183}, 34}},
    {.name = "lamp_tower",
     .size = {210, 290},
     .shapes =
         "-30ink O10 -6 66 18; granite M-52 -22 L-52 -8 Q0 14 52 -8 L52 -22; granite O0 -22 52 14; granite "
         "M-32 "
         "-46 L-32 -28 Q0 -16 32 -28 L32 -46; granite O0 -46 32 9; timber S13 10:0 -44 0 -250; timber S7:-70 "
         "-206 "
         "70 -206; timber S7:-52 -134 52 -134; slate M-92 -222 L-70 -246 0 -262 70 -246 92 -222 0 -232; "
         "slate O0 "
         "-264 7 9; -35glow O-62 -172 38 38 O62 -172 38 38 O-44 -102 34 34 O44 -102 34 34 O0 -164 40 40; "
         "bronze R-74 -202 24 54 2 R50 -202 24 54 2 R-55 -130 22 50 2 R33 -130 22 50 2; red O-62 -175 22 21 "
         "O62 "
         "-175 22 21 O-44 -105 20 19 O44 -105 20 19; glow O-64 -177 11 12 O60 -177 11 12 O-46 -107 10 11 O42 "
         "-107 "
         "10 11; red S3 1:-62 -148 -62 -126 S3 1:62 -148 62 -126 S3 1:-44 -80 -44 -60 S3 1:44 -80 44 -60"},
    // The edge of an empty plot.
    {.name = "plot",
     .size = {256, 200},
     .shapes =
         "straw S2.5:-112 -182 0 -176 112 -182 S2.5:-118 -14 0 -8 118 -14 S2.5:-112 -182 -118 -14 "
         "S2.5:112 -182 118 -14; timber S8:-112 -176 -112 -200 S8:112 -176 112 -200 S8:-118 -4 -118 -32 "
         "S8:118 -4 118 -32; timber S6:0 -6 0 -40; plank R-32 -56 64 30 3",
     .sign = {"空地", {0, -41}, 24, ink(0xfff0c4)}},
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

// The span refers to the static table, so it stays valid for the whole run.
std::span<const Scenery> buildings() { return all; }

}  // namespace pv::art
