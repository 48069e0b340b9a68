#include "app/modules/Map/Components/Headwear/HeadwearTelept.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/core/Utf8.h"

using namespace pv;

namespace MapDefines {
namespace {

constexpr double PLATE_WIDTH = 40, PLATE_MIN_HEIGHT = 50, PLATE_MARGINS = 30;

std::string asColumn(const std::string& text) {
  std::string column;
  for (const auto& character : utf8Chars(text)) column += (column.empty() ? "" : "\n") + character;
  return column;
}

}  // namespace

void HeadwearTelept::_undirtyName() {
  removeNode(nameView_);
  removeNode(plate_);
  if (!showsName()) return;
  nameView_ = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER,
                              .text = asColumn(getName()),
                              .style = {.font = ResDefine::MINI_CHUHEI_TTF,
                                        .size = 24,
                                        .color = Color{102, 62, 28},
                                        .halign = HAlign::Center,
                                        .outline = 0}});
  addLine(nameView_, NAME_Z);
  plate_ =
      PVUI::newImage({.width = PLATE_WIDTH,
                      .height = std::max(PLATE_MIN_HEIGHT, getNameViewSize().height + PLATE_MARGINS),
                      .style = {.src = ResDefine::UNPACK_TELPET_NAMEBG, .scale9Rect = Insets{8, 8, 20, 20}}});
  plate_->setName("plate");
  addLine(plate_);
}

}  // namespace MapDefines
