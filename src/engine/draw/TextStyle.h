// How a text looks.
#pragma once

#include <optional>

#include "engine/core/Base.h"

namespace pv {

enum class HAlign { Left, Center, Right };
enum class VAlign { Top, Center, Bottom };

/// Style flags for runs of text.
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

/// A partial style: unset fields keep the value of the style that it is applied to.
struct TextStyle {
  std::optional<std::string> font;
  std::optional<double> size;
  std::optional<Color> color;
  std::optional<HAlign> halign;
  std::optional<VAlign> valign;
  std::optional<double> lineHeight;         // stored only; the font sets the line height
  std::optional<double> additionalKerning;  // extra pixels between letters
  std::optional<bool> underline;            // stored only
  std::optional<double> outline;            // width in pixels
  std::optional<Color> outlineColor;
  std::optional<bool> shadow;
  std::optional<Color> shadowColor;
  std::optional<Size> shadowOffset;
  std::optional<double> shadowBlurRadius;

  /// This style, with unset fields taken from `defaults`.
  TextStyle over(const TextStyle& defaults) const;
  bool operator==(const TextStyle&) const = default;
};

}  // namespace pv
