// The optional components of the main interface: the plates and bars of avatars, and a few animations.
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/painter/Controls.h"
#include "art/painter/Icons.h"
#include "art/painter/Lettering.h"
#include "engine/core/Utf8.h"

namespace pv::art {
namespace {

constexpr float PI = std::numbers::pi_v<float>;

Spot sizeOf(const Sheet& sheet) {
  return {static_cast<float>(sheet.width()), static_cast<float>(sheet.height())};
}

/// The last digit of the path.
float frameOf(const Subject& subject) {
  const std::size_t digit = subject.path.find_last_of("0123456789");
  return digit == subject.path.npos ? 0 : static_cast<float>(subject.path[digit] - '0');
}

/// The material that `about` begins with.
const Stuff& groundOf(const Subject& subject) {
  return stuff(subject.about.empty() ? "jade" : subject.about.substr(0, subject.about.find('_')));
}

/// "avatarPlate:red": dark lacquer in a bronze rim, tinted behind the head at its left end.
void paintAvatarPlate(Sheet& sheet, const Subject& subject) {
  const Spot size = sizeOf(sheet);
  const auto plate = [&](float inset) {
    return Path().rect(inset, inset, size.x - 2 * inset, size.y - 2 * inset, 14 - inset);
  };
  const Ink tint = mix(groundOf(subject).dark, colour::night, 0.25f);
  sheet.fill(plate(0), colour::night, 0.7f);
  sheet.fill(plate(1), along({0, 0}, {0, size.y}, {colour::bronze4, colour::bronze2}));
  sheet.fill(plate(2.5f), along({0, 0}, {size.x, 0}, {tint, mix(tint, colour::night, 0.7f), colour::night}));
}

/// "lifeBar:green", and "lifeBar:green_deep" for the trail behind it.
void paintLifeBar(Sheet& sheet, const Subject& subject) {
  const Spot size = sizeOf(sheet);
  const Stuff& ground = groundOf(subject);
  const Path bar = Path().rect(0, 0, size.x, size.y, 3);
  if (subject.about.ends_with("_deep")) return sheet.fill(bar, ground.dark);
  sheet.fill(bar, along({0, 0}, {0, size.y}, {ground.light, ground.middle, ground.middle, ground.dark}));
}

/// One of eight frames: a wave lifts the characters of the caption one after another.
void paintWavingWords(Sheet& sheet, const Subject& subject) {
  const int lift = sheet.height() / 5;
  const auto characters = utf8Chars(subject.caption);
  for (int index = 0; const auto& character : characters) {
    const int width = sheet.width() / static_cast<int>(characters.size());
    Sheet cell(width, sheet.height() - lift);
    letters(cell, character, {});
    const float rise = std::max(0.0f, std::sin((frameOf(subject) - static_cast<float>(index)) * PI / 4));
    sheet.lay(cell, width * index++, static_cast<int>(static_cast<float>(lift) * (1 - rise)));
  }
}

/// One of four frames: a chest in a pulsing glow, above the caption.
void paintShiningGift(Sheet& sheet, const Subject& subject) {
  constexpr int captionHeight = 22;
  const Spot centre = sizeOf(sheet) * 0.5f - Spot{0, 4};
  const float radius = 26 + 3 * std::sin(frameOf(subject) * PI / 2);
  sheet.fill(sheet.mask(Path().ellipse(centre, radius, radius)).soft(5), stuff("gold").light);
  Sheet chest(sheet.width(), sheet.height() - sheet.height() / 10);
  emblem(chest, "chest", 0.78f);
  sheet.lay(chest, 0, 0);
  Sheet caption(sheet.width(), captionHeight);
  label(caption, subject.caption, {}, 0.85f);
  sheet.lay(caption, 0, sheet.height() - captionHeight);
}

/// One of eight frames: sparks circle an item.
void paintSparkRing(Sheet& sheet, const Subject& subject) {
  constexpr int sparks = 12;
  const Spot centre = sizeOf(sheet) * 0.5f;
  for (int index = 0; index < sparks; ++index) {
    const float angle = frameOf(subject) * PI / 12 + static_cast<float>(index) * 2 * PI / sparks;
    const float radius = 1 + 0.8f * static_cast<float>(index % 4);
    const Spot place = centre + Spot{std::cos(angle), std::sin(angle)} * (centre.x - 12);
    const Mask spark = sheet.mask(Path().ellipse(place, radius, radius));
    sheet.fill(spark.grown(1).soft(3), stuff("glow").middle);
    sheet.fill(spark, stuff("glow").light);
  }
}

}  // namespace

void addSlots(Catalogue& catalogue) {
  catalogue.add({"avatarPlate", paintAvatarPlate, {310, 80}});
  catalogue.add({"lifeBar", paintLifeBar, {220, 20}});
  catalogue.add({.name = "wavingWords", .paint = paintWavingWords, .size = {260, 64}, .captionHeight = 0});
  catalogue.add({.name = "shiningGift", .paint = paintShiningGift, .size = {80, 82}, .captionHeight = 0});
  catalogue.add({"sparkRing", paintSparkRing, {130, 130}});
}

}  // namespace pv::art
