// The battlefield of turn-based fights, and the plates of its screen.
#include <cmath>

#include "art/Catalogue.h"
#include "art/painter/Grain.h"
#include "art/painter/Grounds.h"

namespace pv::art {
namespace {

// In pixels of the battlefield, which is 750 × 640. The paving follows the grid of the fighters' slots.
constexpr float SHORE = 258;
constexpr Spot RING{377, 465};
constexpr float RING_WIDTH = 372, RING_DEPTH = 166;

void paintMeadow(Sheet& sheet) {
  const Grain& grain = Grain::get();
  for (int y = static_cast<int>(SHORE) - 16; y < sheet.height(); ++y) {
    Sheet::Dot* dots = sheet.row(y);
    const auto v = static_cast<float>(y);
    for (int x = 0; x < sheet.width(); ++x) {
      const auto u = static_cast<float>(x);
      const float cover = clamp01(v - SHORE - 26 * (grain.at(u * 0.12f, 7) - 0.5f));
      const float rough = grain.at(u * 0.2f, v * 0.55f) + 0.5f * grain.at(u * 1.6f, v * 2.4f) - 0.75f;
      const Ink grass =
          mix(ink(0x7d7546), ink(0x26301f), clamp01(0.3f + smooth(SHORE, 580, v) * 0.5f + rough));
      Sheet::Dot& dot = dots[x];
      dot = {dot.r + (grass.r - dot.r) * cover, dot.g + (grass.g - dot.g) * cover,
             dot.b + (grass.b - dot.b) * cover, std::max(dot.a, cover)};
    }
  }
  Chance chance(18);
  Path blades;
  for (int i = 0; i < 260; ++i) {
    const float near = chance.unit() * chance.unit() + (i % 3 == 0 ? 0.6f : 0);
    const Spot foot{chance.between(0, 750), SHORE + 8 + 380 * near};
    const float size = 9 + 20 * near;
    for (const float lean : {-0.5f, 0.05f, 0.45f})
      blades.stroke({foot, foot + Spot{lean * size * 0.4f, -size * 0.6f}, foot + Spot{lean * size, -size}},
                    {size * 0.13f, size * 0.09f, 0.3f});
  }
  sheet.fill(blades, ink(0x1d2618), 0.75f);
}

void paintPaving(Sheet& sheet) {
  const auto oval = [](float shrink, float down = 0) {
    return Path().ellipse(RING + Spot{0, down}, RING_WIDTH - shrink, RING_DEPTH - shrink * 0.45f);
  };
  sheet.fill(sheet.mask(oval(-8, 12)).soft(12), colour::night, 0.6f);
  sheet.fill(oval(0, 10), ink(0x3b3430));
  sheet.fill(oval(0), along({0, 300}, {0, 630}, {ink(0xb59c80), ink(0x746556)}));
  const Mask inside = sheet.mask(oval(22));
  sheet.fill(inside, ink(0x413935));

  Chance chance(5);
  for (int row = -6; row <= 6; ++row) {
    for (int column = -6; column <= 6; ++column) {
      if ((row + column) % 2 != 0) continue;
      const Spot at = RING + Spot{71.0f * static_cast<float>(column), 35.0f * static_cast<float>(row)};
      const Mask slab = sheet.mask(
          Path().polygon({at + Spot{-68, 0}, at + Spot{0, -33.5f}, at + Spot{68, 0}, at + Spot{0, 33.5f}}));
      const Ink stone =
          mix(ink(0x8f7f6d), ink(0x615a55), chance.between(0, 0.45f) + 0.045f * static_cast<float>(row + 6));
      sheet.fill(slab.within(inside), stone);
      sheet.fill(slab.without(slab.moved(0, 2)).within(inside), ink(0xf2c58c), 0.25f);
    }
  }
  const Grain& grain = Grain::get();
  Mask wear = sheet.mask(oval(0));
  for (int y = wear.y; y < wear.y + wear.height; ++y) {
    for (int x = 0; x < wear.width; ++x) {
      const auto u = static_cast<float>(x), v = static_cast<float>(y);
      wear.row(y)[x] *=
          smooth(0.5f, 1.1f, grain.at(u * 0.3f, v * 0.7f) + 0.4f * grain.at(u * 2.2f, v * 3.6f));
    }
  }
  sheet.fill(wear, ink(0x2e2f24), 0.35f);

  // An inlay of bronze marks the middle, and the evening sun lies on it.
  for (const float shrink : {250.0f, 262.0f})
    sheet.fill(sheet.mask(oval(shrink)).without(sheet.mask(oval(shrink + 4))), colour::bronze3, 0.4f);
  sheet.fill(sheet.mask(oval(130, -20)).soft(60), ink(0xf6b877), 0.16f);
}

/// The edge of a hanging scroll.
void paintMounting(Sheet& sheet, float top) {
  const auto width = static_cast<float>(sheet.width());
  sheet.fill(Path().rect(0, top, width, 8), colour::night);
  sheet.fill(Path().rect(0, top + 1, width, 6),
             along({0, top}, {0, top + 8}, {colour::bronze4, colour::bronze2, colour::bronze1}));
}

void paintBattlefield(Sheet& sheet, const Subject&) {
  Sheet distance(sheet.width(), 350);
  landscape(distance, "dusk");
  sheet.lay(distance);
  paintMeadow(sheet);
  paintPaving(sheet);
  paintMounting(sheet, 0);
  paintMounting(sheet, static_cast<float>(sheet.height()) - 8);
}

/// A stroke of a broad brush, for a text to stand on.
void paintInkStroke(Sheet& sheet, const Subject&) {
  const auto w = static_cast<float>(sheet.width());
  const auto h = static_cast<float>(sheet.height());
  const float middle = h / 2 - 5;
  Chance chance(3);
  Path hairs;
  for (float across = -0.34f; across <= 0.34f; across += 0.04f) {
    const float y = middle + across * h;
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
  solid(sheet, Path().ellipse({radius, radius}, radius - 2, radius - 2),
        stuff(subject.about.empty() ? "ink" : subject.about), 1.5f);
}

/// A square frame of a material, which covers the corners of a portrait.
void paintHeadRim(Sheet& sheet, const Subject& subject) {
  const auto side = static_cast<float>(sheet.width());
  solid(sheet, Path().rect(1.5f, 1.5f, side - 3, side - 3, 9).rect(6, 6, side - 12, side - 12, 6).hole(),
        stuff(subject.about.empty() ? "jade" : subject.about), 1.2f);
}

void paintHalo(Sheet& sheet, const Subject&) {
  const float middle = static_cast<float>(sheet.width()) / 2;
  const Mask ring = sheet.mask(Path().ring({middle, middle}, middle - 10, middle - 15));
  sheet.fill(ring.grown(3).soft(6), ink(0xffb43c));
  sheet.fill(ring, ink(0xfff3c0));
}

}  // namespace

void addCombat(Catalogue& catalogue) {
  catalogue.add({"battlefield", paintBattlefield, {750, 640}});
  catalogue.add({"inkstroke", paintInkStroke, {400, 80}});
  catalogue.add({"fight_disc", paintCoin, {90, 90}});    // "fight_disc:ink"
  catalogue.add({"fight_rim", paintHeadRim, {62, 62}});  // "fight_rim:jade"
  catalogue.add({"fight_halo", paintHalo, {120, 120}});
}

}  // namespace pv::art
