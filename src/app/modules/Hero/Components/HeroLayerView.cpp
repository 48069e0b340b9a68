/*
 * Draws a scrollable grid with the knights of one grade, next to a panel that shows a single
 * knight. A tab refills the grid from the config table and the hero cache, while a tap on a cell
 * hands that knight's id to the panel. The panel is the one record of who is shown, and the marks
 * in the grid are derived from it, so it must exist before the grid is first drawn. The page also
 * opens the comments, passes news on to them and to the gift window, and plays the flower effect
 * as a chain of steps.
 */
#include "app/modules/Hero/Components/HeroLayerView.h"

#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/modules/Hero/Components/HeroAppraiseView.h"
#include "app/modules/Hero/Components/HeroGiveGiftView.h"
#include "app/modules/Hero/Components/KnightPanel.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Method/MethodCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/scene/Action.h"
#include "engine/widgets/ScrollView.h"

using namespace EventType;
using Cache::heroCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr LayoutTabs TABS{.prefix = "hero_role_",
                          .count = KnightRow::GRADES,
                          .dimCaption = "role_sort_text",
                          .brightCaption = "role_sort_text_0"};

constexpr int FIRST_KNIGHT = 1011;
constexpr std::size_t COLUMNS = 5, MIN_ROWS = 3;
constexpr double GRID_WIDTH = 680, ROW_ROOM = 166;

// The way that a new flower takes to the branch.
constexpr pv::Point FLOWER_START{127.56, 1050}, ABOVE_BRANCH{197.28, 722.33}, ON_BRANCH{197.28, 672.33};

std::vector<const KnightRow*> getKnightLayerList(int grade) {
  std::vector<const KnightRow*> list;
  for (const KnightRow& row : knighterrantconfig::knightErrants())
    if (row.grade == grade) list.push_back(&row);
  return list;
}

// Cells run from left to right and then down, while y grows upwards from the bottom of the grid.
// Index 7 is column 2 of row 1, so in a grid 498 high its centre is (340, 273).
pv::Point cellCentre(std::size_t index, double gridHeight) {
  const std::size_t column = index % COLUMNS, row = index / COLUMNS;
  return {80 + 130 * static_cast<double>(column), gridHeight - 60 - 165 * static_cast<double>(row)};
}

void openTraining() {
  closeModule(ModuleType::HERO);
  openModule(ModuleType::HERO, {.values = HeroOpening{HeroOpening::TRAINING}});
}

}  // namespace

HeroLayerView::HeroLayerView() : Component("0_UIEdit/herolayer_list.layout") {}

void HeroLayerView::setUp() {
  panel_ = pv::make<KnightPanel>([this] { openComments(); });
  ui.setChild("panel", panel_);
  ui.onTap("hero_forge", openTraining);
  TABS.onTap(ui, [this](int tab) { showTab(tab, 0.02); });
  // Drawing the grid asks the panel for its knight, so the panel has to be in place by now. Its id
  // is still 0 here; the call below chooses a knight and sets the mark.
  showTab(1, 0.2);
  upDataKnightInfo(FIRST_KNIGHT);
}

void HeroLayerView::showTab(int tab, double scrollSeconds) {
  TABS.select(ui, tab);
  // The refill puts the old scroll position back, so the scroll to the top has to come after it.
  updataScollow(tab);
  ui.get<pv::ScrollView>("hero_ScrollView")->scrollToTop(scrollSeconds);
  heroCache().setClickIndex(tab);
  setContentShow();
}

void HeroLayerView::updataScollow(int tab) {
  const auto grid = ui.get<pv::ScrollView>("hero_ScrollView");
  const auto list = getKnightLayerList(tab);
  // Read before the cells go and the inner size changes, then restored below, so that a refill
  // does not move the player's place in the list.
  const double percent = grid->getScrolledPercentVertical();
  // Rows are rounded up, with a minimum of three: 16 knights take (16 + 4) / 5 = 4 rows and a
  // height of 664, and an empty grade still gets 498.
  const double height =
      ROW_ROOM * static_cast<double>(std::max(MIN_ROWS, (list.size() + COLUMNS - 1) / COLUMNS));
  // The old cells must outlive the refill, because each one whose knight is listed again is handed
  // over to its successor at the end. Emptying `cells_` also lets its size serve as the index of
  // the next cell, which relies on ids being unique within a grade.
  const auto replaced = std::exchange(cells_, {});
  grid->removeAllChildren();
  grid->setInnerContainerSize({GRID_WIDTH, height});
  for (const KnightRow* row : list) {
    // Null for a knight the player has not met. One with a record whose status is still `known` is
    // drawn greyed.
    const Knight* knight = heroCache().getKnight(row->id);
    const auto choose = [this, id = row->id] {
      upDataKnightInfo(id);
      setContentShow();
    };
    const Layout cell = newKnightCell(*row, {.centre = cellCentre(cells_.size(), height),
                                             .isKnown = knight != nullptr,
                                             .isGreyed = knight && knight->inTeam == KnightStatus::known,
                                             .isInFormation = Cache::methodCache().isInLineUp(row->id),
                                             .onTap = choose});
    grid->addChild(cell.root());
    cells_[row->id] = cell;
  }
  markShownKnight();
  panel_->updateConditions();
  grid->jumpToPercentVertical(percent);
  for (const auto& [id, cell] : replaced)
    if (const auto same = cells_.find(id); same != cells_.end())
      pv::TouchDispatch::handOver(*cell.root(), same->second.root());
  ui.setVisible("nobody", list.empty());
}

void HeroLayerView::markShownKnight() {
  for (const auto& [id, cell] : cells_) cell.setVisible("mark", id == panel_->getKnightId());
}

void HeroLayerView::upDataKnightInfo(int id) {
  panel_->show(id);
  markShownKnight();
}

void HeroLayerView::redrawPanelOf(int id) {
  if (panel_->getKnightId() == id) panel_->show(id);
}

void HeroLayerView::setContentShow() { panel_->closeTips(); }

void HeroLayerView::openComments() {
  const int id = panel_->getKnightId();
  dispatchEvent(HERO_COMMENT_DATA, {id});
  const auto comments = pv::make<HeroAppraiseView>(id);
  ui.setChild("comments", comments);
  comments_ = comments;
}

void HeroLayerView::updataAppraiseView() {
  // `ui` holds the view and this page has just a weak pointer, so news that arrives after the
  // comments have closed is dropped.
  if (const auto comments = comments_.lock(); comments && comments->isRunning())
    comments->updataScollowItem();
}

void HeroLayerView::updataGiftView(bool hasLevelRisen) {
  refreshView(UIMap::HERO_GIVE_GIFT_VIEW, HeroGiveGiftView::Update{hasLevelRisen});
}

void HeroLayerView::showFlowerEffect(GiftEffect step) {
  using enum GiftEffect;
  // Each step starts the next one. `blossom` leads to `flight`, which moves the flower for half a
  // second and removes it; `ripple` then plays on the branch, and its end redraws the panel. A
  // caller may enter the chain at a later step.
  if (step == flight) {
    const auto flower = playGiftEffect(*this, step, {.position = FLOWER_START, .rotation = -90});
    const auto land = [this, node = flower.get()] {
      node->removeFromParent();
      showFlowerEffect(ripple);
    };
    flower->runAction(pv::Act::sequence({pv::Act::moveTo(0.5, ABOVE_BRANCH), pv::Act::call(land)}));
  } else if (step == ripple) {
    // The id is read when the effect ends, so if the player has tapped another knight meanwhile,
    // that one is redrawn.
    const auto redraw = owned([this] { upDataKnightInfo(panel_->getKnightId()); });
    playGiftEffect(*this, step, {.position = ON_BRANCH, .scale = 0.8, .onEnd = redraw});
  } else {
    const auto fly = owned([this] { showFlowerEffect(flight); });
    playGiftEffect(*this, step, {.position = step == blossom ? ON_BRANCH : FLOWER_START, .onEnd = fly});
  }
}
