// The icons of pop-up menus, the glow behind them, and the card of the marriage tooltips.
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/painter/Icons.h"
#include "art/painter/Lettering.h"

namespace pv::art {
namespace {

// An icon is a disc above its caption.
constexpr float DISC_RADIUS = 29;
constexpr float DISC_RISE = 7;  // of its centre above the picture's
constexpr int CAPTION_HEIGHT = 22;

Spot discCentre(const Sheet& sheet) {
  return {static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) / 2 - DISC_RISE};
}

/// `about` is "blue_letter": the material of the disc, by default jade, and the motif.
void paintDisc(Sheet& sheet, const Subject& subject, Spot centre, float radius) {
  const auto disc = [&](float inset) { return Path().ellipse(centre, radius - inset, radius - inset); };
  const std::size_t gap = subject.about.find('_');
  const Stuff& ground = stuff(gap == subject.about.npos ? "jade" : subject.about.substr(0, gap));
  sheet.fill(disc(-1), colour::night);
  sheet.fill(disc(0), along(centre - Spot{0, radius}, centre + Spot{0, radius},
                            {colour::bronze4, colour::bronze3, colour::bronze2}));
  sheet.fill(disc(2.4f), colour::night);
  sheet.fill(disc(3.2f),
             around(centre, radius, {ground.middle, ground.dark, mix(ground.dark, colour::night, 0.6f)}));

  const int side = std::max(static_cast<int>(radius * 48 / DISC_RADIUS), 1);
  Sheet motif(side, side);
  emblem(motif, subject.about.substr(gap + 1));
  sheet.lay(motif, static_cast<int>(centre.x) - side / 2, static_cast<int>(centre.y) - side / 2);
}

/// "discIcon:blue_letter": the disc alone.
void paintDiscIcon(Sheet& sheet, const Subject& subject) {
  const float middle = static_cast<float>(sheet.width()) / 2;
  paintDisc(sheet, subject, {middle, middle}, middle * 0.95f);
}

/// "menuIcon:blue_letter 邮件"
void paintMenuIcon(Sheet& sheet, const Subject& subject) {
  paintDisc(sheet, subject, discCentre(sheet), DISC_RADIUS);
  Sheet caption(sheet.width(), CAPTION_HEIGHT);
  label(caption, subject.caption, {}, 0.85f);
  sheet.lay(caption, 0, sheet.height() - CAPTION_HEIGHT);
}

/// One of eight frames, by the last digit of the path: two comets circle the disc.
void paintMenuGlow(Sheet& sheet, const Subject& subject) {
  constexpr float pi = std::numbers::pi_v<float>, orbit = DISC_RADIUS + 2;
  const Spot centre = discCentre(sheet);
  const std::size_t digit = subject.path.find_last_of("0123456789");
  const float frame = digit == subject.path.npos ? 0 : static_cast<float>(subject.path[digit] - '0');
  const Stuff& light = stuff("glow");
  sheet.fill(sheet.mask(Path().ellipse(centre, orbit + 2, orbit + 2)).soft(5), stuff("gold").middle, 0.9f);

  for (const float head : {frame * pi / 8, frame * pi / 8 + pi}) {
    std::vector<Spot> tail;
    for (int step = 8; step >= 0; --step) {
      const float angle = head - 0.2f * static_cast<float>(step);
      tail.push_back(centre + Spot{std::cos(angle), std::sin(angle)} * orbit);
    }
    const Mask comet = sheet.mask(Path().stroke(tail, {0.3f, 2, 4.5f}));
    sheet.fill(comet.grown(1).soft(3), light.middle);
    sheet.fill(comet, light.light);
  }
}

/// Red paper in a double rim of gold. It is sliced like the tooltips' panel.
void paintWeddingCard(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  const auto card = [&](float inset, float radius) {
    return Path().rect(inset, inset, width - 2 * inset, height - 2 * inset, radius);
  };
  const Tone paper =
      along({0, 0}, {0, height}, {mix(colour::cinnabar1, colour::cinnabar2, 0.55f), colour::cinnabar1});
  sheet.fill(card(0, 7), colour::night, 0.7f);
  sheet.fill(card(1, 6), along({0, 0}, {0, height}, {colour::bronze4, colour::bronze3}));
  sheet.fill(card(3, 4), paper);
  sheet.fill(card(6, 2), colour::bronze3);
  sheet.fill(card(7, 1), paper);

  constexpr int side = 16;
  Sheet heart(side, side);
  heart.frame({}, side / 64.0f);
  heart.fill(Path::read("M32 58 C-8 30 12 0 32 20 C52 0 72 30 32 58 Z"), colour::bronze3);
  for (const int x : {11, sheet.width() - side - 11}) sheet.lay(heart, x, sheet.height() - side - 10);
}

}  // namespace

void addMenus(Catalogue& catalogue) {
  catalogue.add({.name = "menuIcon", .paint = paintMenuIcon, .size = {80, 82}, .captionHeight = 0});
  catalogue.add({"discIcon", paintDiscIcon, {62, 62}});
  catalogue.add({"menuGlow", paintMenuGlow, {100, 110}});
  catalogue.add({"weddingCard", paintWeddingCard, {80, 120}});
}

}  // namespace pv::art
