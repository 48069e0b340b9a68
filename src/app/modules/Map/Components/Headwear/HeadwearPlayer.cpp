/*
 * Draws a player's name as a plain label and the title as a label or a picture. _undirtyName
 * replaces the inherited version without calling it, so it has to remove the old node itself.
 * newTitleView makes text titles here and leaves pictures to HeadwearEntity.
 */
#include "app/modules/Map/Components/Headwear/HeadwearPlayer.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/ResDefine.h"
#include "config/Colors.h"
#include "config/Titles.h"

using namespace pv;

namespace MapDefines {

void HeadwearPlayer::_undirtyName() {
  // Comes before the check, so that a name which is no longer shown disappears.
  removeNode(nameView_);
  if (!showsName()) return;
  // A label is cheaper than rich text and reads no markup. The round trip removes line breaks.
  nameView_ = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                              .text = StringUtil::unliteral(literal(getName())),
                              .style = {.size = 24,
                                        .color = Color{0x36, 0xeb, 0x00},
                                        .outline = 3,
                                        .outlineColor = Color{0x02, 0x44, 0x0e}}});
  addLine(nameView_, NAME_Z);
}

Node::Ptr HeadwearPlayer::newTitleView(int title) const {
  // An id without a row in the table gives null, hence no title. Rows of kind 0 become text,
  // coloured and outlined by the grade of their group.
  const auto* row = titleReader::find(title);
  if (!row) return nullptr;
  if (row->kind != 0) return HeadwearEntity::newTitleView(title);  // a picture
  const auto& grade = ColorStyle::grade(row->group);
  return PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                         .text = row->name,
                         .style = {.font = ResDefine::MINI_CHUHEI_TTF,
                                   .size = 26,
                                   .color = PVUI::getColorType(grade.style),
                                   .outline = 4,
                                   .outlineColor = PVUI::htmlColor2Rgb(grade.outline)}});
}

}  // namespace MapDefines
