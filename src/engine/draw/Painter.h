// Paints the pictures that have no file, in one style: dark ink, paper, bronze and jade. The same name gives
// the same picture every time.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/draw/Pixels.h"

namespace pv::Painter {

enum class Kind { Panel, Button, Icon, Face, Figure, Bar, Line, Ground, Glow };

struct Picture {
  Kind kind = Kind::Panel;
  Size size = {64, 64};
  std::string caption = {};
};

/// Lists a picture: from now on it counts as an existing file.
void add(const std::string& path, const Picture& picture);

/// A picture that others make: its size at once, and what paints it, on any thread and without the game's
/// state.
struct Work {
  Size size;
  std::function<Pixels()> paint;
};
/// `find` is asked for every path that begins with `prefix`; it answers nothing for those that do not exist.
void provide(const std::string& prefix, std::function<std::optional<Work>(const std::string& path)> find);

/// Nothing for names that nobody listed.
std::optional<Work> find(const std::string& path);
bool lists(const std::string& path);
/// 0 × 0 and an empty picture for names that nobody listed.
Size size(const std::string& path);
Pixels paint(const std::string& path);

/// The picture itself, on any thread. The words of `name` choose its motif and colours.
Pixels paint(const std::string& name, const Picture& picture);

}  // namespace pv::Painter
