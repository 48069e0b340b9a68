/*
 * Paints a landscape as a wash of ink, with its colours and chance taken from the picture's name.
 * paint() works from back to front: sky, light, mountains, headland, then a lake or a field, and
 * plants nearest to the viewer. The lake copies the rows above it, so whatever it should mirror
 * has to be painted first. The methods draw from one shared chance_ in turn, so an extra draw in
 * one changes what the later ones paint. Sizes are given in unit_, which ties them to the area of
 * the sheet.
 */
#include "art/painter/Grounds.h"

#include "art/painter/Grain.h"
#include "art/painter/Style.h"

namespace pv::art {
namespace {

struct Mood {
  // Parted by exactly one space: an empty word would be found at the start of the name and win.
  std::string_view words;
  Ink top, middle, mist;  // the sky from above down to the haze over the water
  Ink far, near;          // mountains
  Ink disc, halo;         // sun or moon
  float warmth;           // how much the lantern lights up
  bool blossoms;          // a branch of plum instead of bamboo
  bool land;              // a field to fight on instead of the lake
};
constexpr Mood moods[] = {
    {"login night moon main", ink(0x0d1a26), ink(0x2b5060), ink(0xa9c5bd), ink(0x5d8288), ink(0x0e1d24),
     ink(0xfff8e0), ink(0xcfe6da), 1, false, false},
    {"loading dawn day update", ink(0xcfc8b2), ink(0xece3cb), ink(0xfaf3e1), ink(0xa5aca3), ink(0x28363a),
     ink(0xd8563c), ink(0xf5c9a0), 0.3f, true, false},
    {"dusk evening recharge meal", ink(0x2d2433), ink(0x8d4f43), ink(0xf2c58c), ink(0x9a6a5c), ink(0x231c26),
     ink(0xffe2a8), ink(0xf6a463), 0.8f, false, false},
    {"fight war boss combat copy arena", ink(0x2d2433), ink(0x8d4f43), ink(0xf2c58c), ink(0x9a6a5c),
     ink(0x231c26), ink(0xffe2a8), ink(0xf6a463), 0.8f, false, true},
    {"mist role create rain guild", ink(0x6f9a94), ink(0xbcd5c8), ink(0xf1f5e8), ink(0x8fb3a9), ink(0x163834),
     ink(0xfffdf0), ink(0xffffff), 0.4f, false, false},
};

/// The first word counts: what is said of a picture stands before its path.
const Mood& moodOf(std::string_view name) {
  // A name without a known word still gets a mood, picked by its hash.
  const Mood* found = &moods[hash(name) % std::size(moods)];
  std::size_t first = name.size();
  for (const Mood& mood : moods) {
    for (std::string_view rest = mood.words; !rest.empty();) {
      const std::size_t end = std::min(rest.find(' '), rest.size());
      // A word also counts inside a longer one, as "war" in "reward". In "night fight" the first
      // is found at 0 and the second at 6, so the night wins. A word that is missing gives npos,
      // which is not less than `first`.
      if (const std::size_t at = name.find(rest.substr(0, end)); at < first) {
        found = &mood;
        first = at;
      }
      // The last word has no space after it; the limit stops at the end of the list.
      rest.remove_prefix(std::min(end + 1, rest.size()));
    }
  }
  return *found;
}
class Landscape {
 public:
  // One unit is a thousandth of the square root of the area: a sheet of 1600 by 900 has units of
  // 1.2 pixels and its water line at row 594.
  Landscape(Sheet& sheet, std::string_view name)
      : sheet_(sheet),
        mood_(moodOf(name)),
        chance_(hash(name)),
        hasFerry_(name.find("empty") == name.npos),
        isWest_(name.find("_west") != name.npos),
        isEast_(name.find("_east") != name.npos),
        w_(static_cast<float>(sheet.width())),
        h_(static_cast<float>(sheet.height())),
        unit_(std::sqrt(w_ * h_) / 1000),
        water_(std::round(h_ * 0.66f)) {}

  void paint() {
    // `left` tells where the light stands. With "_west" alone in the name both outcomes of the
    // draw give left, with "_east" alone both give right; without either, chance decides.
    const bool left = chance_.below(2) == 0 ? !isEast_ : isWest_;
    const Spot light{w_ * (left ? 0.3f : 0.7f), h_ * chance_.between(0.16f, 0.21f)};
    sky(light);
    disc(light, 62 * unit_);
    birds({w_ * (left ? 0.66f : 0.3f), h_ * 0.24f});
    // Mountain ranges from the farthest to the nearest; each one sinks into the mist of the next.
    constexpr int ranges = 5;
    // `near` goes through 0, 0.25, 0.5, 0.75 and 1. The mist between two ranges covers the feet of
    // the farther one, so it has to come before the next range; the nearest gets none here.
    for (int i = 0; i < ranges; ++i) {
      const float near = static_cast<float>(i) / (ranges - 1);
      range(near, left);
      if (i < ranges - 1)
        mist(water_ - (1 - near) * h_ * 0.07f, h_ * (0.10f - 0.04f * near), 0.75f - 0.2f * near);
    }
    // The headland takes the side away from the light, and the pavilion on it stays clear of the
    // disc.
    shore(left);
    if (mood_.land) {
      field();
      mist(water_ + 4 * unit_, h_ * 0.03f, 0.6f);
    } else {
      lake(light);
      mist(water_ + 4 * unit_, h_ * 0.035f, 0.7f);
      // The boat lies on the headland's half and is mirrored so that its bow points to the middle
      // of the picture.
      if (hasFerry_) ferry({w_ * (left ? 0.60f : 0.40f), h_ * 0.775f}, left ? -1.0f : 1.0f);
    }
    // The thick clump stands on the side of the light, a smaller one opposite. A field gets fewer
    // and shorter reeds, to leave room.
    reeds(left ? 0.0f : w_, left ? 1.0f : -1.0f, mood_.land ? 9 : 26, mood_.land ? 0.6f : 1);
    reeds(left ? w_ : 0.0f, left ? -1.0f : 1.0f, mood_.land ? 6 : 12, mood_.land ? 0.45f : 0.62f);
    mood_.blossoms ? plum(left) : bamboo(left);
    finish();
  }

 private:
  // Rows are cut to the sheet, so callers may pass a band that reaches beyond it.
  void each(int top, int bottom, const auto& change) {
    for (int y = std::max(0, top); y < std::min(sheet_.height(), bottom); ++y) {
      Sheet::Dot* dots = sheet_.row(y);
      for (int x = 0; x < sheet_.width(); ++x) change(dots[x], x, y);
    }
  }
  // Moves a dot towards a colour: 0 leaves it, 1 replaces it. The opacity of the dot is not
  // touched.
  static void wash(Sheet::Dot& dot, Ink c, float a) {
    dot.r += (c.r - dot.r) * a;
    dot.g += (c.g - dot.g) * a;
    dot.b += (c.b - dot.b) * a;
  }

  void sky(Spot light) {
    const float stretch = 0.35f / unit_;
    each(0, sheet_.height(), [&](Sheet::Dot& dot, int x, int y) {
      const auto u = static_cast<float>(x), v = static_cast<float>(y);
      // Runs from 0 at the top to 1 at the water line. The noise shifts it by at most 0.08, which
      // bends the bands of colour.
      const float t =
          v / water_ +
          0.16f * (grain_.at((0.12f * u + 0.05f * v) * stretch, (0.26f * v - 0.05f * u) * stretch) - 0.5f);
      // Two blends meet at 0.55 in the middle colour, so there is no step between them.
      const Ink c = t < 0.55f ? mix(mood_.top, mood_.middle, smooth(0, 0.55f, t))
                              : mix(mood_.middle, mood_.mist, smooth(0.55f, 1, t));
      // This replaces the dot, so the sky has to be the first thing painted.
      dot = {c.r, c.g, c.b, 1};
      // The halo reaches 430 units and fades with the square: half strength at the centre, an
      // eighth halfway out.
      const float dx = u - light.x, dy = v - light.y, far = std::sqrt(dx * dx + dy * dy) / (430 * unit_);
      if (far < 1) wash(dot, mood_.halo, (1 - far) * (1 - far) * 0.5f);
    });
    // Long thin clouds.
    for (int i = 0; i < 7; ++i) {
      // A cloud may begin left of the sheet, so that some are cut by its edge.
      const Spot at{w_ * chance_.between(-0.1f, 0.9f), h_ * chance_.between(0.05f, 0.36f)};
      const float length = chance_.between(160, 420) * unit_, thick = chance_.between(8, 26) * unit_;
      const Path streak =
          Path().stroke({at, at + Spot{length * 0.5f, -thick * 0.5f}, at + Spot{length, thick * 0.2f}},
                        {0, thick, thick * 0.6f, 0});
      sheet_.fill(sheet_.mask(streak).soft(14 * unit_), mood_.mist, 0.28f);
    }
  }

  void disc(Spot at, float radius) {
    const Path round = Path().ellipse(at, radius, radius);
    const Mask body = sheet_.mask(round);
    // The blurred disc spreads beyond the sharp one, which is then painted over it; what remains
    // is a glow around the rim.
    sheet_.fill(body.soft(26 * unit_), mood_.halo, 0.55f);
    // The gradient's centre sits up and to the left. The far rim is about 1.42 radii from it,
    // within the 1.6 that the gradient covers.
    sheet_.fill(
        body,
        around(at + Spot{-radius * 0.3f, -radius * 0.3f}, radius * 1.6f,
               {mix(mood_.disc, ink(0xffffff), 0.25f), mood_.disc, mix(mood_.disc, mood_.halo, 0.5f)}),
        0.96f);
    // Faint seas on it, and a thread of cloud before it.
    const Mask stain =
        sheet_.mask(Path()
                        .ellipse(at + Spot{radius * 0.25f, -radius * 0.1f}, radius * 0.34f, radius * 0.26f)
                        .ellipse(at + Spot{-radius * 0.3f, radius * 0.3f}, radius * 0.25f, radius * 0.17f));
    sheet_.fill(stain.soft(10 * unit_), mood_.halo, 0.35f);
    const Path thread =
        Path()
            .stroke({at + Spot{-radius * 2.2f, radius * 0.5f}, at + Spot{-radius * 0.5f, radius * 0.38f},
                     at + Spot{radius * 0.7f, radius * 0.46f}},
                    {0, 9 * unit_, 0})
            .stroke({at + Spot{-radius * 0.6f, radius * 0.72f}, at + Spot{radius * 0.6f, radius * 0.62f},
                     at + Spot{radius * 2.4f, radius * 0.78f}},
                    {0, 13 * unit_, 0});
    sheet_.fill(sheet_.mask(thread).soft(6 * unit_), mood_.middle, 0.55f);
  }

  void birds(Spot at) {
    Path flock;
    for (int i = 0; i < 6; ++i) {
      const float size = chance_.between(6, 13) * unit_;
      // The offsets 24, 12, 0, 12, 24 and 36 make a wedge with the third bird at its tip; chance
      // then loosens it.
      const Spot bird =
          at + Spot{(static_cast<float>(i) * 26 + chance_.between(-8, 8)) * unit_,
                    (std::abs(static_cast<float>(i) - 2) * 12 + chance_.between(-8, 8)) * unit_};
      flock.stroke({bird + Spot{-size, -size * 0.45f}, bird + Spot{-size * 0.4f, -size * 0.35f}, bird},
                   {0.3f * unit_, 1.8f * unit_, 2 * unit_});
      flock.stroke({bird, bird + Spot{size * 0.45f, -size * 0.5f}, bird + Spot{size, -size * 0.3f}},
                   {2 * unit_, 1.8f * unit_, 0.3f * unit_});
    }
    sheet_.fill(flock, mood_.near, 0.75f);
  }

  /// A range of steep peaks: dark along the crest, hatched downwards, lost in the haze at its foot.
  void range(float near, bool left) {
    const int width = sheet_.width();
    std::vector<float> crest(static_cast<std::size_t>(width));
    // Farther ranges are taller and stand higher above the water line; the nearest ends on it.
    const float foot = water_ - (1 - near) * h_ * 0.03f, tall = h_ * (0.27f - 0.14f * near);
    struct Peak {
      float at, half, height, sharp;
    };
    std::vector<Peak> peaks;
    // Gives 3, 3, 4, 5 and 6 peaks from the farthest range to the nearest.
    const int count = 3 + static_cast<int>(near * 3);
    for (int i = 0; i < count; ++i) {
      // The nearer ranges leave the side of the light open.
      float at = (static_cast<float>(i) + chance_.between(0.1f, 0.9f)) / static_cast<float>(count);
      // With the light on the left, a peak of the nearest range at 0.1 of the width has 0.9 here
      // and keeps about 44 percent of its height; in the farthest range nothing is taken off.
      const float open = near * (left ? 1 - at : at);
      const float half = w_ * chance_.between(0.09f, 0.19f);
      const float height = tall * chance_.between(0.55f, 1.25f) * (1 - 0.62f * open);
      // The limit of 2.3 times the half width keeps narrow peaks from becoming needles.
      peaks.push_back({at * w_, half, std::min(height, half * 2.3f), chance_.between(1.5f, 3)});
    }
    const float seed = chance_.between(0, 200);
    // Noise from -0.5 to 0.5. A larger `grain` makes finer waves and also reads another row of the
    // table, so the waves laid over each other don't run in step.
    const auto wave = [&](float u, float grain) {
      return grain_.at(u * grain / unit_ + seed, seed + 40 * grain) - 0.5f;
    };
    for (int x = 0; x < width; ++x) {
      const auto u = static_cast<float>(x);
      // The mountain is bent sideways, so that no two flanks are alike.
      const float bent = u + 150 * unit_ * wave(u, 0.13f);
      float height = 0;
      for (const Peak& peak : peaks) {
        // A bell that falls to 37 percent at its half width. A small `sharp` gives a pointed top,
        // a large one a blunt top with steep flanks.
        const float one = peak.height * std::exp(-std::pow(std::abs(bent - peak.at) / peak.half, peak.sharp));
        // The higher peak counts in full and the lower by 0.3: 100 and 50 give 115. A plain sum
        // would pile up where peaks overlap.
        height = std::max(height, one) + 0.3f * std::min(height, one);
      }
      const float broken = 0.9f * wave(u, 0.4f) + 0.4f * std::abs(wave(u, 1.1f));
      // The crest is a row of the sheet, and rows count downwards, so height is taken away from
      // the foot.
      crest[x] = foot - height * (1 + 0.5f * broken) - 60 * unit_ * wave(u, 0.2f) -
                 12 * unit_ * wave(u, 1.6f) - tall * 0.12f;
    }
    // How steep it is over a stretch, from -1 to 1: where the light falls and the way the brush went.
    std::vector<float> slope(crest.size());
    // At least one column, or a tiny sheet would divide by zero below.
    const int reach = std::max(1, static_cast<int>(11 * unit_));
    for (int x = 0; x < width; ++x) {
      // Positive where the crest falls to the right, as rows count downwards. At 45 degrees it is
      // tanh(1.25), about 0.85. The limits keep both columns on the sheet.
      const float rise = crest[std::min(width - 1, x + reach)] - crest[std::max(0, x - reach)];
      slope[x] = std::tanh(rise / (1.6f * static_cast<float>(reach)));
    }
    const Ink body = mix(mood_.far, mood_.near, near * near * 0.85f + 0.08f);
    const Ink haze = mix(mood_.mist, mood_.middle, 0.15f);
    const float strength = 0.55f + 0.4f * near, depth = tall * 1.15f, lit = left ? -0.2f : 0.2f;
    // Starting at the highest point of the crest skips the rows of plain sky above it.
    each(static_cast<int>(*std::min_element(crest.begin(), crest.end())), static_cast<int>(foot) + 1,
         [&](Sheet::Dot& dot, int x, int y) {
           const float below = static_cast<float>(y) - crest[x];
           if (below <= 0) return;
           const float u = static_cast<float>(x) / unit_, v = below / unit_;
           // Slow steps downwards draw the noise out into strokes, and the slope slants them along
           // the flank.
           const float hatch = grain_.at(u * 0.62f - v * 0.4f * slope[x] + seed, v * 0.16f + seed);
           const float lost = smooth(0.1f, 1, below / depth);
           // The third term darkens the crest itself; it has halved some 8 units further down.
           const float dark = 0.60f + 1.25f * (hatch - 0.5f) + 0.34f / (1 + v * 0.12f) + lit * slope[x];
           // The first row below the crest is covered in part only, which smooths the line.
           const float edge = std::min(1.0f, below);
           wash(dot, mix(haze, body, clamp01(dark)), edge * (strength * (1 - lost) + lost * 0.28f * near));
         });
    // This lets through the ranges at 0.5 and 0.75: trees on farther ones would be lost, and the
    // nearest stays plain.
    if (near > 0.4f && near < 0.9f) pines(crest, near);
  }

  void pines(const std::vector<float>& crest, float near) {
    Path wood;
    for (int i = 0; i < 26; ++i) {
      const float x = chance_.between(0.02f, 0.98f) * w_,
                  size = chance_.between(7, 17) * unit_ * (0.6f + near * 0.6f);
      // The margins at both sides keep x within the crest, which it indexes here. The trunk starts
      // 3 units below the line, so that no tree floats.
      const Spot at{x, crest[static_cast<std::size_t>(x)] + 3 * unit_};
      wood.stroke({at, at + Spot{size * 0.1f, -size}}, {1.8f * unit_, 1 * unit_});
      // Three tiers of branches, narrower towards the top: 0.62, 0.48 and 0.34 of the tree's size.
      for (int k = 0; k < 3; ++k) {
        const float reach = size * (0.62f - 0.14f * static_cast<float>(k)),
                    up = size * (0.55f + 0.3f * static_cast<float>(k));
        wood.stroke({at + Spot{-reach, -up + reach * 0.16f}, at + Spot{0, -up - reach * 0.2f},
                     at + Spot{reach, -up + reach * 0.1f}},
                    {0.5f, size * 0.26f, 0.5f});
      }
    }
    sheet_.fill(wood, mix(mood_.far, mood_.near, near), 0.8f);
  }

  void mist(float at, float half, float strength) {
    const float seed = chance_.between(0, 200);
    each(static_cast<int>(at - half), static_cast<int>(at + half), [&](Sheet::Dot& dot, int x, int y) {
      // 1 in the middle of the band and 0 at its rims, so the mist has no hard border.
      const float d = 1 - std::abs(static_cast<float>(y) - at) / half;
      const float cloud =
          grain_.at(static_cast<float>(x) * 0.13f / unit_ + seed, static_cast<float>(y) * 0.5f / unit_);
      // The middle of the band gets a bonus on the noise, so the mist is dense there and torn
      // towards its rims.
      wash(dot, mood_.mist, strength * d * d * (3 - 2 * d) * smooth(0.15f, 0.75f, cloud + 0.25f * d));
    });
  }

  /// A headland with an old pine and a pavilion.
  void shore(bool left) {
    const float way = left ? 1.0f : -1.0f, edge = left ? w_ : 0;
    // x counts units from the outer edge of the sheet into the picture, y from the water line. The
    // land begins at -10, beyond the sheet, so its cut end can't be seen.
    const auto at = [&](float x, float y) { return Spot{edge - way * x * unit_, water_ + y * unit_}; };
    const Ink dark = mix(mood_.near, mood_.far, 0.12f);
    const Path land = Path()
                          .move(at(-10, 10))
                          .line(at(-10, -74))
                          .curve(at(60, -78), at(104, -58), at(150, -47))
                          .curve(at(200, -40), at(236, -30), at(262, -10))
                          .curve(at(285, 2), at(330, 4), at(370, 9))
                          .line(at(370, 10));
    const Mask body = sheet_.mask(land);
    sheet_.fill(body,
                along({0, water_ - 76 * unit_}, {0, water_ + 10 * unit_}, {dark, mix(dark, mood_.far, 0.3f)}),
                0.97f);
    // Taking away the same shape moved down leaves a thin light along the top. At least one pixel,
    // or the line would vanish on small sheets.
    sheet_.fill(body.without(body.moved(0, std::max(1, static_cast<int>(2 * unit_)))), mood_.halo, 0.25f);

    // Two roofs with raised eaves on slim pillars.
    const Spot foot = at(128, -48);
    Path house, lights;
    // One closed outline, out along the left eave and ridge and back beneath the right one; `y`
    // and `tall` are units above the foot of the house.
    const auto roof = [&](float y, float half, float tall) {
      house.move(foot + Spot{-half * unit_, (y - 5) * unit_})
          .curve(foot + Spot{-half * 0.62f * unit_, (y + 1) * unit_},
                 foot + Spot{-7 * unit_, (y - tall) * unit_})
          .line(foot + Spot{7 * unit_, (y - tall) * unit_})
          .curve(foot + Spot{half * 0.62f * unit_, (y + 1) * unit_},
                 foot + Spot{half * unit_, (y - 5) * unit_})
          .curve(foot + Spot{half * 0.7f * unit_, (y + 5) * unit_}, foot + Spot{0, (y + 4) * unit_})
          .curve(foot + Spot{-half * 0.7f * unit_, (y + 5) * unit_},
                 foot + Spot{-half * unit_, (y - 5) * unit_});
    };
    const auto block = [&](Path& path, float x, float y, float width, float height) {
      path.rect(foot.x + x * unit_, foot.y + y * unit_, width * unit_, height * unit_);
    };
    block(lights, -22, -30, 44, 26);
    block(lights, -13, -60, 26, 14);
    roof(-30, 46, 20);
    roof(-60, 32, 20);
    block(house, -30, -4, 60, 10);
    for (const float x : {-25.0f, -9.0f, 7.0f, 23.0f}) block(house, x, -28, 2.6f, 26);
    for (const float x : {-14.0f, 12.0f}) block(house, x, -58, 2, 12);
    block(house, -1.2f, -92, 2.4f, 14);
    // Glow, then windows, then the dark house: the pillars and roofs have to cover the lit areas,
    // which run on behind them.
    sheet_.fill(sheet_.mask(lights).soft(22 * unit_), ink(0xffb45c), 0.55f * mood_.warmth);
    sheet_.fill(lights, mix(dark, ink(0xffcf86), 0.35f + 0.6f * mood_.warmth));
    sheet_.fill(house, mix(dark, ink(0x000000), 0.15f));

    pine(at(40, -70), way, dark);
  }

  void pine(Spot foot, float way, Ink dark) {
    // Positive x points into the picture, as in shore(), so the long branch leans out over the
    // water on either side.
    const auto at = [&](float x, float y) { return foot + Spot{-way * x, y} * unit_; };
    Path wood;
    wood.stroke({at(0, 8), at(-6, -40), at(10, -84), at(2, -128), at(26, -168)},
                {17 * unit_, 12 * unit_, 9 * unit_, 7 * unit_, 3 * unit_});
    wood.stroke({at(8, -84), at(40, -98), at(86, -92)}, {7 * unit_, 4 * unit_, 2 * unit_});
    wood.stroke({at(2, -120), at(-30, -134), at(-54, -130)}, {6 * unit_, 4 * unit_, 2 * unit_});
    wood.stroke({at(8, -142), at(40, -146), at(60, -140)}, {5 * unit_, 3 * unit_, 2 * unit_});
    sheet_.fill(wood, dark);
    // Needles lie in flat cushions.
    constexpr float cushions[][3] = {{70, -98, 44},   {104, -90, 30}, {40, -106, 30}, {-46, -138, 38},
                                     {-20, -146, 26}, {50, -150, 36}, {76, -143, 22}, {28, -178, 36},
                                     {4, -170, 24},   {46, -168, 24}};
    Path green, lit;
    // A cushion holds x, y and half its width, in units.
    for (const auto& cushion : cushions) {
      const Spot centre = at(cushion[0], cushion[1]);
      const float half = cushion[2] * unit_;
      // A flat cloud of tufts, each a fan of needles.
      green.ellipse(centre, half, half * 0.17f);
      // A half width of 44 gives 7 tufts and the smallest, 22, gives 5. The next step divides by
      // one less than this number.
      const int tufts = 3 + static_cast<int>(cushion[2] / 9);
      for (int i = 0; i < tufts; ++i) {
        // t runs from -1 to 1 across the cushion, and tufts shrink from 0.40 of its half width in
        // the middle to 0.24 at the ends.
        const float t = 2 * static_cast<float>(i) / static_cast<float>(tufts - 1) - 1,
                    size = half * (0.40f - 0.16f * t * t);
        const Spot root = centre + Spot{t * half * 0.76f, half * 0.06f};
        green.ellipse(root + Spot{0, -size * 0.30f}, size * 0.86f, size * 0.5f);
        for (int k = 0; k < 9; ++k) {
          // Nine needles fan out from -80 to 80 degrees, where 0 points straight up. One in three
          // goes to the lit path, which is filled last and so lies on top.
          const float angle =
              (-80 + 20 * static_cast<float>(k)) * 3.14159f / 180 + chance_.between(-0.08f, 0.08f);
          const Spot tip = root + Spot{std::sin(angle), -std::cos(angle) * 0.78f} * (size * 1.06f);
          (k % 3 == 1 ? lit : green).stroke({root + (tip - root) * 0.4f, tip}, {2 * unit_, 0.7f * unit_});
        }
      }
    }
    sheet_.fill(green, mix(dark, ink(0x0c2a24), 0.5f), 0.98f);
    sheet_.fill(lit, mix(dark, mood_.far, 0.45f), 0.6f);
  }
  /// Trodden earth, lit from afar, with grass along its edges.
  void field() {
    const int line = static_cast<int>(water_);
    const float deep = h_ - water_;
    const Ink earth = mix(mood_.mist, mood_.near, 0.42f), dark = mix(mood_.middle, mood_.near, 0.75f);
    each(line, sheet_.height(), [&](Sheet::Dot& dot, int x, int y) {
      const float t = static_cast<float>(y - line) / deep, u = static_cast<float>(x) / unit_;
      // Dividing by `near` makes the pattern five times as wide at the bottom as on the horizon.
      // The logarithm lets rows pass four times as fast at the horizon, so the ground seems to lie
      // flat.
      const float near = 0.4f + 1.6f * t, row = 260 * std::log(1 + 3 * t);
      const float rough = grain_.at(u * 0.22f / near, row * 0.8f) - 0.5f,
                  fine = grain_.at(u * 1.1f / near, row * 3.4f) - 0.5f;
      const float out = std::abs(static_cast<float>(x) / w_ - 0.5f) * 2;
      const Ink c =
          mix(earth, dark, clamp01(0.25f + 0.5f * t + 0.9f * rough + 0.35f * fine + 0.3f * out * out));
      // The ground replaces what was painted below the line, such as the feet of the headland.
      dot = {c.r, c.g, c.b, 1};
    });
    Path grass;
    for (int i = 0; i < 170; ++i) {
      const float t = chance_.unit(), side = chance_.below(2) ? 1.0f : -1.0f, size = (6 + 30 * t) * unit_;
      // The product of two draws is mostly small, so the grass crowds at the sides. It stays at
      // least 0.16 of the width from the middle, which leaves the ground there free.
      const Spot foot{w_ * (0.5f + side * (0.5f - 0.34f * chance_.unit() * chance_.unit())),
                      water_ + deep * t};
      for (const float lean : {-0.5f, 0.0f, 0.45f}) {
        grass.stroke({foot, foot + Spot{lean * size * 0.4f, -size * 0.6f}, foot + Spot{lean * size, -size}},
                     {size * 0.13f, size * 0.09f, 0.3f});
      }
    }
    sheet_.fill(grass, mix(mood_.near, ink(0x000000), 0.2f), 0.7f);
  }

  /// The water mirrors what stands above it, darker and torn by ripples.
  void lake(Spot light) {
    const int line = static_cast<int>(water_);
    const float deep = h_ - water_;
    const Ink tint = mix(mood_.middle, mood_.top, 0.45f);
    each(line, sheet_.height(), [&](Sheet::Dot& dot, int x, int y) {
      const float down = static_cast<float>(y - line), t = down / deep, u = static_cast<float>(x);
      const float row = down / unit_;
      // The logarithm packs the ripples close together at the far shore and widens them towards
      // the viewer.
      const float wave = grain_.at(u * 0.16f / (unit_ * (0.5f + t)), 90 * std::log(1 + row * 0.05f)) - 0.5f;
      // In calm water a row 100 below the line shows the one about 115 above it. The limit keeps
      // the source above the line: rows below it may already hold water, and mirroring these would
      // repeat the tint.
      const int from =
          std::clamp(line - 1 - static_cast<int>(down * 1.15f + wave * 30 * unit_ * t), 0, line - 1);
      // Ripples also tear the mirrored picture sideways, more strongly near the viewer; the limit
      // keeps the column on the sheet.
      const int side =
          std::clamp(x + static_cast<int>(wave * 26 * unit_ * (0.2f + t)), 0, sheet_.width() - 1);
      const Sheet::Dot mirrored = sheet_.row(from)[side];
      dot = {mirrored.r, mirrored.g, mirrored.b, 1};
      wash(dot, tint, 0.42f + 0.25f * t);
      wash(dot, mood_.mist, clamp01(wave * 1.1f) * (0.5f - 0.25f * t));
      // The path of light below the disc widens from 46 units on either side to 176 at the bottom.
      const float off = std::abs(u - light.x) / ((46 + 130 * t) * unit_);
      if (off < 1)
        wash(dot, mood_.disc, (1 - off) * smooth(0.04f, 0.3f, wave + 0.06f) * 0.75f * (1 - 0.5f * t));
    });
  }

  void ferry(Spot at, float way) {
    const float size = 1.25f * unit_;
    // The boat is drawn around (0, 0) with its bow to the right; a negative `way` mirrors it.
    const auto put = [&](const Path& path) { return path.scaled(way * size, size).moved(at); };
    const Ink dark = mix(mood_.near, ink(0x000000), 0.25f);
    // The lamp isn't passed through `put`, so it repeats the same mirroring by hand to stay on its
    // hook.
    const Spot lamp = at + Spot{way * 66 * size, -44 * size};

    const Path shade = put(Path::read("M-92 6 Q0 20 96 4 Q40 34 -20 32 Q-70 24 -92 6 Z"));
    sheet_.fill(sheet_.mask(shade).soft(5 * unit_), dark, 0.6f);
    // The lantern's light lies on the water in pieces.
    Path pieces;
    // Nine strokes below the lamp, shorter the farther down they lie. They are filled before the
    // hull, which covers those that reach under it.
    for (int i = 0; i < 9; ++i) {
      const float y = (16 + static_cast<float>(i) * 11) * size,
                  half = (16 - static_cast<float>(i)) * size * chance_.between(0.6f, 1.2f);
      const Spot middle{lamp.x + chance_.between(-5, 5) * size, at.y + y};
      pieces.stroke({middle - Spot{half, 0}, middle, middle + Spot{half, 0}}, {0.5f, 3.4f * size, 0.5f});
    }
    sheet_.fill(sheet_.mask(pieces).soft(2 * unit_), ink(0xffb860), 0.75f * mood_.warmth);

    sheet_.fill(
        put(Path::read("M-104 -16 Q-80 2 -30 4 L40 4 Q82 0 104 -20 Q90 12 50 16 L-40 16 Q-84 12 -104 -16 Z")),
        dark);
    const Path roof = put(Path::read("M-52 5 Q-50 -34 -14 -35 Q24 -35 27 5 Z"));
    sheet_.fill(roof, along(at + Spot{0, -36 * size}, at, {mix(dark, mood_.far, 0.35f), dark}));
    sheet_.fill(
        put(Path::read(
            "S1.2:-42 2 -40 -22 -28 -33 S1.2:-26 3 -25 -24 -16 -35 S1.2:-8 3 -7 -34 S1.2:10 3 9 -24 2 -34")),
        mood_.far, 0.35f);
    sheet_.fill(put(Path::read("M17 5 Q22 -20 10 -30 Q26 -28 27 5 Z")), ink(0xffb45c), 0.65f * mood_.warmth);
    // The ferryman leans on his pole.
    sheet_.fill(put(Path::read("S2.6 2.2:-58 -104 -104 44")), dark);
    sheet_.fill(put(Path::read("M-86 3 Q-90 -26 -80 -48 Q-74 -56 -66 -50 Q-58 -30 -62 3 Z S7 5:-76 -44 -86 "
                               "-34 -80 -28 S6 5:-70 -46 -74 -56 -70 -62")),
                dark);
    // The head comes before the hat, whose brim has to cover it.
    sheet_.fill(put(Path::read("O-72 -58 6 7")), mix(dark, stuff("skin").middle, 0.35f));
    sheet_.fill(put(Path::read("M-94 -57 Q-80 -64 -72 -75 Q-63 -64 -50 -58 Q-72 -53 -94 -57 Z")),
                mix(dark, ink(0xb08a4e), 0.45f));
    sheet_.fill(put(Path::read("S1.4:-84 -59 -72 -74 S1 :-62 -60 -72 -74")), dark, 0.5f);
    // A lantern hangs over the bow.
    sheet_.fill(put(Path::read("S2.6 2:58 2 56 -46 64 -60 S1.2:64 -60 66 -52")), dark);
    // The wide glow is painted first, then the lantern's body, then its two dark rims, so that the
    // light doesn't wash them out.
    const float glow = 95 * size;
    sheet_.fill(Path().ellipse(lamp, glow, glow),
                around(lamp, glow, {ink(0xffc46a, 0.75f), ink(0xff9d45, 0.22f), ink(0xff8a30, 0)}),
                mood_.warmth);
    sheet_.fill(Path().ellipse(lamp, 8 * size, 9.5f * size),
                around(lamp, 10 * size, {ink(0xfff3c4), ink(0xffb24d), ink(0xd9532c)}));
    sheet_.fill(Path()
                    .rect(lamp.x - 4 * size, lamp.y - 11 * size, 8 * size, 2.4f * size)
                    .rect(lamp.x - 4 * size, lamp.y + 8.6f * size, 8 * size, 2.4f * size),
                dark);
  }

  void reeds(float edge, float way, int count, float tall) {
    const Ink dark = mix(mood_.near, ink(0x000000), 0.35f),
              bright = mix(mood_.near, mix(mood_.far, ink(0xc9a66a), 0.5f), 0.55f);
    Path back, stems, plumes;
    for (int i = 0; i < count; ++i) {
      // The product of two draws crowds the feet at the edge; the farthest stand 0.46 of the width
      // inwards.
      const float out = chance_.unit() * chance_.unit() * w_ * 0.46f;
      // Reeds get lower towards the middle: 400 units out takes 100 units off the height before
      // `tall` is applied.
      const float height = (chance_.between(150, 390) - 0.25f * out / unit_) * unit_ * tall,
                  lean = chance_.between(14, 95) * unit_ * tall;
      // The feet lie below the sheet, and the outermost beyond its side, so no cut stem shows.
      const Spot foot{edge + way * (out - 14 * unit_), h_ + 6};
      const Spot tip = foot + Spot{way * lean, -height};
      stems.stroke({foot, foot + Spot{way * lean * 0.2f, -height * 0.55f}, tip},
                   {4.2f * unit_, 3 * unit_, 1.4f * unit_});
      // Two of three stems carry a plume; the third stays bare.
      if (i % 3 != 2) {
        // The plume: fine threads that all hang to one side.
        const Spot bend{way * 15 * unit_ * tall, -46 * unit_ * tall};
        plumes.stroke({tip, tip + bend * 0.5f + Spot{0, -4 * unit_}, tip + bend},
                      {3 * unit_, 5 * unit_ * tall, 1 * unit_});
        for (int k = 0; k < 22; ++k) {
          // Threads shorten from 30 units at the stem's tip to about 14 at the plume's end, which
          // makes it taper.
          const float along = static_cast<float>(k) / 22,
                      length = (30 - 17 * along) * unit_ * tall * chance_.between(0.75f, 1.15f);
          const Spot root = tip + bend * along;
          plumes.stroke({root, root + Spot{way * length * 0.55f, -length * 0.16f},
                         root + Spot{way * length, length * 0.34f}},
                        {1.7f * unit_, 2.3f * unit_ * tall, 0.4f * unit_});
        }
      }

      for (int k = 0; k < 2; ++k) {
        const float up = chance_.between(0.25f, 0.7f), side = chance_.below(2) ? 1.0f : -1.0f;
        // The leaf's root follows the bend of the stem only roughly: half of the lean at that
        // height, as the stem curves mostly near its top.
        const Spot root = foot + Spot{way * lean * up * 0.5f, -height * up};
        (k ? back : stems)
            .stroke({root, root + Spot{side * 30, -44} * unit_ * tall,
                     root + Spot{side * 84, -18} * unit_ * tall},
                    {4 * unit_, 6.4f * unit_ * tall, 0.6f * unit_});
      }
    }
    // Pale leaves lie behind, plumes over them, and the dark stems in front. The second leaf of a
    // stem goes to the back.
    sheet_.fill(back, mix(dark, mood_.far, 0.3f), 0.85f);
    sheet_.fill(plumes, bright, 0.95f);
    sheet_.fill(stems, dark, 0.98f);
  }

  /// Leaves hang into the picture from above, out of focus.
  void bamboo(bool left) {
    // The twigs hang on the side of the light, opposite to the headland.
    const float way = left ? 1.0f : -1.0f, edge = left ? 0 : w_;
    const auto at = [&](float x, float y) { return Spot{edge + way * x * unit_, y * unit_}; };
    Path leaves;
    const auto leaf = [&](Spot root, float angle, float length) {
      // The angle is measured from the horizontal and y runs down, so 0.35 points outwards and 1.5
      // hangs almost straight.
      const Spot tip = root + Spot{way * std::cos(angle), std::sin(angle)} * (length * unit_);
      leaves.stroke({root, (root + tip) * 0.5f + Spot{0, -3 * unit_}, tip},
                    {1.2f * unit_, 11 * unit_, 0.4f * unit_});
    };
    // Start and end of a twig in units. The starts lie 10 units outside the sheet, so the twigs
    // seem to grow in from beyond it.
    constexpr float twigs[][4] = {
        {-10, 40, 150, 74}, {-10, 10, 240, 30}, {-10, 96, 92, 150}, {120, -10, 300, 66}};
    for (const auto& twig : twigs) {
      const Spot from = at(twig[0], twig[1]), to = at(twig[2], twig[3]);
      leaves.stroke({from, (from + to) * 0.5f + Spot{0, -9 * unit_}, to},
                    {3.4f * unit_, 2.4f * unit_, 1.2f * unit_});
      for (int i = 1; i <= 5; ++i) {
        // The twig is bent upwards in its middle, so the roots of the leaves are raised with it,
        // except at its tip.
        const Spot root =
            from + (to - from) * (static_cast<float>(i) / 5) + Spot{0, -6 * unit_ * (i < 5 ? 1.0f : 0.0f)};
        for (const float angle : {0.35f, 0.95f, 1.5f})
          leaf(root, angle + chance_.between(-0.2f, 0.2f), chance_.between(46, 92));
      }
    }
    const Ink dark = mix(mood_.near, ink(0x06120f), 0.3f);
    sheet_.fill(sheet_.mask(leaves).soft(2.5f * unit_), dark, 0.93f);
  }

  /// A flowering branch reaches into the picture from above.
  void plum(bool left) {
    const float way = left ? 1.0f : -1.0f, edge = left ? 0 : w_;
    const auto at = [&](float x, float y) { return Spot{edge + way * x * unit_, y * unit_}; };
    // The first bough is the main one, and the others branch off close to it.
    const std::vector<Spot> boughs[] = {{at(-20, 60), at(70, 84), at(130, 62), at(214, 96), at(300, 84)},
                                        {at(120, 66), at(160, 112), at(206, 140), at(236, 190)},
                                        {at(60, 82), at(84, 130), at(70, 176), at(96, 222)},
                                        {at(196, 92), at(250, 60), at(330, 34)}};
    Path wood, flowers, hearts, buds;
    for (const auto& bough : boughs) {
      // Compares addresses, which works because the loop takes the boughs by reference; with a
      // copy no bough would be the main one.
      const bool main = &bough == boughs;
      wood.stroke(bough, {(main ? 17 : 8) * unit_, (main ? 10 : 5) * unit_, 2 * unit_});
      for (std::size_t i = 1; i < bough.size(); ++i) {
        // A stretch between two spots gets three flowers and one bud. The 12 stretches of the four
        // boughs thus carry 36 flowers and 12 buds.
        for (int k = 0; k < 4; ++k) {
          const Spot place = bough[i - 1] + (bough[i] - bough[i - 1]) * chance_.unit() +
                             Spot{chance_.between(-13, 13), chance_.between(-13, 13)} * unit_;
          const float size = chance_.between(4.5f, 8) * unit_;
          if (k == 3) {
            buds.ellipse(place, size * 0.6f, size * 0.6f);
            continue;
          }
          const float turn = chance_.between(0, 6);
          for (int petal = 0; petal < 5; ++petal) {
            // 1.2566 is a fifth of a full turn in radians. The petals are wide enough to overlap,
            // so the flower closes around its heart.
            const float angle = turn + 1.2566f * static_cast<float>(petal);
            flowers.ellipse(place + Spot{std::cos(angle), std::sin(angle)} * (size * 0.8f), size * 0.66f,
                            size * 0.66f);
          }
          hearts.ellipse(place, size * 0.34f, size * 0.34f);
        }
      }
    }
    // The wood lies beneath the blossoms, and the hearts come last, or the petals would hide them.
    sheet_.fill(sheet_.mask(wood).soft(1.2f * unit_), mix(mood_.near, ink(0x000000), 0.3f), 0.95f);
    sheet_.fill(flowers, ink(0xd9604e), 0.92f);
    sheet_.fill(buds, ink(0xb83a30), 0.95f);
    sheet_.fill(hearts, ink(0xf8dfa0));
  }

  /// Paper shows through, and the corners are darker.
  void finish() {
    // Works on finished colours, so it has to stay the last step; what is painted later would lack
    // the grain and the dark corners.
    each(0, sheet_.height(), [&](Sheet::Dot& dot, int x, int y) {
      const auto u = static_cast<float>(x), v = static_cast<float>(y);
      const float dx = u / w_ - 0.5f, dy = v / h_ - 0.5f;
      // Without the noise the middle is at 1.03 and a corner at 1.03 - 0.75 * 0.5, about 0.66. The
      // fine and the coarse grain add or take at most 0.05 and 0.035.
      const float light = 1.03f - 0.75f * (dx * dx + dy * dy) +
                          0.10f * (grain_.at(u * 1.7f, v * 2.3f) - 0.5f) +
                          0.07f * (grain_.at(0.26f * u + 0.17f * v, 0.23f * v - 0.15f * u) - 0.5f);
      // The middle may be brightened beyond 1, hence the limits.
      dot = {std::min(1.0f, dot.r * light), std::min(1.0f, dot.g * light), std::min(1.0f, dot.b * light), 1};
    });
  }

  Sheet& sheet_;
  const Mood& mood_;
  Chance chance_;
  bool hasFerry_, isWest_, isEast_;
  // unit_ and water_ are computed from w_ and h_, and members are set up in the order of their
  // declaration, so these two have to come first.
  float w_, h_, unit_, water_;
  const Grain& grain_ = Grain::get();
};

}  // namespace

void landscape(Sheet& sheet, std::string_view name) { Landscape(sheet, name).paint(); }

}  // namespace pv::art
