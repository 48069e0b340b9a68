/*
 * Adds a skill to a column of tooltip entries, as an icon with its texts beside it. The entry is a
 * function that builds the row from its own copy of the skill.
 */
#include "app/modules/ToolTip/SkillRow.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

static pv::Node::Ptr newIcon(const SkillRow& skill) {
  constexpr double side = 72;
  auto icon =
      PVUI::newImage({.width = side, .height = side, .style = {.src = ResManager::getSkillIcon(skill.icon)}});
  icon->setName("skillIcon");
  icon->setDiscolored(skill.noActive);
  if (skill.isUsed)
    icon->addChild(PVUI::newImage(
        {.x = side - 10, .y = 10, .style = {.src = ResManager::getRes(ResType::PUBLIC, "skill_in_use")}}));
  return icon;
}

void addSkillRow(ToolTipEntries& column, const SkillRow& skill) {
  // The copy holds upperColor as a bare pointer, so that string must outlive the entry, as a
  // literal does.
  column.add([skill] {
    const auto lines = PVUI::newVBox({.margin = 10, .autoSize = true});
    lines->addChild(PVUI::newLabel({.text = skill.upper, .style = tipStyle(skill.upperColor)}));
    // Without this test an empty label would still take a place and a margin in the box.
    if (!skill.lower.empty())
      lines->addChild(PVUI::newLabel({.text = skill.lower, .style = tipStyle("text_normal1")}));
    auto row = PVUI::newHBox(PVUI::centeredRow(4));
    row->addChild(newIcon(skill));
    row->addChild(lines);
    return row;
  });
}
