/*
 * Paints one piece of a map on a sheet: terrain, small ground details, then shadows and scenery,
 * with light over it all indoors. Things are first only gathered in a list, from the map, its
 * mirrored surroundings or the rock of a cavern, and sorting that list by the foot lets nearer
 * things cover farther ones. Paths are filled through the frame of the shared sheet, so the frame
 * has to be set before a fill. Randomness comes from places on the map, not from the order of
 * painting, which is what makes neighbouring pieces agree along their edges.
 */
#include "art/ground/GroundPainter.h"

#include "art/ground/Materials.h"
#include "art/ground/Scenery.h"
#include "art/ground/Terrain.h"
#include "art/painter/Grain.h"

namespace pv::art {
namespace {

using enum GroundKind;

constexpr float largestSize = 3;   // of a thing, whatever its map file says
// The cavern grid in paint() is widened by this much, since a brazier off the sheet can still
// light it.
constexpr float lightReach = 300;  // pixels of the map

/// The same numbers for a place in every piece that reaches it.
Chance chanceAt(Spot place) {
  // The 5000 keeps places down to -5000 from turning negative, which the unsigned cast could not
  // hold. Fractions are cut off, and the factor keeps rows apart: (7, 7) gives 5007 * 100003 +
  // 5007 = 500720028.
  Chance chance(static_cast<std::uint64_t>(place.y + 5000) * 100'003 +
                static_cast<std::uint64_t>(place.x + 5000));
  chance.next();
  return chance;
}

class GroundPainter {
 public:
  GroundPainter(const MapData& map, Area area, float scale)
      : map_(map),
        terrain_(map),
        sheet_(area.width, area.height),
        scale_(scale),
        origin_{static_cast<float>(-area.x), static_cast<float>(-area.y)} {}

  // Meant to run once per painter, because the list of placed things is never emptied.
  Pixels paint() {
    sheet_.frame(origin_, scale_);
    terrain_.paint(sheet_);
    // At small scales the details are left out altogether. The margins let a detail show at the
    // edge although its cell's centre lies off the sheet.
    if (scale_ > 0.3f) {
      forEachCell(material::furrowStep, 32, [this](Spot centre) { paintDetail(centre); });
      forEachCell(14, 20, [this](Spot centre) { paintVerge(centre); });
    }
    for (const MapData::Thing& thing : map_.things) {
      const Scenery* scenery = sceneryNamed(thing.kind);
      if (!scenery) continue;
      place(*scenery, {thing.x, thing.y}, thing.width);
      // Only wild scenery is mirrored, and only outdoors; other things stay single.
      if (scenery->wild && !terrain_.isIndoors()) placeInSurroundings(*scenery, thing);
    }
    if (terrain_.isIndoors()) forEachCell(64, lightReach + 64, [this](Spot centre) { growInCavern(centre); });
    // Needs the complete list, so it comes after all placing. Being stable, it keeps things with
    // equal feet in the order they were placed.
    std::ranges::stable_sort(placed_, {}, [](const Placed& thing) { return thing.foot.y; });
    // All shadows come before the first thing, or a shadow would darken things already painted
    // behind it.
    for (const Placed& thing : placed_) paintShadow(thing);
    for (const Placed& thing : placed_) paintThing(thing);
    if (terrain_.isIndoors()) applyLights();
    return sheet_.finish();
  }

 private:
  struct Placed {
    const Scenery* scenery;
    Spot foot;
    float size;  // 1 is the scenery's own
    // Carries on from where place() left it, so the look of a thing also depends on its place
    // alone.
    Chance chance;
  };

  /// Calls `visit` with the centre of each cell of a grid that lies within `margin` of the sheet.
  void forEachCell(float step, float margin, const std::function<void(Spot)>& visit) const {
    // Undoes onSheet() to find the visible part of the map. With origin -512, scale 0.5 and margin
    // 32, it starts at 1024 - 32 = 992.
    const Spot from = origin_ * (-1 / scale_) - Spot{margin, margin};
    const Spot to = from + sheetSize() * (1 / scale_) + Spot{margin, margin} * 2;
    // The cells are counted from the map's corner, not the sheet's, so two pieces visit the same
    // centres. Rounding down also works for negative places: 992 with a step of 64 begins at
    // column 15, whose centre is 992.
    for (float row = std::floor(from.y / step); row * step < to.y; ++row)
      for (float column = std::floor(from.x / step); column * step < to.x; ++column)
        visit(Spot{column + 0.5f, row + 0.5f} * step);
  }

  Spot sheetSize() const { return {static_cast<float>(sheet_.width()), static_cast<float>(sheet_.height())}; }
  Spot onSheet(Spot place) const { return origin_ + place * scale_; }
  // Takes pixels of the sheet. A box that merely meets an edge does not count.
  bool touchesSheet(Spot from, Spot to) const {
    return to.x > 0 && to.y > 0 && from.x < sheetSize().x && from.y < sheetSize().y;
  }
  bool isBuiltOver(Spot place) const {
    // std::max compares by the order of GroundKind, so reordering that enum changes what is found
    // here.
    return std::max(terrain_.tileAt(place + Spot{-8, -12}), terrain_.tileAt(place + Spot{8, 2})) == Wood ||
           terrain_.tileAt(place) == Wall;
  }

  // Expects the frame to be set at the foot of the tuft, and takes one number from `chance` for
  // the colour of the tips.
  void paintTuft(Chance& chance) {
    static const Path tuft =
        Path::read("M-5 0 Q-6 -6 -10 -10 Q-3 -7 -2 -2 Q-2 -9 1 -15 Q2 -8 2 -2 Q5 -8 10 -10 Q6 -5 5 0");
    sheet_.fill(tuft, along({0, 1}, {0, -14},
                            {ink(0x527c44, 0.5f), mix(ink(0x5c8c48), ink(0xc4d880), chance.unit())}));
  }

  /// A vegetable, a tuft, flowers, a pebble or a ripple, whichever suits the ground.
  void paintDetail(Spot centre) {
    static const Path cabbage = Path::read("O-7 1 7 5 O7 1 7 5 O-4 -5 6 5 O5 -5 6 5 O0 4 7 4");
    static const Path flowers = Path::read("O-7 -5 2.6 2.2 O4 -10 2.6 2.2 O8 0 2.4 2");
    static const Path ripple = Path::read("S.3 1.8 .3:-16 0 -7 2 0 0 S.3 1.8 .3:0 0 8 2 18 -1");
    static const Path pebble = Path::read("M-5 1 Q-5 -4 0 -4 Q6 -3 5 1 Q0 4 -5 1");
    static constexpr Ink petals[] = {ink(0xfffaea), ink(0xf8dc68), ink(0xf4b4c4), ink(0xc8c0f4)};
    Chance chance = chanceAt(centre);
    if (terrain_.sharesAt(centre)[Field] > 0.68f) {
      // Vegetables are not shifted at random. The grid's step is furrowStep, so the centres lie
      // halfway between furrows, where material::field is lightest; that ridge runs 3 pixels
      // higher, hence the small lift.
      sheet_.frame(onSheet(centre - Spot{0, 4}), scale_ * chance.between(0.75f, 1.05f));
      // Rounding to bands of 96 pixels gives whole rows one colour.
      const bool red = noise(0, std::floor(centre.y / 96), 3) > 0.7f;
      outlined(sheet_, cabbage, red ? ink(0x86609c) : ink(0x5c9c50), ink(0x24381c, 0.7f));
      return sheet_.fill(Path().ellipse({0, -2}, 5.5f, 5), red ? ink(0xc09cd0) : ink(0xc0e08c));
    }
    // Braces evaluate from left to right, so x takes the first number. Adding or reordering draws
    // changes the details that follow.
    const Spot place = centre + Spot{chance.between(-16, 16), chance.between(-16, 16)};
    const Terrain::Shares shares = terrain_.sharesAt(place);
    if (isBuiltOver(place)) return;
    sheet_.frame(onSheet(place), scale_ * chance.between(0.7f, 1.25f));
    const float luck = chance.unit();
    if (shares[Grass] > 0.8f) {
      const float meadow = noise(place.x / 190, place.y / 130, 1);
      // Tufts thicken with the meadow: at 0.8 they need luck below 0.54. Flowers need a meadow of
      // at least 0.7 and luck up to 0.5, so luck of 0.4 there gives both.
      if (luck < 0.1f + 0.55f * meadow) paintTuft(chance);
      if (meadow < 0.7f || luck > 0.5f) return;
      sheet_.fill(flowers.moved({0.6f, 1.2f}), ink(0x3c6038), 0.5f);
      // Slow noise keeps nearby flowers alike, and the remainder keeps the index within the
      // petals: 0.6 gives 4.2, cut to 4, hence petal 0.
      sheet_.fill(flowers, petals[static_cast<int>(noise(place.x / 330, place.y / 330, 2) * 7) % 4]);
    } else if (shares[Water] > 0.95f) {
      if (luck < 0.07f) sheet_.fill(ripple, ink(0xe4f6f0), 0.55f);
    } else if (shares[Earth] + shares[Sand] + shares[Floor] > 0.7f && luck < 0.16f) {
      sheet_.fill(pebble.moved({1, 1.5f}), ink(0x3c3020), 0.35f);
      sheet_.fill(pebble, along({0, -4}, {2, 4}, {ink(0xe0d8c0), ink(0x9c9078)}),
                  shares[Floor] > 0.5f ? 0.55f : 0.9f);
    }
  }

  /// Grass grows over the edges of paths and shores.
  void paintVerge(Spot centre) {
    Chance chance = chanceAt(centre);
    const Spot place = centre + Spot{chance.between(-7, 7), chance.between(-7, 7)};
    const Terrain::Shares shares = terrain_.sharesAt(place);
    // A grass share between 0.43 and 0.61 is where grass meets something else. Well inside or
    // outside the grass nothing is drawn.
    if (std::abs(shares[Grass] - 0.52f) > 0.09f || shares[Cliff] > 0.4f || isBuiltOver(place)) return;
    sheet_.frame(onSheet(place), scale_ * chance.between(0.6f, 1.1f));
    paintTuft(chance);
  }

  /// A random dungeon has no things of its own: they grow along the foot of its rock.
  void growInCavern(Spot centre) {
    // Names are repeated to weight the draw. Each must be known to sceneryNamed(), whose result is
    // used unchecked below.
    static constexpr std::string_view growths[] = {"stalagmites", "stalagmites", "stalagmites", "crystals",
                                                   "crystals",    "mushrooms",   "brazier"};
    Chance chance = chanceAt(centre);
    const auto floorAt = [&](float dx, float dy) { return terrain_.tileAt(centre + Spot{dx, dy}) == Floor; };
    if (terrain_.tileAt(centre) != Rock || chance.below(5) > 1) return;
    const Scenery& growth = *sceneryNamed(growths[chance.below(std::size(growths))]);
    // Floor below the rock is preferred, and the foot lands 10 pixels past the cell's lower edge.
    // Otherwise the growth stands 2 pixels past a side, a little smaller; with floor on both sides
    // the right one wins.
    if (floorAt(0, 64))
      place(growth, centre + Spot{0, 42}, growth.size.x);
    else if (floorAt(-64, 0) || floorAt(64, 0))
      place(growth, centre + Spot{floorAt(64, 0) ? 34.0f : -34.0f, 20}, growth.size.x * 0.85f);
  }

  /// What grows in the map also grows around it, in the mirror image that the terrain continues with.
  void placeInSurroundings(const Scenery& scenery, const MapData::Thing& thing) {
    const auto width = static_cast<float>(map_.width * map_.tileWidth);
    const auto height = static_cast<float>(map_.height * map_.tileHeight);
    const auto isInside = [&](Spot at) { return at.x >= 0 && at.y >= 0 && at.x < width && at.y < height; };
    // The 1.1 matches the largest random growth in place(), so this is the height of the tallest
    // copy.
    const float tall = 1.1f * scenery.size.y * std::min(thing.width / scenery.size.x, largestSize);
    const Spot reach = scenery.size * largestSize + Spot{60, tall + 60};
    // With a width of 640, a thing at 100 gives -100, 100 and 1180. The combination that is the
    // original itself lies inside and is skipped.
    for (const float x : {thing.x, -thing.x, 2 * width - thing.x}) {
      for (const float y : {thing.y, -thing.y, 2 * height - thing.y}) {
        const Spot foot{x, y};
        if (isInside(foot) || !touchesSheet(onSheet(foot - reach), onSheet(foot + reach))) continue;
        // Things are moved aside, or they would stand opposite their originals like twins. No crown from
        // below may reach into the map, where figures would walk on it.
        Chance chance = chanceAt(foot);
        // With a map 960 high, a foot at 1000 and a height of 100, the crown would reach 900.
        // Moving the foot down by at least 100 brings the crown to 1000, below the edge.
        const bool reachesIn = foot.y >= height && foot.y - tall < height;
        const float away = chance.between(0, 40) + (reachesIn ? tall : 0);
        const Spot aside = foot + Spot{chance.between(-60, 60), foot.y < 0 ? -away : away};
        // The shifted spot must lie outside and on the same ground. Failing that, the copy stays
        // at the exact mirror place, unless its crown would reach in; then there is none.
        if (!isInside(aside) && terrain_.tileAt(aside) == terrain_.tileAt(foot))
          place(scenery, aside, thing.width);
        else if (!reachesIn)
          place(scenery, foot, thing.width);
      }
    }
  }

  // Adds to the list without painting. The list keeps a pointer to the scenery, which therefore
  // has to outlive paint().
  void place(const Scenery& scenery, Spot foot, float width) {
    Placed thing{&scenery, foot, std::min(width / scenery.size.x, largestSize), chanceAt(foot)};
    if (scenery.wild) {
      const Spot aside{thing.chance.between(-12, 12), thing.chance.between(-14, 2)};
      const Spot far = foot + aside * scenery.stray;
      // The wide shift could carry a thing from grass into water, so it counts only on the same
      // ground; otherwise the small shift is used.
      thing.foot = terrain_.tileAt(far) == terrain_.tileAt(foot) ? far : foot + aside;
      thing.size *= thing.chance.between(0.88f, 1.1f);
    }
    placed_.push_back(thing);
  }

  void paintShadow(const Placed& thing) {
    const Spot radius = thing.scenery->shadow * (thing.size * scale_);
    const Spot centre = onSheet(thing.foot) + Spot{radius.x * 0.16f, 0};
    // Things without a shadow have radius 0, which must not reach the divisions below.
    if (radius.x <= 0 || !touchesSheet(centre - radius * 1.3f, centre + radius * 1.3f)) return;
    const int bottom = std::min(sheet_.height(), static_cast<int>(centre.y + radius.y * 1.3f) + 1);
    const int right = std::min(sheet_.width(), static_cast<int>(centre.x + radius.x * 1.3f) + 1);
    constexpr Ink shade = ink(0x14282a);
    for (int y = std::max(0, static_cast<int>(centre.y - radius.y * 1.3f)); y < bottom; ++y) {
      for (int x = std::max(0, static_cast<int>(centre.x - radius.x * 1.3f)); x < right; ++x) {
        const Spot pixel{static_cast<float>(x), static_cast<float>(y)};
        // The grain is read at the place on the map, so the dappled edge continues from one piece
        // into the next.
        const Spot place = (pixel - origin_) * (1 / scale_);
        const float dapple = 0.6f * (Grain::get().at(place.x, place.y * 1.8f) - 0.5f);
        const Spot off{(pixel.x - centre.x) / radius.x, (pixel.y - centre.y) / radius.y};
        const float distance = std::sqrt(off.x * off.x + off.y * off.y);
        Sheet::Dot& dot = sheet_.row(y)[x];
        // Full shade, a third of the way to the dark colour, holds up to 0.7 of the radius and is
        // gone at 1.08; the dapple makes that border ragged.
        const Ink colour = mix({dot.r, dot.g, dot.b}, shade, 0.33f * smooth(1.08f, 0.7f, distance + dapple));
        dot = {colour.r, colour.g, colour.b, 1};
      }
    }
  }

  /// Each thing is painted whole on a sheet of its own, so that it looks the same in all pieces that show it.
  void paintThing(const Placed& thing) {
    const Scenery& scenery = *thing.scenery;
    const float unit = thing.size * scale_;
    constexpr float margin = 36;  // for what reaches below the foot or beyond the width
    const Spot reach{std::ceil((scenery.size.x / 2 + margin) * unit), std::ceil(scenery.size.y * unit) + 2};
    const Spot size{2 * reach.x, reach.y + std::ceil(margin * unit)};
    // The foot is rounded before the whole-numbered origin is added. So a foot at 50.2 scaled
    // pixels lands on 50 in any piece, and the casts below lose nothing.
    const Spot corner =
        origin_ + Spot{std::round(thing.foot.x * scale_), std::round(thing.foot.y * scale_)} - reach;
    if (unit <= 0 || !touchesSheet(corner, corner + size)) return;
    Sheet own(static_cast<int>(size.x), static_cast<int>(size.y));
    // Puts the scenery's zero point, its foot, at `reach` from the corner of its own sheet.
    own.frame(reach, unit);
    paintScenery(own, scenery, thing.chance);
    sheet_.lay(own, static_cast<int>(corner.x), static_cast<int>(corner.y));
  }

  /// Indoors it is dim, except around lanterns, fires and crystals.
  void applyLights() {
    constexpr Ink ambient = ink(0xb0b2cc);
    const float reach = lightReach * scale_;
    std::vector<std::pair<Spot, Ink>> lights;
    for (const Placed& thing : placed_) {
      const Spot centre = onSheet(thing.foot - Spot{0, thing.scenery->size.y * 0.3f});
      // Lights too far away to matter are dropped here, because the loop below runs through the
      // whole list for each pixel.
      if (thing.scenery->light.a > 0 &&
          touchesSheet(centre - Spot{reach, reach}, centre + Spot{reach, reach}))
        lights.emplace_back(centre, thing.scenery->light);
    }
    for (int y = 0; y < sheet_.height(); ++y) {
      for (int x = 0; x < sheet_.width(); ++x) {
        Ink sum = ambient;
        for (const auto& [centre, light] : lights) {
          const Spot off = (Spot{static_cast<float>(x), static_cast<float>(y)} - centre) * (1 / reach);
          // The light ends 300 map pixels to the side but about 263 up or down. Halfway to the
          // side this is 0.75, which cubed and times 0.8 gives 0.34 of the light.
          const float near = std::max(0.0f, 1 - off.x * off.x - 1.3f * off.y * off.y);
          const float strength = 0.8f * light.a * near * near * near;
          sum = {sum.r + light.r * strength, sum.g + light.g * strength, sum.b + light.b * strength};
        }
        Sheet::Dot& dot = sheet_.row(y)[x];
        // Multiplies, so the painted colours keep their hue in the dimness; near a light the sum
        // can pass 1 and brighten them.
        dot = {dot.r * sum.r, dot.g * sum.g, dot.b * sum.b, 1};
      }
    }
  }

  // Only a reference, so the map has to outlive the painter.
  const MapData& map_;
  const Terrain terrain_;
  Sheet sheet_;
  float scale_;
  Spot origin_;  // the map's top left corner, in pixels of the sheet
  std::vector<Placed> placed_;
};

}  // namespace
}  // namespace pv::art

// Each call has its own painter, sheet and list. The scale must be above 0, since the grids divide
// by it.
pv::Pixels pv::paintGround(const MapData& map, int x, int y, int width, int height, double scale) {
  return art::GroundPainter(map, {x, y, width, height}, static_cast<float>(scale)).paint();
}
