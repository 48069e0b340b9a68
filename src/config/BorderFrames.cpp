/*
 * Loads lists of decorative frames, grouped under an id, and hands out the list for one id.
 */
#include "config/BorderFrames.h"

#include "config/Table.h"

// Serves both kinds of insets, which share field names but not a type or defaults.
static void readSides(config::Fields& field, auto& insets) {
  field("left", insets.left);
  field("right", insets.right);
  field("top", insets.top);
  field("bottom", insets.bottom);
}

namespace pv {
// Lies in `pv` so that argument-dependent lookup finds it for `pv::Insets`.
static void readFields(config::Fields& field, Insets& insets) { readSides(field, insets); }
}  // namespace pv
static void readFields(config::Fields& field, BorderFrame::LineInsets& insets) { readSides(field, insets); }

// `ex` and `anchorPoint` are not read here, so frames from the file keep them empty.
static void readFields(config::Fields& field, BorderFrame& frame) {
  field("x", frame.x);
  field("y", frame.y);
  field("w", frame.w);
  field("h", frame.h);
  field("type", frame.type);
  field("style", frame.style);
  field("src", frame.src);
  field("scale9Rect", frame.scale9Rect);
  field("insetRect", frame.insetRect);
  field("tag", frame.tag);
  field("opacity", frame.opacity);
  field("flippedY", frame.flippedY);
}

namespace BorderFrames {

const std::vector<BorderFrame>& get(int id) {
  // The constructor reads the file, so the cache needs only the type to build it. The returned
  // list belongs to this cached state.
  struct State {
    State() { config::readFile("tables/frames.json", frames); }
    std::map<int, std::vector<BorderFrame>> frames;
  };
  const auto& frames = config::cached<State>().frames;
  const auto found = frames.find(id);
  if (found == frames.end()) throw pv::Error("no border frames " + std::to_string(id));
  return found->second;
}

}  // namespace BorderFrames
