// The decorative frames of windows: borders, separators, corners.
#pragma once

#include <any>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Shape.h"

struct BorderFrame {
  enum Type { Border = 1, HorizontalLine, VerticalLine, Corner };
  struct LineInsets {
    double left = 8, right = 8, top = 0, bottom = 0;
  };

  double x = 0, y = 0;  // of the lower-left corner; of a corner piece, its own corner
  double w = 0, h = 0;  // 0: a line is as thick as its picture
  int type = Border;
  int style = 1;                              // the picture "border_frame1", "sep_line1"; the corner
  std::string src = {};                       // a border's picture, overriding `style`
  std::optional<pv::Insets> scale9Rect = {};  // nine-slice insets of a border; default: thirds
  LineInsets insetRect = {};                  // nine-slice insets of a line
  std::optional<std::int64_t> tag = {};
  std::any ex = {};  // user data
  std::optional<double> opacity = {};
  bool flippedY = false;
  std::optional<pv::Point> anchorPoint = {};
};

namespace BorderFrames {

/// Throws `Error` for an unknown id.
const std::vector<BorderFrame>& get(int id);

}  // namespace BorderFrames
