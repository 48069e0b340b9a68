/*
 * Turns a grid of tiles into a picture of continuous ground. The constructor surrounds the map
 * with extra tiles, works out the soil under planks and walls, and measures depths from that soil;
 * each step reads what the one before has stored. Painting blends the tiles around each pixel into
 * shares, lays ground, paving, planks and shadows over one another, and puts raised ground on top.
 * It goes from the bottom row up, because the height above a foot is counted on the way.
 */
#include "art/ground/Terrain.h"

#include "art/ground/Materials.h"
#include "art/painter/Grain.h"

namespace pv::art {
namespace {

using enum GroundKind;

constexpr Ink shadowInk = ink(0x1c2c2c);
// Caps the measured depth: water or rock farther than this from its edge counts as equally deep.
constexpr float deepest = 6;  // tiles

/// The weights of four neighbours in a cubic B-spline, `t` of the way from the second to the third.
std::array<float, 4> splineWeights(float t) {
  // The four weights add up to 1. At t = 0 they are 1/6, 4/6, 1/6 and 0, so a new neighbour enters
  // without a jump as t grows.
  const float u = 1 - t;
  return {u * u * u / 6, (3 * t * t * t - 6 * t * t + 4) / 6, (3 * u * u * u - 6 * u * u + 4) / 6,
          t * t * t / 6};
}

/// How far a place lies inside of an edge: from 0 outside to 1 inside, within about a pixel.
float edge(float share) { return smooth(0.49f, 0.51f, share); }

/// `frontal` is 1 where a rock's foot runs across the picture, and 0 where it runs up or down.
Ink raisedColour(GroundKind kind, Spot place, float height, float depth, float frontal) {
  if (kind == Wall)
    return height < material::tallestFace ? material::wallFace(place, height) : material::wallTop(place);
  const auto face = kind == Cliff ? material::cliffFace : material::rockFace;
  const auto top = kind == Cliff ? material::cliffTop : material::rockTop;
  // The face is shortened by frontal, and blends into the top over three pixels around the rim.
  // The division by rim needs a frontal above zero; frontalAt returns at least 0.01.
  const float rim = material::rockHeight(place) * frontal;
  const float overRim = smooth(-1.5f, 1.5f, height - rim);
  if (overRim >= 1) return top(place, depth);
  const Ink front = face(place, height, height / rim);
  return overRim <= 0 ? front : mix(front, top(place, depth), overRim);
}

}  // namespace

Terrain::Terrain(const MapData& map)
    : tileSize_{static_cast<float>(map.tileWidth), static_cast<float>(map.tileHeight)},
      marginX_(mapSurroundings / map.tileWidth),
      marginY_(mapSurroundings / map.tileHeight) {
  const auto has = [&](GroundKind kind) { return std::ranges::count(map.ground, kind) > 0; };
  hasPlanks_ = has(Wood);
  hasWalls_ = has(Wall);
  // One tile of wall or rock makes the whole map count as indoors. This must be settled before
  // addSurroundings, which mirrors open country but repeats the border tiles indoors.
  indoors_ = hasWalls_ || has(Rock);
  hasRaised_ = indoors_ || has(Cliff);
  addSurroundings(map);
  for (int row = -marginY_; row < map.height + marginY_; ++row)
    for (int column = -marginX_; column < map.width + marginX_; ++column)
      soil_.push_back(beneath(column, row));
  measureDepths();
}

/// Open country goes on as its own mirror image, so that shores and paths lead on.
void Terrain::addSurroundings(const MapData& map) {
  columns_ = map.width + 2 * marginX_;
  rows_ = map.height + 2 * marginY_;
  const auto inside = [this](int at, int count) {
    // With 10 tiles, -1 becomes 0, -2 becomes 1, and 10 becomes 9. The clamp below catches margins
    // wider than the map, where the mirrored index would fall outside again.
    if (!indoors_) at = at < 0 ? -1 - at : at >= count ? 2 * count - 1 - at : at;
    return std::clamp(at, 0, count - 1);
  };
  for (int row = -marginY_; row < map.height + marginY_; ++row) {
    for (int column = -marginX_; column < map.width + marginX_; ++column) {
      const int x = inside(column, map.width);
      const int y = inside(row, map.height);
      GroundKind kind = map.ground[static_cast<std::size_t>(y) * map.width + x];
      if (!indoors_ && (x != column || y != row)) {
        if (kind == Wood) kind = Water;  // without its bridge
        if (kind == Stone) kind = Earth;
        if (kind == Field) kind = Grass;
      }
      ground_.push_back(kind);
    }
  }
}

// Columns and rows count from the map's own first tile, so the margins are negative. Anything
// beyond the surroundings reads the outermost tile, which lets callers probe neighbours without a
// check.
std::size_t Terrain::index(int column, int row) const {
  return static_cast<std::size_t>(std::clamp(row + marginY_, 0, rows_ - 1)) * columns_ +
         std::clamp(column + marginX_, 0, columns_ - 1);
}

GroundKind Terrain::tileAt(Spot place) const {
  // Rounding down comes before the cast, since a cast alone would put a place just left of the map
  // into column 0 instead of -1.
  return tile(static_cast<int>(roundDown(place.x / tileSize_.x)),
              static_cast<int>(roundDown(place.y / tileSize_.y)));
}

/// Planks and walls are built over the lowest ground beside them.
GroundKind Terrain::beneath(int column, int row) const {
  const GroundKind own = tile(column, row);
  if (own != Wood && own != Wall) return own;
  // The lowest is taken by the order of the enum, so reordering GroundKind changes what lies under
  // bridges and walls. Stone in the list is the upper limit of the result.
  return std::min(
      {tile(column - 1, row), tile(column + 1, row), tile(column, row - 1), tile(column, row + 1), Stone});
}

void Terrain::measureDepths() {
  for (const GroundKind kind : soil_)
    depths_.push_back(kind == Water || kind == Cliff || kind == Rock ? deepest : 0);
  // Two passes of a distance transform: from the top left, then from the bottom right.
  const int count = static_cast<int>(depths_.size());
  // Each pass spreads distances from the neighbours it has already visited, with 1.4 for a
  // diagonal step. A straight river three tiles wide ends up with 1, 2, 1. At the border the
  // clamped index gives the tile itself or one beside it, which adds no false shore.
  for (const int way : {1, -1}) {
    for (int i = way > 0 ? 0 : count - 1; i >= 0 && i < count; i += way) {
      const int column = i % columns_ - marginX_;
      const int row = i / columns_ - marginY_;
      depths_[i] = std::min(
          {depths_[i], depths_[index(column - way, row)] + 1, depths_[index(column, row - way)] + 1,
           depths_[index(column - 1, row - way)] + 1.4f, depths_[index(column + 1, row - way)] + 1.4f});
    }
  }
}

Terrain::Shares Terrain::sharesAt(Spot place) const {
  static const Grain& grain = Grain::get();
  const Spot wander{grain.at(place.x * 0.16f, place.y * 0.16f) - 0.5f,
                    grain.at(place.y * 0.16f + 90, place.x * 0.16f) - 0.5f};
  // Walls need straight edges, so a map that has them gets no wander at all.
  const Spot moved = place + wander * (hasWalls_ ? 0 : indoors_ ? 80 : 52);
  // Half a tile is taken off because weights belong to tile centres. In the middle of tile 3, u is
  // 3 and tiles 2 to 4 weigh 1/6, 4/6 and 1/6. A lone tile's share therefore peaks at 4/9, short
  // of the half where edges lie.
  const float u = moved.x / tileSize_.x - 0.5f;
  const float v = moved.y / tileSize_.y - 0.5f;
  const auto across = splineWeights(u - roundDown(u));
  const auto down = splineWeights(v - roundDown(v));
  const int left = static_cast<int>(roundDown(u)) - 1;
  const int top = static_cast<int>(roundDown(v)) - 1;
  Shares shares;
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      const std::size_t at = index(left + x, top + y);
      const float weight = across[x] * down[y];
      shares.ofKind[static_cast<std::size_t>(soil_[at])] += weight;
      shares.depth += weight * depths_[at];
    }
  }
  return shares;
}

Ink Terrain::surface(Spot place, const Shares& shares) const {
  static const Grain& grain = Grain::get();
  const float ragged = grain.at(place.x * 2.2f, place.y * 1.3f) - 0.5f;
  const float land = 1 - shares[Water];
  const float dry = land - shares[Sand];
  const float green = shares[Grass] + shares[Cliff] + 0.3f * ragged;

  Ink colour;
  if (land < 0.52f) {
    // Foam gathers at the shore, and again in a thin line where land is between about 0.245 and
    // 0.295; the noise breaks that line into pieces.
    const float foam = smooth(0.4f, 0.45f, land + 0.08f * ragged) +
                       0.6f * smooth(0.025f, 0, std::abs(land - 0.27f)) * smooth(-0.1f, 0.1f, ragged);
    colour = mix(material::water(place, shares.depth), ink(0xf0f8ee), 0.6f * foam);
    if (land < 0.49f) return colour;
  }
  // What lies under the grass: sand near the water, else earth or the floor of a cavern.
  Ink soil;
  // Soil and grass are both worked out only where green is between 0.46 and 0.52 and they blend.
  // The two limits must overlap, or soil would stay unset in between.
  if (green < 0.52f) {
    const float sandy = smooth(0.75f, 0.3f, dry + 0.3f * ragged);
    soil = shares[Floor] + shares[Rock] > 0.5f ? material::caveFloor(place) : material::earth(place);
    if (sandy > 0) soil = mix(soil, material::sand(place), sandy);
    if (shares[Field] > 0.49f) soil = mix(soil, material::field(place), smooth(0.52f, 0.6f, shares[Field]));
    soil = mix(soil, ink(0x4f5a30), 0.3f * smooth(0.25f, 0.52f, green));
  }
  if (green > 0.46f) {
    const Ink grass = mix(material::grass(place), ink(0xbcc67a), 0.35f * smooth(0.85f, 0.5f, green));
    soil = green < 0.52f ? mix(soil, grass, smooth(0.46f, 0.52f, green)) : grass;
  }
  const Ink wet = mix(soil, ink(0x5c5a3c), 0.42f * smooth(0.66f, 0.5f, land));
  // From a land share of 0.52 on, no water colour has been set, but the edge is full there and the
  // wet soil replaces it.
  return mix(colour, wet, edge(land));
}

/// A stone is there whole or not at all, so paving ends in a ragged edge.
Ink Terrain::withPaving(Ink colour, Spot place, const Shares& shares) const {
  if (shares[Stone] < 0.05f) return colour;
  const material::Flagstone stone = material::flagstone(place);
  if (hasWalls_) {
    // Indoors the paving is cut straight, and has a dark kerb.
    const Ink paving = mix(ink(0x54523f), fade(stone.colour, 1), stone.colour.a);
    colour = mix(colour, shadowInk, 0.5f * smooth(0.15f, 0.5f, shares[Stone]));
    return mix(colour, mix(paving, ink(0x34383a), 0.6f * smooth(0.58f, 0.55f, shares[Stone])),
               edge(shares[Stone]));
  }
  colour = mix(colour, ink(0x5a5f48), 0.6f * smooth(0.55f, 0.9f, shares[Stone]));
  // The share at the stone's centre decides for all of its pixels alike. Deep inside the paving
  // the second, costly lookup is skipped.
  if (shares[Stone] < 0.95f && sharesAt(stone.centre)[Stone] < 0.5f) return colour;
  return mix(mix(colour, shadowInk, 0.15f), fade(stone.colour, 1), stone.colour.a);
}

Ink Terrain::withPlanks(Ink colour, Spot place) const {
  const auto wood = [&](float dx, float dy) { return tileAt(place + Spot{dx, dy}) == Wood; };
  if (wood(0, 0)) {
    const bool rim = !wood(-2, 0) || !wood(2, 0) || !wood(0, -2) || !wood(0, 2);
    return mix(material::planks(place), ink(0x38241a), rim ? 0.6f : 0);
  }
  if (wood(0, -10)) return mix(material::planks(place), ink(0x2e1d12), 0.6f);  // the beam that carries them
  // The probe goes up and to the left, so the shadow of a bridge falls below it and to its right.
  return wood(-8, -24) && !indoors_ ? mix(colour, shadowInk, 0.3f) : colour;
}

Ink Terrain::withShadows(Ink colour, Spot place, const Shares& shares) const {
  float shadow = 0.5f * smooth(0.08f, 0.55f, shares[Cliff]) + 0.62f * smooth(0.03f, 0.55f, shares[Rock]);
  const auto wallAt = [&](float dx, float dy) { return tileAt(place + Spot{dx, dy}) == Wall; };
  if (hasWalls_ && (wallAt(0, -36) || wallAt(-36, 0) || wallAt(18, 0))) {
    // Nine steps, each adding 0.055 when it meets a wall. Right at the foot of a deep wall all
    // nine hit and give 0.495; thirty pixels below it only the last two do, for 0.11.
    for (float reach = 3; reach < 36; reach += 4) {
      if (wallAt(0, -reach) || wallAt(-reach, 0) || wallAt(reach / 2, 0)) shadow += 0.055f;
    }
  }
  return mix(colour, indoors_ ? ink(0x14141c) : shadowInk, shadow);
}

/// The face of a rock tapers off where its foot turns down out of sight, or it would end in a sheer edge.
float Terrain::frontalAt(Spot foot) const {
  constexpr float reach = 72;
  const auto rock = [&](float dx, float dy) {
    const Shares shares = sharesAt(foot + Spot{dx, dy} * reach);
    return shares[Cliff] + shares[Rock];
  };
  // Points from the foot towards the rock, with y positive when the rock stands above it in the
  // picture. The small addend below avoids a division by zero where all four sides are alike.
  const Spot inwards{rock(1, 0) - rock(-1, 0), rock(0, -1) - rock(0, 1)};
  const float steepness = std::sqrt(inwards.x * inwards.x + inwards.y * inwards.y) + 1e-4f;
  const float aside = smooth(1, 0.1f, inwards.y / steepness);
  // Tapers only if the foot turns sideways and there is still rock farther down on its inner side.
  return 1 - 0.99f * aside * smooth(0.2f, 0.7f, rock(inwards.x / steepness, 1.5f));
}

std::pair<float, GroundKind> Terrain::raised(Spot place, const Shares& shares) const {
  // Walls keep to their tiles and cover them fully, while cliffs and rocks follow the blended
  // shares. With a cover of 0 the kind means nothing.
  if (hasWalls_ && tileAt(place) == Wall) return {1, Wall};
  return {edge(shares[Cliff] + shares[Rock]), shares[Cliff] > shares[Rock] ? Cliff : Rock};
}

void Terrain::paint(Sheet& sheet) const {
  const float pixel = 1 / sheet.scale();
  // Rows are painted from the bottom up, which tells how high above its foot a pixel of raised ground is.
  // That foot may lie below the sheet.
  const int rowsBelow = hasRaised_ ? static_cast<int>(material::tallestFace / pixel) + 2 : 0;
  std::vector<float> heights(static_cast<std::size_t>(sheet.width()));
  std::vector<float> frontal(heights.size(), 1);
  for (int y = sheet.height() - 1 + rowsBelow; y >= 0; --y) {
    for (int x = 0; x < sheet.width(); ++x) {
      const Spot place =
          (Spot{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} - sheet.origin()) * pixel;
      const Shares shares = sharesAt(place);
      const auto [cover, kind] = raised(place, shares);
      // This must come before the height is updated: a height of 0 marks the first covered pixel
      // of a column, and its frontal value then serves for the whole run above it.
      if (cover > 0 && heights[x] == 0 && kind != Wall) frontal[x] = frontalAt(place);
      // Any uncovered pixel starts the count anew, so each raised stretch of a column has its own
      // foot.
      heights[x] = cover > 0 ? heights[x] + cover * pixel : 0;
      // Rows below the sheet only feed the heights.
      if (y >= sheet.height()) continue;

      Ink colour;
      if (cover < 1) {
        colour = withPaving(surface(place, shares), place, shares);
        if (hasPlanks_) colour = withPlanks(colour, place);
        if (hasRaised_) colour = withShadows(colour, place, shares);
      }
      if (cover > 0) {
        const Ink own = raisedColour(kind, place, heights[x], shares.depth, frontal[x]);
        const float outline = kind == Wall ? 0 : smooth(0.545f, 0.51f, shares[kind]);
        colour = mix(colour, mix(own, ink(0x1c2022), 0.6f * outline), cover);
        if (kind == Wall && heights[x] >= material::tallestFace) colour = withCoping(colour, place);
      }
      sheet.row(y)[x] = {colour.r, colour.g, colour.b, 1};
    }
  }
}

/// A beam runs along the rim of a wall's top.
Ink Terrain::withCoping(Ink colour, Spot place) const {
  // A wall's top is drawn above its face, so its lower rim is found by looking down past the
  // face's height. Reach 16 gives the beam and reach 2 its dark edge.
  const auto nearRim = [&](float reach) {
    for (const float side : {-reach, 0.0f, reach}) {
      for (const float down : {-reach, 0.0f, material::tallestFace / 2, material::tallestFace + reach})
        if (tileAt(place + Spot{side, down}) != Wall) return true;
    }
    return false;
  };
  if (!nearRim(16)) return colour;
  return nearRim(2) ? ink(0x1c130d) : ink(0x6a4c30);
}

}  // namespace pv::art
