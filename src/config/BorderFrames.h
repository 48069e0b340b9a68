// The decorative frames of windows: borders, separators, corners.
#pragma once

#include <optional>
#include <string>
#include <vector>

struct BorderFrame {
  enum Type { Border = 1, HorizontalLine, VerticalLine, Corner };
  /// What stays unstretched at the sides.
  struct Insets {
    double left = 8, right = 8, top = 0, bottom = 0;
  };

  double x = 0, y = 0;  // of the lower-left corner; of a corner piece, its own corner
  double w = 0, h = 0;  // a line as thick as its picture where 0
  int type = Border;
  int style = 1;                      // the picture "border_frame1", "sep_line1"; the corner
  std::string src = {};               // a picture instead
  std::optional<Insets> insets = {};  // else those of a line, or the picture's thirds
  int opacity = 255;
  bool flippedY = false;
};

namespace BorderFrames {

/// Throws `Error` for an unknown id.
const std::vector<BorderFrame>& get(int id);

}  // namespace BorderFrames
