// Pictures that are made by code instead of read from a file. They count as existing, and a real file of the
// same path takes their place. The list is cleared when the game restarts.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/draw/Pixels.h"

namespace pv::GeneratedPictures {

/// A picture's size, and the function that paints it. That function runs on any thread, so it must not touch
/// the game's state.
struct Work {
  Size size;
  std::function<Pixels()> paint;
};

void add(const std::string& path, Work work);

/// Answers nothing for a path that does not exist.
using Provider = std::function<std::optional<Work>(const std::string& path)>;
/// Adds many pictures at once: `provider` is asked for every path that begins with `prefix`.
void provide(const std::string& prefix, Provider provider);

/// Nothing for a path that nobody added or provides.
std::optional<Work> find(const std::string& path);

}  // namespace pv::GeneratedPictures
