/*
 * Holds the figures of the last frame and draws them as one line of text on a dark panel. The
 * label exists only while the statistics are shown, so its presence is also the switch.
 */
#include "engine/draw/Stats.h"

#include <cstdio>

#include "engine/core/Runtime.h"
#include "engine/draw/Canvas.h"
#include "engine/nodes/Label.h"

namespace pv {
namespace {

struct State {
  Stats last;
  std::size_t textShapings = 0;
  std::shared_ptr<Label> label;  // while it is shown
};

}  // namespace

std::string Stats::text() const {
  char line[96];
  std::snprintf(line, sizeof line, "%.1f ms  %d batches  %zu textures  %zu nodes", milliseconds, batches,
                textures, nodes);
  return line;
}

Stats& stats() { return engineState<State>().last; }

std::size_t& textShapings() { return engineState<State>().textShapings; }

void showStats(bool on) {
  auto& label = engineState<State>().label;
  // Repeating the current setting keeps the existing label.
  if (on != (label != nullptr)) label = on ? make<Label>() : nullptr;
}

bool statsShown() { return engineState<State>().label != nullptr; }

void drawStats(Canvas& canvas) {
  const auto& [last, shapings, label] = engineState<State>();
  if (!label) return;
  label->setString(last.text());
  // The size is read after the text is set, since the panel is fitted to it with margins of 8 at
  // the sides and 4 above and below.
  const Size size = label->getContentSize();
  label->setAnchorPoint({0, 0});
  label->setPosition(8, 4);
  canvas.fill({0, 0, size.width + 16, size.height + 8}, {0, 0, 0, 160}, {});
  label->visit(canvas, {});
}

}  // namespace pv
