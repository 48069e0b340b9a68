// Puts frames on the pixels of a window or of a picture in memory. Both look the same.
#pragma once

#include <memory>

#include "engine/draw/Pixels.h"

struct SDL_Window;

namespace pv {

class Frame;

class Renderer {
 public:
  /// Without a window it draws into memory. Throws `Error` when the machine can't.
  explicit Renderer(SDL_Window* window = nullptr);
  ~Renderer();

  void draw(const Frame& frame);
  /// What `draw` has drawn.
  Pixels read();
  /// Shows it in the middle of the window.
  void present();
  /// Pixels of the window, which may be finer than its size.
  Size size() const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace pv
