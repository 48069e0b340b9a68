#include "config/BorderFrames.h"

#include "config/Table.h"

static void readFields(config::Fields& field, BorderFrame::Insets& insets) {
  field("left", insets.left), field("right", insets.right), field("top", insets.top),
      field("bottom", insets.bottom);
}

static void readFields(config::Fields& field, BorderFrame& frame) {
  field("x", frame.x), field("y", frame.y), field("w", frame.w), field("h", frame.h);
  field("type", frame.type), field("style", frame.style), field("src", frame.src),
      field("insets", frame.insets);
  field("opacity", frame.opacity), field("flippedY", frame.flippedY);
}

namespace BorderFrames {

const std::vector<BorderFrame>& get(int id) {
  struct State {
    State() { config::readFile("tables/frames.json", frames); }
    std::map<int, std::vector<BorderFrame>> frames;
  };
  const auto& frames = pv::moduleState<State>().frames;
  const auto found = frames.find(id);
  if (found == frames.end()) throw pv::Error("no border frames " + std::to_string(id));
  return found->second;
}

}  // namespace BorderFrames
