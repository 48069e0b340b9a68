// What stands on the map and is no figure, and the plates and signs above heads.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/figures/BeastRig.h"
#include "art/items/StillLife.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

constexpr float TURN = 2 * std::numbers::pi_v<float>;

/// How far an animation of `count` frames has got, from 0 to below 1, by the number in the path.
float timeOf(const Subject& subject, int count) {
  const auto numbers = numbersOf(subject.path);
  return numbers.empty() ? 0.5f : static_cast<float>((numbers.back() + count - 1) % count) / count;
}

/// 0 at both ends of 0 to 1, and 1 in the middle.
float swell(float time) { return std::sin(time * TURN / 2); }

void paintSpark(Sheet& sheet, Spot at, float size, Ink light, float strength = 1) {
  softLight(sheet, Path().ellipse(at, size, size), light, size, strength * 0.8f);
  const Path ray = Path().polygon({{0, -size * 1.5f}, {size * 0.3f, 0}, {0, size * 1.5f}, {-size * 0.3f, 0}});
  sheet.fill(ray.moved(at).add(ray.turned(90).moved(at)), ink(0xffffff), strength);
}

// Gatherables and drops. Each has a shadow of its own and a spark, which tells it from the scenery.

void paintReeds(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 96);
  softLight(sheet, Path().ellipse({48, 102}, 30, 6), colour::night, 3, 0.45f);
  constexpr Spot tips[] = {{22, 40}, {72, 36}, {36, 26}, {58, 22}};
  for (const Spot tip : tips) {
    const Spot foot{48 + (tip.x - 48) * 0.35f, 103};
    const float lean = (tip.x - 48) * 0.22f + 3;
    solid(sheet, Path().stroke({foot, {foot.x + lean, 64}, tip}, {3.2f, 1.8f}), stuff("bamboo"), 0.6f);
    const std::vector<Spot> plume{tip + Spot{-lean * 0.2f, 5}, tip + Spot{lean * 0.5f, -8},
                                  tip + Spot{lean * 1.8f, -18}};
    solid(sheet, Path().stroke(plume, {3, 10, 8, 1}), stuff("paper"), 0.7f);
    sheet.fill(Path().stroke(plume, {0.6f, 1.6f, 0.4f}), stuff("straw").dark, 0.55f);
  }
  draw(sheet,
       "green S3 5 .6:42 103 26 72 6 66; green S3 5 .6:54 103 70 70 90 64; leaf S3 6 .6:45 104 40 70 28 52; "
       "leaf S3 6 .6:51 104 56 72 68 54; leaf S3 5 .6:41 104 28 86 12 88; leaf S3 5 .6:55 104 68 86 84 90; "
       "bamboo S3 6 .6:48 105 48 84 45 66",
       {}, 0.7f);
  paintSpark(sheet, {82, 46}, 4, ink(0xfff3b0));
}

void paintSweetRoot(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 88);
  softLight(sheet, Path().ellipse({44, 67}, 33, 6), colour::night, 3, 0.45f);
  draw(sheet,
       "green S2 13 12 1:43 50 26 40 8 40; green S2 13 12 1:45 50 62 40 80 42; leaf S2 13 14 1:43 50 32 30 "
       "20 16; "
       "leaf S2 13 14 1:45 50 57 30 68 18; -50green S1:42 47 32 30 23 20; -50green S1:46 47 57 30 66 21; "
       "bamboo S2.4 1.6:44 50 45 30 43 14; purple O38 14 4.4 4; purple O49 13 4.4 4; purple O43 8 4.6 4.4; "
       "glow O43.5 13 2.4 2.4; orange M31 66 Q27 47 44 46 Q61 47 57 66 Z; -45clay S.4 1.4 .4:34 54 40 55.4 "
       "45 55; "
       "-45clay S.4 1.4 .4:45 59.6 50 59.6 55 58; wood M20 68 Q26 60 34 63 Q44 66 54 63 Q62 60 68 68 Q44 76 "
       "20 68 Z",
       {}, 0.8f);
  paintSpark(sheet, {76, 24}, 4, ink(0xfff3b0));
}

void paintDropBag(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 64);
  softLight(sheet, Path().ellipse({32, 36}, 23, 21), ink(0xffe28a), 6, 0.75f);
  softLight(sheet, Path().ellipse({32, 57}, 20, 4), colour::night, 2, 0.5f);
  paintStillLife(
      sheet,
      "red M27 25 L20 13 Q27 15 29 11 Q33 15 37 11 Q39 15 45 13 L37 25 Z; "
      "red M27 24 C14 30 10 43 14 51 C19 60 45 60 50 51 C54 43 50 30 37 24 Z; "
      "=100gold O32 43 8 8 R~29.6 40.6 4.8 4.8 0; gold S3:25 24 32 26 39 24; gold S2 1.4:38 25 45 27 48 34");
  paintSpark(sheet, {53, 17}, 4, ink(0xfff3b0));
}

/// Seven poles of bamboo and two ropes, seen as the ground is. Whoever crosses water stands in the middle.
void paintRaft(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 124);
  softLight(sheet, Path().ellipse({62, 39}, 58, 24), colour::night, 4, 0.4f);
  constexpr float ends[] = {2, -3, 1, -1, 3, -2, 0};
  for (int pole = 0; pole < 7; ++pole) {
    const float y = 14 + 6.6f * pole, reach = 48 + pole * 0.8f;
    solid(sheet, Path().stroke({{62 - reach + ends[pole], y}, {62 + reach + ends[6 - pole], y}}, {7}),
          stuff("bamboo"), 0.7f);
  }
  draw(sheet, "straw S3.4:32 10 30 58; straw S3.4:92 10 94 58; -70white S.4 2.2 .4:10 62 62 67 114 62");
}

// Light on the ground. The middle of the picture is the middle of the ring.

/// A ring of light over a dark wash, so that it also shows on bright ground.
void paintGroundRing(Sheet& sheet, Spot centre, float radius, const Stuff& light) {
  const float depth = radius * 0.42f;
  softLight(sheet, Path().ellipse(centre, radius, depth), light.dark, 4, 0.4f);
  softLight(sheet, ellipticRing(centre, radius + 2, depth + 1, 8), light.middle, 3);
  sheet.fill(ellipticRing(centre, radius, depth, 3.4f), light.light);
}

Spot onRing(Spot centre, float radius, float turns) {
  return centre + Spot{std::cos(turns * TURN), 0.42f * std::sin(turns * TURN)} * radius;
}

void paintLightColumn(Sheet& sheet, Spot foot, float radius, float height, Ink light, float strength) {
  constexpr float edge = 14;  // a sharp one would look like a pane of glass
  radius -= edge;
  const Path column =
      Path().rect(foot.x - radius, foot.y - height, 2 * radius, height).ellipse(foot, radius, radius * 0.42f);
  sheet.fill(sheet.mask(column).soft(edge * sheet.scale()),
             along({0, foot.y - height}, {0, foot.y}, {fade(light, 0), fade(light, 0.3f), light}), strength);
}

void paintFootRing(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 130);
  const Spot centre{65, 28};
  const Stuff& light = stuff(subject.about.empty() ? "white" : subject.about);
  paintGroundRing(sheet, centre, 54, light);
  for (int i = 0; i < 10; ++i)
    sheet.fill(Path().ellipse(onRing(centre, 41, i / 10.0f), 3, 1.6f), light.light);
}

/// A whirl of light in a ring, from which sparks rise.
void paintTeleport(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 180);
  const float time = timeOf(subject, 12);
  const Spot centre{90, 120};
  constexpr Stuff light{ink(0xeafffd), ink(0x4fe0e6), ink(0x0b4a78)};
  softLight(sheet, Path().ellipse(centre, 70, 29), light.dark, 4, 0.55f);
  paintGroundRing(sheet, centre, 76, light);
  softLight(sheet, Path().ellipse(centre, 30, 12), light.middle, 8);
  for (int arm = 0; arm < 4; ++arm) {
    std::vector<Spot> spiral;
    for (int i = 0; i <= 8; ++i)
      spiral.push_back(onRing(centre, 6 + 7.2f * i, (arm - time) / 4 + 0.055f * i));
    sheet.fill(Path().stroke(spiral, {1, 4.4f, 0.6f}), light.light, 0.9f);
  }
  paintLightColumn(sheet, centre, 68, 110, light.middle, 0.32f);

  Chance chance(5);
  for (int i = 0; i < 12; ++i) {
    const float risen = std::fmod(chance.unit() + time, 1.0f);
    const Spot at = onRing(centre, chance.between(36, 68), i / 12.0f) - Spot{0, 80 * risen};
    paintSpark(sheet, at, chance.between(2, 3.4f), light.middle, swell(risen));
  }
}

/// Ripples in a golden ring, and arrows that rise from it.
void paintJumpPoint(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 150);
  const float time = timeOf(subject, 12);
  const Spot centre{75, 110};
  constexpr Stuff light{ink(0xfffbe0), ink(0xffc640), ink(0x7a3f0c)};
  paintGroundRing(sheet, centre, 60, light);
  paintLightColumn(sheet, centre, 50, 90, light.middle, 0.25f);
  for (int i = 0; i < 3; ++i) {
    const float age = (i + time) / 3;
    const float radius = 10 + 46 * age;
    sheet.fill(ellipticRing(centre, radius, radius * 0.42f, 2.4f), light.light, swell(age));
  }
  for (int i = 0; i < 3; ++i) {
    const float age = (i + time) / 3;
    const Path arrow =
        Path::read("M0 -9 L20 5 20 13 0 1 -20 13 -20 5 Z").moved(centre - Spot{0, 8 + 66 * age});
    sheet.fill(sheet.mask(arrow).grown(1.4f * sheet.scale()), light.dark, 0.8f * swell(age));
    sheet.fill(arrow, mix(light.light, light.middle, 0.35f), swell(age));
  }
}

/// One of seven frames of the light in which an NPC comes or goes. It stands on the picture's lower edge.
void paintArrival(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 140);
  const float time = timeOf(subject, 7) + 0.07f;
  const Ink light = ink(0xfff3c8);
  const float height = 40 + 45 * time;
  softLight(sheet, Path().ellipse({70, 172 - height}, 12 + 22 * swell(time), height - 6), light, 12,
            0.9f * swell(time));
  softLight(sheet, Path().ellipse({70, 172}, 16 + 34 * time, 4), light, 3, swell(time));
  Chance chance(9);
  for (int i = 0; i < 10; ++i) {
    const Spot at{chance.between(22, 118), 165 - chance.between(50, 150) * time};
    paintSpark(sheet, at, chance.between(2, 4), light, swell(time));
  }
}

// Above heads

/// A stroke of ink that fades at both ends.
void paintNamePlate(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 160);
  const auto fading = [](Ink middle) {
    const Ink clear = fade(middle, 0);
    return Tone(Tone::Along, {0, 0}, {160, 0},
                {{0.0f, clear}, {0.22f, middle}, {0.78f, middle}, {1.0f, clear}});
  };
  sheet.fill(Path().rect(0, 6, 160, 32), fading(colour::night), 0.6f);
  sheet.fill(Path().rect(0, 6, 160, 1).rect(0, 37, 160, 1), fading(colour::bronze3), 0.85f);
}

/// An upright tablet. Its ornaments stay within 20 pixels of the ends.
void paintSignboard(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 40);
  const auto tablet = [](float in) {
    const float left = in, right = 40 - in;
    return Path().polygon({{20, in},
                           {right, 8 + in / 2},
                           {right, 92 - in / 2},
                           {20, 100 - in},
                           {left, 92 - in / 2},
                           {left, 8 + in / 2}});
  };
  sheet.fill(tablet(0), colour::bronze1);
  sheet.fill(tablet(1.2f), colour::bronze3);
  sheet.fill(tablet(3.2f), along({0, 0}, {40, 0}, {ink(0xfbf3de), colour::paper, colour::paper2}));
  sheet.fill(Path().ellipse({20, 10}, 2, 2).ellipse({20, 90}, 2, 2), colour::cinnabar2);
}

/// The bubble lies in the upper right quarter, clear of the head that the picture is centred on.
void paintTalkBubble(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 96);
  draw(sheet,
       "white M72 22 C86 22 94 29 94 38 C94 48 84 54 70 53 Q62 60 52 61 Q58 56 58 50 Q51 45 51 38 C51 29 59 "
       "22 72 22 Z; "
       "-ink O62.5 38 2.8 2.8; -ink O72.5 38 2.8 2.8; -ink O82.5 38 2.8 2.8",
       {}, 1.2f);
}

/// "offer" is a golden exclamation mark, "done" a golden question mark, and "open" a grey one.
void paintQuestMark(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 52);
  const bool isOpen = subject.about == "open";
  const Path mark =
      Path::read(subject.about == "offer"
                     ? "M18 9 Q26 2 34 9 L29.5 35 Q26 38 22.5 35 Z O26 46.5 5 5"
                     : "S6 8.5 8.5 6:15.5 18 19 10.5 27 8.5 35 12 35.5 21 27.5 27.5 26 34 O26 46.5 5 5");
  if (!isOpen) softLight(sheet, mark, ink(0xffd75e), 5);
  solid(sheet, mark, stuff(isOpen ? "steel" : "gold"), 1.8f);
}

/// One of six frames of two swords that clash.
void paintChallenge(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 80);
  const float open = swell(timeOf(subject, 6));
  softLight(sheet, Path().ellipse({40, 40}, 26, 26), ink(0xe8402a), 8, 0.85f - 0.3f * open);
  for (const float side : {1.0f, -1.0f}) {
    const auto add = [&](std::string_view outline, std::string_view made) {
      solid(sheet, Path::read(outline).turned(side * (44 - 14 * open)).moved({40, 44}), stuff(made), 1.2f);
    };
    add("M0 -38 L4.4 -30 4 12 -4 12 -4.4 -30 Z", "steel");
    add("R-2.6 14 5.2 14 1", "red");
    add("R-10 11 20 5 2.5 O0 29 3.6 3.6", "gold");
  }
}

/// The characters "./0123456789" in cells of 20 × 24, bold enough to read while they fly.
void paintFightDigits(Sheet& sheet, const Subject& subject) {
  constexpr std::string_view glyphs[] = {
      "O10 19 2.2 2.2",
      "S4:14 4 6 20",
      "O10 12 7.4 10 O~10 12 3 6",
      "S4.4:5.6 7 11 4.2 S4.4:11 4.2 11 20",
      "S4.2:5 7.6 7 4.6 11.4 4 14.6 7.4 12 12.6 5.2 19.8 S4.2:5.2 19.8 15 19.8",
      "S4.2:5.4 5.6 10 4 14.2 6.6 12.6 10.4 9.4 11.4 S4.2:9.4 11.4 13.4 12.6 15 16.4 10.6 20 5 18.2",
      "S4:12.4 4.2 4.4 15.4 S4:4.4 15.6 16 15.6 S4.2:12.6 4.2 12.6 20",
      "S4.2:14.4 4.2 6.6 4.2 S4.2:6.6 4.2 5.8 11 S4.2:5.8 11 11.4 10.6 15 15 11.4 19.8 5.2 18.6",
      "S4.2:13.4 4.2 8 6 5 14.6 O10 15.2 7.2 6.8 O~10 15.2 3 2.8",
      "S4.2:4.8 4.2 15.2 4.2 S4.2:15.2 4.4 11 12 8.6 20",
      "O10 7.6 6.4 5.6 O10 16 7.2 6 O~10 7.6 2.4 2.1 O~10 15.8 3 2.5",
      "S4.2:6.6 19.8 12 18 15 9.4 O10 8.8 7.2 6.8 O~10 8.8 3 2.8"};
  fitWidth(sheet, 20.0f * std::size(glyphs));
  const Stuff& made = stuff(subject.about.empty() ? "white" : subject.about);
  for (float x = 0; const std::string_view glyph : glyphs) {
    const Mask body = sheet.mask(Path::read(glyph).moved({x, 0}));
    sheet.fill(body.grown(1.5f * sheet.scale()), colour::night);
    sheet.fill(body, along({0, 3}, {0, 24}, {made.light, made.middle}));
    x += 20;
  }
}

/// "film:move" and "film:idle": an animation frame by frame. The path names the beast, by default a fox, and
/// the frame. It has "_fl" if the beast faces left.
void paintFilm(Sheet& sheet, const Subject& subject) {
  const figures::Species* species = figures::speciesOf(subject.path);
  if (!species) species = figures::speciesOf("fox");
  const bool moves = subject.about == "move";
  sheet.frame({static_cast<float>(sheet.width()) / 2, static_cast<float>(sheet.height()) - 12}, 1);
  softLight(sheet, Path().ellipse({0, -1}, 34, 5), colour::night, 3, 0.4f);
  figures::beastFrame(sheet, *species, moves ? "move" : "idle", timeOf(subject, moves ? 8 : 12));
  if (subject.path.find("_fl") == std::string_view::npos) return;
  for (int y = 0; y < sheet.height(); ++y) std::reverse(sheet.row(y), sheet.row(y) + sheet.width());
}

}  // namespace

void addEntities(Catalogue& catalogue) {
  catalogue.add({"reeds", paintReeds, {96, 112}});
  catalogue.add({"sweetroot", paintSweetRoot, {88, 76}});
  catalogue.add({"dropbag", paintDropBag});
  catalogue.add({"bambooraft", paintRaft, {124, 70}});
  catalogue.add({"footring", paintFootRing, {130, 56}});  // "footring:gold"
  catalogue.add({"teleport", paintTeleport, {180, 240}});
  catalogue.add({"jumppoint", paintJumpPoint, {150, 220}});
  catalogue.add({"arrival", paintArrival, {140, 180}});
  catalogue.add({"nameplate", paintNamePlate, {160, 44}});
  catalogue.add({"signboard", paintSignboard, {40, 100}});
  catalogue.add({"talkbubble", paintTalkBubble, {96, 96}});
  catalogue.add({"questmark", paintQuestMark, {52, 56}});
  catalogue.add({"fightdigits", paintFightDigits, {240, 24}});  // "fightdigits:red"
  catalogue.add({"film", paintFilm, {128, 112}});
  catalogue.add({"challenge", paintChallenge, {80, 80}});
}

}  // namespace pv::art
