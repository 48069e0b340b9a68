// The love date: a river with lanterns, flower carriages, and the effects of what a pair tells each other.
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/items/StillLife.h"
#include "art/painter/Effects.h"
#include "art/painter/Grounds.h"
#include "art/painter/Lettering.h"
#include "art/painter/People.h"

namespace pv::art {
namespace {

// A full turn in radians, for the sines and cosines here. Path::turned takes degrees instead, so
// an angle that goes to both has to be converted, as paintPraise does.
constexpr float TURN = 2 * std::numbers::pi_v<float>;
constexpr Ink ROSE = ink(0xff9ab8), WARM = ink(0xffc27a), BLUSH = ink(0xffe3ee);

/// The right half of a heart, less its axis: x from the axis, y from the bottom of the drawing canvas.
constexpr Spot HEART[] = {{0, 246},   {15, 266},  {33, 282},  {54, 294},  {74, 300},  {98, 302},  {118, 301},
                          {145, 290}, {163, 274}, {180, 252}, {189, 229}, {192, 203}, {186, 167}, {168, 142},
                          {149, 122}, {121, 102}, {95, 85},   {70, 69},   {43, 48},   {22, 35},   {0, 17}};

// Sets five petals 72 degrees apart; with `turn` 0, in radians, the first points straight up
// because y grows downwards. The petals reach about 1.03 times `size` from the middle (0.55 +
// 0.48), which matters wherever a blossom must stay within a border.
void paintBlossom(Sheet& sheet, Spot at, float size, Ink petals, float turn = 0) {
  Path flower;
  for (int i = 0; i < 5; ++i) {
    const float angle = turn + TURN * static_cast<float>(i) / 5;
    flower.ellipse(at + Spot{std::sin(angle), -std::cos(angle)} * (size * 0.55f), size * 0.48f, size * 0.48f);
  }
  const Mask body = sheet.mask(flower);
  // The dark, grown shape goes down first, so that only its rim shows around the petals. The
  // growth is multiplied by the scale to stay half a unit wide at every resolution.
  sheet.fill(body.grown(0.5f * sheet.scale()), ink(0x7a2448), 0.55f);
  sheet.fill(body, around(at, size, {mix(petals, ink(0xffffff), 0.1f), mix(petals, ink(0xffffff), 0.6f)}));
  sheet.fill(Path().ellipse(at, size * 0.24f, size * 0.24f), ink(0xffd257));
}

/// A paper lantern on a string, with a tassel. `at` is the middle of its body.
void paintLantern(Sheet& sheet, Spot at, float size, const Stuff& paper) {
  // Painted from back to front: the string runs down to the middle of the body and the tassel
  // starts at its lower edge, so the body must follow both to cover the joins.
  softLight(sheet, Path().ellipse(at, size * 1.5f, size * 1.5f), WARM, size * 1.3f, 0.65f);
  sheet.fill(Path().stroke({at - Spot{0, size * 2.1f}, at}, {size * 0.1f, size * 0.1f}), ink(0x4a2a18));
  sheet.fill(Path().stroke({at + Spot{0, size}, at + Spot{0, size * 2}}, {size * 0.16f, size * 0.34f}),
             ink(0xc8452f));
  solid(sheet, Path().ellipse(at, size, size * 0.88f), paper, 0.5f);
  sheet.fill(Path().ellipse(at, size * 0.55f, size * 0.62f), ink(0xffedb0), 0.6f);
  for (const float side : {-0.5f, 0.5f})
    sheet.fill(Path().stroke({at + Spot{side * size * 0.5f, -size * 0.8f}, at + Spot{side * size, 0},
                              at + Spot{side * size * 0.5f, size * 0.8f}},
                             {size * 0.05f, size * 0.08f, size * 0.05f}),
               ink(0x8a2a18), 0.5f);
  // The caps span 0.74 to 0.98 of `size` above and below the middle and so hide the ends of the
  // ribs, which stop at 0.8.
  for (const float end : {-1.0f, 1.0f})
    solid(sheet,
          Path().rect(at.x - size * 0.42f, at.y + end * size * 0.86f - size * 0.12f, size * 0.84f,
                      size * 0.24f, size * 0.1f),
          stuff("gold"), 0.4f);
}

/// A candle in a lotus of paper, which floats and mirrors itself in the water.
void paintFloatingLight(Sheet& sheet, Spot at, float size, Chance& chance) {
  // The light takes its random numbers from the caller's `chance`, two for each of six streaks.
  // Another number of streaks would therefore shift all that the caller draws afterwards.
  softLight(sheet, Path().ellipse(at, size * 2.4f, size * 1.3f), WARM, size * 1.8f, 0.5f);
  Path mirrored;
  for (int i = 1; i < 7; ++i) {
    // The streaks narrow with their distance below the light: before the random factor, half a
    // streak is 0.96 of `size` for the first and 0.26 for the sixth.
    const float far = static_cast<float>(i), half = size * (1.1f - 0.14f * far) * chance.between(0.7f, 1.2f);
    const Spot middle = at + Spot{chance.between(-0.15f, 0.15f) * size, size * (0.4f + 0.42f * far)};
    mirrored.stroke({middle - Spot{half, 0}, middle, middle + Spot{half, 0}}, {0.2f, size * 0.17f, 0.2f});
  }
  sheet.fill(mirrored, ink(0xffb98a), 0.6f);
  // The outer petals come first and the upright one last, so that each overlaps those behind it. A
  // lean of 1 puts the tip 0.5 of `size` above `at`, a lean of 0 puts it at 1.05.
  for (const float lean : {-1.0f, 1.0f, -0.55f, 0.55f, 0.0f}) {
    const Spot tip = at + Spot{lean * size * 1.15f, -size * (1.05f - 0.55f * std::abs(lean))};
    const Path petal = Path()
                           .move(at + Spot{lean * size * 0.3f - size * 0.32f, size * 0.25f})
                           .curve(tip + Spot{-size * 0.45f, size * 0.2f}, tip)
                           .curve(tip + Spot{size * 0.45f, size * 0.2f},
                                  at + Spot{lean * size * 0.3f + size * 0.32f, size * 0.25f});
    sheet.fill(petal, along(tip, at + Spot{0, size * 0.3f}, {ROSE, ink(0xfff0cf)}), 0.96f);
  }
  sheet.fill(Path().ellipse(at - Spot{0, size * 0.15f}, size * 0.22f, size * 0.32f), ink(0xfffbe2));
}

/// A light that somebody has let rise into the night.
void paintSkyLantern(Sheet& sheet, Spot at, float size) {
  softLight(sheet, Path().ellipse(at, size * 1.6f, size * 1.6f), WARM, size * 1.6f, 0.5f);
  const Path body = Path()
                        .move(at + Spot{-size * 0.55f, size * 0.8f})
                        .curve(at + Spot{-size * 1.1f, -size * 0.7f}, at + Spot{0, -size})
                        .curve(at + Spot{size * 1.1f, -size * 0.7f}, at + Spot{size * 0.55f, size * 0.8f});
  sheet.fill(body, along(at - Spot{0, size}, at + Spot{0, size}, {ink(0xe0603c), ink(0xfff0b8)}), 0.95f);
}

/// "dateScene:night" is a river under the moon, "dateScene:dusk" a shore in the evening.
void paintScene(Sheet& sheet, const Subject& subject) {
  landscape(sheet, subject.about);
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  // Sizes follow the geometric mean of the sides, so lights keep their proportion to the picture:
  // 550 by 340 gives a unit of about 4.3.
  const float unit = std::sqrt(width * height) / 100;
  // A thin tint over the finished landscape, which pulls either ground towards the same purple and
  // rose before the lights go on top.
  sheet.fill(Path().rect(0, 0, width, height),
             along({0, 0}, {0, height}, {ink(0x5b2a5e), ink(0xc05a78), ink(0x4a2450)}), 0.26f);
  // The seed comes from the path, so the scatter belongs to the picture's name and does not change
  // from one painting to the next.
  Chance chance(hash(subject.path));
  for (int i = 0; i < 9; ++i)
    paintSkyLantern(sheet, {width * chance.between(0.04f, 0.96f), height * chance.between(0.06f, 0.5f)},
                    unit * chance.between(0.7f, 1.7f));
  constexpr int lights = 15;
  for (int i = 0; i < lights; ++i) {
    // Each light gets its own fifteenth of the depth, with a random place inside it. `near` thus
    // grows with `i`: later lights lie lower, are larger and correctly cover the ones farther
    // away.
    const float near = (static_cast<float>(i) + chance.unit()) / lights;
    // Steps of 0.382, wrapped at 1, spread the lights across the width without clumps or a visible
    // row: 0.13, 0.512, 0.894, then 1.276 becomes 0.276.
    const float place = std::fmod(0.13f + 0.382f * static_cast<float>(i), 1.0f);
    paintFloatingLight(sheet, {width * (0.03f + 0.94f * place), height * (0.71f + 0.25f * near)},
                       unit * (1.1f + 2.1f * near), chance);
  }
  for (int i = 0; i < 26; ++i) {
    const Spot at{width * chance.unit(), height * chance.unit()};
    const float size = unit * chance.between(0.4f, 0.9f);
    // The petal is built around the origin, turned, and only then moved; turning it after the move
    // would swing it away from its place.
    sheet.fill(Path().ellipse({}, size, size * 0.5f).turned(chance.between(0, 180)).moved(at), BLUSH, 0.75f);
  }
}

/// The foot of a card: lacquer that rises out of the picture above it.
void paintCardFoot(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  // The colour starts with no opacity, so the upper edge melts into the picture. It reaches 0.92
  // at 28% of the height, which is 56 of 200, and is opaque at the bottom.
  sheet.fill(Path().rect(0, 0, width, height),
             {Tone::Along,
              {0, 0},
              {0, height},
              {{0.0f, ink(0x2a1626, 0)}, {0.28f, ink(0x2a1626, 0.92f)}, {1.0f, ink(0x1a1020)}}});
}

/// A slender rim of gold with blossoms in the corners, for nine-slices with borders of 40.
void paintCardFrame(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  // Paints only the band between two rounded rectangles by cutting the inner mask out of the outer
  // one, which leaves the middle of the card transparent.
  const auto rim = [&](float inset, float thick, Ink colour, float strength) {
    const Path outer = Path().rect(inset, inset, width - 2 * inset, height - 2 * inset, 10);
    const float in = inset + thick;
    const Path inner = Path().rect(in, in, width - 2 * in, height - 2 * in, 9);
    sheet.fill(sheet.mask(outer).without(sheet.mask(inner)), colour, strength);
  };
  // The dark band covers 0 to 8 from the edge. The gold at 2 to 5.5 and its highlight at 2.6 to
  // 3.8 lie on it and must come later; the last line runs just inside, from 8 to 9.
  rim(0, 8, ink(0x2a1626), 1);
  rim(2, 3.5f, colour::bronze3, 1);
  rim(2.6f, 1.2f, colour::bronze4, 0.9f);
  rim(8, 1, colour::bronze3, 0.7f);
  for (const float x : {14.0f, width - 14})
    for (const float y : {14.0f, height - 14}) {
      // Signs that point from the corner to the middle of the card, so one pair of leaves serves
      // all four corners. The leaves end 36 from the edge (14 + 22), within the border of 40 that
      // a nine-slice does not stretch.
      const float inX = x < width / 2 ? 1.0f : -1.0f, inY = y < height / 2 ? 1.0f : -1.0f;
      sheet.fill(
          Path().stroke({{x, y}, {x + inX * 12, y + inY * 2}, {x + inX * 22, y - inY * 2}}, {3, 2.4f, 0.5f}),
          ink(0x4d9a62));
      sheet.fill(
          Path().stroke({{x, y}, {x + inX * 2, y + inY * 12}, {x - inX * 2, y + inY * 22}}, {3, 2.4f, 0.5f}),
          ink(0x4d9a62));
      // The blossom comes last, to cover the place where both leaves start.
      paintBlossom(sheet, {x, y}, 9, ROSE);
    }
}

/// Mist over the half that the partner draws.
void paintHeartVeil(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, width, height), ink(0x24142e), 0.58f);
  Path hatch;
  // Each line climbs at 45 degrees from the lower edge to the upper one. Starting at minus the
  // height lets the first lines enter through the left side, so that the upper left corner is
  // hatched too.
  for (float x = -height; x < width; x += 15) hatch.stroke({{x, height}, {x + height, 0}}, {1.6f, 1.6f});
  sheet.fill(hatch, ROSE, 0.16f);
}

void paintHalfHeart(Sheet& sheet, const Subject&) {
  constexpr float BOTTOM = 14;  // where the picture lies on the canvas
  const auto height = static_cast<float>(sheet.height());
  std::vector<Spot> spots;
  // Turns the heights, which count upwards from the canvas, into a y that counts downwards. On a
  // sheet 294 high, the top spot at 302 lands at 294 - (302 - 14) = 6 and the tip at 17 lands at
  // 291.
  for (const Spot spot : HEART) spots.push_back({spot.x, height - (spot.y - BOTTOM)});
  softLight(sheet, Path().stroke(spots, {9, 9}), ROSE, 7, 0.75f);
  sheet.fill(Path().stroke(spots, {4, 4}), BLUSH, 0.85f);
}

/// Two players side by side on the cushion: "girl_hair3 boy_hair1".
void paintRiders(Sheet& sheet, std::string_view who) {
  // The size of one rider in carriage units. The seats start 13.2 apart, so the second rider
  // overlaps the first by 0.8.
  constexpr float width = 14, height = 16;
  for (const float x : {18.4f, 31.6f}) {
    // Each rider is painted on a sheet of its own, measured in pixels, and then laid on the
    // carriage. That is why the place below is worked out by hand from the origin and scale that
    // paintCarriage has set.
    Sheet rider(static_cast<int>(width * sheet.scale()), static_cast<int>(height * sheet.scale()));
    head(rider, "EntityModel/" + std::string(who));  // its looks end at the space
    sheet.lay(rider, static_cast<int>(sheet.origin().x + x * sheet.scale()),
              static_cast<int>(sheet.origin().y + 20 * sheet.scale()));
    // Drops the first name, so "girl_hair3 boy_hair1" leaves "boy_hair1". Without a space, find
    // gives npos, and npos + 1 wraps to 0: the whole text stays, and a single name fills both
    // seats.
    who = who.substr(who.find(' ') + 1);
  }
}

/// The first number in the path chooses it: 1 has bamboo blinds, 2 lotus lanterns, and 3 a phoenix. Players
/// whom the path names sit in it.
void paintCarriage(Sheet& sheet, const Subject& subject) {
  // Works in layers from back to front: shadow and glow, the inside with its cushion, the riders,
  // then curtains, rails and roof, and at last wheels, flowers and lanterns. Riders sit inside
  // only because their step lies between the two still lifes.
  fitWidth(sheet, 70);
  struct Look {
    const char *roof, *rim, *curtain, *cushion;
    Ink flowers;
    const char* lanterns;
    const char* crown;
  };
  // In the order of the carriage numbers, from 1. The names are materials that go into the still
  // life texts or to stuff(), and `crown` is a piece of such text, appended as the last part of
  // the front layer.
  static constexpr Look looks[] = {
      {"emerald", "bamboo", "bamboo", "teal", ink(0xffffff), "paper",
       "leaf M32 8 Q24 5 25 -1 Q31 1 32 8 Z; leaf M32 8 Q40 5 39 -1 Q33 1 32 8 Z; bamboo O32 6.5 2.6 2.6"},
      {"rose", "ivory", "rose", "purple", ink(0xff86ad), "pink",
       "rose M32 9 Q22 8 22 1 Q29 2 32 9 Z; rose M32 9 Q42 8 42 1 Q35 2 32 9 Z; ivory M32 9 Q26 4 32 -2 Q38 "
       "4 32 9 Z; "
       "gold O32 7.5 2 2"},
      {"lacquer", "gold", "ruby", "indigo", ink(0xffb03c), "red",
       "gold S2.4 3 1:33 7 44 1 50 4 57 0; ruby S2 2.4 .8:33 8 44 6 50 9 58 6; gold M24 9 Q23 1 30 2 Q38 4 "
       "39 9 Z; "
       "gold S3.4 2.6:27 5 24 0 26 -3; ruby S1.6 .4:26 -3 29 -5; gold M24 -3 L20 -1.4 24 -0.6 Z"}};
  const auto numbers = numbersOf(subject.path);
  // A path without numbers gets the first carriage, and others are clamped: 0 becomes 1 and 9
  // becomes 3. Only the front number counts, so digits in the riders' looks do no harm as long as
  // the carriage's own number precedes them.
  const int number = numbers.empty() ? 1 : std::clamp(numbers.front(), 1, 3);
  const Look& look = looks[number - 1];
  const std::string roof = look.roof, rim = look.rim, curtain = look.curtain, cushion = look.cushion;

  const float left = number == 3 ? 1 : 3;  // windows show the third a little to the right
  // Moves the origin while keeping the scale. The crowns rise to a y of about -5, and the 11.5
  // units above the origin keep them on the sheet.
  sheet.frame({left * sheet.scale(), 11.5f * sheet.scale()}, sheet.scale());
  softLight(sheet, Path().ellipse({32, 50}, 27, 2.4f), colour::night, 2, 0.55f);
  softLight(sheet, Path().ellipse({32, 27}, 24, 16), WARM, 7, 0.45f);
  paintStillLife(sheet, "wood S1.8 1.2:12 38 4 40 -1 38; *80glow R15 19 34 17 2; -85glow R15 18 34 18 1; " +
                            cushion + " R18 29 28 7 2.5; =80gold R18 30 28 1.2 0");
  // Everything after the first space names the riders; a path without a space leaves the carriage
  // empty.
  if (const auto riders = subject.path.find(' '); riders != subject.path.npos)
    paintRiders(sheet, subject.path.substr(riders + 1));
  // This front layer hides the edges of the rider pictures, which span a y of 20 to 36: the roof
  // comes down to 22.4 and the lower rail begins at 35.4.
  paintStillLife(
      sheet,
      "|" + rim + " R13.5 17 2 21 .6; |" + curtain +
          " M15 18 L24 18 Q22 27 16.6 31 Q17 34 18 36 L15 36 Z; |gold R14.6 30 3 1.4 .5; #" + rim +
          " R8 35.4 48 4 1.4; =85gold R8 36.6 48 1 0; #" + roof +
          " M6 19.5 Q17 17 23 8 L41 8 Q47 17 58 19.5 L62 15.5 Q61.5 22 55 22.4 L9 22.4 Q2.5 22 2 15.5 Z; "
          "=70gold S.7:23 8 18 15 13 20 S.7:29 8 27 15 25 22 S.7:35 8 37 15 39 22 S.7:41 8 46 15 51 20; #" +
          rim + " R22 6.6 20 2.4 1; " + look.crown);
  for (const float x : {17.0f, 47.0f}) {
    Path spokes;
    for (int i = 0; i < 8; ++i) {
      // The 0.3 turns the wheel by 13.5 degrees, so that no spoke stands exactly upright or level.
      const float angle = TURN * (static_cast<float>(i) + 0.3f) / 8;
      spokes.stroke({{x, 43}, Spot{x, 43} + Spot{std::sin(angle), std::cos(angle)} * 6.6f}, {0.9f, 0.7f});
    }
    solid(sheet, spokes, stuff("wood"), 0.25f);
    // The spokes end at 6.6, inside this ring of 6.1 to 7.8, so the ring has to follow them to
    // cover their ends.
    solid(sheet, Path().ring({x, 43}, 7.8f, 6.1f), stuff("wood"), 0.4f);
    solid(sheet, Path().ring({x, 43}, 7.8f, 7.1f), stuff("gold"), 0.2f);
    paintBlossom(sheet, {x, 43}, 2.1f, look.flowers);
  }
  for (int i = 0; i <= 12; ++i) {
    // The sine passes through three half waves, and its absolute value makes three hanging bows.
    // They are fastened at `i` 0, 4, 8 and 12 and sag by the full 1.4 at 2, 6 and 10.
    const float t = static_cast<float>(i) / 12, sag = 1.4f * std::abs(std::sin(t * TURN * 1.5f));
    paintBlossom(sheet, {9 + 46 * t, 22.4f + sag}, i % 2 ? 1.7f : 2.2f, i % 2 ? BLUSH : look.flowers, t * 9);
    // The lower garland takes the even steps only, which gives seven blossoms under the thirteen
    // of the upper one.
    if (i % 2 == 0) paintBlossom(sheet, {10 + 44 * t, 39.6f + sag}, 1.6f, look.flowers, t * 7);
  }
  for (const float x : {5.0f, 59.0f}) paintLantern(sheet, {x, 26}, 2.9f, stuff(look.lanterns));
}

// Frames of what a pair tells each other. The last number in the path is the frame.

constexpr int FRAMES = 12;

// Maps frames 1 to 12 to times from 0 to 11/12. Time 1 is left out because it would repeat frame 1
// in a loop. A path without a number gives 0.
float timeOf(const Subject& subject) {
  const auto numbers = numbersOf(subject.path);
  return numbers.empty() ? 0 : static_cast<float>(numbers.back() - 1) / FRAMES;
}

void paintLaughter(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 100);
  // The beat swings twice in a loop and tilts the face both ways, while its absolute value lifts
  // the face four times. Frame 3 has time 1/6 and a beat of 0.87: the face is tilted by 6.1
  // degrees and raised by 2.6.
  const float time = timeOf(subject), beat = std::sin(time * TURN * 2);
  const Spot middle{50, 56 - 3 * std::abs(beat)};
  softLight(sheet, Path().ellipse(middle, 34, 34), WARM, 9, 0.6f);
  // Reads an outline drawn around the origin, so that the features rock about the middle of the
  // face before they move to it.
  const auto put = [&](const char* path) { return Path::read(path).turned(7 * beat).moved(middle); };
  solid(sheet, Path().ellipse(middle, 28, 27), stuff("glow"), 1.2f);
  sheet.fill(put("O-17 5 6 4 O17 5 6 4"), ROSE, 0.75f);
  sheet.fill(put("S2 3 2:-18 -4 -12 -10 -6 -4 S2 3 2:6 -4 12 -10 18 -4"), ink(0x5a3010));
  sheet.fill(put("M-14 4 Q0 8 14 4 Q13 21 0 21 Q-13 21 -14 4 Z"), ink(0x7a1f1c));
  sheet.fill(put("M-8 16 Q0 11 8 16 Q4 21 0 21 Q-4 21 -8 16 Z"), ink(0xf08080));
  sheet.fill(put("O-24 1 2.4 3.6 O24 1 2.4 3.6"), ink(0x9fd8f5));
  // The two words are half a loop apart: while one swells to 21, the other shrinks to 13.
  for (const auto& [at, phase] : {std::pair{Spot{18, 20}, 0.0f}, {Spot{80, 16}, 0.5f}}) {
    const float size = 17 + 4 * std::sin((time + phase) * TURN);
    const Path word = inscription("哈", size).moved(at);
    sheet.fill(sheet.mask(word).grown(2 * sheet.scale()), ink(0x7a2d12), 0.9f);
    sheet.fill(word, ink(0xffe9a0));
  }
}

void paintPraise(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 100);
  // Half a sine wave over the loop: the flower opens from 0.55 at frame 1 to 1 at frame 7 and
  // closes again, so the last frame leads back to the first.
  const float time = timeOf(subject), open = 0.55f + 0.45f * std::sin(time * TURN / 2);
  const Spot middle{50, 50};
  Path rays;
  for (int i = 0; i < 12; ++i) {
    // Over a whole loop the rays advance by just one of their twelve steps. Since they are all
    // alike, the jump back to frame 1 cannot be seen.
    const float angle = TURN * (static_cast<float>(i) + time) / 12;
    const Spot way{std::sin(angle), -std::cos(angle)};
    // Even at the smallest opening a ray ends at 24.2 (44 * 0.55), beyond its start at 18, so it
    // never turns inside out.
    rays.stroke({middle + way * 18, middle + way * (44 * open)}, {4, 0.3f});
  }
  softLight(sheet, rays, ink(0xffe28a), 2.5f, 0.85f);
  // From the outside in, so that inner petals cover the roots of the outer ones: 8, 7 and 6 petals
  // at distances of 24, 17 and 10, each times `open`.
  for (int ring = 0; ring < 3; ++ring) {
    const float far = (24 - 7 * static_cast<float>(ring)) * open, size = 11 - 2 * static_cast<float>(ring);
    for (int i = 0; i < 8 - ring; ++i) {
      const float angle =
          TURN * (static_cast<float>(i) + 0.5f * static_cast<float>(ring)) / static_cast<float>(8 - ring);
      const Path petal =
          Path().ellipse({0, -far}, size * 0.8f, size * 1.1f).turned(angle * 360 / TURN).moved(middle);
      solid(sheet, petal, stuff(ring == 1 ? "white" : "pink"), 0.6f);
    }
  }
  solid(sheet, Path().ellipse(middle, 6, 6), stuff("gold"), 0.6f);
}

/// A heart of blossoms that rises, with petals whirling around it.
void paintConfession(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 240);
  // The heart is full-sized from frame 7 on, as 0.25 + 0.5 * 1.6 exceeds 1. It starts to fade at
  // frame 10, where 0.25 * 3.2 gives 0.8, and is down to 0.27 at frame 12. Unlike the laughter and
  // the praise, this runs once from start to end.
  const float time = timeOf(subject), grown = std::min(1.0f, 0.25f + time * 1.6f);
  const float faint = std::min(1.0f, (1 - time) * 3.2f), high = 190 - 60 * time;
  // Maps a spot of HEART to the sheet: `side` mirrors it about the axis at 120, and the y is
  // flipped so that a height of 165 lands at `high`. At frame 7, with `high` 160, the spot {192,
  // 203} goes to about {200.6, 144}.
  const auto place = [&](Spot spot, float side) {
    return Spot{120 + side * spot.x * 0.42f * grown, high - (spot.y - 165) * 0.42f * grown};
  };
  Path heart;
  heart.move(place(HEART[0], 1));
  for (const Spot spot : HEART) heart.line(place(spot, 1));
  // The right half ran from the notch down to the tip, so the left half must go backwards, from
  // the tip up to the notch. In the forward order the outline would jump across the heart.
  for (auto spot = std::rbegin(HEART); spot != std::rend(HEART); ++spot) heart.line(place(*spot, -1));
  softLight(sheet, heart, ink(0xff5a8c), 16, 0.8f * faint);
  sheet.fill(heart, along({120, high - 60}, {120, high + 60}, {ink(0xffb3c8), ink(0xe8437a)}), 0.7f * faint);
  // Blossoms are painted without a strength of their own, so they vanish by shrinking. The square
  // root keeps them larger for longer: at a `faint` of 0.27 they still have about half their size.
  for (const float side : {-1.0f, 1.0f})
    for (std::size_t i = 0; i < std::size(HEART); ++i)
      paintBlossom(sheet, place(HEART[i], side), (i % 2 ? 5.0f : 7.0f) * grown * std::sqrt(faint),
                   i % 2 ? BLUSH : ROSE, time * 4 + static_cast<float>(i));
  // The same seed in every frame gives each petal the same random numbers, so that only `time`
  // moves it. The number of draws for a petal must therefore not depend on the time, or the petals
  // would jump between frames.
  Chance chance(7);
  for (int i = 0; i < 40; ++i) {
    const float turn = TURN * (chance.unit() + time * 0.6f),
                far = chance.between(40, 112) * (0.4f + 0.6f * grown);
    // Petals rise from 270 to 20, and fmod sends those that reach the top back to the bottom. The
    // sine and cosine of the same angle make them circle the heart while they rise.
    const Spot at{120 + far * std::sin(turn),
                  270 - 250 * std::fmod(chance.unit() + time, 1.0f) + 8 * std::cos(turn)};
    sheet.fill(Path().ellipse({}, 5, 2.6f).turned(turn * 90).moved(at), chance.below(2) ? ROSE : BLUSH,
               0.9f * faint);
  }
}

/// A small sheet of dark silk, for nine-slices with borders of 5.
void paintNote(Sheet& sheet, const Subject&) {
  const auto width = static_cast<float>(sheet.width()), height = static_cast<float>(sheet.height());
  // Three sheets on top of each other leave a gold edge of 1.5 and a dark one of 2. Together they
  // take 3.5, and with the corner radius of 5 they stay within the border of the nine-slice.
  sheet.fill(Path().rect(0, 0, width, height, 5), colour::bronze3);
  sheet.fill(Path().rect(1.5f, 1.5f, width - 3, height - 3, 4), ink(0x2a1626));
  sheet.fill(Path().rect(3.5f, 3.5f, width - 7, height - 7, 3),
             along({0, 0}, {0, height}, {ink(0x52304c), ink(0x2a1628)}));
}

constexpr Motif motifs[] = {
    {"laughter 笑", "",
     "glow O32 32 26 25; =60orange O15 37 5 3.4 O49 37 5 3.4; -ink S2 3 2:15 29 21 23 27 29; -ink S2 3 2:37 "
     "29 43 23 49 29; "
     "-red M18 36 Q32 40 46 36 Q45 53 32 53 Q19 53 18 36 Z; -white M20 38 Q32 41 44 38 L43 42 Q32 45 21 42 "
     "Z"},
};

// clang-format off
constexpr Kind kinds[] = {
    {"dateScene", paintScene, {550, 340}},
    {"dateCardFoot", paintCardFoot, {270, 200}},
    {"dateNote", paintNote, {48, 48}},
    {"dateCardFrame", paintCardFrame, {282, 456}},
    {"dateHeartVeil", paintHeartVeil, {277, 337}},
    {"dateHalfHeart", paintHalfHeart, {200, 294}},
    {"dateCarriage", paintCarriage, {480, 440}},
    {"dateLaughter", paintLaughter, {220, 220}},
    {"datePraise", paintPraise, {220, 220}},
    {"dateConfession", paintConfession, {480, 560}},
};
// clang-format on

}  // namespace

// Registers the motifs as one table and the painted kinds row by row. Both are constants that live
// as long as the program, and so do the names and functions they point to. A new painter is
// reached only through a row in `kinds`.
void addDates(Catalogue& catalogue) {
  catalogue.add(motifs);
  for (const Kind& kind : kinds) catalogue.add(kind);
}

}  // namespace pv::art
