/*
 * Records a drawing as polygons and works out what they cover, either at one point or pixel by
 * pixel. `outlines` runs the drawing callback against a canvas that only collects transformed
 * shapes, and its result can go to `covers` or `coverage`. The latter gathers edge crossings on
 * four sample lines per pixel row, turns them into spans and merges equal neighbours into
 * rectangles with an alpha. Points and bounds must be in the coordinates that the draw states'
 * transforms lead to.
 */
#include "engine/draw/Coverage.h"

#include "engine/draw/Canvas.h"

namespace pv {
namespace {

// Each draw call ends in `polygon`, which applies the state's transform. A picture counts as its
// whole target rectangle or its clipping polygon, whatever its pixels or colour.
class Outliner final : public Canvas {
 public:
  std::vector<Polygon> polygons;

  void picture(const Region&, const Rect&, const Rect& target, const DrawState& state, Color, bool,
               bool) override {
    fill(target, {}, state);
  }
  void picture(const Region&, const Rect&, const Rect&, std::span<const Point> within,
               const DrawState& state) override {
    polygon(within, {}, state);
  }
  void fill(const Rect& r, Color, const DrawState& state) override { polygon(r.corners(), {}, state); }
  void polygon(std::span<const Point> points, Color, const DrawState& state) override {
    Polygon onScreen;
    for (const Point p : points) onScreen.push_back(state.transform.apply(p));
    polygons.push_back(std::move(onScreen));
  }
  void pushClip(const Rect&, const DrawState&) override {}
  void popClip() override {}
  // The stencil callback is not run, so its shapes are not recorded, and what is drawn under a
  // stencil or clip keeps its full outline.
  void pushStencil(const std::function<void(Canvas&)>&, bool) override {}
  void popStencil() override {}
  double scale() const override { return 1; }
};

constexpr int linesPerPixel = 4;

struct Crossing {
  int line;
  double x;
  int turn;  // an edge that goes up or down
  bool operator<(const Crossing& other) const { return line != other.line ? line < other.line : x < other.x; }
};

/// Where the edges cross the middles of the lines.
std::vector<Crossing> crossings(std::span<const Polygon> polygons, int firstLine, int endLine) {
  std::vector<Crossing> all;
  for (const auto& polygon : polygons) {
    double area = 0;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
      const Point a = polygon[i], b = polygon[(i + 1) % polygon.size()];
      area += a.x * b.y - b.x * a.y;
    }
    // All turn the same way round: overlapping ones must not cancel each other.
    const int way = area < 0 ? -1 : 1;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
      Point a = polygon[i], b = polygon[(i + 1) % polygon.size()];
      const int turn = a.y < b.y ? way : -way;
      if (a.y > b.y) std::swap(a, b);
      const double from = std::clamp(std::ceil(a.y * linesPerPixel - 0.5), 1.0 * firstLine, 1.0 * endLine);
      const double to = std::clamp(std::ceil(b.y * linesPerPixel - 0.5), 1.0 * firstLine, 1.0 * endLine);
      for (int line = static_cast<int>(from); line < static_cast<int>(to); ++line) {
        const double y = (line + 0.5) / linesPerPixel;
        all.push_back({line, a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y), turn});
      }
    }
  }
  std::sort(all.begin(), all.end());
  return all;
}

}  // namespace

std::vector<Polygon> outlines(const std::function<void(Canvas&)>& draw) {
  Outliner outliner;
  draw(outliner);
  // A member is not moved implicitly on return; without the move the whole list would be copied.
  return std::move(outliner.polygons);
}

bool covers(std::span<const Polygon> polygons, Point point) {
  return std::any_of(polygons.begin(), polygons.end(), [&](const Polygon& polygon) {
    bool inside = false;
    // Counts the edges to the right of the point; an odd number means inside. The uneven
    // comparison takes a shared corner once and skips level edges before the division.
    for (std::size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
      const Point a = polygon[i], b = polygon[j];
      if ((a.y > point.y) != (b.y > point.y) && point.x < (b.x - a.x) * (point.y - a.y) / (b.y - a.y) + a.x)
        inside = !inside;
    }
    return inside;
  });
}

std::vector<Covered> coverage(std::span<const Polygon> polygons, const Area& bounds) {
  std::vector<Covered> result;
  if (bounds.width <= 0 || bounds.height <= 0) return result;
  const auto all = crossings(polygons, bounds.y * linesPerPixel, (bounds.y + bounds.height) * linesPerPixel);
  // How much more each pixel is covered than the one before it.
  std::vector<double> steps(static_cast<std::size_t>(bounds.width) + 2);
  // Crossings beyond the sides are clamped, not dropped, so that spans still open and close. With
  // bounds.x = 0, x = 2.25 and amount 0.25, pixel 2 gets 0.1875 and pixel 3 another 0.0625, so the
  // running sum is 0.25 from there on. At the right border `pixel + 1` is width + 1, hence the two
  // spare entries.
  const auto edge = [&](double x, double amount) {
    x = std::clamp(x - bounds.x, 0.0, 1.0 * bounds.width);
    const auto pixel = static_cast<std::size_t>(x);
    const double inside = x - static_cast<double>(pixel);
    steps[pixel] += amount * (1 - inside);
    steps[pixel + 1] += amount * inside;
  };
  std::size_t above = 0, aboveEnd = 0;  // the parts of the row before
  for (std::size_t i = 0; i < all.size();) {
    // Rounds down for negative lines too: line -1 belongs to row -1, where integer division would
    // give 0.
    const int y = static_cast<int>(std::floor(1.0 * all[i].line / linesPerPixel));
    std::fill(steps.begin(), steps.end(), 0.0);
    while (i < all.size() && all[i].line < (y + 1) * linesPerPixel) {
      const int line = all[i].line;
      // Only where the count leaves or returns to zero is there an edge. Spans 0 to 4 and 2 to 6
      // count 1, 2, 1, 0 and give one span from 0 to 6.
      for (int turns = 0; i < all.size() && all[i].line == line; ++i) {
        const int before = std::exchange(turns, turns + all[i].turn);
        if (before == 0) edge(all[i].x, 1.0 / linesPerPixel);
        if (turns == 0) edge(all[i].x, -1.0 / linesPerPixel);
      }
    }
    const std::size_t start = result.size();
    double covered = 0;
    for (int x = 0; x < bounds.width; ++x) {
      covered += steps[static_cast<std::size_t>(x)];
      const auto alpha = static_cast<std::uint8_t>(std::lround(std::clamp(covered, 0.0, 1.0) * 255));
      if (alpha == 0) continue;
      if (result.size() > start && result.back().alpha == alpha &&
          result.back().area.x + result.back().area.width == bounds.x + x) {
        ++result.back().area.width;
      } else {
        result.push_back({{bounds.x + x, y, 1, 1}, alpha});
      }
    }
    // A row like the one above makes that one higher.
    const std::size_t parts = result.size() - start;
    // Rows without crossings are skipped by the loop, so the parts above must also end exactly at
    // `y`, or shapes with a gap between them would be joined.
    const bool same =
        parts > 0 && parts == aboveEnd - above && aboveEnd == start &&
        result[above].area.y + result[above].area.height == y &&
        std::equal(result.begin() + static_cast<std::ptrdiff_t>(start), result.end(),
                   result.begin() + static_cast<std::ptrdiff_t>(above), [](auto& a, auto& b) {
                     return a.area.x == b.area.x && a.area.width == b.area.width && a.alpha == b.alpha;
                   });
    if (same) {
      result.resize(start);
      for (std::size_t k = above; k < aboveEnd; ++k) ++result[k].area.height;
    } else {
      above = start;
      aboveEnd = result.size();
    }
  }
  return result;
}

}  // namespace pv
