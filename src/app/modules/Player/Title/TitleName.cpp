/*
 * Looks the title up once, so name and style fall back together, to the text Title_notTip and
 * grade 0.
 */
#include "app/modules/Player/Title/TitleName.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/GradeStyle.h"
#include "config/Titles.h"
#include "engine/nodes/Label.h"

void showTitleName(const Layout& ui, std::string_view label, int titleId) {
  const Title* title = titleReader::find(titleId);
  ui.setText(label, title ? title->name : Lang::ClientTexts("Title_notTip"));
  ui.get<pv::Label>(label)->updateStyle(PVUI::gradeStyle(title ? title->group : 0));
}
