// The client in a window of the desktop.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Base.h"

namespace pv {

/// Made after the `App` and before its start, since the shape of the display decides how high the screen is.
/// What the mouse, fingers and keys do goes to the game in the frame's input phase.
class Window {
 public:
  /// Throws `Error` without a display.
  explicit Window(const std::string& title);
  ~Window();

  /// Runs the app until it quits or the window is closed.
  void run();

 private:
  struct Parts;
  std::shared_ptr<Parts> parts_;
};

}  // namespace pv
