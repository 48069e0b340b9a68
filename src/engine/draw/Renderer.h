// Shows frames in a window, by its graphics card if there is one.
#pragma once

#include <memory>

#include "engine/core/Base.h"

struct SDL_Window;

namespace pv {

class Frame;
struct Pixels;

class Renderer {
 public:
  /// Throws `Error` when the window can't be drawn into. Without `card` it never asks for one.
  explicit Renderer(SDL_Window* window, bool card = true);
  ~Renderer();

  void draw(const Frame& frame);
  /// Shows what `draw` has drawn, in the middle of the window; waits for the screen if it can.
  void present();
  Pixels read();
  /// Pixels of the window, which may be finer than its size.
  Size size() const;
  bool hasCard() const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace pv
