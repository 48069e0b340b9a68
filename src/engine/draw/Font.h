// Faces: how wide characters are.
#pragma once

#include <memory>
#include <string>

namespace pv {

/// Widths come from the face itself, so they are the same at every scale and without a window.
class Font {
 public:
  /// The face of a font file. The game's own face stands for every file and every character that is missing.
  static std::shared_ptr<Font> open(const std::string& path);

  virtual ~Font() = default;
  virtual double advance(char32_t character, double size) = 0;
  virtual double lineHeight(double size) const = 0;
};
using FontPtr = std::shared_ptr<Font>;

}  // namespace pv
