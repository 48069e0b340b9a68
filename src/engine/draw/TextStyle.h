// How a text looks.
#pragma once

#include <optional>

#include "engine/core/Base.h"

namespace pv {

enum class HAlign { Left, Center, Right };
enum class VAlign { Top, Center, Bottom };

/// How single words are set off.
enum TextFlag {
  Italic = 1,
  Bold = 2,
  Underline = 4,
  Strike = 8,
  Hyperlink = 16,
  Outline = 32,
  Shadow = 64,
  Glow = 128
};

/// Laid over another style or over what a text has already: what is absent stays as it is.
struct TextStyle {
  std::optional<std::string> font;
  std::optional<double> size;
  std::optional<Color> color;
  std::optional<HAlign> halign;
  std::optional<VAlign> valign;
  std::optional<double> lineHeight;         // kept for callers; lines are as high as the font has them
  std::optional<double> additionalKerning;  // extra pixels between letters
  std::optional<bool> underline;            // kept for callers
  std::optional<double> outline;            // width in pixels
  std::optional<Color> outlineColor;
  std::optional<bool> shadow;
  std::optional<Color> shadowColor;
  std::optional<Size> shadowOffset;
  std::optional<double> shadowBlurRadius;

  /// This style, with `defaults` where it says nothing.
  TextStyle over(const TextStyle& defaults) const;
  bool operator==(const TextStyle&) const = default;
};

}  // namespace pv
