#include "app/modules/Player/Title/TitleName.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/Style.h"
#include "config/Colors.h"
#include "config/Titles.h"
#include "engine/nodes/Label.h"

void showTitleName(const Layout& ui, std::string_view label, int titleId) {
  const Title* title = titleReader::find(titleId);
  if (!title) return ui.setText(label, Lang::ClientTexts("Title_notTip"));
  const ColorStyle::Grade& grade = ColorStyle::grade(title->group);
  ui.setText(label, title->name);
  ui.get<pv::Label>(label)->updateStyle({.color = PVUI::getColorType(grade.style),
                                         .outline = 3,
                                         .outlineColor = PVUI::htmlColor2Rgb(grade.outline)});
}
