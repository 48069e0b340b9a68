/*
 * Computes the colours of ground, rock and walls for single places on the map. Most materials add
 * up noise of several patch sizes into a lightness and use it to choose between a dark and a light
 * colour; stone adds irregular blocks or laid slabs. Results depend on the arguments and the
 * shared grain alone, so pixels can be computed in any order and pieces still match.
 */
#include "art/ground/Materials.h"

#include "art/painter/Grain.h"

namespace pv::art::material {
namespace {

/// Noise from 0 to 1 whose patches are about that wide and high.
float patches(Spot place, float width, float height) {
  // A patch's width or height always spans 32 steps of the grain. The added sizes make layers of
  // different sizes read different parts of it, so they do not line up at the map's corner.
  static const Grain& grain = Grain::get();
  return grain.at(place.x * 32 / width + height, place.y * 32 / height + width);
}

/// The same noise, but from -0.5 to 0.5.
float mottle(Spot place, float width, float height) { return patches(place, width, height) - 0.5f; }

/// A random number from 0 to 1 for each cell of a grid.
float ofCell(float column, float row, std::uint32_t seed) {
  // The cast goes through int because a negative float has no defined unsigned value. Callers pass
  // whole numbers and use a different seed for each property, or those properties would vary
  // together.
  std::uint32_t bits = static_cast<std::uint32_t>(static_cast<int>(column)) * 0x8da6b343U ^
                       static_cast<std::uint32_t>(static_cast<int>(row)) * 0xd8163841U ^ seed * 0xcb1ab31fU;
  bits = (bits ^ bits >> 15) * 0x846ca68bU;
  // The upper 16 bits give at most 65535 / 65536, so 1 is never reached.
  return static_cast<float>(bits >> 16) / 65536;
}

// Clamps, so callers may add up noise without minding the range.
Ink shade(std::uint32_t dark, std::uint32_t light, float lightness) {
  return mix(ink(dark), ink(light), clamp01(lightness));
}

/// The distance to the nearest multiple of `step`.
float offLine(float at, float step) { return std::abs(at - roundDown(at / step + 0.5f) * step); }

/// Irregular cells, like the blocks of a broken rock.
struct Block {
  float tone;   // from 0 to 1, the same all over the block
  float crack;  // 1 between two blocks, 0 inside
  float light;  // above 0 on the block's upper left side
};
Block blockAt(Spot place, Spot size) {
  const Spot at{place.x / size.x + 0.5f * mottle(place, 40, 40),
                place.y / size.y + 0.3f * mottle(place, 50, 30)};
  // Picks the two nearest columns: 3.2 gives 2 and 3, while 3.7 gives 3 and 4. Four cells are then
  // enough to search.
  const float left = roundDown(at.x - 0.5f);
  const float top = roundDown(at.y - 0.5f);
  float nearest = 9;
  float second = 9;
  Block block{};
  for (const float row : {top, top + 1}) {
    for (const float column : {left, left + 1}) {
      const float tone = ofCell(column, row, 1);
      // Each cell holds one point, kept 0.2 from its borders. The tone also serves as its height
      // in the cell.
      const Spot off = at - Spot{column + 0.2f + 0.6f * ofCell(column, row, 2), row + 0.2f + 0.6f * tone};
      const float distance = std::sqrt(off.x * off.x + off.y * off.y);
      // Must run before `nearest` changes, as it takes over the old value: distances 0.6 and then
      // 0.4 leave 0.6 as second.
      second = std::min(second, std::max(nearest, distance));
      if (distance >= nearest) continue;
      nearest = distance;
      block.tone = tone;
      block.light = -off.x - off.y;
    }
  }
  // Where both points are almost equally far, the place lies on the border of two blocks.
  block.crack = smooth(0.1f, 0.02f, second - nearest);
  return block;
}

/// Upright blocks that get darker towards their foot, with a bright rim.
float faceLightness(Spot place, float height, float share) {
  // Adding part of the height to x makes the blocks lean instead of standing plumb.
  const Block block = blockAt({place.x + 0.15f * height, place.y}, {40, 150});
  return 0.12f + 0.4f * share + 0.3f * block.tone + 0.3f * block.light + 0.45f * mottle(place, 70, 16) -
         0.4f * block.crack - 0.35f * smooth(9, 0, height) + 0.25f * smooth(0.9f, 0.97f, share);
}

}  // namespace

Ink water(Spot place, float depth) {
  const float drift = mottle(place, 420, 200);
  const Ink shallow = mix(ink(0x9fcdb4), ink(0x62aca8), smooth(0.4f, 1.2f, depth));
  // The drift moves the border of deep water by up to 1.25 of depth, so it does not simply follow
  // the shore.
  const Ink colour = mix(shallow, ink(0x3a8094), smooth(1, 4.5f, depth + 2.5f * drift));
  // Bending y by up to 15 pixels keeps the long, flat crests from running straight.
  const float wave = patches({place.x, place.y + 30 * mottle(place, 90, 90)}, 190, 26);
  return mix(colour, ink(0xd5efe6), 0.2f * smooth(0.56f, 0.7f, wave));
}

Ink sand(Spot place) {
  return shade(0xd0b987, 0xebdcae, 0.6f + mottle(place, 170, 90) + 0.6f * mottle(place, 9, 7));
}

Ink earth(Spot place) {
  return shade(
      0xb2935f, 0xd9c08c,
      0.55f + 0.9f * mottle(place, 210, 130) + 0.5f * mottle(place, 44, 20) + 0.4f * mottle(place, 8, 7));
}

Ink grass(Spot place) {
  const float lightness =
      0.5f + 1.2f * mottle(place, 520, 330) + 0.55f * mottle(place, 90, 50) + 0.5f * mottle(place, 9, 17);
  const float dry = smooth(0.52f, 0.72f, patches(place, 760, 470));
  // Both greens use the same lightness, so the texture runs on unbroken into dry patches.
  return mix(shade(0x628f50, 0x9dbd69, lightness), shade(0x8aa253, 0xc0c877, lightness), 0.7f * dry);
}

Ink caveFloor(Spot place) {
  const Block slab = blockAt(place, {120, 76});
  const float bare = smooth(0.46f, 0.56f, patches(place, 380, 260));
  // `bare` scales the relief of the slabs, so they show only where the rock is bare.
  const float lightness = 0.5f + 0.7f * mottle(place, 150, 90) + 0.4f * mottle(place, 11, 9) +
                          bare * (0.2f * slab.tone + 0.12f * slab.light - 0.4f * slab.crack);
  const Ink colour = mix(shade(0x6d6157, 0xa3937d, lightness), shade(0x5d626b, 0x989ca0, lightness), bare);
  const float moss = smooth(0.6f, 0.68f, patches(place, 290, 170) + 0.2f * mottle(place, 14, 12));
  return mix(colour, shade(0x44665a, 0x6e9474, lightness), 0.45f * moss);
}

Ink field(Spot place) {
  // 0 in a furrow and 1 halfway to the next, with a wobble of up to 3.5 pixels. The vegetables in
  // GroundPainter stand on these ridges, so a shift here has to be matched there.
  const float ridge = offLine(place.y + 3 + 7 * mottle(place, 70, 70), furrowStep) / (furrowStep / 2);
  return shade(0x64462c, 0x9c784e, 0.1f + 0.7f * smooth(0.1f, 0.7f, ridge) + 0.7f * mottle(place, 12, 9));
}

Flagstone flagstone(Spot place) {
  constexpr Spot size{62, 38};
  const Spot at = place + Spot{mottle(place, 46, 46), mottle(place, 58, 40)} * 7;
  const float row = roundDown(at.y / size.y);
  // Each row moves on by half a stone plus up to 0.4 at random, which keeps upright joints from
  // lining up. The shift is taken off again to find the centre.
  const float shift = (row * 0.5f + 0.4f * ofCell(0, row, 3)) * size.x;
  const float column = roundDown((at.x + shift) / size.x);
  const Spot centre{(column + 0.5f) * size.x - shift, (row + 0.5f) * size.y};
  // The distance inside a rectangle with round corners.
  const Spot off = at - centre;
  constexpr float corner = 8;
  const float overX = std::max(std::abs(off.x) - size.x / 2 + corner, 0.0f);
  const float overY = std::max(std::abs(off.y) - size.y / 2 + corner, 0.0f);
  // 0 at the middle of an edge, negative beyond the round corners, and never above 8, even at the
  // centre.
  const float inside = corner - std::sqrt(overX * overX + overY * overY);
  const float bevel = smooth(5, 2, inside) * (off.y > 0 ? -0.45f : 0.2f);
  const float lightness = 0.35f + 0.4f * ofCell(column, row, 4) + 0.5f * mottle(place, 30, 22) + bevel;
  const Ink colour =
      mix(shade(0x969a94, 0xcdcfc2, lightness), shade(0xa39a84, 0xd6ccb0, lightness), ofCell(column, row, 5));
  // The joints are transparent, which leaves it to the caller what shows between the stones.
  return {centre, fade(colour, smooth(0.6f, 1.8f, inside))};
}

Ink planks(Spot place) {
  constexpr Spot size{150, 64.0f / 3};
  const float row = roundDown(place.y / size.y);
  // Slides each row by a random part of a plank, so that the ends are staggered.
  const float along = place.x + ofCell(0, row, 6) * size.x;
  const float tone = ofCell(roundDown(along / size.x), row, 7);
  const Ink colour = shade(0x8a6540, 0xc29c6a, 0.25f + 0.5f * tone + 0.8f * mottle(place, 110, 6));
  const float joint = smooth(1.8f, 0.5f, std::min(offLine(place.y, size.y), offLine(along, size.x)));
  return mix(colour, ink(0x40291a), 0.7f * joint);
}

// Reads the noise by x alone, so a whole column agrees on its height, between 54 and 130.
float rockHeight(Spot place) {
  return 92 + 60 * mottle({place.x, 0}, 130, 130) + 16 * mottle({place.x, 0}, 24, 24);
}

Ink cliffFace(Spot place, float height, float share) {
  return shade(0x5f6a6c, 0xf0eddc, faceLightness(place, height, share));
}

Ink cliffTop(Spot place, float depth) {
  const Block block = blockAt(place, {104, 54});
  const float lightness =
      0.6f + 0.25f * block.tone + 0.3f * block.light + 0.3f * mottle(place, 50, 18) - 0.45f * block.crack;
  const Ink stone = shade(0x8c9692, 0xf4f0df, lightness);
  // Turf covers all but the rim, and creeps along the cracks.
  const float turf = std::min(depth, 2.6f) + 2.2f * mottle(place, 260, 150) + 0.6f * mottle(place, 14, 18) +
                     0.5f * block.crack;
  const Ink green = mix(grass(place), ink(0x4c7c58), 0.4f);
  // Stone shows below 1.4 and full green from 1.92, with a dull fringe between. Since depth counts
  // only up to 2.6 and noise can take off 1.4, bare patches remain possible far from the rim.
  return mix(mix(stone, ink(0x5c7850), 0.45f * smooth(1.4f, 1.9f, turf)), green, smooth(1.85f, 1.92f, turf));
}

Ink rockFace(Spot place, float height, float share) {
  return shade(0x23242f, 0x97929a, faceLightness(place, height, share));
}

Ink rockTop(Spot place, float depth) {
  const Block block = blockAt(place, {64, 46});
  const Ink stone =
      shade(0x1c1e29, 0x5c5d6e, 0.45f + 0.25f * block.tone + 0.35f * block.light - 0.5f * block.crack);
  // Away from the edge the blocks sink into one flat dark colour.
  return mix(stone, ink(0x2a2e40), 0.7f * smooth(0.6f, 3, depth));
}

Ink wallFace(Spot place, float height) {
  constexpr float bay = 128;
  constexpr float footing = 34;
  if (height < footing) {
    const Flagstone stone = flagstone({place.x * 1.6f, place.y * 2.2f});
    // The transparency of the joints serves as the weight of the mix, so dark mortar shows there;
    // the stone itself is made opaque first.
    return mix(ink(0x3c3833), mix(fade(stone.colour, 1), ink(0x4a4742), 0.4f), stone.colour.a);
  }
  const Ink plaster =
      shade(0x9a8a6c, 0xd9cba8, 0.7f + 0.9f * mottle(place, 70, 110) - 0.6f * smooth(80, 120, height));
  const Ink timber = shade(0x3c2819, 0x6e4c2e, 0.5f + mottle(place, 8, 70));
  // Distance to the nearest timber, 0 or less inside it: posts 16 wide every 128 pixels, a beam on
  // the footing and one at the top. At x = 140 the post is 12 - 8 = 4 pixels away, close enough
  // for its shadow on the plaster.
  const float offTimber =
      std::min({offLine(place.x, bay) - 8, height - footing - 7, tallestFace - 14 - height});
  return mix(mix(plaster, ink(0x2a1d12), 0.35f * smooth(7, 0, offTimber)), timber, smooth(1, 0, offTimber));
}

Ink wallTop(Spot place) { return shade(0x2a231e, 0x4a3d31, 0.5f + mottle(place, 120, 14)); }

}  // namespace pv::art::material
