/*
 * Paints one rectangle of a map's ground with the things that stand on it. For each pixel paint()
 * finds the place on the map, at() layers the kinds of the four nearest tiles, and withWalls()
 * adds cliffs if the map has rock. Tufts, pebbles and things follow on top. Noise and chance
 * depend on map coordinates and not on the sheet, so neighbouring rectangles show matching ground.
 * The drawing steps change the sheet's frame, so each sets its own before it fills.
 */
#include "art/painter/GroundPainter.h"

#include <array>

#include "art/painter/Grain.h"
#include "art/painter/Motifs.h"
#include "engine/map/MapData.h"

namespace pv {
namespace {

using art::Grain;
using art::Ink;
using art::ink;
using art::mix;
using art::smooth;
using art::Spot;

/// Colours of one kind of ground, dark and light; the patches between them are `grain` pixels large.
struct Look {
  Ink dark, light;
  float grain;
};
// Indexed by GroundKind, so the rows must keep the order of that enumeration.
constexpr std::array<Look, groundKinds> looks = {{
    {ink(0x2f6f7c), ink(0x5fa3a4), 60},  // water
    {ink(0xcdb583), ink(0xe0cd9d), 26},  // sand
    {ink(0xa98a5c), ink(0xc4a777), 34},  // earth
    {ink(0x6b8f4e), ink(0x8fae63), 90},  // grass
    {ink(0x7c5a38), ink(0x93704a), 14},  // field
    {ink(0x8d8b80), ink(0xa9a698), 22},  // stone
    {ink(0x80582f), ink(0xa67a48), 20},  // wood
    {ink(0x55534c), ink(0x747063), 40},  // floor
    {ink(0x1f2428), ink(0x30363a), 40},  // rock
}};

class Ground {
 public:
  Ground(const MapData& map, int x, int y, int width, int height, float scale)
      : map_(map), sheet_(width, height), x_(x), y_(y), scale_(scale) {
    rocky_ = std::find(map.ground.begin(), map.ground.end(), GroundKind::Rock) != map.ground.end();
  }

  Pixels paint() {
    for (int row = 0; row < sheet_.height(); ++row) {
      art::Sheet::Dot* dots = sheet_.row(row);
      for (int column = 0; column < sheet_.width(); ++column) {
        // The start of the rectangle is in scaled pixels, and the half aims at the pixel's middle:
        // at scale 0.5, column 0 of a sheet that starts at 100 lies at 201 on the map.
        const float x = (static_cast<float>(x_ + column) + 0.5f) / scale_;
        const float y = (static_cast<float>(y_ + row) + 0.5f) / scale_;
        const Ink color = rocky_ ? withWalls(at(x, y), x, y) : at(x, y);
        dots[column] = {color.r, color.g, color.b, 1};
      }
    }
    scatter();
    for (const auto& thing : map_.things) draw(thing);
    return sheet_.finish();
  }

 private:
  // Places beyond the border repeat the outermost tile, so corner() may ask for neighbours freely.
  // The map needs at least one tile.
  GroundKind tile(int column, int row) const {
    return map_.ground[static_cast<std::size_t>(std::clamp(row, 0, map_.height - 1)) * map_.width +
                       std::clamp(column, 0, map_.width - 1)];
  }

  /// The four tiles around a place, with their shares in it.
  struct Corner {
    std::array<GroundKind, 4> kinds;
    std::array<float, 4> shares;
    // The share of this kind and of those after it. With 0.4 sand and 0.6 grass, cover(Grass) is
    // 0.6 and cover(Sand) is 1.
    float cover(GroundKind from) const {
      float sum = 0;
      for (std::size_t i = 0; i < 4; ++i) sum += kinds[i] >= from ? shares[i] : 0;
      return sum;
    }
    bool has(GroundKind kind) const { return std::find(kinds.begin(), kinds.end(), kind) != kinds.end(); }
  };
  Corner corner(float x, float y) const {
    // Edges wander to and fro, as no shore runs along a grid.
    const float wander = static_cast<float>(map_.tileWidth) * (rocky_ ? 0.6f : 1.1f);
    // Taking off a half puts whole numbers on the middles of tiles: 2.25 means three quarters of
    // tile 2 and one quarter of tile 3. The noise shifts a place by at most 0.55 of a tile's
    // width, or 0.3 on maps with rock.
    const float u =
        (x + wander * (grain_.at(x * 0.11f, y * 0.11f) - 0.5f)) / static_cast<float>(map_.tileWidth) - 0.5f;
    const float v =
        (y + wander * (grain_.at(y * 0.11f + 90, x * 0.11f) - 0.5f)) / static_cast<float>(map_.tileHeight) -
        0.5f;
    const int left = static_cast<int>(std::floor(u)), top = static_cast<int>(std::floor(v));
    const float right = u - static_cast<float>(left), below = v - static_cast<float>(top);
    return {{tile(left, top), tile(left + 1, top), tile(left, top + 1), tile(left + 1, top + 1)},
            {(1 - right) * (1 - below), right * (1 - below), (1 - right) * below, right * below}};
  }

  Ink at(float x, float y) const {
    const Corner here = corner(x, y);
    // The kinds lie over each other in their order, each with an edge and a shadow.
    Ink color;
    bool first = true;
    for (int number = 0; number < groundKinds; ++number) {
      const auto kind = static_cast<GroundKind>(number);
      if (!here.has(kind)) continue;
      const Ink own = body(kind, x, y);
      // The lowest kind present fills the ground without an edge; the later ones are laid over it.
      if (std::exchange(first, false)) {
        color = own;
        continue;
      }
      // The edge runs where this kind and those above it hold half of the place; the narrow range
      // around 0.5 only smooths it.
      const float cover = here.cover(kind), inside = smooth(0.48f, 0.52f, cover);
      if (here.has(GroundKind::Water)) {
        // The second range is reversed, so it falls from 1 to 0. Together they leave a band
        // between 0.30 and 0.43, strongest near 0.37, just outside the edge at 0.5.
        const float foam = smooth(0.30f, 0.36f, cover) * smooth(0.43f, 0.38f, cover);
        color = mix(color, ink(0xe4f2ea), 0.55f * foam);
      }
      // The shadow grows towards the edge from outside and ends where the new kind begins; the
      // next line darkens the rim of the kind itself up to 0.6.
      color = mix(color, ink(0x20302c), 0.34f * smooth(0.38f, 0.5f, cover) * (1 - inside));
      color = mix(color, mix(mix(own, ink(0x1d2a20), 0.25f), own, smooth(0.5f, 0.6f, cover)), inside);
    }
    return color;
  }

  /// The rock stands up: below its edge one sees its face, and a shadow on the floor.
  Ink withWalls(Ink color, float x, float y) const {
    // Looks for rock `up` pixels higher on the map, which tells how far below an edge a place
    // lies.
    const auto rock = [&](float up) {
      return smooth(0.47f, 0.53f, corner(x, y - up).cover(GroundKind::Rock));
    };
    // A place belongs to the face if there is rock 40 pixels above it but none here, so faces are
    // 40 pixels high.
    const float top = rock(0), face = rock(40);
    if (top >= 1) return color;
    // Unequal factors stretch the noise: the cracks run downwards, the layers sideways.
    const float cracks = grain_.at(x * 0.9f, y * 0.25f), layers = grain_.at(x * 0.06f, y * 0.8f);
    const Ink stone = mix(ink(0x3d3a38), ink(0x8c8272),
                          art::clamp01(0.25f + 0.8f * (cracks - 0.3f) + 0.5f * (layers - 0.5f)));
    // Rock 62 but not 40 pixels above gives a shadow 22 pixels deep at the foot of the face. The
    // lowest 10 pixels of the face are darkened below in the same way.
    color = mix(color, ink(0x101416), 0.45f * rock(62) * (1 - face));
    return mix(color, mix(stone, ink(0x15181a), 0.5f * (1 - rock(30))), face * (1 - top));
  }

  /// Tufts on the grass, pebbles on bare ground.
  void scatter() {
    constexpr int step = 48;
    static const art::Path tuft =
        art::Path::read("S1.4 1.8 .4:-3 0 -4 -4 -7 -8 S1.4 1.8 .4:0 0 0 -6 1 -11 S1.4 1.8 .4:3 0 5 -4 8 -7");
    // One more cell on either side, so that a tuft rooted beyond the sheet still reaches into it.
    const auto first = [&](int from) {
      return static_cast<int>(std::floor((static_cast<float>(from) / scale_ - step) / step));
    };
    const auto last = [&](int to) {
      return static_cast<int>(std::ceil((static_cast<float>(to) / scale_ + step) / step));
    };
    if (scale_ < 0.3f) return;
    for (int row = first(y_); row < last(y_ + sheet_.height()); ++row) {
      for (int column = first(x_); column < last(x_ + sheet_.width()); ++column) {
        // The seed comes from the cell alone, so a tuft that crosses two sheets is the same on
        // both. The offset keeps cells a little left of or above the map from going negative.
        art::Chance chance(static_cast<std::uint64_t>(row + 5000) * 10007 +
                           static_cast<std::uint64_t>(column + 5000));
        const float x = (static_cast<float>(column) + chance.unit()) * step,
                    y = (static_cast<float>(row) + chance.unit()) * step;
        const Corner here = corner(x, y);
        // About a third of the cells go on. Comparing the kinds with themselves shifted by one
        // tests that all four are equal, so nothing grows on a border.
        if (chance.below(3) != 0 || here.has(GroundKind::Water) ||
            !std::equal(here.kinds.begin() + 1, here.kinds.end(), here.kinds.begin()))
          continue;
        sheet_.frame(Spot{x * scale_ - static_cast<float>(x_), y * scale_ - static_cast<float>(y_)},
                     scale_ * chance.between(0.8f, 1.3f));
        // Wood and field stay bare; the remaining kinds get a pebble in their own light colour
        // above its shadow.
        if (here.kinds[0] == GroundKind::Grass) {
          sheet_.fill(tuft, ink(0x4e7438), 0.75f);
        } else if (here.kinds[0] != GroundKind::Wood && here.kinds[0] != GroundKind::Field) {
          sheet_.fill(art::Path().ellipse({0, 1}, 4, 2.6f), ink(0x2a2620), 0.28f);
          sheet_.fill(art::Path().ellipse({0, 0}, 3.6f, 2.4f),
                      looks[static_cast<std::size_t>(here.kinds[0])].light, 0.9f);
        }
      }
    }
  }

  Ink body(GroundKind kind, float x, float y) const {
    const Look& look = looks[static_cast<std::size_t>(kind)];
    // The noise is smooth over some 8 units, so this factor makes a patch about as large as
    // `grain`.
    const float patch = grain_.at(x * 8 / look.grain, y * 8 / look.grain),
                fine = grain_.at(x * 1.9f, y * 1.9f);
    float light = smooth(0.25f, 0.75f, patch) + 0.5f * (fine - 0.5f);
    switch (kind) {
      case GroundKind::Water: {
        const float wave = grain_.at(x * 0.09f, y * 0.5f + 12 * patch);
        // Rising and falling ranges cut the noise into thin crests, between 0.60 and 0.78.
        light = 0.75f * light + 0.9f * smooth(0.60f, 0.66f, wave) * smooth(0.78f, 0.70f, wave);
        break;
      }
      case GroundKind::Grass:
        light += 0.55f * (grain_.at(x * 2.6f, y * 0.7f) - 0.5f);
        break;
      case GroundKind::Field:
        light -= 0.8f * joint(y, 16, 5);
        break;
      case GroundKind::Stone:
      case GroundKind::Floor: {
        // Slabs are 44 by 26, and rows are shifted by 0, 17, 34, 7 and so on, so that the upright
        // joints don't line up.
        const float row = std::floor(y / 26), shift = std::fmod(row * 17, 44.0f);
        // Rounding down gives a whole slab the same noise value, and so one tone.
        light += 0.35f * (grain_.at(std::floor((x + shift) / 44) * 9.7f, row * 13.1f) - 0.5f);
        light -= 0.7f * std::max(joint(y, 26, 2), joint(x + shift, 44, 2));
        break;
      }
      case GroundKind::Wood:
        light -= 0.9f * joint(y, 15, 2);
        break;
      default:
        break;
    }
    return mix(look.dark, look.light, art::clamp01(light));
  }

  /// 1 on a line every `step` pixels, 0 between them.
  static float joint(float at, float step, float width) {
    // The added steps keep the remainder positive for places left of 0. With step 16, a place at 0
    // is 8 from the middle and gives 1, one at 8 gives 0.
    const float off = std::abs(std::fmod(at + 1000 * step, step) - step / 2);
    return smooth(step / 2 - width, step / 2 - width / 4, off);
  }

  void draw(const MapData::Thing& thing) {
    const art::Motif* motif = art::motifOf(thing.kind);
    if (!motif) return;
    const float size = thing.width * scale_, unit = size / 64;
    const Spot foot{thing.x * scale_ - static_cast<float>(x_), thing.y * scale_ - static_cast<float>(y_)};
    if (foot.x + size < 0 || foot.x - size > static_cast<float>(sheet_.width())) return;
    if (foot.y + size < 0 || foot.y - size * 1.2f > static_cast<float>(sheet_.height())) return;
    // The frame left by the tufts or the thing before would misplace the shadow, which is in sheet
    // pixels.
    sheet_.frame({0, 0}, 1);
    sheet_.fill(sheet_.mask(art::Path().ellipse(foot, size * 0.4f, size * 0.1f)).soft(size * 0.05f),
                ink(0x14241f), 0.4f);
    // The glow is laid down before the motif, so the lantern itself stays on top of it.
    if (thing.kind == "lantern") {
      const Spot flame{foot.x, foot.y - size * 0.5f};
      sheet_.fill(
          art::Path().ellipse(flame, size * 1.6f, size * 1.6f),
          art::around(flame, size * 1.6f, {ink(0xffb45a, 0.4f), ink(0xffb45a, 0.12f), ink(0xffb45a, 0)}), 1,
          art::Sheet::Light);
    }
    // Motifs are drawn on a grid of 64 units; this puts the grid's point (32, 60) on the foot.
    sheet_.frame({foot.x - 32 * unit, foot.y - 60 * unit}, unit);
    art::draw(sheet_, motif->shapes, {}, std::min(1.0f, 1.7f / unit));
  }

  const MapData& map_;
  art::Sheet sheet_;
  int x_, y_;
  float scale_;
  bool rocky_;
  const Grain& grain_ = Grain::get();
};

}  // namespace

Pixels paintGround(const MapData& map, int x, int y, int width, int height, double scale) {
  return Ground(map, x, y, width, height, static_cast<float>(scale)).paint();
}

}  // namespace pv
