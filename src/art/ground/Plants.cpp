/*
 * Paints trees, bushes and water plants from chance-varied shapes and offers them as one Scenery
 * table through plants(). Painters build Paths around a foot near the origin, with y growing
 * downward so that heights are negative, and lay them on the Sheet from back to front, since later
 * paint covers earlier. addLeaf adds single leaves to a Path, while paintClump, paintTrunk and
 * paintTwigs turn whole masses of foliage and wood into paint, with inLight darkening the palette
 * for those further back. A painter and its helpers share one Chance, so adding or moving a draw
 * changes what later draws give.
 */
#include <numbers>

#include "art/ground/Scenery.h"

namespace pv::art {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// The inks stand in the order light, middle, dark. Painters that mix a Stuff of their own keep to
// it.
constexpr Stuff oakLeaves{ink(0xb4d276), ink(0x629a4e), ink(0x2c5f42)};
constexpr Stuff mapleLeaves{ink(0xf8cf6a), ink(0xdd8a3c), ink(0x96452a)};
constexpr Stuff willowLeaves{ink(0xd6e68e), ink(0x8fba5c), ink(0x467a48)};
constexpr Stuff pineNeedles{ink(0x8dba80), ink(0x427c5c), ink(0x1e4740)};
constexpr Stuff bambooLeaves{ink(0xbcdc84), ink(0x6aa858), ink(0x2f6b48)};
constexpr Stuff peachBlossom{ink(0xffeeea), ink(0xf4b0b8), ink(0xbc6a86)};
constexpr Stuff reedBlades{ink(0xc9cf7c), ink(0x8aa556), ink(0x4c7042)};

// A unit vector for an angle in radians. With y growing downward, pi / 2 points down and angles
// between -pi and 0 point up.
Spot heading(float angle) { return {std::cos(angle), std::sin(angle)}; }

/// Adds a pointed leaf that grows from `stalk`.
void addLeaf(Path& path, Spot stalk, float angle, float length, float width) {
  const Spot way = heading(angle) * length;
  const Spot side = heading(angle + pi / 2) * (width / 2);
  // The leaf is widest a quarter of the way along and still 0.85 as wide at 0.6. With angle 0,
  // length 10 and width 4 from the origin, the corners are (0, 0), (2.5, 2), (6, 1.7), (10, 0),
  // (6, -1.7) and (2.5, -2).
  path.polygon({stalk, stalk + way * 0.25f + side, stalk + way * 0.6f + side * 0.85f, stalk + way,
                stalk + way * 0.6f - side * 0.85f, stalk + way * 0.25f - side});
}

/// Darker for what lies further back in a crown; `light` goes from 0 to 1.
Stuff inLight(const Stuff& leaves, float light) {
  // At light 1 the palette comes back unchanged. At 0 the light ink lies just a quarter of the way
  // from middle to light, and the middle ink halfway to dark. The dark ink stays, so clumps of one
  // crown share their deepest tone.
  return {mix(leaves.middle, leaves.light, 0.25f + 0.75f * light),
          mix(leaves.dark, leaves.middle, 0.5f + 0.5f * light), leaves.dark};
}

/// A clump of leaves, lit from the upper left.
void paintClump(Sheet& sheet, Chance& chance, Spot centre, Spot radius, const Stuff& leaves) {
  // A point of the clump's ellipse: reach 0 is the centre, 1 the rim, and more than 1 lies
  // outside, as for the ends of the gradient below.
  const auto within = [&](float angle, float reach) {
    return centre + Spot{std::cos(angle) * radius.x, std::sin(angle) * radius.y} * reach;
  };
  Path clump = Path().ellipse(centre, radius.x * 0.88f, radius.y * 0.88f);
  // Spaces the lobes about 11 pixels apart whatever the clump's size, as the mean radius times
  // this step is 11. Lobes are at least 12 wide, so they run into one another and give a bumpy
  // edge. Radii of 58 and 45.24 give a step of 0.213 and 30 lobes.
  const float step = 22 / (radius.x + radius.y);
  for (float angle = 0; angle < 2 * pi; angle += step) {
    const float size = chance.between(6, 10);
    clump.ellipse(within(angle, chance.between(0.76f, 0.94f)), size, size * 0.8f);
  }
  outlined(sheet, clump,
           along(within(-1.9f, 1.1f), within(1.25f, 1.15f), {leaves.light, leaves.middle, leaves.dark}),
           fade(mix(leaves.dark, ink(0x101c18), 0.5f), 0.6f));
  Path bright;
  Path dim;
  // One leaf for every 26 square pixels of the product of the radii, so large and small clumps
  // look equally dense: 58 by 45.24 gives 101 leaves.
  for (float left = radius.x * radius.y / 26; left > 0; --left) {
    const float angle = chance.between(0, 2 * pi);
    // The square root spreads the leaves evenly over the area; without it they would crowd at the
    // centre. The factor 0.9 keeps the stalks inside the rim.
    const Spot place = within(angle, std::sqrt(chance.unit()) * 0.9f);
    // The random threshold blends the two halves. Leaves higher than 0.4 of the radius above the
    // centre are lit, those lower than 0.6 below it are dim, and between these chance decides,
    // more often for light the higher the leaf.
    const bool lit = (place.y - centre.y) / radius.y < chance.between(-0.4f, 0.6f);
    addLeaf(lit ? bright : dim, place, chance.between(0.5f, 2.6f), 10, 5.5f);
  }
  sheet.fill(dim, leaves.dark, 0.5f);
  sheet.fill(bright, leaves.light, 0.65f);
}

/// A trunk with roots that forks at `fork`, into a bough for each of the `tips`.
void paintTrunk(Sheet& sheet, Spot fork, float width, std::initializer_list<Spot> tips) {
  // The middle point leans to the side opposite the fork, which bows the trunk. A fork at (8, -72)
  // puts it at (-4, -36).
  const std::vector<Spot> line{{0, -6}, {-fork.x * 0.5f, fork.y * 0.5f}, fork};
  Path wood = Path().stroke(line, {width * 1.15f, width * 0.85f, width * 0.8f});
  // Roots start inside the trunk, 26 above the ground, and splay out to a full width on either
  // side. They join the same Path as trunk and boughs, so the wood is outlined as one piece.
  for (const float side : {-1.0f, 1.0f})
    wood.stroke({{side * width * 0.1f, -26}, {side * width * 0.45f, -7}, {side * width, 1}},
                {width * 0.6f, 3});
  // The middle of a bough is pushed outward and 6 down, so that it leaves the fork flat and then
  // rises. From (0, -72) to (64, -124) it passes (41.6, -92) instead of (32, -98).
  for (const Spot tip : tips)
    wood.stroke({fork, (fork + tip) * 0.5f + Spot{(tip.x - fork.x) * 0.15f, 6}, tip}, {width * 0.6f, 4});
  outlined(sheet, wood, along({-width, 0}, {width, 0}, {ink(0x9a7650), ink(0x6b4c32), ink(0x3f2c20)}));
  sheet.fill(Path().stroke(line, {1, 2, 1}).moved({width * 0.14f, -4}), ink(0x33231a), 0.5f);
  sheet.fill(Path().stroke(line, {1, 2.5f, 1}).moved({-width * 0.22f, -2}), ink(0xb89468), 0.5f);
}

void paintBroadleaf(Sheet& sheet, Chance& chance, const Stuff& leaves) {
  struct Clump {
    Spot centre;
    float radius, light;
  };
  // Listed in painting order, with the darkest clump first and the brighter ones mostly over it.
  // The shifts of up to 9 and 8 below are small beside the radii, so the crown stays closed.
  static constexpr Clump clumps[] = {
      {{0, -142}, 58, 0},  {{-74, -128}, 44, 0.3f}, {{76, -130}, 44, 0.1f},  {{52, -196}, 48, 0.6f},
      {{-4, -226}, 50, 1}, {{-62, -186}, 48, 0.9f}, {{38, -146}, 42, 0.55f}, {{-22, -164}, 44, 0.9f}};
  // The trunk comes before the clumps so that the leaves hide the ends of its boughs.
  paintTrunk(sheet, {chance.between(-9, 9), -72}, 24, {{-66, -122}, {4, -150}, {64, -124}});
  for (const Clump& clump : clumps) {
    const Spot centre = clump.centre + Spot{chance.between(-9, 9), chance.between(-8, 8)};
    paintClump(sheet, chance, centre, {clump.radius, clump.radius * 0.78f}, inLight(leaves, clump.light));
  }
}

void paintTree(Sheet& sheet, Chance& chance) {
  // Moves the green up to halfway towards willow, so that neighbouring trees differ. The dark ink
  // is left as it is.
  const float fresh = chance.between(0, 0.5f);
  paintBroadleaf(sheet, chance,
                 {mix(oakLeaves.light, willowLeaves.light, fresh),
                  mix(oakLeaves.middle, willowLeaves.middle, fresh), oakLeaves.dark});
}

void paintMaple(Sheet& sheet, Chance& chance) { paintBroadleaf(sheet, chance, mapleLeaves); }

void paintPeach(Sheet& sheet, Chance& chance) {
  Path petals;
  // Fallen petals are scattered around the foot and painted first, so that the trunk stands on top
  // of them.
  for (int i = 0; i < 46; ++i) petals.ellipse({chance.between(-110, 110), chance.between(-34, 26)}, 3.2f, 2);
  sheet.fill(petals, peachBlossom.light, 0.85f);
  paintBroadleaf(sheet, chance, peachBlossom);
}

/// A curtain of willow twigs that hang from an arch, down to about `hem`.
void paintTwigs(Sheet& sheet, Chance& chance, Spot top, float halfWidth, float hem, const Tone& tone) {
  Path twigs;
  // Twigs start 7 pixels apart, as u is scaled by 0.7 of the half width, and spread to nearly 10
  // further down. A half width of 126 gives 26 twigs.
  for (float u = -1; u <= 1; u += 10 / halfWidth) {
    const Spot from = top + Spot{u * halfWidth * 0.7f, u * u * 34 + chance.between(-8, 8)};
    // Twigs end between the hem and 44 above it. One whose start is already below its end gets a
    // length under zero, and the loop adds no leaves.
    const float length = hem - from.y - chance.between(0, 44);
    float side = 0.42f;
    for (float down = 0; down < length; down += 5.5f) {
      // The twig swings outward fast at first and then hangs straight: 26 pixels down it has
      // covered 63 percent of its sideways way.
      const Spot place = from + Spot{u * halfWidth * 0.3f * (1 - std::exp(-down / 26)), down};
      addLeaf(twigs, place, pi / 2 + side, 13, 4);
      side = -side;
    }
  }
  // One mask serves both the shadow, a pixel down and to the right, and the leaves over it.
  const Mask mask = sheet.mask(twigs);
  sheet.fill(mask.moved(1, 1), ink(0x24482f), 0.55f);
  sheet.fill(mask, tone);
}

void paintWillow(Sheet& sheet, Chance& chance) {
  const Stuff& leaves = willowLeaves;
  // The wide dark curtain goes behind the trunk and the lighter ones in front. The middle front
  // curtain stops near -122, above the fork at -112, and so leaves the trunk in view.
  paintTwigs(sheet, chance, {0, -226}, 126, -44,
             along({0, -220}, {0, -50}, {leaves.dark, mix(leaves.dark, leaves.middle, 0.5f)}));
  paintTrunk(sheet, {chance.between(-18, 18), -112}, 27, {{-62, -196}, {0, -220}, {60, -196}});
  for (const Spot centre : {Spot{-58, -212}, Spot{60, -210}, Spot{0, -244}})
    paintClump(sheet, chance, centre, {52, 38}, inLight(leaves, 0.7f));
  const Tone tone = along({-30, -260}, {30, -60}, {leaves.light, leaves.middle, leaves.middle});
  paintTwigs(sheet, chance, {72, -222}, 50, -66, tone);
  paintTwigs(sheet, chance, {-70, -226}, 52, -72, tone);
  paintTwigs(sheet, chance, {0, -256}, 58, -122, along({0, -250}, {0, -70}, {leaves.light, leaves.middle}));
}

void paintPine(Sheet& sheet, Chance& chance) {
  // Mirrors the whole tree, boughs and pads alike, for half of the draws.
  const float side = chance.below(2) ? 1 : -1;
  const Spot pads[] = {
      {side * 56, -122}, {side * -52, -156}, {side * 44, -196}, {side * -30, -222}, {side * 6, -262}};
  paintTrunk(sheet, {side * 10, -110}, 21, {pads[0], pads[1], pads[2], pads[4]});
  float radius = 58;
  // Pads go from the lowest to the highest, so that upper ones overlap lower ones, and their
  // radius shrinks from 58 to 46.
  for (const Spot pad : pads) {
    const Spot centre = pad + Spot{chance.between(-8, 8), chance.between(-6, 6)};
    Path needles = Path().ellipse(centre, radius * 0.9f, 17);
    Path tips;
    for (int fan = 0; fan < 20; ++fan) {
      const float u = chance.between(-1, 1);
      // Fans sit on a dome: at the ends, where u is -1 or 1, the base is 8 below the centre, and
      // in the middle it can rise to 18 above it.
      const Spot base = centre + Spot{u * radius * 0.88f, 8 - chance.between(0, 26) * (1 - u * u)};
      // Seven needles, all pointing upward. Odd fans are broad and join the outlined mass; even
      // ones are thin and go over it as highlights.
      for (float angle = -2.9f; angle < 0; angle += 0.45f)
        addLeaf(fan % 2 ? needles : tips, base, angle, 17, fan % 2 ? 5 : 2);
    }
    outlined(sheet, needles,
             along(centre - Spot{6, 30}, centre + Spot{4, 18},
                   {pineNeedles.light, pineNeedles.middle, pineNeedles.dark}),
             ink(0x14302a, 0.7f));
    sheet.fill(tips, pineNeedles.light, 0.6f);
    radius -= 3;
  }
}

void paintBamboo(Sheet& sheet, Chance& chance) {
  const float age = chance.unit();
  const Stuff green{mix(bambooLeaves.light, pineNeedles.light, age),
                    mix(bambooLeaves.middle, pineNeedles.middle, age), bambooLeaves.dark};
  // Three rows from back to front, with feet at -12, -5 and 2 and lighter colours towards the
  // viewer. A row holds two or three culms.
  for (const float light : {0.0f, 0.5f, 1.0f}) {
    Path culms;
    Path nodes;
    Path leaves;
    for (float x = chance.between(-36, -20); x < 36; x += chance.between(26, 40)) {
      const Spot foot{x, light * 14 - 12};
      const float height = chance.between(200, 280);
      const float lean = x * 0.7f + chance.between(-14, 14);
      // The lean grows with the square of t, so a culm stands upright at its foot and bends
      // towards its tip.
      const auto at = [&](float t) { return foot + Spot{lean * t * t, -height * t}; };
      culms.stroke({at(0), at(0.5f), at(1)}, {7.5f, 6, 2});
      for (float t = 0.1f; t < 0.8f; t += 0.12f) nodes.rect(at(t).x - 4, at(t).y, 8, 1.8f);
      for (float t = 0.55f; t <= 1; t += 0.045f) {
        const float out = chance.between(-24, 24);
        // Leaves point down and away from the culm: 24 to the right gives 0.48, nearly sideways,
        // and 24 to the left gives 2.66, its mirror image.
        const float angle = pi / 2 - out / 22;
        for (const float spread : {-0.6f, 0.0f, 0.6f})
          addLeaf(leaves, at(t) + Spot{out, -6}, angle + spread + chance.between(-0.2f, 0.2f),
                  chance.between(20, 30), 6);
      }
    }
    const Stuff tone = inLight(green, light);
    outlined(sheet, culms, mix(ink(0x4c7c48), ink(0xa4c468), light), ink(0x1e3c28, 0.7f));
    sheet.fill(nodes, ink(0x2c5030), 0.8f);
    const Mask mask = sheet.mask(leaves);
    sheet.fill(mask.moved(1, 1), ink(0x1e3c28), 0.6f);
    sheet.fill(mask, along({0, -270}, {0, -90}, {tone.light, tone.middle, tone.dark}));
  }
}

void paintBush(Sheet& sheet, Chance& chance) {
  paintClump(sheet, chance, {18, -22}, {27, 21}, inLight(oakLeaves, 0.5f));
  paintClump(sheet, chance, {-4, -34}, {27, 22}, oakLeaves);
  paintClump(sheet, chance, {-19, -16}, {25, 18}, inLight(oakLeaves, 0.8f));
  // Half of the bushes stay without flowers, so anything that each bush needs must be painted
  // before this.
  if (chance.below(2)) return;
  Path flowers;
  for (int i = 0; i < 13; ++i)
    flowers.ellipse({chance.between(-32, 32), chance.between(-42, -10)}, 3.2f, 2.8f);
  outlined(sheet, flowers, chance.below(2) ? peachBlossom.middle : ink(0xfff6dc), ink(0x2c5f42, 0.5f));
}

void paintReeds(Sheet& sheet, Chance& chance) {
  // Gathers the plumes of the three passes and is painted last, so that no blade covers one. The
  // first three blades of a pass are stalks, which makes nine plumes.
  Path plumes;
  for (const Ink colour : {reedBlades.dark, reedBlades.middle, reedBlades.light}) {
    Path blades;
    for (int i = 0; i < 9; ++i) {
      const Spot foot{chance.between(-26, 26), chance.between(-7, 5)};
      const bool stalk = i < 3;
      const float height = stalk ? chance.between(66, 96) : chance.between(34, 66);
      const float lean = stalk ? chance.between(2, 14) : foot.x * 0.5f + chance.between(-12, 16);
      const Spot tip = foot + Spot{lean, -height};
      blades.stroke({foot, foot + Spot{lean * 0.25f, -height * 0.6f}, tip}, {2.2f, stalk ? 1.8f : 4, 0.6f});
      if (stalk) plumes.stroke({tip, tip + Spot{4, -12}, tip + Spot{13, -20}}, {2, 7.5f, 1});
    }
    sheet.fill(blades, along({0, 4}, {0, -50}, {mix(colour, ink(0x2c4a34), 0.55f), colour}));
  }
  outlined(sheet, plumes, along({0, -116}, {0, -70}, {ink(0xfff8e4), ink(0xdcc79a)}), ink(0x7c6a44, 0.45f));
}

void paintLotus(Sheet& sheet, Chance& chance) {
  // Six pads from back to front. They are 0.55 as high as wide, as they lie flat on the water, and
  // paint their own shadow because the table gives the lotus none.
  for (float y = -40; y < 6; y += 8) {
    const Spot centre{chance.between(-36, 36), y};
    const float radius = chance.between(11, 19);
    sheet.fill(Path().ellipse(centre + Spot{2, 4}, radius, radius * 0.55f), ink(0x1c4c54), 0.35f);
    outlined(sheet, Path().ellipse(centre, radius, radius * 0.55f),
             around(centre, radius, {ink(0x4c8c58), mix(ink(0x6cac62), ink(0xa4cc78), chance.unit())}),
             ink(0x24543c, 0.6f));
    Path veins;
    for (float angle = 0.3f; angle < 2 * pi; angle += 0.9f) addLeaf(veins, {}, angle, radius * 0.85f, 1.2f);
    // The veins are built round the origin and flattened before they move. Flattening them in
    // place would shift them away from their pad.
    sheet.fill(veins.scaled(1, 0.55f).moved(centre), ink(0xd0e8a0), 0.55f);
  }
  const Spot flower{chance.between(-24, 24), chance.between(-26, -10)};
  // Outer petals come first and the upright one last, so that it lies in front.
  for (const float angle : {-2.8f, -0.35f, -2.2f, -0.95f, -1.57f}) {
    Path petal;
    addLeaf(petal, flower, angle, 15, 8);
    outlined(sheet, petal, around(flower, 15, {peachBlossom.light, peachBlossom.middle}),
             fade(peachBlossom.dark, 0.7f));
  }
}

void paintMushrooms(Sheet& sheet, Chance& chance) {
  for (float y = -12; y < 6; y += 5) {
    const Spot foot{chance.between(-18, 18), y};
    const float size = chance.between(0.6f, 1.2f);
    // Outlines are drawn for a mushroom with its foot at the origin. Scaling before moving keeps
    // the foot where it was placed.
    const auto placed = [&](std::string_view outline) {
      return Path::read(outline).scaled(size, size).moved(foot);
    };
    outlined(sheet, placed("S6 4:0 0 1 -16"), ink(0xd8e4d4));
    outlined(sheet, placed("M-12 -14 C-10 -29 12 -29 14 -14 Q1 -10 -12 -14"), ink(0x7ce0c0));
    sheet.fill(placed("O-3 -20 2.4 1.6 O6 -18 1.8 1.3"), ink(0xf0fff4));
  }
}

constexpr Scenery all[] = {
    {.name = "tree", .size = {256, 284}, .paint = paintTree, .shadow = {104, 40}, .wild = true},
    {.name = "maple", .size = {256, 284}, .paint = paintMaple, .shadow = {104, 40}, .wild = true},
    {.name = "peach", .size = {256, 284}, .paint = paintPeach, .shadow = {104, 40}, .wild = true},
    {.name = "willow", .size = {272, 296}, .paint = paintWillow, .shadow = {112, 40}, .wild = true},
    {.name = "pine", .size = {256, 308}, .paint = paintPine, .shadow = {86, 30}, .wild = true},
    {.name = "bamboo", .size = {192, 310}, .paint = paintBamboo, .shadow = {62, 24}, .wild = true},
    {.name = "bush", .size = {96, 66}, .paint = paintBush, .shadow = {44, 15}, .wild = true},
    {.name = "reeds", .size = {96, 126}, .paint = paintReeds, .shadow = {32, 10}, .wild = true, .stray = 4},
    {.name = "lotus", .size = {112, 56}, .paint = paintLotus, .wild = true},
    {.name = "mushrooms",
     .size = {64, 48},
     .paint = paintMushrooms,
     .shadow = {24, 9},
     .wild = true,
     .light = ink(0x50e0b0, 0.5f)},
};

}  // namespace

// The table has static storage, so the span stays valid for the whole run.
std::span<const Scenery> plants() { return all; }

}  // namespace pv::art
