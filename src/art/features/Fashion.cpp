// Fashion looks that are no part of a figure, the pedestal that shows them, and the seal of worn equipment.
#include <cmath>
#include <numbers>

#include "art/Catalogue.h"
#include "art/painter/Effects.h"

namespace pv::art {
namespace {

// Paints a seal, a pedestal and several ornaments of light, feathers and flowers, each on a sheet
// of its own. All but the seal first call fitWidth and then work in fixed units, with shadows and
// glows laid down before the shapes on them. Only the lotus track looks at its subject, from which
// it takes the frame; the others paint one still picture. addFashion ties each painter to its name
// and to a size that matches its units.
constexpr float TURN = 2 * std::numbers::pi_v<float>;

// Measures in the sheet's own pixels, so the darker rim stays 1 wide at any size. The inner radius
// is smaller by the same 1, which keeps the rim even round the corners.
void paintSeal(Sheet& sheet, const Subject&) {
  const auto w = static_cast<float>(sheet.width());
  const auto h = static_cast<float>(sheet.height());
  sheet.fill(Path().rect(0, 0, w, h, 4), colour::cinnabar3, 0.9f);
  sheet.fill(Path().rect(1, 1, w - 2, h - 2, 3),
             along({0, 0}, {0, h}, {colour::cinnabar2, colour::cinnabar1}));
}

/// The middle of the picture is the middle of its top.
void paintPedestal(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 220);
  softLight(sheet, Path().ellipse({110, 46}, 98, 22), colour::night, 5, 0.8f);
  // The side of a drum 9 units high: a rectangle from y 36 to 45, as wide as the ellipse that
  // rounds it off below. The next ellipse, 9 higher, closes it with the top.
  solid(sheet, Path().ellipse({110, 45}, 92, 21).rect(18, 36, 184, 9), stuff("bronze"));
  solid(sheet, Path().ellipse({110, 36}, 92, 21), stuff("ink"));
  sheet.fill(Path().ellipse({110, 36}, 80, 17), along({0, 19}, {0, 53}, {colour::jade2, colour::jade1}),
             0.75f);
  sheet.fill(ellipticRing({110, 36}, 81, 17.5f, 1.6f), colour::bronze3, 0.9f);
  sheet.fill(ellipticRing({110, 36}, 56, 11.5f, 1.2f), colour::jade3, 0.45f);
}

void paintMoonHalo(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 140);
  const Spot centre{70, 70};
  sheet.fill(Path().ellipse(centre, 56, 56), around(centre, 56, {ink(0xfff6d0, 0.08f), ink(0xfff6d0, 0.4f)}));
  softLight(sheet, Path().ring(centre, 61, 52), ink(0xffdf8a), 5);
  sheet.fill(Path().ring(centre, 58, 55), ink(0xfffbe6));
  // A lozenge every 30 degrees, centred 60 from the middle. Its outer tip reaches 67 of the 70
  // units to the edge, so it is not cut off at any angle.
  for (int i = 0; i < 12; ++i)
    sheet.fill(Path().polygon({{70, 3}, {72.5f, 10}, {70, 17}, {67.5f, 10}}).turned(30.0f * i, centre),
               ink(0xfff3c0));
}

void paintHeronWings(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 230);
  // Builds a feather from its root at the origin, turns it there and then moves it to its place
  // beside the body, whose axis is x 0. The mirroring has to come before the move by 115, or the
  // left wing would not share that axis.
  const auto feather = [&](Spot root, float length, float degrees, const char* made) {
    Path outline;
    outline.move({0, 0}).curve({length * 0.55f, -15}, {length, -2}).curve({length * 0.7f, 14}, {0, 4});
    const Path right = outline.turned(degrees).moved(root);
    solid(sheet, right.moved({115, 0}), stuff(made), 0.6f);
    solid(sheet, right.scaled(-1, 1).moved({115, 0}), stuff(made), 0.6f);
  };
  // Long feathers first, from the body out to the tip; short ones cover their roots.
  for (const auto& [share, made] : {std::pair{1.0f, "silver"}, {0.58f, "white"}}) {
    for (int i = 0; i < 8; ++i) {
      // Runs from 0 at the body to 1 at the tip of the wing. The long feathers go from root 10, 80
      // with length 48 at 62 degrees to root 44, 50 with length 82 at -36 degrees.
      const float t = static_cast<float>(i) / 7;
      feather({10 + 34 * t, 80 - 30 * t}, (48 + 34 * t) * share, 62 - 98 * t, made);
    }
  }
}

/// The ring lies in the middle of the picture, where the feet stand.
void paintFireflies(Sheet& sheet, const Subject&) {
  fitWidth(sheet, 200);
  const Spot centre{100, 160};
  const Ink light = ink(0xd8f77a);
  // A column of light as wide as the ellipse at its foot, 28 to 172. It fades to nothing at y 50,
  // so no upper edge shows.
  sheet.fill(sheet.mask(Path().rect(28, 50, 144, 110).ellipse(centre, 72, 16)).soft(4),
             along({0, 50}, {0, 170}, {fade(light, 0), fade(light, 0.3f)}));
  softLight(sheet, ellipticRing(centre, 78, 20, 9), light, 4);
  sheet.fill(ellipticRing(centre, 74, 17, 2.5f), ink(0xfaffdc));
  sheet.fill(ellipticRing(centre, 48, 10.5f, 2), ink(0xfaffdc), 0.8f);

  Chance chance(7);
  for (int i = 0; i < 26; ++i) {
    // 9.3 flies make one turn. As that is no whole number, flies of successive turns do not stand
    // straight above each other. Each is 5 units higher than the last, so the 26 wind upwards
    // about 2.7 times.
    const float angle = static_cast<float>(i) * TURN / 9.3f;
    const Spot at =
        centre + Spot{70 * std::cos(angle), 14 * std::sin(angle) - 5.0f * i - chance.between(2, 10)};
    const float size = chance.between(1.3f, 2.6f);
    softLight(sheet, Path().ellipse(at, size * 2.4f, size * 2.4f), light, 3);
    sheet.fill(Path().ellipse(at, size, size), ink(0xfdffe8));
  }
}

// Paints one blossom whose petals meet at `foot`; the middle one rises 1.1 times `size` above it.
void paintLotus(Sheet& sheet, Spot foot, float size) {
  softLight(sheet, Path().ellipse(foot - Spot{0, size * 0.4f}, size, size * 0.7f), ink(0xffb7c5), 6, 0.45f);
  solid(sheet, Path().ellipse(foot, size * 1.05f, size * 0.26f), stuff("leaf"), 0.6f);
  Path petal;
  petal.move({0, 0}).curve({-0.5f, -0.5f}, {0, -1.1f}).curve({0.5f, -0.5f}, {0, 0});
  // The outer pairs come first and the upright petal last, so that it lies in front. Scaling and
  // turning must precede the move, since both work from the petal's root at the origin.
  for (const float degrees : {-68, 68, -36, 36, 0})
    solid(sheet, petal.scaled(size, size).turned(degrees).moved(foot), stuff("pink"), 0.6f);
}

/// One of six frames, by the number in the path: three blossoms swell in turn, and petals rise.
void paintLotusTrack(Sheet& sheet, const Subject& subject) {
  fitWidth(sheet, 220);
  const auto numbers = numbersOf(subject.path);
  // Only the last number in the path counts. Frame 3 gives 0.5, and frame 6 gives 0 like a path
  // without a number, which closes the loop.
  const float time = numbers.empty() ? 0 : static_cast<float>(numbers.back() % 6) / 6;

  Chance chance(3);
  for (int i = 0; i < 12; ++i) {
    // Each petal starts at its own height and wraps round: 0.9 at time 0.5 gives 0.4, so it is at
    // y 70 with strength 0.68. Chance starts from the same number in each frame, so keep the
    // number and order of its calls, or petals would jump between frames.
    const float risen = std::fmod(chance.unit() + time, 1.0f);
    const Spot at{40 + 13.0f * i + 8 * std::sin(risen * TURN), 110 - 100 * risen};
    sheet.fill(Path().ellipse(at, 5, 2.4f).turned(chance.between(0, 180), at), ink(0xffc9d2),
               1 - risen * 0.8f);
  }
  constexpr struct {
    Spot foot;
    float size;
  } blossoms[] = {{{54, 134}, 20}, {{96, 138}, 28}, {{150, 144}, 38}};
  float phase = time;
  for (const auto& [foot, size] : blossoms) {
    // The size swings by 6% either way, from about 35.7 to 40.3 for the largest. Each blossom lags
    // a third of a cycle behind the one before; a phase below 0 does no harm in a sine.
    paintLotus(sheet, foot, size * (1 + 0.06f * std::sin(phase * TURN)));
    phase -= 1.0f / 3;
  }
}

}  // namespace

void addFashion(Catalogue& catalogue) {
  catalogue.add({"wornseal", paintSeal, {64, 26}, 0.66f});
  catalogue.add({"pedestal", paintPedestal, {220, 72}});
  catalogue.add({"moonhalo", paintMoonHalo, {140, 140}});
  catalogue.add({"heronwings", paintHeronWings, {230, 140}});
  catalogue.add({"fireflies", paintFireflies, {200, 320}});
  catalogue.add({"lotustrack", paintLotusTrack, {220, 170}});
}

}  // namespace pv::art
