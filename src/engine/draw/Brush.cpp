/*
 * Draws outlines with smooth edges on sheets of premultiplied colour. `Path` flattens every curve
 * into straight pieces; `Sheet::mask` sends these through `Scanner`, which yields a `Mask` of
 * coverage from 0 to 1. Masks can be blurred, grown or combined before `Sheet::fill` paints a
 * `Tone` through them, and `Sheet::finish` turns the result into bytes. Paths and tones use
 * drawing coordinates, which the sheet's origin and scale convert; masks use whole sheet pixels.
 * `Path::line` and `Path::curve` continue the latest outline, so one must have been started.
 */
#include "engine/draw/Brush.h"

#include <charconv>

namespace pv::art {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

float clamp01(float v) { return v < 0 ? 0 : v > 1 ? 1 : v; }
// Its slope is 0 at both ends, so neighbouring noise cells meet without a crease.
float smooth(float t) { return t * t * (3 - 2 * t); }

// Each step can be undone, as the factors are odd, so different inputs never give the same result.
std::uint32_t scramble(std::uint32_t v) {
  v ^= v >> 16;
  v *= 0x7feb352dU;
  v ^= v >> 15;
  v *= 0x846ca68bU;
  return v ^ v >> 16;
}

// A repeatable random value for a grid point. The casts to unsigned let negative coordinates wrap
// in a defined way. The upper 24 bits fit a float exactly, so the result is at least 0 and always
// below 1.
float lattice(int x, int y, std::uint32_t seed) {
  const auto mixed = scramble(static_cast<std::uint32_t>(x) * 0x8da6b343U ^
                              static_cast<std::uint32_t>(y) * 0xd8163841U ^ seed * 0xcb1ab31fU);
  return static_cast<float>(mixed >> 8) / 16777216.0f;
}

/// Adds up the signed area that an edge leaves to its right, pixel by pixel; a running sum over the row gives
/// coverage.
class Scanner {
 public:
  // The two extra columns per row take what `cross` writes at `first + 1` or `last` at the right
  // rim.
  Scanner(int width, int height)
      : width_(width),
        height_(height),
        sums_(static_cast<std::size_t>(width + 2) * static_cast<std::size_t>(height)) {}

  void edge(Spot a, Spot b, float sign) {
    // A level edge spans no height and so adds no area.
    if (a.y == b.y) return;
    if (a.y > b.y) {
      // From here on the edge runs downwards. The flipped sign remembers its direction, which is
      // what lets the left and right side of a shape cancel out beyond it.
      std::swap(a, b);
      sign = -sign;
    }
    const auto limit = static_cast<float>(width_);
    // What lies left of the box counts for its whole rows, what lies right of it for nothing.
    if (std::min(a.x, b.x) < 0 && std::max(a.x, b.x) > 0) return split(a, b, 0, sign);
    if (std::min(a.x, b.x) < limit && std::max(a.x, b.x) > limit) return split(a, b, limit, sign);
    // After the splits an edge lies wholly on one side of each rim. One to the left is pressed
    // onto column 0, where the running sum carries it through the whole row.
    if (std::max(a.x, b.x) <= 0) a.x = b.x = 0;
    if (std::min(a.x, b.x) >= limit) return;
    const float slope = (b.x - a.x) / (b.y - a.y);
    if (a.y < 0) {
      // Follows the slope down to the top rim, so `x` must change before `y` does.
      a.x -= a.y * slope;
      a.y = 0;
    }
    const float bottom = std::min(b.y, static_cast<float>(height_));
    float x = a.x;
    for (int y = static_cast<int>(a.y); y < height_ && static_cast<float>(y) < bottom; ++y) {
      // The height that the edge covers within this row: from 2.25 to 3.5 it is 0.75 in row 2 and
      // 0.5 in row 3.
      const float tall = std::min(static_cast<float>(y + 1), bottom) - std::max(static_cast<float>(y), a.y);
      // Rounding could carry `x` slightly past the rim, and `cross` would then write outside the
      // row.
      const float next = std::clamp(x + slope * tall, 0.0f, limit);
      cross(&sums_[static_cast<std::size_t>(y) * (width_ + 2)], std::min(x, next), std::max(x, next),
            tall * sign);
      x = next;
    }
  }

  void finish(std::vector<float>& cover) const {
    cover.resize(static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_));
    for (int y = 0; y < height_; ++y) {
      const float* from = &sums_[static_cast<std::size_t>(y) * (width_ + 2)];
      float* to = &cover[static_cast<std::size_t>(y) * width_];
      float sum = 0;
      for (int x = 0; x < width_; ++x) {
        sum += from[x];
        // Overlapping outlines add up to more than 1 and holes may go below 0; both are cut off
        // here.
        to[x] = clamp01(sum);
      }
    }
  }

 private:
  void split(Spot a, Spot b, float x, float sign) {
    const Spot middle{x, a.y + (b.y - a.y) * (x - a.x) / (b.x - a.x)};
    edge(a, middle, sign);
    edge(middle, b, sign);
  }

  /// One row's share of an edge between the columns `left` and `right`.
  static void cross(float* row, float left, float right, float area) {
    // An upright edge at 3.25 with area 1 adds 0.75 to column 3 and 0.25 to column 4. The running
    // sum then reads 0.75 and, from there on, 1.
    const int first = static_cast<int>(left), last = static_cast<int>(std::ceil(right));
    if (last <= first + 1) {
      const float beyond = (left + right) / 2 - static_cast<float>(first);
      row[first] += area * (1 - beyond);
      row[first + 1] += area * beyond;
      return;
    }
    // An edge across several columns spreads its area evenly over its width. From 0 to 2 with area
    // 1, the columns are covered by 0.25 and 0.75, so the row gets 0.25, 0.5 and 0.25.
    const float share = area / (right - left);
    float before = 0;  // coverage of the column before
    for (int x = first; x < last; ++x) {
      const float from = std::max(left, static_cast<float>(x)),
                  to = std::min(right, static_cast<float>(x + 1));
      const float covered =
          share * ((to - from) * (static_cast<float>(x + 1) - (from + to) / 2) + std::max(0.0f, from - left));
      row[x] += covered - before;
      before = covered;
    }
    // The remainder makes the row's entries add up to exactly `area`, so nothing leaks to the
    // right of the shape.
    row[last] += area - before;
  }

  int width_, height_;
  std::vector<float> sums_;
};

/// The area of an outline; above 0 when it runs clockwise, as the picture shows it.
float areaOf(const std::vector<Spot>& spots) {
  float area = 0;
  for (std::size_t i = 0; i < spots.size(); ++i) {
    // The last spot is paired with the first, so an outline need not repeat its start.
    const Spot a = spots[i], b = spots[i + 1 < spots.size() ? i + 1 : 0];
    area += a.x * b.y - b.x * a.y;
  }
  return area / 2;
}

/// A running mean over `reach` cells to both sides, fractions counted, along rows of `count` cells `step`
/// apart.
void blurRows(const std::vector<float>& from, std::vector<float>& to, int width, int height, float reach) {
  // A reach of 1.5 takes the cell and one on each side in full, the next ones by half, and divides
  // by 2 * 1.5 + 1 = 4.
  const int whole = static_cast<int>(reach);
  const float rest = reach - static_cast<float>(whole), norm = 1 / (2 * reach + 1);
  for (int y = 0; y < height; ++y) {
    const float* in = &from[static_cast<std::size_t>(y) * width];
    float* out = &to[static_cast<std::size_t>(y) * width];
    // Cells outside count as 0, so coverage fades towards the rim.
    const auto cell = [&](int x) { return x < 0 || x >= width ? 0.0f : in[x]; };
    float sum = 0;
    for (int x = 0; x <= whole && x < width; ++x) sum += in[x];
    for (int x = 0; x < width; ++x) {
      out[x] = (sum + rest * (cell(x - whole - 1) + cell(x + whole + 1))) * norm;
      // Moves the window on by one cell, so the cost doesn't depend on the reach.
      sum += cell(x + whole + 1) - cell(x - whole);
    }
  }
}

// The same mean as in `blurRows`, but with one running sum per column, so that memory is still
// walked row by row.
void blurColumns(const std::vector<float>& from, std::vector<float>& to, int width, int height, float reach) {
  const int whole = static_cast<int>(reach);
  const float rest = reach - static_cast<float>(whole), norm = 1 / (2 * reach + 1);
  // A row of zeros stands in for the lines above and below the picture.
  const std::vector<float> nothing(static_cast<std::size_t>(width));
  const auto line = [&](int y) {
    return y < 0 || y >= height ? nothing.data() : &from[static_cast<std::size_t>(y) * width];
  };
  std::vector<float> sum(static_cast<std::size_t>(width));
  for (int y = 0; y <= whole && y < height; ++y) {
    for (int x = 0; x < width; ++x) sum[x] += line(y)[x];
  }
  for (int y = 0; y < height; ++y) {
    const float *above = line(y - whole - 1), *below = line(y + whole + 1), *gone = line(y - whole);
    float* out = &to[static_cast<std::size_t>(y) * width];
    for (int x = 0; x < width; ++x) {
      out[x] = (sum[x] + rest * (above[x] + below[x])) * norm;
      sum[x] += below[x] - gone[x];
    }
  }
}

/// Reads the numbers and letters of a written outline.
class Reader {
 public:
  // Keeps pointers into `text`, which must outlive the reader.
  explicit Reader(std::string_view text) : at_(text.data()), end_(text.data() + text.size()) {}
  bool done() {
    skip();
    return at_ == end_;
  }
  // Only looks ahead. Callers use it to repeat a command for as long as numbers follow.
  bool number() { return !done() && (*at_ == '.' || *at_ == '-' || (*at_ >= '0' && *at_ <= '9')); }
  char letter() { return done() ? '\0' : *at_++; }
  bool take(char wanted) {
    if (done() || *at_ != wanted) return false;
    ++at_;
    return true;
  }
  float value() {
    skip();
    float result = 0;
    const auto read = std::from_chars(at_, end_, result);
    if (read.ec != std::errc())
      throw Error("an outline lacks a number at \"" + std::string(at_, end_) + "\"");
    at_ = read.ptr;
    return result;
  }
  Spot spot() {
    const float x = value();
    return {x, value()};
  }

 private:
  void skip() {
    while (at_ != end_ && (*at_ == ' ' || *at_ == ',' || *at_ == '\n')) ++at_;
  }
  const char *at_, *end_;
};

}  // namespace

// A xorshift step with a final multiplication, whose upper 32 bits are the result. A state of 0
// would stay 0 for ever.
std::uint32_t Chance::next() {
  state_ ^= state_ >> 12;
  state_ ^= state_ << 25;
  state_ ^= state_ >> 27;
  return static_cast<std::uint32_t>(state_ * 0x2545f4914f6cdd1du >> 32);
}

// FNV-1a. The cast makes bytes above 127 count the same whether or not `char` is signed.
std::uint64_t hash(std::string_view text) {
  std::uint64_t value = 0xcbf29ce484222325u;
  for (const char c : text) value = (value ^ static_cast<std::uint8_t>(c)) * 0x100000001b3u;
  return value;
}

float noise(float x, float y, std::uint32_t seed) {
  // `floor` rather than a cast, which would round towards 0: -0.25 belongs to cell -1, at 0.75 of
  // its width.
  const float left = std::floor(x), top = std::floor(y);
  const int ix = static_cast<int>(left), iy = static_cast<int>(top);
  const float tx = smooth(x - left), ty = smooth(y - top);
  const float a = lattice(ix, iy, seed), b = lattice(ix + 1, iy, seed);
  const float c = lattice(ix, iy + 1, seed), d = lattice(ix + 1, iy + 1, seed);
  // Mixes the upper corners, then the lower ones, then both results, so the value stays between
  // those of the four corners.
  return a + (b - a) * tx + (c + (d - c) * tx - a - (b - a) * tx) * ty;
}

float clouds(float x, float y, std::uint32_t seed) {
  float sum = 0, weight = 0.5f;
  for (std::uint32_t i = 0; i < 4; ++i, weight /= 2, x *= 2.03f, y *= 2.03f)
    sum += weight * noise(x, y, seed + i);
  // The weights 0.5, 0.25, 0.125 and 0.0625 add up to 0.9375; dividing by it restores the range of
  // `noise`.
  return sum / 0.9375f;
}

Path& Path::move(Spot to) {
  outlines_.push_back({{to}, false});
  return *this;
}

Path& Path::line(Spot to) {
  outlines_.back().spots.push_back(to);
  return *this;
}

// Expresses the curve with one control spot as one with two, each two thirds of the way to
// `control`. On a line from 0 over 3 to 6, they lie at 2 and 4.
Path& Path::curve(Spot control, Spot to) {
  const Spot from = outlines_.back().spots.back();
  return curve(from + (control - from) * (2.0f / 3), to + (control - to) * (2.0f / 3), to);
}

Path& Path::curve(Spot control1, Spot control2, Spot to) {
  auto& spots = outlines_.back().spots;
  // A copy, not a reference, since `push_back` may move the spots. The outline holds this one
  // already, so the loop starts at 1; it ends exactly on `to`.
  const Spot from = spots.back();
  constexpr int steps = 12;
  for (int i = 1; i <= steps; ++i) {
    const float t = static_cast<float>(i) / steps, u = 1 - t;
    spots.push_back(from * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) +
                    to * (t * t * t));
  }
  return *this;
}

Path& Path::polygon(std::initializer_list<Spot> spots) {
  outlines_.push_back({spots, false});
  return *this;
}

Path& Path::rect(float x, float y, float width, float height, float radius) {
  // The corners can't take more than half a side, so a huge radius gives a rounded bar.
  const float r = std::min({radius, width / 2, height / 2});
  if (r <= 0) return polygon({{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}});
  // The control spots lie `k` from the corner. For a radius of 10 that is 4.5, which leaves arms
  // of 5.5, close to a quarter circle.
  const float k = r * 0.45f, right = x + width, bottom = y + height;
  move({x + r, y}).line({right - r, y}).curve({right - k, y}, {right, y + k}, {right, y + r});
  line({right, bottom - r}).curve({right, bottom - k}, {right - k, bottom}, {right - r, bottom});
  line({x + r, bottom}).curve({x + k, bottom}, {x, bottom - k}, {x, bottom - r});
  return line({x, y + r}).curve({x, y + k}, {x + k, y}, {x + r, y});
}

Path& Path::ellipse(Spot centre, float rx, float ry) {
  Outline outline;
  // The number of sides follows the radius in the path's own units, before any scale: 5 gives the
  // minimum of 24, 30 gives 60, and 60 or more gives 120.
  const int count = std::clamp(static_cast<int>(std::max(rx, ry) * 2), 24, 120);
  for (int i = 0; i < count; ++i) {
    const float angle = 2 * pi * static_cast<float>(i) / static_cast<float>(count);
    outline.spots.push_back({centre.x + rx * std::cos(angle), centre.y + ry * std::sin(angle)});
  }
  outlines_.push_back(std::move(outline));
  return *this;
}

Path& Path::ring(Spot centre, float outer, float inner) {
  // `hole` marks the latest outline, so the inner circle has to come last.
  return ellipse(centre, outer, outer).ellipse(centre, inner, inner).hole();
}

Path& Path::stroke(const std::vector<Spot>& spots, std::initializer_list<float> widths) {
  return stroke(spots, std::vector<float>(widths));
}

// Draws a line of changing width as one closed outline: a round cap at the start, the left side, a
// cap at the end, then the right side backwards. Fewer than two spots, or no widths, add nothing.
Path& Path::stroke(const std::vector<Spot>& spots, const std::vector<float>& widths) {
  if (spots.size() < 2 || widths.empty()) return *this;
  // The line through the spots, rounded at each.
  std::vector<Spot> line;
  const int last = static_cast<int>(spots.size()) - 1, steps = last == 1 ? 4 : 8;
  for (int i = 0; i < last; ++i) {
    // A Catmull-Rom curve passes through each spot and takes its direction from the neighbours. At
    // both ends the missing neighbour is replaced by the end spot itself.
    const Spot a = spots[std::max(0, i - 1)], b = spots[i], c = spots[i + 1],
               d = spots[std::min(last, i + 2)];
    // Later pieces skip `k` = 0, because the piece before has already added that spot.
    for (int k = i ? 1 : 0; k <= steps; ++k) {
      const float t = static_cast<float>(k) / static_cast<float>(steps), t2 = t * t, t3 = t2 * t;
      line.push_back(
          (a * (-t + 2 * t2 - t3) + b * (2 - 5 * t2 + 3 * t3) + c * (t + 4 * t2 - 3 * t3) + d * (t3 - t2)) *
          0.5f);
    }
  }
  // Spreads the widths evenly over the line's spots and eases between them: with widths 2 and 6,
  // the middle is 4 wide, so half of it is 2.
  const auto halfWidth = [&](std::size_t i) {
    const float place =
        static_cast<float>(i) / static_cast<float>(line.size() - 1) * static_cast<float>(widths.size() - 1);
    const auto low = std::min(static_cast<std::size_t>(place), widths.size() - 1);
    const auto high = std::min(low + 1, widths.size() - 1);
    return (widths[low] + (widths[high] - widths[low]) * smooth(place - static_cast<float>(low))) / 2;
  };
  std::vector<Spot> right;
  Outline outline;
  // Adds the five inner spots of a half circle. Its two ends are left out, as the sides supply
  // them.
  const auto cap = [&](std::vector<Spot>& side, std::size_t i, float from) {
    const float half = halfWidth(i);
    for (int k = 1; k < 6; ++k) {
      const float angle = from + pi * static_cast<float>(k) / 6;
      side.push_back(line[i] + Spot{std::cos(angle), std::sin(angle)} * half);
    }
  };
  float heading = 0;
  for (std::size_t i = 0; i < line.size(); ++i) {
    const Spot way = line[std::min(i + 1, line.size() - 1)] - line[i ? i - 1 : 0];
    // Where neighbouring spots coincide there is no direction, and the previous heading stays.
    if (way.x != 0 || way.y != 0) heading = std::atan2(way.y, way.x);
    const Spot side = Spot{-std::sin(heading), std::cos(heading)} * halfWidth(i);
    if (i == 0) {
      // The half circle runs behind the start, from the left side to the right. Reversing it lets
      // the left side follow on without a jump.
      cap(outline.spots, 0, heading + pi / 2);
      std::reverse(outline.spots.begin(), outline.spots.end());
    }
    outline.spots.push_back(line[i] + side);
    right.push_back(line[i] - side);
  }
  std::vector<Spot> end;
  cap(end, line.size() - 1, heading - pi / 2);
  // `end` was built from the right side to the left, so it too is added backwards, and the right
  // side then leads back to the start.
  outline.spots.insert(outline.spots.end(), end.rbegin(), end.rend());
  outline.spots.insert(outline.spots.end(), right.rbegin(), right.rend());
  outlines_.push_back(std::move(outline));
  return *this;
}

Path& Path::add(const Path& other) {
  outlines_.insert(outlines_.end(), other.outlines_.begin(), other.outlines_.end());
  return *this;
}

Path& Path::hole() {
  outlines_.back().hole = true;
  return *this;
}

// Tells holes by their direction, for outlines from `first` on, replacing any earlier marks. The
// largest outline sets the filled direction: of the areas 100, -20 and 5, only -20 becomes a hole.
void Path::keepDirections(std::size_t first) {
  float largest = 0;
  for (std::size_t i = first; i < outlines_.size(); ++i) {
    const float area = areaOf(outlines_[i].spots);
    if (std::abs(area) > std::abs(largest)) largest = area;
  }
  for (std::size_t i = first; i < outlines_.size(); ++i)
    outlines_[i].hole = areaOf(outlines_[i].spots) * largest < 0;
}

// Reads a letter, an optional "~" for a hole, and the numbers that belong to it. "R0 0 20 20 4
// O~10 10 5 5" is a square with rounded corners and a round hole in it.
Path Path::read(std::string_view text) {
  Path path;
  Reader in(text);
  while (!in.done()) {
    const char letter = in.letter();
    // Read before the numbers but applied after the switch, since the outline to be marked doesn't
    // exist yet.
    const bool hole = in.take('~');
    switch (letter) {
      case 'M':
        path.move(in.spot());
        break;
      case 'L':
        while (in.number()) path.line(in.spot());
        break;
      case 'Q':
        while (in.number()) {
          // Read in a statement of its own, because C++ doesn't fix the order in which arguments
          // are evaluated.
          const Spot control = in.spot();
          path.curve(control, in.spot());
        }
        break;
      case 'C':
        while (in.number()) {
          const Spot control1 = in.spot(), control2 = in.spot();
          path.curve(control1, control2, in.spot());
        }
        break;
      case 'R': {
        const Spot corner = in.spot(), size = in.spot();
        path.rect(corner.x, corner.y, size.x, size.y, in.value());
        break;
      }
      case 'O': {
        const Spot centre = in.spot(), radius = in.spot();
        path.ellipse(centre, radius.x, radius.y);
        break;
      }
      // The widths come first and end at the colon: "S2 6:0 0 10 0" widens from 2 to 6 along its
      // way.
      case 'S': {
        std::vector<float> widths;
        std::vector<Spot> spots;
        while (in.number()) widths.push_back(in.value());
        if (!in.take(':')) throw Error("a stroke lacks its \":\"");
        while (in.number()) spots.push_back(in.spot());
        path.stroke(spots, widths);
        break;
      }
      case 'Z':  // all outlines are closed
        break;
      default:
        throw Error(std::string("an outline knows no \"") + letter + "\"");
    }
    if (hole) path.hole();
  }
  return path;
}

// Moves just the stored spots. Curves are already split into short pieces and bend well, but a
// long straight line stays straight between its ends.
Path Path::bent(const std::function<Spot(Spot)>& way) const {
  Path path = *this;
  for (auto& outline : path.outlines_) {
    for (auto& spot : outline.spots) spot = way(spot);
  }
  return path;
}

Path Path::moved(Spot by) const {
  Path path = *this;
  for (auto& outline : path.outlines_) {
    for (auto& spot : outline.spots) spot = spot + by;
  }
  return path;
}

// A negative factor mirrors the outline and reverses its direction. Holes survive this, since
// `Sheet::mask` works from the `hole` mark.
Path Path::scaled(float x, float y) const {
  Path path = *this;
  for (auto& outline : path.outlines_) {
    for (auto& spot : outline.spots) spot = {spot.x * x, spot.y * y};
  }
  return path;
}

// Positive angles turn clockwise in the picture, as y points down.
Path Path::turned(float degrees, Spot around) const {
  const float angle = degrees * pi / 180, c = std::cos(angle), s = std::sin(angle);
  Path path = *this;
  for (auto& outline : path.outlines_) {
    for (auto& spot : outline.spots) {
      const Spot d = spot - around;
      spot = around + Spot{d.x * c - d.y * s, d.x * s + d.y * c};
    }
  }
  return path;
}

float Mask::at(int px, int py) const {
  if (px < x || py < y || px >= x + width || py >= y + height) return 0;
  return row(py)[px - x];
}

Mask Mask::soft(float radius) const {
  if (radius <= 0 || cover.empty()) return *this;
  // Two passes of half the radius reach as far as the radius in total, and the mask grows by that
  // much: for a radius of 3, the reach is 1.5 and the margin 4.
  const int margin = static_cast<int>(std::ceil(radius)) + 1;
  Mask result{x - margin, y - margin, width + 2 * margin, height + 2 * margin, {}};
  std::vector<float> first(static_cast<std::size_t>(result.width) * static_cast<std::size_t>(result.height));
  for (int line = 0; line < height; ++line) {
    std::copy_n(&cover[static_cast<std::size_t>(line) * width], width,
                &first[static_cast<std::size_t>(line + margin) * result.width + margin]);
  }
  std::vector<float> second(first.size());
  const float reach = radius / 2;
  blurRows(first, second, result.width, result.height, reach);
  blurRows(second, first, result.width, result.height, reach);
  blurColumns(first, second, result.width, result.height, reach);
  blurColumns(second, first, result.width, result.height, reach);
  // After an even number of passes between the two buffers, the result is back in `first`.
  result.cover = std::move(first);
  return result;
}

Mask Mask::grown(float radius) const {
  // A straight edge, blurred over twice the distance, has an eighth left there.
  Mask result = soft(2 * radius);
  // Puts the new edge, at a coverage of 0.5, where the blur has left 0.125. The blur falls there
  // by about 1 / (4 * radius) per pixel, so this gain makes the edge one pixel wide again.
  const float gain = 4 * std::max(radius, 1.0f);
  for (float& value : result.cover) value = clamp01((value - 0.125f) * gain + 0.5f);
  for (int line = y; line < y + height; ++line) {
    const float* in = row(line);
    float* out = result.row(line) + (x - result.x);
    // A thin shape may blur to less than it had, so the original coverage is the minimum.
    for (int i = 0; i < width; ++i) out[i] = std::max(out[i], in[i]);
  }
  return result;
}

Mask Mask::moved(int dx, int dy) const {
  Mask result = *this;
  result.x += dx;
  result.y += dy;
  return result;
}

Mask Mask::without(const Mask& other) const {
  Mask result = *this;
  const int left = std::max(x, other.x), right = std::min(x + width, other.x + other.width);
  for (int line = std::max(y, other.y); line < std::min(y + height, other.y + other.height); ++line) {
    // Shifted so that both masks are indexed by the sheet's columns. Only the overlap is touched;
    // elsewhere the coverage stays.
    float* out = result.row(line) - x;
    const float* in = other.row(line) - other.x;
    for (int i = left; i < right; ++i) out[i] *= 1 - in[i];
  }
  return result;
}

Mask Mask::within(const Mask& other) const {
  const int left = std::max(x, other.x), right = std::min(x + width, other.x + other.width);
  const int top = std::max(y, other.y), bottom = std::min(y + height, other.y + other.height);
  Mask result{left, top, std::max(0, right - left), std::max(0, bottom - top), {}};
  result.cover.resize(static_cast<std::size_t>(result.width) * static_cast<std::size_t>(result.height));
  // Masks that don't overlap end here, before any row of the empty result is addressed.
  if (result.cover.empty()) return result;
  for (int line = top; line < bottom; ++line) {
    const float *a = row(line) + (left - x), *b = other.row(line) + (left - other.x);
    float* out = result.row(line);
    for (int i = 0; i < result.width; ++i) out[i] = a[i] * b[i];
  }
  return result;
}

// Spreads the colours evenly: three of them get the stops 0, 0.5 and 1. Colours beyond the size of
// `inks` are dropped.
Tone::Tone(Form kind, Spot a, Spot b, std::initializer_list<Ink> colours)
    : form(kind),
      from(a),
      to(b),
      count(static_cast<int>(std::min<std::size_t>(colours.size(), inks.size()))) {
  for (int i = 0; i < count; ++i) {
    inks[i] = colours.begin()[i];
    stops[i] = count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0;
  }
}

// The stops have to ascend, as `at` takes the first one above its value.
Tone::Tone(Form kind, Spot a, Spot b, std::initializer_list<std::pair<float, Ink>> colours)
    : form(kind),
      from(a),
      to(b),
      count(static_cast<int>(std::min<std::size_t>(colours.size(), inks.size()))) {
  for (int i = 0; i < count; ++i) {
    stops[i] = colours.begin()[i].first;
    inks[i] = colours.begin()[i].second;
  }
}

Ink Tone::at(float t) const {
  if (t <= stops[0]) return inks[0];
  for (int i = 1; i < count; ++i) {
    // Reached only with `t` at or above the previous stop and below this one. Two equal stops
    // therefore give a hard change of colour, not a division by 0.
    if (t < stops[i]) return mix(inks[i - 1], inks[i], (t - stops[i - 1]) / (stops[i] - stops[i - 1]));
  }
  return inks[count - 1];
}

Sheet::Sheet(int width, int height)
    : width_(width),
      height_(height),
      dots_(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

Mask Sheet::mask(const Path& path) const {
  // Without any spots the limits stay reversed, and the check below returns an empty mask.
  float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
  for (const auto& outline : path.outlines()) {
    for (const Spot spot : outline.spots) {
      left = std::min(left, spot.x);
      right = std::max(right, spot.x);
      top = std::min(top, spot.y);
      bottom = std::max(bottom, spot.y);
    }
  }
  // Beyond the sheet enough is kept for a soft edge to reach back in.
  constexpr float margin = 32;
  left = std::max(origin_.x + left * scale_, -margin);
  top = std::max(origin_.y + top * scale_, -margin);
  right = std::min(origin_.x + right * scale_, static_cast<float>(width_) + margin);
  bottom = std::min(origin_.y + bottom * scale_, static_cast<float>(height_) + margin);
  if (!(left < right && top < bottom)) return {};
  Mask mask;
  mask.x = static_cast<int>(std::floor(left));
  mask.y = static_cast<int>(std::floor(top));
  mask.width = static_cast<int>(std::ceil(right)) - mask.x;
  mask.height = static_cast<int>(std::ceil(bottom)) - mask.y;
  Scanner scanner(mask.width, mask.height);
  // Takes drawing coordinates straight to those of the mask, whose top left lies at a whole pixel.
  const Spot shift = origin_ - Spot{static_cast<float>(mask.x), static_cast<float>(mask.y)};
  for (const auto& outline : path.outlines()) {
    const auto& spots = outline.spots;
    // Each outline adds coverage and each hole removes it, whichever way their spots run. A
    // clockwise outline gets -1; its left edge runs upwards, where `Scanner::edge` flips the sign,
    // so it adds.
    const float sign = (areaOf(spots) > 0) == outline.hole ? 1.0f : -1.0f;
    for (std::size_t i = 0; i < spots.size(); ++i) {
      scanner.edge(spots[i] * scale_ + shift, spots[i + 1 < spots.size() ? i + 1 : 0] * scale_ + shift, sign);
    }
  }
  scanner.finish(mask.cover);
  return mask;
}

void Sheet::fill(const Mask& mask, const Tone& tone, float strength, Blend blend) {
  const int left = std::max(0, mask.x), right = std::min(width_, mask.x + mask.width);
  const int top = std::max(0, mask.y), bottom = std::min(height_, mask.y + mask.height);
  if (left >= right || top >= bottom) return;

  constexpr int fine = 256;
  std::array<Ink, fine + 1> ramp;
  Spot way, from;
  if (tone.form != Tone::Flat) {
    // The colours are worked out once for 257 steps, which spares a search through the stops for
    // each pixel.
    for (int i = 0; i <= fine; ++i) ramp[i] = tone.at(static_cast<float>(i) / fine);
    from = origin_ + tone.from * scale_;
    way = (tone.to - tone.from) * scale_;
    const float length = way.x * way.x + way.y * way.y;
    // Divided by the squared length, so that a product with `way` is 0 at `from` and 1 at `to`:
    // over 100 pixels `way` is 0.01 long, and 50 pixels along give 0.5. The minimum avoids
    // dividing by 0 when both spots coincide.
    way = way * (1 / std::max(length, 1e-6f));
  }
  const float reach = std::sqrt(way.x * way.x + way.y * way.y);  // one over the distance
  Ink colour = tone.inks[0];
  for (int y = top; y < bottom; ++y) {
    // Shifted so that the sheet's `x` is the index.
    const float* cover = mask.row(y) - mask.x;
    Dot* dots = row(y);
    for (int x = left; x < right; ++x) {
      const float c = cover[x] * strength;
      if (c <= 0.001f) continue;
      if (tone.form != Tone::Flat) {
        // Measured from the middle of the pixel.
        const float dx = static_cast<float>(x) + 0.5f - from.x, dy = static_cast<float>(y) + 0.5f - from.y;
        const float t =
            tone.form == Tone::Along ? dx * way.x + dy * way.y : std::sqrt(dx * dx + dy * dy) * reach;
        colour = ramp[static_cast<int>(clamp01(t) * fine)];
      }
      Dot& dot = dots[x];
      const float a = colour.a * c;
      switch (blend) {
        case Over:
          // Dots hold colour already multiplied by alpha, while inks don't, so this equals the ink
          // times `a` plus the dot times 1 - `a`.
          dot = {dot.r + (colour.r - dot.r) * a, dot.g + (colour.g - dot.g) * a,
                 dot.b + (colour.b - dot.b) * a, dot.a + (1 - dot.a) * a};
          break;
        case Inside:
          // The ink is weighted by the dot's alpha, which stays, so nothing appears where the
          // sheet is clear.
          dot = {dot.r + (colour.r * dot.a - dot.r) * a, dot.g + (colour.g * dot.a - dot.g) * a,
                 dot.b + (colour.b * dot.a - dot.b) * a, dot.a};
          break;
        case Light:
          // Moves each colour towards the dot's alpha, the brightest value it can have, so light
          // can add up without overflowing.
          dot = {dot.r + colour.r * a * (dot.a - dot.r), dot.g + colour.g * a * (dot.a - dot.g),
                 dot.b + colour.b * a * (dot.a - dot.b), dot.a};
          break;
        case Erase:
          // Colour and alpha shrink together, so the remaining colour keeps its hue.
          dot = {dot.r * (1 - a), dot.g * (1 - a), dot.b * (1 - a), dot.a * (1 - a)};
          break;
      }
    }
  }
}

void Sheet::lay(const Sheet& other, int x, int y, float strength) {
  const int left = std::max(0, x), right = std::min(width_, x + other.width_);
  for (int line = std::max(0, y); line < std::min(height_, y + other.height_); ++line) {
    const Dot* from = other.row(line - y) - x;
    Dot* to = row(line);
    for (int i = left; i < right; ++i) {
      const Dot dot = from[i];
      // What the upper sheet lets through. Its colours are already multiplied by alpha and need
      // only the strength.
      const float rest = 1 - dot.a * strength;
      to[i] = {dot.r * strength + to[i].r * rest, dot.g * strength + to[i].g * rest,
               dot.b * strength + to[i].b * rest, dot.a * strength + to[i].a * rest};
    }
  }
}

void Sheet::keep(const Mask& mask) {
  for (int y = 0; y < height_; ++y) {
    Dot* dots = row(y);
    for (int x = 0; x < width_; ++x) {
      // Outside the mask this is 0, so the whole sheet beyond it is cleared.
      const float a = mask.at(x, y);
      dots[x] = {dots[x].r * a, dots[x].g * a, dots[x].b * a, dots[x].a * a};
    }
  }
}

Pixels Sheet::finish() const {
  Pixels pixels(width_, height_);
  for (int y = 0; y < height_; ++y) {
    const Dot* dots = row(y);
    std::uint8_t* out = pixels.at(0, y);
    for (int x = 0; x < width_; ++x, out += 4) {
      const Dot& dot = dots[x];
      // Nearly clear dots are skipped, which also keeps the division by alpha below from blowing
      // up.
      if (dot.a < 0.002f) continue;
      // A little grain keeps soft gradients from showing steps.
      const auto mixed =
          static_cast<std::uint32_t>(x) * 0x9e3779b1U ^ static_cast<std::uint32_t>(y) * 0x85ebca77U;
      // At least 0 and below 1, and added before the fraction is cut off: a value of 10.25 becomes
      // 11 in about a quarter of the pixels. It depends on the position alone, so the same sheet
      // gives the same bytes.
      const float grain = static_cast<float>((mixed ^ mixed >> 15) >> 9 & 255) / 256;
      const float scale = 255 / dot.a;
      const auto byte = [&](float value) {
        return static_cast<std::uint8_t>(std::clamp(value + grain, 0.0f, 255.0f));
      };
      out[0] = byte(dot.r * scale);
      out[1] = byte(dot.g * scale);
      out[2] = byte(dot.b * scale);
      // Without the special case, grain could leave an almost opaque dot at 254.
      out[3] = dot.a > 0.998f ? 255 : byte(dot.a * 255);
    }
  }
  return pixels;
}

}  // namespace pv::art
