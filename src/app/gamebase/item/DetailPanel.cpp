/*
 * Builds the backdrop and card that item detail panels share. loadCard() has to come first, since
 * the other methods that touch the card work on the nodes it loads. stack() needs the height of
 * each section, so it comes after they are filled.
 */
#include "app/gamebase/item/DetailPanel.h"

#include "app/gamebase/pvui/GradeStyle.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Items.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"

// Keeps only a reference, so the item's row must outlive the panel.
DetailPanel::DetailPanel(const ItemRow& item)
    : Component(ResDefine::EQUIPITEMPANEL_LAYOUT_PATH), item_(item) {}

void DetailPanel::loadCard(const char* layoutPath, pv::Point position) {
  ui.get("Panel_1")->setContentSize(pv::winSize());
  ui.onTap("Panel_1", [this] { removeFromParent(); });
  card_ = Layout::load(layoutPath);
  card_.placeAt(position);
  addChild(card_.root());
  card_.setText("title_text", item_.name);
  card_.get<pv::Label>("title_text")->updateStyle(PVUI::gradeStyle(item_.color));
}

void DetailPanel::showSchool(const char* caption, const char* value) {
  using enum Define::EJobType;
  const auto school = static_cast<Define::EJobType>(item_.school);
  const std::string name =
      school == enVocNone || school == enVocALL ? "" : Define::MARTITLLAYER(item_.school);
  card_.setText(value, name);
  card_.setVisible(caption, !name.empty());
  card_.setVisible(value, !name.empty());
}

// The text goes in first, because the height is then read from the label: 48 gives 80. An empty
// description gives 0, which makes stack() hide it.
double DetailPanel::showDescription(const char* label) {
  constexpr double MARGINS = 32;
  card_.setText(label, item_.desc);
  return item_.desc.empty() ? 0 : card_.get(label)->getContentSize().height + MARGINS;
}

// Starts at the full height and works down: sections of 60, 0 and 40 give 114, the visible ones
// sit at 114 and 54, and 14 stays free below.
void DetailPanel::stack(const char* background, std::initializer_list<Section> sections) {
  constexpr double BOTTOM_MARGIN = 14;
  double top = BOTTOM_MARGIN;
  for (const Section& section : sections) top += section.height;
  const auto back = card_.get(background);
  back->setContentSize({back->getContentSize().width, top});
  for (const Section& section : sections) {
    const auto node = card_.get(section.name);
    node->setVisible(section.height > 0);
    node->setPositionY(top);
    top -= section.height;
  }
}

void DetailPanel::openWindow(UIMap viewPath, std::any values) {
  removeFromParent();
  openDimmedView(viewPath, std::move(values));
}
