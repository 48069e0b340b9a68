// Frame statistics: time, batches, textures and nodes.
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

/// The statistics of the last drawn frame.
Stats& stats();

/// How often labels have broken their lines or placed their glyphs. A still screen adds nothing to it.
std::size_t& textShapings();

/// Shows the statistics in the lower-left corner of the screen, above everything.
void showStats(bool on);
bool statsShown();
void drawStats(Canvas& canvas);

}  // namespace pv
