// Paints the pictures that have no file, in one style: dark ink, paper, bronze and jade. The same name gives
// the same picture every time. docs/content.md explains names and kinds.
#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Pixels.h"

namespace pv::Painter {

struct Picture {
  /// A kind of art/Kinds.cpp, or one that a feature has added.
  std::string kind = "panel";
  Size size = {64, 64};
  /// The words that are written on the picture.
  std::string caption = {};
  /// Words that choose motif, colour and state before those of the path do, such as an item's name: "铁剑".
  std::string about = {};
};

/// Reads a description, "[<width>x<height>] [<kind>[:<about>] [<caption>]]": "200x60 button:blue 出发". What
/// is left out follows from the words of the path. Throws `Error` for a bad size or an unknown kind.
Picture describe(std::string_view path, std::string_view description);

/// From now on the picture counts as an existing file, until the game restarts.
void add(const std::string& path, const Picture& picture);
/// The same for every path that begins with `prefix`.
void addAll(const std::string& prefix, const Picture& picture);

/// Paints it now, on any thread. Throws `Error` for an unknown kind.
Pixels paint(const std::string& path, const Picture& picture);

}  // namespace pv::Painter
