/*
 * Fills the training page for the position picked in the selector. Choosing a knight builds the
 * pages of all four tabs at once, so a tab only switches which panel is visible and records the
 * page in HeroCache. knightId_ ties the parts together: refreshes look the knight up by it, and
 * the practice view is opened for it. Later updates renew single pages without going through the
 * selection again.
 */
#include "app/modules/Hero/Components/HeroFrameLayerView.h"

#include <algorithm>

#include "app/common/StringUtil.h"
#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/public/SkillPracticeView.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/Components/KnightLevelPage.h"
#include "app/modules/Hero/Components/KnightMartialPage.h"
#include "app/modules/Hero/Components/KnightQualityPage.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Skills.h"
#include "engine/widgets/ScrollView.h"

using namespace EventType;
using Cache::heroCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int PLAYER = 1;  // the position in the selector
constexpr LayoutTabs TABS{
    .prefix = "btn_level", .count = 4, .dimCaption = "level_text", .brightCaption = "level_textNum"};
constexpr std::pair<TrainingPage, const char*> PAGES[] = {{TrainingPage::none, "role_skill_bg"},
                                                          {TrainingPage::level, "level_frame_bg"},
                                                          {TrainingPage::quality, "aptitude_frame_bg"},
                                                          {TrainingPage::martial, "martial_frame_bg"},
                                                          {TrainingPage::karma, "lot_frame_bg"}};

// Position 2 is the first knight: 2 - 1 - 1 gives index 0. The player's own position gives -1 and
// so no knight, as does one past the team. The result is a copy, because the team list is local.
std::optional<Knight> knightAt(int position) {
  const std::vector<Knight> team = heroCache().getTeamHeroData();
  const int index = position - PLAYER - 1;
  if (index < 0 || index >= std::ssize(team)) return std::nullopt;
  return team[static_cast<std::size_t>(index)];
}

Layout newKarmaRow(const KnightConfig::Karma& karma) {
  const Layout row = Layout::load(ResDefine::HEROLOTITEM_LAYOUT_PATH_HEROLOTITEM);
  row.setText("lot_title", karma.name);
  const std::string effect = karma.friendIdAttr.empty() ? "" : karma.friendIdAttr.front().desc;
  const std::string markup = formatText("%s\n<font style={color='#9F7744'}>%s</font>",
                                        HeroCache::gerKnightNameByIdList(karma.keGroup), effect);
  row.setChild("lot_text", PVUI::newRichText({.anchorPoint = {0, 0.5},
                                              .text = markup,
                                              .style = {.size = 20, .outline = 0, .verticalSpace = 6}}));
  return row;
}

void backToList() {
  heroCache().setHeroFrameLayerShow(false);
  closeModule(ModuleType::HERO);
  openModule(ModuleType::HERO, {.values = HeroOpening{HeroOpening::LIST}});
}

void openFormations() {
  openDimmedView(UIMap::METHODLAYER);
  heroCache().setOpenView(TrainingPage::none);
}

}  // namespace

HeroFrameLayerView::HeroFrameLayerView() : Component(ResDefine::HEROFRAMELAYER_LAYOUT_PATH_HEROFRAMELAYER) {}

void HeroFrameLayerView::setUp() {
  ui.get<pv::Widget>("Panel_1")->onTouch([this](pv::Widget&, pv::TouchPhase) { showHeroTips(); });
  ui.onTap("btn_left", backToList);
  ui.onTap("btn_right", openFormations);
  // The tab number is cast to TrainingPage here and back in selectTab, so the enumerators must
  // match the numbers of the tabs.
  TABS.onTap(ui, [this](int tab) { selectTab(static_cast<TrainingPage>(tab)); });
  TABS.select(ui, 1);
  showPlayerSkills();
  ShowKuightView(PLAYER);
}

// Is called once, from setUp, since it adds cells without removing earlier ones. The slot count
// starts again at 1 in each column, so the cells stand at x 70, 180, 290 and so on.
void HeroFrameLayerView::showPlayerSkills() {
  constexpr double COLUMN_Y[] = {280, 90};
  for (int column = 0; column < std::ssize(COLUMN_Y); ++column) {
    for (int slot = 1; const std::uint32_t skillId : Cache::skillCache().getReportedColumn(column)) {
      const Layout cell = Layout::load(ResDefine::HEROSKILLFRAME_LAYOUT_PATH);
      cell.root()->setAnchorPoint({0.5, 0.5});
      cell.root()->setPosition(110 * slot++ - 40, COLUMN_Y[column]);
      ui.get("role_skill_bg")->addChild(cell.root());
      const Skill* skill = skillReader::getSkillConfig(skillId);
      // The frame is already in place, so a slot without a known skill stays visible as an empty
      // one and the next keeps its position.
      if (!skill) continue;
      cell.setText("skill_text", skill->name);
      cell.setPicture("skill_node", ResDefine::getSkillPath(skill->icon));
    }
  }
}

void HeroFrameLayerView::showPage(TrainingPage page) {
  TABS.setVisible(ui, page != TrainingPage::none);
  for (const auto& [each, name] : PAGES) ui.setVisible(name, each == page);
}

void HeroFrameLayerView::selectTab(TrainingPage page) {
  TABS.select(ui, static_cast<int>(page));
  showPage(page);
  heroCache().setOpenView(page);
}

// For the player knightId_ becomes 0 and the knight's panels are hidden, though their pages stay.
// A position beyond the team returns before anything changes, so the earlier choice remains. A
// knight opens on the level tab, whichever was open before.
void HeroFrameLayerView::ShowKuightView(int position) {
  if (position == PLAYER) {
    knightId_ = 0;
    return showPage(TrainingPage::none);
  }
  const std::optional<Knight> knight = knightAt(position);
  if (!knight) return;
  knightId_ = knight->id;
  selectTab(TrainingPage::level);
  levelLayerView(*knight);
  martialLayerView(*knight);
  aptitudeLayerView(*knight);
  lotLayerView(*knight);
}

void HeroFrameLayerView::updataKnightInfo(TrainingPage page) {
  const Knight* knight = heroCache().getKnight(knightId_);  // by id, since a new level may reorder the team
  if (!knight) return;
  if (page == TrainingPage::level) {
    levelLayerView(*knight);
    martialLayerView(*knight);  // the skills have the knight's level
    dispatchEvent(UPDATA_HERO_LIST);
  } else if (page == TrainingPage::quality) {
    aptitudeLayerView(*knight);
  }
}

void HeroFrameLayerView::levelLayerView(const Knight& knight) {
  ui.setChild("level_frame_bg", pv::make<KnightLevelPage>(knight));
}

void HeroFrameLayerView::aptitudeLayerView(const Knight& knight) {
  quality_ = pv::make<KnightQualityPage>(knight);
  ui.setChild("aptitude_frame_bg", quality_);
}

void HeroFrameLayerView::martialLayerView(const Knight& knight) {
  martial_ = pv::make<KnightMartialPage>(knight, [this] { openPractice(); });
  ui.setChild("martial_frame_bg", martial_);
}

void HeroFrameLayerView::lotLayerView(const Knight& knight) {
  constexpr double WIDTH = 675, MIN_HEIGHT = 385, ROW_HEIGHT = 100;
  const auto& karmas = knighterrantconfig::get().karmasInfos;
  const auto list = ui.get<pv::ScrollView>("lot_ScrollView");
  // Each bond takes 100 units and the area is at least 385 high: five bonds give 500 with rows at
  // 410, 310, 210, 110 and 10, two give 385 with rows at 295 and 195.
  const double height = std::max(MIN_HEIGHT, ROW_HEIGHT * static_cast<double>(knight.row->karmas.size()));
  list->removeAllChildren();
  list->setInnerContainerSize({WIDTH, height});
  double y = height - 90;
  for (const int id : knight.row->karmas) {
    // An id without a config entry leaves no gap between rows, since y moves only after a row is
    // added.
    if (!karmas.contains(id)) continue;
    const Layout row = newKarmaRow(karmas.at(id));
    row.placeAt({0, y});
    list->addChild(row.root());
    y -= ROW_HEIGHT;
  }
}

void HeroFrameLayerView::showHeroTips() {
  if (quality_) quality_->hideTip();
}

void HeroFrameLayerView::openPractice() {
  const auto practice =
      SkillPracticeView::create({.skill = heroCache().getKnightXinFaData(knightId_), .knightId = knightId_});
  ui.setChild("practice_node", practice);
  // Held weakly, so this view does not keep the practice view alive after the layout has dropped
  // it. Its knight is noted apart because another may be chosen while it is open.
  practice_ = practice;
  practiceKnightId_ = knightId_;
}

void HeroFrameLayerView::updataPracticeView(int knightId) {
  // The title follows the chosen knight, the practice view the one it was opened for, so either
  // may need the refresh without the other.
  if (martial_ && knightId == knightId_) martial_->showTitle();
  const auto practice = practice_.lock();
  if (practice && practice->isRunning() && knightId == practiceKnightId_)
    practice->updataPracticeView(heroCache().getKnightXinFaData(knightId));
}
