/*
 * Draws the knights of one grade who can still be recruited as a grid of heads, and asks for the
 * recruitment of the one tapped last. A tab sets the grade and rebuilds the grid. A tap on a head
 * only stores a choice; the recruit button tests that choice and then dispatches the event.
 */
#include "app/modules/Method/MethodItem/MethodRecruit.h"

#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Method/MethodItem/MethodWidgets.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr LayoutTabs TABS{
    .prefix = "hero_btn", .count = KnightRow::GRADES, .dimCaption = "text1", .brightCaption = "text1_0"};
constexpr int COLUMNS = 5;
constexpr double LIST_WIDTH = 680, ROW_HEIGHT = 150, HALF_HEAD = 57;

}  // namespace

MethodRecruit::MethodRecruit() : Screen(ResDefine::METHOD_LAYOUT_PATH_TWOLAYER) {}

void MethodRecruit::setUp(const std::any&) {
  stretchBackdrop(ui);
  ui.onTap("Panel_1", [this] { chosen_ = {}; });
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("btn_recruit", [this] {
    if (meetsConditions()) EventDispatcher::dispatchEvent(EventType::HERO_RECRUIT_HERO, {chosen_.id});
  });
  TABS.onTap(ui, [this](int grade) { showGrade(grade); });
  showGrade(1);
}

void MethodRecruit::showGrade(int grade) {
  grade_ = grade;
  TABS.select(ui, grade);
  // The grid is rebuilt before the scroll, because the height of the list depends on how many
  // knights the new grade has.
  updateView({});
  ui.get<pv::ScrollView>("methodView")->scrollToTop(0.02);
}

void MethodRecruit::updateView(const std::any&) {
  std::vector<Knight> knights = Cache::heroCache().getKngihtByGrade(grade_);
  // This erases from a local copy, so the hero cache keeps its knights.
  std::erase_if(knights, [](const Knight& knight) { return knight.inTeam != KnightStatus::known; });
  const auto list = ui.get<pv::ScrollView>("methodView");
  list->removeAllChildren();
  list->setInnerContainerSize({LIST_WIDTH, ROW_HEIGHT * static_cast<double>(knights.size())});
  const double top = list->getInnerContainerSize().height - HALF_HEAD;
  for (int index = 0; const Knight& knight : knights) {
    const int column = index % COLUMNS, row = index / COLUMNS;
    // The id and the friendliness are captured by value: `knights` is gone when this method
    // returns, and the tap comes later.
    const auto choose = [this, choice = Choice{knight.id, knight.friendly}] { chosen_ = choice; };
    // Rows run downwards from `top`, so the row offset is subtracted. Index 7 gives column 2 and
    // row 1: x is 57 + 130 * 2 = 317, and y is 150 below the first row.
    const pv::Point centre{HALF_HEAD + 130 * column, top - ROW_HEIGHT * row};
    list->addChild(newKnightCell(*knight.row, {.centre = centre, .isGreyed = true, .onTap = choose}).root());
    ++index;
  }
  ui.setVisible("nobody", knights.empty());
}

/// Only the last condition of friendliness or renown counts here. The server checks them all.
bool MethodRecruit::meetsConditions() const {
  using enum Define::ECondType;
  const KnightRow* row = knighterrantconfig::find(chosen_.id);
  if (!row) return false;
  // Stays false for a knight whose row names neither condition, and the recruit button then does
  // nothing. Friendliness is the value stored at the tap, while renown is read afresh.
  bool isMet = false;
  for (const Cond& need : row->conds) {
    if (need.cond == ctKeFriendly) isMet = need.value <= chosen_.friendly;
    if (need.cond == ctRenown) isMet = need.value <= Cache::playerCache().getRenown();
  }
  return isMet;
}
