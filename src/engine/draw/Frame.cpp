/*
 * Turns the scene's drawing calls into batches of triangles and a list of steps, in target pixels
 * with y pointing down. `begin` resets the state, then pictures, fills and polygons are
 * transformed, limited to the top of the clip stack and passed to `quad` or `fan`, which append to
 * a batch chosen by `batchFor`. Steps keep the order of batches, copies and changes of target.
 * Clips and stencils are stacks, so pushes and pops must nest. A stencil's content or background
 * goes through a scratch target and is laid over the stage when it is popped.
 */
#include "engine/draw/Frame.h"

#include "engine/draw/Stats.h"
#include "engine/draw/TextureManager.h"
#include "engine/scene/Scene.h"

namespace pv {
namespace {

/// Halves go up, also when a long sum has made them a little smaller.
int pixel(double place) { return static_cast<int>(std::floor(std::clamp(place, -1e6, 1e6) + 0.5 + 1e-6)); }

// True as long as rectangles keep level edges. Mirroring and scaling pass; a quarter turn does
// not.
bool upright(const Transform& t) { return std::abs(t.b) < 1e-9 && std::abs(t.c) < 1e-9; }

// The effect changes the colour itself, before the state's factors. Callers pass `region.white`,
// because a coloured picture's effect belongs to its pixels, not to its tint.
Color tinted(Color color, const DrawState& state, bool withEffect) {
  if (withEffect && !state.effect.none()) color = state.effect.stepped().applied(color);
  const auto channel = [](double value) {
    return static_cast<std::uint8_t>(std::clamp(value, 0.0, 255.0) + 0.5);
  };
  return {channel(color.r * state.red), channel(color.g * state.green), channel(color.b * state.blue),
          channel(color.a * state.opacity)};
}

}  // namespace

void Frame::begin(int width) {
  const Size screen = winSize();
  scale_ = width / screen.width;
  width_ = width;
  height_ = static_cast<int>(std::lround(screen.height * scale_));
  // The batches themselves stay, and `used_` counts those in use, so their vertex memory serves
  // the next frame.
  used_ = open_ = 0;
  steps_.clear();
  // The whole target is the lowest clip, so `clips_.back()` is valid throughout the frame.
  clips_.assign(1, {0, 0, width_, height_});
  stencils_.clear();
  target_ = 1;
}

void Frame::draw(int width) {
  constexpr std::size_t plenty = 256 << 20;
  constexpr std::uint64_t minute = 3600;
  // Unused textures go before `begin`, not while batches naming atlas pages are being gathered.
  if (Atlas::bytes() > plenty) TextureManager::removeUnused(minute);
  Atlas::sweep();
  begin(width);
  Scene::drawAll(*this);
  drawStats(*this);
  // Set after `drawStats`, so its own batches are counted and the display shows the numbers of the
  // frame before.
  stats() = {stats().milliseconds, used_, Atlas::pages(), Node::live()};
}

void Frame::step(const Step& next) {
  steps_.push_back(next);
  // A copy or a change of target closes all earlier batches. Without this, later quads could join
  // a batch that is drawn before the step, or onto another target.
  if (next.kind != Step::Draw) open_ = used_;
}

// Finds a batch to append to, or starts one. It looks back over at most eight batches and stops at
// the first with another page or blend mode that overlaps the new bounds, since joining anything
// older would put the new piece beneath it. With A on page 1 and B on page 2, a piece for page 1
// joins A if it does not touch B.
Frame::Batch& Frame::batchFor(int page, bool add, float left, float top, float right, float bottom) {
  // An older batch will do as long as nothing drawn since lies beneath.
  for (int i = used_ - 1; i >= std::max(open_, used_ - 8); --i) {
    Batch& batch = batches_[static_cast<std::size_t>(i)];
    if (batch.page == page && batch.add == add) {
      batch.left = std::min(batch.left, left);
      batch.top = std::min(batch.top, top);
      batch.right = std::max(batch.right, right);
      batch.bottom = std::max(batch.bottom, bottom);
      return batch;
    }
    if (left < batch.right && right > batch.left && top < batch.bottom && bottom > batch.top) break;
  }
  // Takes up a batch left from an earlier frame if there is one; clearing its vectors keeps their
  // memory.
  if (used_ == static_cast<int>(batches_.size())) batches_.emplace_back();
  Batch& batch = batches_[static_cast<std::size_t>(used_)];
  batch.page = page;
  batch.add = add;
  batch.vertices.clear();
  batch.indices.clear();
  batch.left = left;
  batch.top = top;
  batch.right = right;
  batch.bottom = bottom;
  step({.kind = Step::Draw, .batch = used_++});
  return batch;
}

// Expects `at` to be clipped already. Indices count from the batch's own first vertex.
void Frame::quad(int page, bool add, const Area& at, float u0, float v0, float u1, float v1, Color color) {
  const auto left = static_cast<float>(at.x), top = static_cast<float>(at.y);
  const auto right = static_cast<float>(at.x + at.width), bottom = static_cast<float>(at.y + at.height);
  Batch& batch = batchFor(page, add, left, top, right, bottom);
  const int first = static_cast<int>(batch.vertices.size());
  batch.vertices.insert(batch.vertices.end(), {{left, top, color, u0, v0},
                                               {right, top, color, u1, v0},
                                               {right, bottom, color, u1, v1},
                                               {left, bottom, color, u0, v1}});
  batch.indices.insert(batch.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void Frame::picture(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
                    Color color, bool flipX, bool flipY) {
  const Clip clip = clips_.back();
  const Color tint = tinted(color, state, region.white);
  if (clip.empty() || tint.a == 0) return;
  const Transform& t = state.transform;
  const Region* best = state.effect.none() ? &region : &withEffect(region, state.effect);
  Rect part = source;
  // Shrunk to less than half it would lose every other line.
  const double wide = (t.a * t.a + t.b * t.b) * target.width * target.width * scale_ * scale_ * 4;
  const double high = (t.c * t.c + t.d * t.d) * target.height * target.height * scale_ * scale_ * 4;
  // Both directions must be shrunk to less than half. The sides are compared as squares, with the
  // factor 4 already in `wide` and `high`: 100 texels on 40 pixels give 6400 < 10000, so the
  // picture is halved once; then 6400 < 2500 fails and the loop ends.
  while (wide < part.width * part.width && high < part.height * part.height && best->width > 8 &&
         best->height > 8) {
    const Region& half = Atlas::halved(*best);
    // The real ratio, not 0.5, because odd sizes do not halve exactly.
    const double x = 1.0 * half.width / best->width, y = 1.0 * half.height / best->height;
    part = {part.x * x, part.y * y, part.width * x, part.height * y};
    best = &half;
  }
  const Region& shown = *best;
  // Remembers the page, so that the next fill can take its white from there and join the same
  // batch.
  if (shown.shared) shapePage_ = shown.page;
  const double left = shown.x + part.x, top = shown.y + part.y;
  if (!upright(t)) return turned(shown, part, target, state, tint, flipX, flipY);

  // Here y changes direction: the target's top edge gives the smaller `y0`.
  double x0 = (t.a * target.x + t.tx) * scale_, x1 = (t.a * target.right() + t.tx) * scale_;
  double y0 = height_ - (t.d * target.top() + t.ty) * scale_, y1 = height_ - (t.d * target.y + t.ty) * scale_;
  // A mirroring transform swaps the edges. They are put in order again, and the texture is flipped
  // instead.
  if (x0 > x1) {
    std::swap(x0, x1);
    flipX = !flipX;
  }
  if (y0 > y1) {
    std::swap(y0, y1);
    flipY = !flipY;
  }
  // Phrased so that a NaN place also returns here, before it is turned into an integer.
  if (!(x1 > x0 && y1 > y0)) return;
  // Whole pixels keep pictures and glyphs crisp; the thinnest line keeps one.
  const int l = pixel(x0), r = std::max(pixel(x1), l + 1), o = pixel(y0), u = std::max(pixel(y1), o + 1);
  const int cl = std::max(l, clip.left), cr = std::min(r, clip.right);
  const int co = std::max(o, clip.top), cu = std::min(u, clip.bottom);
  if (cl >= cr || co >= cu) return;
  // Texels per pixel of the rounded but uncut rectangle, so that clipping does not shift the
  // picture. With 20 texels from pixel 10 to 20 and a clip starting at 13, the first texel is 3 *
  // 2 = 6.
  const double across = part.width / (r - l), down = part.height / (u - o);
  const auto texel = [](double start, double length, double from, int page, bool flip) {
    return static_cast<float>((start + (flip ? length - from : from)) / page);
  };
  quad(shown.page, state.add, {cl, co, cr - cl, cu - co},
       texel(left, part.width, (cl - l) * across, shown.pageWidth, flipX),
       texel(top, part.height, (co - o) * down, shown.pageHeight, flipY),
       texel(left, part.width, (cr - l) * across, shown.pageWidth, flipX),
       texel(top, part.height, (cu - o) * down, shown.pageHeight, flipY), tint);
}

// Draws a picture under rotation or skew, where the edges cannot lie on whole pixels.
void Frame::turned(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
                   Color tint, bool flipX, bool flipY) {
  // Where the picture ends, the faded border around it goes along: it smooths the rim.
  constexpr double rim = 1.5;
  // An edge moves out only where the source ends at the region's own edge. At an inner cut the rim
  // would show neighbouring parts of the picture.
  const auto reach = [&](bool end) { return region.shared && end ? rim : 0.0; };
  const double left = reach(source.x <= 0), right = reach(source.right() >= region.width);
  const double top = reach(source.y <= 0), bottom = reach(source.top() >= region.height);
  const double across = target.width / source.width, down = target.height / source.height;
  // Place and texture coordinate come from the same texel, so the rim lies outside the target and
  // the picture is not squeezed. A flip mirrors the place and leaves the texture coordinate.
  const auto corner = [&](double x, double y) {
    const double shownX = flipX ? source.right() - x : x - source.x;
    const double shownY = flipY ? source.top() - y : y - source.y;
    const Point p =
        toTarget(state.transform.apply(Point{target.x + shownX * across, target.top() - shownY * down}));
    return Corner{p.x, p.y, (region.x + x) / region.pageWidth, (region.y + y) / region.pageHeight};
  };
  const Corner corners[] = {
      corner(source.x - left, source.y - top), corner(source.right() + right, source.y - top),
      corner(source.right() + right, source.top() + bottom), corner(source.x - left, source.top() + bottom)};
  fan(region.page, state.add, corners, tint);
}

void Frame::picture(const Region& region, const Rect& source, const Rect& target,
                    std::span<const Point> within, const DrawState& state) {
  const Color tint = tinted({}, state, region.white);
  // The empty target has to go before `corner` divides by its width and height.
  if (tint.a == 0 || within.size() < 3 || target.empty()) return;
  const Region& shown = withEffect(region, state.effect);
  const auto corner = [&](Point p) {
    const Point place = toTarget(state.transform.apply(p));
    return Corner{
        place.x, place.y,
        (shown.x + source.x + (p.x - target.x) / target.width * source.width) / shown.pageWidth,
        (shown.y + source.y + (target.top() - p.y) / target.height * source.height) / shown.pageHeight};
  };
  // Triangles around the first point, each clipped on its own. The points must therefore form a
  // shape that such a fan fills, for example a convex one.
  for (std::size_t i = 2; i < within.size(); ++i) {
    const Corner corners[] = {corner(within[0]), corner(within[i - 1]), corner(within[i])};
    fan(shown.page, state.add, corners, tint);
  }
}

// Clips a convex shape and appends it as triangles around its first corner. The two buffers in
// `cut_` are reused by every call.
void Frame::fan(int page, bool add, std::span<const Corner> corners, Color color) {
  auto& [points, kept] = cut_;
  points.assign(corners.begin(), corners.end());
  const Clip clip = clips_.back();
  if (clip.empty()) return;
  // Cut along one side of the clip after the other: how far a corner lies inside is `sign * (place - limit)`.
  const auto cut = [&](double Corner::*place, double sign, double limit) {
    const auto depth = [&](const Corner& c) { return sign * (c.*place - limit); };
    // Also ends the remaining cuts once nothing is left, as the test holds for an empty list.
    if (std::all_of(points.begin(), points.end(), [&](auto& c) { return depth(c) >= 0; })) return;
    kept.clear();
    for (std::size_t i = 0; i < points.size(); ++i) {
      const Corner &a = points[i], &b = points[(i + 1) % points.size()];
      const double da = depth(a), db = depth(b);
      if (da >= 0) kept.push_back(a);
      if ((da >= 0) == (db >= 0)) continue;
      // The place along the edge where the depth is zero. The ends lie on different sides, so the
      // divisor is not zero: depths 3 and -1 give 0.75. Texture coordinates are cut in the same
      // proportion.
      const double f = da / (da - db);
      kept.push_back(
          {a.x + (b.x - a.x) * f, a.y + (b.y - a.y) * f, a.u + (b.u - a.u) * f, a.v + (b.v - a.v) * f});
    }
    points.swap(kept);
  };
  cut(&Corner::x, 1, clip.left);
  cut(&Corner::x, -1, clip.right);
  cut(&Corner::y, 1, clip.top);
  cut(&Corner::y, -1, clip.bottom);
  if (points.size() < 3) return;
  const auto [left, right] =
      std::minmax_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.x < b.x; });
  const auto [top, bottom] =
      std::minmax_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.y < b.y; });
  Batch& batch = batchFor(page, add, static_cast<float>(left->x), static_cast<float>(top->y),
                          static_cast<float>(right->x), static_cast<float>(bottom->y));
  const int first = static_cast<int>(batch.vertices.size());
  for (const Corner& c : points)
    batch.vertices.push_back({static_cast<float>(c.x), static_cast<float>(c.y), color,
                              static_cast<float>(c.u), static_cast<float>(c.v)});
  // Cutting a convex shape leaves it convex, so a fan still fills it.
  for (int i = 2; i < static_cast<int>(points.size()); ++i)
    batch.indices.insert(batch.indices.end(), {first, first + i - 1, first + i});
}

// Upright rectangles take the path of pictures and so get the same whole pixels; others are
// smoothed as polygons.
void Frame::fill(const Rect& r, Color color, const DrawState& state) {
  if (!upright(state.transform)) return polygon(r.corners(), color, state);
  const Region& white = Atlas::white(shapePage_);
  picture(white, {0, 0, 1.0 * white.width, 1.0 * white.height}, r, state, color, false, false);
}

void Frame::polygon(std::span<const Point> points, Color color, const DrawState& state) {
  if (points.size() < 3) return;
  Polygon polygon;
  for (const Point p : points) polygon.push_back(toTarget(state.transform.apply(p)));
  const Region& white = Atlas::white(shapePage_);
  const auto u0 = static_cast<float>(1.0 * white.x / white.pageWidth);
  const auto v0 = static_cast<float>(1.0 * white.y / white.pageHeight);
  const auto u1 = static_cast<float>(1.0 * (white.x + white.width) / white.pageWidth);
  const auto v1 = static_cast<float>(1.0 * (white.y + white.height) / white.pageHeight);
  const Color tint = tinted(color, state, true);
  // Each area of equal coverage becomes a quad. `areaOf` has already limited the bounds to the
  // clip, so the quads need no further cutting.
  for (const Covered& part : coverage({&polygon, 1}, areaOf({&polygon, 1}))) {
    // Adding 127 rounds to the nearest value: a tint of 200 under coverage 128 gives 100.
    const auto alpha = static_cast<std::uint8_t>((tint.a * part.alpha + 127) / 255);
    quad(white.page, state.add, part.area, u0, v0, u1, v1, {tint.r, tint.g, tint.b, alpha});
  }
}

// The pixels touched by the polygons, partly covered ones included, within the clip. Without
// points `low` stays above `high` and the area is empty.
Area Frame::areaOf(std::span<const Polygon> polygons) const {
  const Clip clip = clips_.back();
  Point low{1e6, 1e6}, high{-1e6, -1e6};
  for (const auto& polygon : polygons) {
    for (const Point p : polygon) {
      low = {std::min(low.x, p.x), std::min(low.y, p.y)};
      high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
  }
  // Limited before the conversion, since a huge double does not fit into an int.
  const int left = std::max(clip.left, static_cast<int>(std::floor(std::max(low.x, -1e6))));
  const int top = std::max(clip.top, static_cast<int>(std::floor(std::max(low.y, -1e6))));
  const int right = std::min(clip.right, static_cast<int>(std::ceil(std::min(high.x, 1e6))));
  const int bottom = std::min(clip.bottom, static_cast<int>(std::ceil(std::min(high.y, 1e6))));
  return {left, top, std::max(0, right - left), std::max(0, bottom - top)};
}

void Frame::pushClip(const Rect& rect, const DrawState& state) {
  if (!upright(state.transform)) {
    pushStencil([&](Canvas& canvas) { canvas.fill(rect, {}, state); }, false);
    // Marks the clip that `pushStencil` has just pushed, so that `popClip` undoes both.
    clips_.back().turned = true;
    return;
  }
  const Rect onScreen = state.transform.apply(rect);
  const Point low = toTarget({onScreen.x, onScreen.top()}), high = toTarget({onScreen.right(), onScreen.y});
  const Clip& outer = clips_.back();
  // Cut with the outer clip, so an inner one cannot widen it. The result may be empty, in which
  // case nothing is drawn.
  clips_.push_back({std::max(pixel(low.x), outer.left), std::max(pixel(low.y), outer.top),
                    std::min(pixel(high.x), outer.right), std::min(pixel(high.y), outer.bottom)});
}

void Frame::popClip() {
  if (clips_.back().turned) return popStencil();
  // The clip of the whole target stays, even after one pop too many.
  if (clips_.size() > 1) clips_.pop_back();
}

// Prepares a scratch target and, unless inverted, sends the following content there. With an empty
// shape no steps are recorded, yet the stencil is still pushed so that its pop matches.
void Frame::pushStencil(const std::function<void(Canvas&)>& draw, bool inverted) {
  auto polygons = outlines(draw);
  for (auto& polygon : polygons) {
    for (Point& p : polygon) p = toTarget(p);
    // Upright rectangles lie on whole pixels, as when they are drawn.
    const auto level = [&](std::size_t a, std::size_t b) {
      return std::abs(polygon[a].x - polygon[b].x) < 1e-6 || std::abs(polygon[a].y - polygon[b].y) < 1e-6;
    };
    if (polygon.size() == 4 && level(0, 1) && level(1, 2) && level(2, 3) && level(3, 0))
      for (Point& p : polygon) p = {1.0 * pixel(p.x), 1.0 * pixel(p.y)};
  }
  const Area area = areaOf(polygons);
  // The stage is target 1, and each level of nesting gets a scratch target of its own from 2 on.
  Stencil stencil{coverage(polygons, area), target_, 2 + static_cast<int>(stencils_.size()), !inverted};
  // The scratch pad starts as a copy of what is there, so content blends with its real background.
  // The copy also closes the batches, which keeps quads reading an earlier use of this pad ahead
  // of the overwriting.
  if (!stencil.shape.empty())
    step({.kind = Step::Copy, .from = target_, .to = stencil.scratch, .area = area});
  if (!inverted) {
    // The content goes to the scratch pad, from which its shape is laid over the stage.
    clips_.push_back({});
    // Without a shape the clip just pushed stays empty, and the content is dropped.
    if (!stencil.shape.empty()) clips_.back() = {area.x, area.y, area.x + area.width, area.y + area.height};
    if (!stencil.shape.empty()) step({.kind = Step::Into, .to = target_ = stencil.scratch});
  }
  stencils_.push_back(std::move(stencil));
}

// Returns to the target that was current at the push before laying anything over it, and drops the
// content's clip.
void Frame::popStencil() {
  if (stencils_.empty()) return;
  const Stencil stencil = std::move(stencils_.back());
  stencils_.pop_back();
  if (stencil.clipped) {
    clips_.pop_back();
    if (!stencil.shape.empty()) step({.kind = Step::Into, .to = target_ = stencil.back});
  }
  // Lays the scratch pad over the stage in the stencil's shape. For an inverted stencil this brings back what
  // lay beneath the content.
  const auto w = static_cast<float>(width_), h = static_cast<float>(height_);
  for (const auto& [part, alpha] : stencil.shape)
    quad(-stencil.scratch, false, part, static_cast<float>(part.x) / w, static_cast<float>(part.y) / h,
         static_cast<float>(part.x + part.width) / w, static_cast<float>(part.y + part.height) / h,
         {255, 255, 255, alpha});
}

}  // namespace pv
