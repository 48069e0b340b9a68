#pragma once

#include "app/gamebase/pvui/Style.h"
#include "config/Colors.h"

namespace PVUI {

/// The colours of a name that tells a grade of quality, 0 (white) to 6 (gold).
inline pv::TextStyle gradeStyle(int grade) {
  const ColorStyle::Grade& colors = ColorStyle::grade(grade);
  return {.color = getColorType(colors.style), .outline = 3, .outlineColor = htmlColor2Rgb(colors.outline)};
}

}  // namespace PVUI
