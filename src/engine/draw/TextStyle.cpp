/*
 * Completes a partial style from another, field by field; what neither sets stays unset.
 */
#include "engine/draw/TextStyle.h"

namespace pv {

TextStyle TextStyle::over(const TextStyle& defaults) const {
  // Works on a copy, so results can be chained: in a.over(b).over(c), a wins over b and b over c.
  TextStyle style = *this;
  const auto fill = [](auto& value, const auto& fallback) {
    if (!value) value = fallback;
  };
  // A field without a line here would never get its default.
  fill(style.font, defaults.font);
  fill(style.size, defaults.size);
  fill(style.color, defaults.color);
  fill(style.halign, defaults.halign);
  fill(style.valign, defaults.valign);
  fill(style.lineHeight, defaults.lineHeight);
  fill(style.additionalKerning, defaults.additionalKerning);
  fill(style.underline, defaults.underline);
  fill(style.outline, defaults.outline);
  fill(style.outlineColor, defaults.outlineColor);
  fill(style.shadow, defaults.shadow);
  fill(style.shadowColor, defaults.shadowColor);
  fill(style.shadowOffset, defaults.shadowOffset);
  fill(style.shadowBlurRadius, defaults.shadowBlurRadius);
  return style;
}

}  // namespace pv
