/*
 * Sets a text as a column, one character to a line, and makes a plate to go behind it. The label
 * comes first because its measured height decides the plate's. The pieces are returned without a
 * position or parent, which is left to the caller.
 */
#include "app/gamebase/pvui/public/ColumnPlate.h"

#include "app/gamedefine/client/ResDefine.h"
#include "engine/core/Utf8.h"

namespace PVUI {
namespace {

constexpr double WIDTH = 40, MIN_HEIGHT = 50, MARGINS = 30;

std::string asColumn(const std::string& text) {
  std::string column;
  // Splitting by character and not by byte keeps multi-byte letters whole. Three characters get
  // two line breaks, with none at either end.
  for (const auto& character : pv::utf8Chars(text)) column += (column.empty() ? "" : "\n") + character;
  return column;
}

}  // namespace

ColumnPlate newColumnPlate(const std::string& text, const TextStyle& style) {
  const TextStyle usual{.font = ResDefine::MINI_CHUHEI_TTF,
                        .size = 24,
                        .color = pv::Color{102, 62, 28},
                        .halign = pv::HAlign::Center,
                        .outline = 0};
  const auto label =
      newLabel({.anchorPoint = POINT_CENTER, .text = asColumn(text), .style = style.over(usual)});
  // A label 72 high gets a plate of 102; one of 15 would get 45 and is raised to 50.
  const double height = std::max(MIN_HEIGHT, label->getContentSize().height + MARGINS);
  const auto image =
      newImage({.width = WIDTH,
                .height = height,
                .style = {.src = ResDefine::UNPACK_TELPET_NAMEBG, .scale9Rect = pv::Insets{8, 8, 20, 20}}});
  image->setName("plate");
  return {label, image};
}

}  // namespace PVUI
