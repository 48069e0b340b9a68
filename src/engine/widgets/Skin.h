// The picture of a part of a widget.
#pragma once

#include <string>

#include "engine/draw/Shape.h"

namespace pv {

/// A nine-slice picture: `button->setSkin(Button::Normal, {"btn_blue.png", {30, 30, 12, 17}})`. An empty name
/// shows nothing.
struct Skin {
  TexturePtr texture;
  Insets insets;

  Skin() = default;
  Skin(const std::string& path, const Insets& borders = {});
  Skin(const char* path, const Insets& borders = {}) : Skin(std::string(path), borders) {}
  /// A frame of a loaded sheet; without one, the file of that name.
  static Skin frame(const std::string& name, const Insets& borders = {});

  explicit operator bool() const { return texture != nullptr; }
  Size size() const { return texture ? texture->size() : Size{}; }
  void draw(Canvas& canvas, const Rect& target, const DrawState& state) const;
};

}  // namespace pv
