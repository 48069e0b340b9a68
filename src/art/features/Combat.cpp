// The battlefield of turn-based fights, and the plates of its screen.
#include <cmath>

#include "art/Catalogue.h"
#include "art/painter/Grain.h"
#include "art/painter/Grounds.h"

namespace pv::art {
namespace {

// Measures in pixels of the battlefield, which is 750 × 1150: the gauges lie on its top, and the skill panel
// on its bottom. The paving follows the grid of the fighters' slots.
constexpr float SHORE = 540;
// With the radii below, the paving spans x from 6 to 750 and y from 536 to 1060. `paintPaving`
// repeats roughly these heights as plain numbers in its gradient, which must follow if the ring
// moves.
constexpr Spot RING{378, 798};
constexpr float RING_WIDTH = 372, RING_DEPTH = 262;
// Half the width and half the height of a slab. Neighbours in a row lie 144 apart, and the next
// row is shifted by 72 and lies 52 lower.
constexpr float STEP_ASIDE = 72, STEP_DOWN = 52;
constexpr int SKY = 60;  // where the landscape begins; the gauges lie above

/// Paints earth over what is there, up to a ragged edge.
void paintGround(Sheet& sheet, Ink far, Ink near) {
  const Grain& grain = Grain::get();
  // Begins above the shore because the ragged edge can rise over it: grain between 0 and 1 moves
  // the edge by up to 13 either way.
  for (int y = static_cast<int>(SHORE) - 16; y < sheet.height(); ++y) {
    Sheet::Dot* dots = sheet.row(y);
    const auto v = static_cast<float>(y);
    for (int x = 0; x < sheet.width(); ++x) {
      const auto u = static_cast<float>(x);
      // The second coordinate is fixed, so each column has one height for its edge, and cover goes
      // from 0 to 1 within a pixel. Grain of 0.5 starts the earth at y = 540, grain of 0.8 at
      // 547.8.
      const float cover = clamp01(v - SHORE - 26 * (grain.at(u * 0.12f, 7) - 0.5f));
      // Coarse grain plus finer grain at half weight; taking off 0.75 centres the sum on zero if
      // both average 0.5.
      const float rough = grain.at(u * 0.2f, v * 0.4f) + 0.5f * grain.at(u * 1.6f, v * 2) - 0.75f;
      // Before the roughness, the share of `near` grows from 0.3 at the shore to 0.8 at y = 1050.
      const Ink earth = mix(far, near, clamp01(0.3f + smooth(SHORE, 1050, v) * 0.5f + rough));
      Sheet::Dot& dot = dots[x];
      // Blends into the dot that is there, so the landscape or the cave still shows where cover is
      // 0.
      dot = {dot.r + (earth.r - dot.r) * cover, dot.g + (earth.g - dot.g) * cover,
             dot.b + (earth.b - dot.b) * cover, std::max(dot.a, cover)};
    }
  }
}

void paintGrass(Sheet& sheet) {
  Chance chance(18);
  Path blades;
  for (int i = 0; i < 420; ++i) {
    // The product of two chances favours small values, which crowds short tufts near the shore.
    // Every third tuft is shifted towards the viewer: 0.6 alone gives y = 884 and a size of 21.
    const float near = chance.unit() * chance.unit() + (i % 3 == 0 ? 0.6f : 0);
    const Spot foot{chance.between(0, 750), SHORE + 8 + 560 * near};
    const float size = 9 + 20 * near;
    for (const float lean : {-0.5f, 0.05f, 0.45f})
      blades.stroke({foot, foot + Spot{lean * size * 0.4f, -size * 0.6f}, foot + Spot{lean * size, -size}},
                    {size * 0.13f, size * 0.09f, 0.3f});
  }
  // All blades form one path and are filled once, so that crossing blades don't add up their
  // opacity.
  sheet.fill(blades, ink(0x1d2618), 0.75f);
}

void paintPaving(Sheet& sheet, Ink light) {
  // The depth shrinks by 0.7 of the width, about the ratio of the ring's radii, so smaller ovals
  // keep its slant. A negative value makes the oval larger.
  const auto oval = [](float shrink, float down = 0) {
    return Path().ellipse(RING + Spot{0, down}, RING_WIDTH - shrink, RING_DEPTH - shrink * 0.7f);
  };
  sheet.fill(sheet.mask(oval(-8, 14)).soft(12), colour::night, 0.6f);
  // The side of the platform: the same oval 12 lower, of which the top face leaves only a strip
  // below.
  sheet.fill(oval(0, 12), ink(0x3b3430));
  sheet.fill(oval(0), along({0, 540}, {0, 1060}, {ink(0xb59c80), ink(0x746556)}));
  const Mask inside = sheet.mask(oval(22));
  // This dark ground becomes the joints between the slabs.
  sheet.fill(inside, ink(0x413935));

  Chance chance(5);
  for (int row = -6; row <= 6; ++row) {
    for (int column = -6; column <= 6; ++column) {
      // Keeps every second place, so that the diamonds interlock. A negative odd sum leaves -1,
      // which is skipped just the same.
      if ((row + column) % 2 != 0) continue;
      const Spot at =
          RING + Spot{STEP_ASIDE * static_cast<float>(column), STEP_DOWN * static_cast<float>(row)};
      const Mask slab =
          sheet.mask(Path().polygon({at + Spot{3 - STEP_ASIDE, 0}, at + Spot{0, 2 - STEP_DOWN},
                                     at + Spot{STEP_ASIDE - 3, 0}, at + Spot{0, STEP_DOWN - 2}}));
      // Rows nearer to the viewer are darker: the row adds from 0 at the back to 0.54 at the
      // front, chance up to 0.45 more.
      const Ink stone =
          mix(ink(0x8f7f6d), ink(0x615a55), chance.between(0, 0.45f) + 0.045f * static_cast<float>(row + 6));
      // The grid reaches beyond the oval; `within` cuts the outer slabs along its edge.
      sheet.fill(slab.within(inside), stone);
      // A slab without its own copy moved 2 down is a thin strip along the upper edges, which
      // catches the light.
      sheet.fill(slab.without(slab.moved(0, 2)).within(inside), light, 0.25f);
    }
  }
  const Grain& grain = Grain::get();
  Mask wear = sheet.mask(oval(0));
  for (int y = wear.y; y < wear.y + wear.height; ++y) {
    for (int x = 0; x < wear.width; ++x) {
      const auto u = static_cast<float>(x), v = static_cast<float>(y);
      // Grain sums up to 0.5 wipe the mask out and those from 1.1 leave it whole, which makes
      // patches of dirt that stay on the oval.
      wear.row(y)[x] *= smooth(0.5f, 1.1f, grain.at(u * 0.3f, v * 0.5f) + 0.4f * grain.at(u * 2.2f, v * 3));
    }
  }
  sheet.fill(wear, ink(0x2e2f24), 0.35f);

  // An inlay of bronze marks the middle, and the light lies on it.
  for (const float shrink : {250.0f, 262.0f})
    sheet.fill(sheet.mask(oval(shrink)).without(sheet.mask(oval(shrink + 4))), colour::bronze3, 0.4f);
  sheet.fill(sheet.mask(oval(130, -30)).soft(60), light, 0.14f);
}

/// A hall in the rock: a wall of boulders in the light of two lanterns, and stones that hang from the dark.
void paintCave(Sheet& sheet) {
  const auto width = static_cast<float>(sheet.width());
  // Both the glow on the stones and the lanterns themselves use these places, so light and source
  // stay together.
  const Spot lamps[] = {{112, SHORE - 74}, {width - 104, SHORE - 66}};
  // Reaches 20 below the shore, so that no gap opens where the earth's ragged edge dips.
  sheet.fill(Path().rect(0, 0, width, SHORE + 20), ink(0x0e1114));
  // One sequence serves the stones and the stalactites: an added or removed draw changes
  // everything after it.
  Chance chance(31);
  for (float y = SKY + 40; y < SHORE + 30; y += 34) {
    for (float x = chance.between(-60, 0); x < width + 40; x += chance.between(44, 82)) {
      const Spot at{x, y + chance.between(-9, 9)};
      const float half = chance.between(34, 52), tall = chance.between(22, 32);
      float glow = 0;
      for (const Spot lamp : lamps) {
        const float dx = at.x - lamp.x, dy = at.y - lamp.y;
        // Falls off with a spread of 130 pixels: 1 at the lamp, about 0.61 at a distance of 130.
        glow += std::exp(-(dx * dx + dy * dy) / (2 * 130 * 130));
      }
      const float light = smooth(SKY, SHORE, y) * chance.between(0.45f, 1);
      const Ink rock = mix(mix(ink(0x14181b), ink(0x45433f), light), ink(0xb4763f), clamp01(0.55f * glow));
      const Mask stone = sheet.mask(Path().polygon(
          {at + Spot{-half, tall * chance.between(-0.1f, 0.4f)},
           at + Spot{-half * 0.7f, -tall * chance.between(0.5f, 0.9f)},
           at + Spot{half * chance.between(-0.2f, 0.2f), -tall},
           at + Spot{half * 0.75f, -tall * chance.between(0.4f, 0.8f)}, at + Spot{half, tall * 0.2f},
           at + Spot{half * 0.6f, tall}, at + Spot{-half * 0.6f, tall}}));
      // A slightly larger dark shape below each stone separates it from those already painted.
      sheet.fill(stone.grown(3), ink(0x0b0e10), 0.8f);
      sheet.fill(stone,
                 along(at - Spot{0, tall}, at + Spot{0, tall}, {rock, mix(rock, ink(0x0b0e10), 0.55f)}));
      sheet.fill(stone.without(stone.moved(1, 3)), mix(rock, ink(0xffd9a0), 0.3f), 0.55f);
    }
  }
  // Stalactites, the nearest darkest.
  for (int layer = 0; layer < 3; ++layer) {
    Path teeth;
    for (int i = 0; i < 15; ++i) {
      const float x = chance.between(-20, width + 20), side = std::abs(x / width - 0.5f) * 2;
      // Longest at the sides, so that the middle stays open. Before chance, the nearest layer ends
      // at y = 120 in the middle and at 310 at the edges; layers further back hang 40 lower each.
      const float tip =
          SKY + (60 + 190 * side * side) * chance.between(0.5f, 1.15f) + 40 * static_cast<float>(2 - layer);
      const float half = chance.between(13, 34);
      teeth.polygon({{x - half, 0},
                     {x - half * 0.55f, tip * 0.7f},
                     {x, tip},
                     {x + half * 0.4f, tip * 0.72f},
                     {x + half, 0}});
    }
    sheet.fill(teeth, mix(ink(0x2b2f31), ink(0x0d1114), 0.5f * static_cast<float>(layer)), 0.94f);
  }
  // After the stalactites, which would otherwise cover the lanterns. The posts end below the
  // shore, where the earth painted next hides their feet.
  for (const Spot lamp : lamps) {
    sheet.fill(sheet.mask(Path().ellipse(lamp, 44, 50)).soft(26), ink(0xffb45c), 0.7f);
    sheet.fill(Path().rect(lamp.x - 2.5f, lamp.y + 16, 5, 80), ink(0x1b1512));
    sheet.fill(Path().rect(lamp.x - 14, lamp.y - 20, 28, 38, 9), ink(0xc8502c));
    sheet.fill(Path().ellipse(lamp, 8, 14), ink(0xffe9b0), 0.9f);
    for (const float edge : {-23.0f, 17.0f})
      sheet.fill(Path().rect(lamp.x - 11, lamp.y + edge, 22, 6, 2), colour::bronze1);
  }
}

/// "battlefield:cave" for dungeons.
void paintBattlefield(Sheet& sheet, const Subject& subject) {
  const auto width = static_cast<float>(sheet.width());
  const bool isCave = subject.about == "cave";
  if (isCave) {
    paintCave(sheet);
    paintGround(sheet, ink(0x5a4f44), ink(0x1d1c1b));
  } else {
    // A sheet of its own, so that the scene is composed for a height of 690. Laid at `SKY` it ends
    // at y = 750, well under the earth.
    Sheet distance(sheet.width(), 690);
    landscape(distance, "dusk");
    sheet.lay(distance, 0, SKY);
    paintGround(sheet, ink(0x7d7546), ink(0x26301f));
    paintGrass(sheet);
  }
  paintPaving(sheet, isCave ? ink(0xe7a362) : ink(0xf2c58c));
  const Ink dark = ink(0x15161c);
  // Comes last and hides the roots of the stalactites, which start at y = 0; the gradient below
  // then softens the border.
  sheet.fill(Path().rect(0, 0, width, SKY), dark);
  sheet.fill(Path().rect(0, SKY, width, 150), along({0, SKY}, {0, SKY + 150}, {dark, fade(dark, 0)}));
}

/// A stroke of a broad brush, for a text to stand on.
void paintInkStroke(Sheet& sheet, const Subject&) {
  const auto w = static_cast<float>(sheet.width());
  const auto h = static_cast<float>(sheet.height());
  // A little above the middle, which leaves room for the bronze line under the brush stroke.
  const float middle = h / 2 - 5;
  Chance chance(3);
  Path hairs;
  for (float across = -0.34f; across <= 0.34f; across += 0.04f) {
    const float y = middle + across * h;
    // Outer hairs start later and stop sooner, up to about a tenth of the width at each end, which
    // gives the stroke its ragged, rounded ends.
    const float lost = std::abs(across) * 0.3f;
    hairs.stroke({{w * (lost + chance.between(0.02f, 0.08f)), y + 3},
                  {w * 0.5f, y},
                  {w * (0.98f - lost - chance.between(0, 0.12f)), y - 3}},
                 {1, h * 0.09f, h * 0.09f, 0.4f});
  }
  sheet.fill(sheet.mask(hairs).soft(5), colour::night, 0.7f);
  sheet.fill(hairs, along({0, 0}, {w, 0}, {colour::cinnabar1, colour::cinnabar2, colour::cinnabar1}));
  sheet.fill(Path().stroke({{w * 0.1f, h - 11}, {w * 0.5f, h - 13}, {w * 0.9f, h - 16}}, {0.3f, 3, 0.3f}),
             colour::bronze4, 0.9f);
}

/// A plain disc of a material with a dark edge: the rim of a head, or the shape of a shade.
void paintCoin(Sheet& sheet, const Subject& subject) {
  const float radius = static_cast<float>(sheet.width()) / 2;
  // `about` names the material. The middle is taken from the width alone, so the sheet should be
  // square.
  solid(sheet, Path().ellipse({radius, radius}, radius - 2, radius - 2),
        stuff(subject.about.empty() ? "ink" : subject.about), 1.5f);
}

/// A square frame of a material, which covers the corners of a portrait.
void paintHeadRim(Sheet& sheet, const Subject& subject) {
  const auto side = static_cast<float>(sheet.width());
  // The inner rectangle is cut out as a hole, leaving a band 4.5 wide through which the portrait
  // shows.
  solid(sheet, Path().rect(1.5f, 1.5f, side - 3, side - 3, 9).rect(6, 6, side - 12, side - 12, 6).hole(),
        stuff(subject.about.empty() ? "jade" : subject.about), 1.2f);
}

void paintHalo(Sheet& sheet, const Subject&) {
  const float middle = static_cast<float>(sheet.width()) / 2;
  // The margin of 10 holds the glow, which grows by 3 and is softened by 6. At a width of 120 the
  // ring lies between the radii 45 and 50.
  const Mask ring = sheet.mask(Path().ring({middle, middle}, middle - 10, middle - 15));
  sheet.fill(ring.grown(3).soft(6), ink(0xffb43c));
  sheet.fill(ring, ink(0xfff3c0));
}

}  // namespace

void addCombat(Catalogue& catalogue) {
  catalogue.add({"battlefield", paintBattlefield, {750, 1150}});
  catalogue.add({"inkstroke", paintInkStroke, {400, 80}});
  catalogue.add({"fight_disc", paintCoin, {90, 90}});    // "fight_disc:ink"
  catalogue.add({"fight_rim", paintHeadRim, {62, 62}});  // "fight_rim:jade"
  catalogue.add({"fight_halo", paintHalo, {120, 120}});
}

}  // namespace pv::art
