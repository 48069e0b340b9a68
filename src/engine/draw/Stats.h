// What a frame costs.
#pragma once

#include <cstddef>
#include <string>

namespace pv {

class Canvas;

struct Stats {
  double milliseconds = 0;  // from the first step of the frame to its last triangle
  int batches = 0;
  std::size_t textures = 0, nodes = 0;

  std::string text() const;
};

/// Of the last frame that was drawn.
Stats& stats();

/// In the lower-left corner of the screen, above everything.
void showStats(bool on);
bool statsShown();
void drawStats(Canvas& canvas);

}  // namespace pv
