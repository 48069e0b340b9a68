/*
 * Fills parts that several estate windows share from Knight rows and skill ids: a tappable grid,
 * an experience bar and a strip of icons. Nothing is remembered here, so a window that needs the
 * chosen id must store it in its callback.
 */
#include "app/modules/Villa/Components/KnightGrid.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "config/Levels.h"

void markAlone(const pv::Node& cell, std::string_view mark) {
  for (const pv::Node::Ptr& other : cell.getParent()->getChildren())
    Layout(other).setVisible(mark, other.get() == &cell);
}

void listKnights(const Layout& ui, std::string_view scrollView, const std::vector<const Knight*>& knights,
                 std::function<void(int id)> onChoose) {
  constexpr RowOptions CELLS{
      .layout = ResDefine::VILLA_STAGESENDITEM_LAYOUT, .height = 164, .columns = 4, .width = 136};
  ui.setRows(scrollView, knights, CELLS, [&](const Layout& cell, const Knight* knight) {
    cell.setPicture("head", ResDefine::getHeadPath(knight->id));
    cell.setText("level", "LV." + std::to_string(knight->level));
    cell.setText("name", knight->row->name);
    // Copies the callback and the id, because the tap comes long after the parameters of
    // listKnights are gone.
    cell.onTap([node = cell.root().get(), onChoose, id = knight->id] {
      markAlone(*node, "chosen");
      onChoose(id);
    });
  });
}

void showExperience(const Layout& ui, std::string_view bar, const Knight& knight) {
  const double needed = knighterrantconfig::experienceNeeded(knight.level);
  const bool isLastLevel = knight.level >= levelupexps::size();
  // With 50 of 200 points the bar stands at 25. At the last level the quotient isn't evaluated at
  // all.
  ui.setPercent(bar, isLastLevel ? 100 : 100 * static_cast<double>(knight.levelExp) / needed);
}

void showSkillIcons(const Layout& ui, const std::vector<int>& skillIds) {
  constexpr std::size_t PLACES = 6;
  for (std::size_t place = 0; place < PLACES; ++place) {
    const std::string name = "skill_" + std::to_string(place + 1);
    ui.setVisible(name, place < skillIds.size());
    if (place < skillIds.size()) ui.setPicture(name, ResDefine::getSkillPath(skillIds[place]));
  }
}
