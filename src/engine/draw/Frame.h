// A frame as triangles: all that nodes draw, sorted into few batches and ready for the renderer.
#pragma once

#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/draw/Coverage.h"

namespace pv {

class Frame final : public Canvas {
 public:
  struct Vertex {
    float x, y;  // pixels of the target, from its top left
    Color color;
    float u, v;  // 0 to 1 over the page
  };
  /// Triangles from one atlas page. A negative `page` names a render target.
  struct Batch {
    int page = 0;
    bool add = false;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    float left = 0, top = 0, right = 0, bottom = 0;
  };
  /// One command for the renderer. Target 1 is the stage; the others are scratch buffers of the same size.
  struct Step {
    enum Kind { Draw, Copy, Into } kind;
    int batch = 0;         // for Draw
    int from = 0, to = 0;  // targets
    Area area = {};        // for Copy
  };

  /// Starts a new frame for a target of this width that shows the whole screen.
  void begin(int width);
  /// Starts a new frame and draws the running scene.
  void draw(int width);

  int width() const { return width_; }
  int height() const { return height_; }
  std::span<const Step> steps() const { return steps_; }
  const Batch& batch(int index) const { return batches_[static_cast<std::size_t>(index)]; }
  int batches() const { return used_; }

  void picture(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
               Color color, bool flipX, bool flipY) override;
  void picture(const Region& region, const Rect& source, const Rect& target, std::span<const Point> within,
               const DrawState& state) override;
  void fill(const Rect& target, Color color, const DrawState& state) override;
  void polygon(std::span<const Point> points, Color color, const DrawState& state) override;
  void pushClip(const Rect& rect, const DrawState& state) override;
  void popClip() override;
  void pushStencil(const std::function<void(Canvas&)>& stencil, bool inverted) override;
  void popStencil() override;
  double scale() const override { return scale_; }

 private:
  struct Clip {
    int left = 0, top = 0, right = 0, bottom = 0;
    bool turned = false;  // rotated: clipped by a stencil
    bool empty() const { return left >= right || top >= bottom; }
  };
  struct Stencil {
    std::vector<Covered> shape;
    int back, scratch;  // what the content is laid over, and the target that helps
    bool clipped;       // not inverted
  };
  struct Corner {
    double x, y, u, v;
  };

  Point toTarget(Point onScreen) const { return {onScreen.x * scale_, height_ - onScreen.y * scale_}; }
  Batch& batchFor(int page, bool add, float left, float top, float right, float bottom);
  void quad(int page, bool add, const Area& at, float u0, float v0, float u1, float v1, Color color);
  void turned(const Region& region, const Rect& source, const Rect& target, const DrawState& state,
              Color tint, bool flipX, bool flipY);
  void fan(int page, bool add, std::span<const Corner> corners, Color color);
  /// The pixels that the polygons can reach within the clip.
  Area areaOf(std::span<const Polygon> polygons) const;
  void step(const Step& step);

  int width_ = 0, height_ = 0;
  double scale_ = 1;
  std::vector<Batch> batches_;  // reused between frames
  int used_ = 0, open_ = 0;     // those from `open_` on may still grow
  std::vector<Step> steps_;
  std::vector<Clip> clips_;
  std::vector<Stencil> stencils_;
  std::array<std::vector<Corner>, 2> cut_;  // scratch buffers for clipping a shape
  int target_ = 1, shapePage_ = 0;
};

}  // namespace pv
