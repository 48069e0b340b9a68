// The desktop window and its main loop.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Base.h"

namespace pv {

/// Create it after the `App` and before `App::start`, since the display's aspect ratio sets the screen
/// height. Mouse, touch and key events reach the game in the frame's input phase.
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
