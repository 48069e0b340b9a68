// Shows frames in a window, on the GPU if there is one.
#pragma once

#include <memory>

#include "engine/core/Base.h"

struct SDL_Window;

namespace pv {

class Frame;
struct Pixels;

class Renderer {
 public:
  /// Throws `Error` if the window can't be drawn into. `card = false` forces software rendering.
  explicit Renderer(SDL_Window* window, bool card = true);
  ~Renderer();

  void draw(const Frame& frame);
  /// Presents the drawn frame, centred in the window, with vsync if available.
  void present();
  Pixels read();
  /// The window's size in physical pixels.
  Size size() const;
  bool hasCard() const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace pv
