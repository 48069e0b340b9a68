/*
 * Fills the panel with the knights of one grade and the details of one knight. The constructor
 * wires the grade tabs and draws both parts once. After that a tab leads to `showGrade`, which
 * rebuilds the cells through `fillCell`, and a cell leads to `showDetails`, which picks
 * `showKnight` or `showStranger` by whether `HeroCache` has the knight. The caches are read only
 * while drawing, so a later change shows after the next tap that draws again.
 */
#include "app/modules/Villa/Components/villaKnightLayer.h"

#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Villa/Components/KnightGrid.h"
#include "app/modules/Villa/VillaCache.h"
#include "config/Levels.h"
#include "config/Models.h"
#include "config/Skills.h"

namespace {

constexpr int FIRST_KNIGHT = 1011;
constexpr LayoutTabs GRADES{
    .prefix = "btn_grade_", .count = KnightRow::GRADES, .dimCaption = "text_1", .brightCaption = "text_2"};
constexpr RowOptions CELLS{
    .layout = ResDefine::VILLA_KNIGHT_ITEM_LAYOUT_PATH, .height = 154, .columns = 5, .width = 134};
constexpr RowOptions SKILLS{.layout = ResDefine::VILLA_KNIGHT_SKILL_LAYOUT_PATH, .height = 120};

struct Talent {
  std::string title, text;
  bool isLastSkill = false;
};

/// First the skills, then the crafts.
std::vector<Talent> talentsOf(const Knight& knight) {
  const KnightRow::MissionCraft crafts = knight.row->craftsAt(knight.friendly);
  std::vector<Talent> talents;
  for (const int id : crafts.skillId)
    if (const Skill* skill = skillReader::getSkillConfig(id)) talents.push_back({skill->name, skill->desc});
  // Marked before the crafts are added, so that the separator falls between the two groups: with
  // two skills and three crafts the second of five rows has it. Without skills no row is marked.
  if (!talents.empty()) talents.back().isLastSkill = true;
  for (const int id : crafts.strong)
    if (const auto* craft = villaCraftsReader::getCraftsConfig(id))
      talents.push_back({craft->craftName, craft->craftDes});
  return talents;
}

}  // namespace

villaKnightLayer::villaKnightLayer(Layout panel) : ui_(std::move(panel)) {
  GRADES.onTap(ui_, [this](int grade) {
    // Drawing the grade again would build new cells and lose the mark of the chosen one.
    if (grade != curSelectIndex_) showGrade(grade);
  });
  showGrade(1);
  showDetails(FIRST_KNIGHT);
}

void villaKnightLayer::showGrade(int grade) {
  curSelectIndex_ = grade;
  GRADES.select(ui_, grade);
  std::vector<const KnightRow*> rows;
  for (const KnightRow& row : knighterrantconfig::knightErrants())
    if (row.grade == grade) rows.push_back(&row);
  ui_.setVisible("nobody", rows.empty());
  ui_.setRows("knights", rows, CELLS,
              [this](const Layout& cell, const KnightRow* row) { fillCell(cell, *row); });
}

void villaKnightLayer::fillCell(const Layout& cell, const KnightRow& row) {
  const Knight* knight = Cache::heroCache().getKnight(row.id);
  const VillaCache& estate = Cache::villaCache();
  cell.setVisible("question", !knight);
  cell.setVisible("known", knight != nullptr);
  // New cells start unmarked. The details are left alone by a change of grade, so they may show a
  // knight of another one.
  cell.setVisible("chosen", false);
  if (knight) {
    cell.setText("name", row.name);
    cell.setPicture("head", ResDefine::getHeadPath(row.modelId));
    cell.setVisible("in_line_up", Cache::methodCache().isInLineUp(row.id));
    cell.setVisible("settled", estate.getIsRuZhuKnight(row.id));
    cell.setVisible("on_quest", estate.getIsQuestState(row.id));
    cell.setVisible("not_recruited", knight->inTeam == KnightStatus::known);
  }
  // The handler takes the id by value, as it runs long after this call.
  cell.onTap("touch", [this, id = row.id, node = cell.root().get()] {
    markAlone(*node, "chosen");
    showDetails(id);
  });
}

void villaKnightLayer::showDetails(int knightId) {
  const Knight* knight = Cache::heroCache().getKnight(knightId);
  ui_.setChild("figure",
               newKnightFigure(knightId, knight != nullptr, modelResReader::getModelUIScale(knightId)));
  ui_.setVisible("skills", knight != nullptr);
  ui_.setVisible("unmet", !knight);
  knight ? showKnight(*knight) : showStranger();
}

void villaKnightLayer::showKnight(const Knight& knight) {
  ui_.setText("name", knight.row->name);
  ui_.setText("level", "LV." + std::to_string(knight.level));
  ui_.setText("exp", knight.levelExp);
  // The last level has no next one to count towards. With a table of 100 levels, level 99 shows
  // the experience needed after a slash, and level 100 leaves that text empty.
  const bool isLastLevel = knight.level >= levelupexps::size();
  ui_.setText("exp_max",
              isLastLevel ? "" : "/" + numberText(knighterrantconfig::experienceNeeded(knight.level)));
  showExperience(ui_, "exp_bar", knight);
  ui_.setRows("skills", talentsOf(knight), SKILLS, [](const Layout& row, const Talent& talent) {
    row.setText("title", talent.title);
    row.setText("text", talent.text);
    row.setVisible("separator", talent.isLastSkill);
  });
}

// Overwrites each text that `showKnight` sets. The skill rows may still be those of the knight
// before, but `showDetails` has hidden them.
void villaKnightLayer::showStranger() {
  ui_.setText("name", " ?\n ?\n ?");
  ui_.setText("level", "? ? ?");
  ui_.setText("exp", "? ? ?");
  ui_.setText("exp_max", "/? ? ?");
  ui_.setPercent("exp_bar", 0);
}
