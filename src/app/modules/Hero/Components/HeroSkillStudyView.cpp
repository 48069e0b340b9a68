/*
 * Lists the player's inner arts in rows that unfold, and asks the server to teach the chosen one
 * to a knight for study points. The rows are built once and hold nothing but their position; their
 * texts are filled in by `updateView`, which runs at the end of the set-up and again on later
 * updates. A tap on a row sets both the choice and the unfolded row, and the study button works on
 * the choice. Prices, points and the knight's present art are read from the caches at each use.
 */
#include "app/modules/Hero/Components/HeroSkillStudyView.h"

#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/custom/LayoutRows.h"
#include "app/gamebase/pvui/public/SkillPracticeView.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Skills.h"

using Cache::playerCache;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr PVUI::UnfoldingRows ROWS{.rowHeight = 94, .detailHeight = 310};
constexpr double BAR_END = 620;
constexpr std::int64_t FULL_BAR = 10000;  // study points

// The price depends on the art's own level; an art without a config row counts as 0.
std::int64_t costOf(const LearnedSkill& art) {
  const Skill* config = skillReader::getSkillConfig(art.uid);
  return config ? config->lilianCost(art.level) : 0;
}

/// The inner art of a row; nothing if the list has shrunk meanwhile.
std::optional<LearnedSkill> listedArt(std::size_t index) {
  // The list is fetched anew on each call, so a position that was valid when the row was built has
  // to be checked against the present size.
  const std::vector<LearnedSkill> arts = Cache::skillCache().getSkillXinFa();
  return index < arts.size() ? std::optional(arts[index]) : std::nullopt;
}

}  // namespace

HeroSkillStudyView::HeroSkillStudyView() : Screen(ResDefine::SKILLSTUDY_LAYOUT_PATH) {}

void HeroSkillStudyView::setUp(const std::any&) {
  knightId_ = Cache::heroCache().getClickHeroId();  // now, since opening the bag resets it
  const Knight* knight = Cache::heroCache().getKnight(knightId_);
  ui.onTap("close_btn", [this] { closeView(); });
  ui.setText("title", ClientTexts("skill_study_title", knight ? knight->row->name : ""));
  ui.setText("skillStudyMasterName", playerCache().getRoleName());
  ui.setText("skillStudyLearn", ClientTexts("skill_text_store"));
  ui.get("skillStudyLearn")->setPositionX(BAR_END);  // no number follows it here
  ui.setText("study_maxNum", "/" + std::to_string(FULL_BAR));

  ui.setVisible("skillExpendBtnOne", true);
  ui.get("skillExpendBtnOne")->setPositionX(ui.root()->getContentSize().width / 2);
  ui.setText("skillExpendBtnOne", ClientTexts("skill_study_congxiu"));
  ui.onTap("skillExpendBtnOne", [this] { study(); });
  listen(EventType::ACTOR_NATURE, &HeroSkillStudyView::showStudyPoints);
  fillList();
  createBigItem();
  // The rows have no texts until this call.
  updateView({});
}

void HeroSkillStudyView::updateView(const std::any&) {
  showStudyPoints();
  // A row whose position is now past the end of the list keeps its last texts.
  for (std::size_t index = 0; index < rows_.size(); ++index)
    if (const auto art = listedArt(index)) fillHeading(rows_[index], *art);
  if (expanded_) updateCurSkillItem(*expanded_);
}

void HeroSkillStudyView::showStudyPoints() {
  const std::int64_t points = playerCache().getLilian();
  ui.setText("study_num", points);
  // 2500 points fill a quarter of the bar. The value is not capped here, so 12000 points ask for
  // 120 percent.
  ui.setPercent("LoadingBar_1", 100.0 * static_cast<double>(points) / FULL_BAR);
}

/// The art that the knight has already has no price.
void HeroSkillStudyView::fillHeading(const Layout& row, const LearnedSkill& art) const {
  // For a knight without a record the id is empty and equals no art, so the rows then show prices.
  const bool isKnown = Cache::heroCache().getKnightXinFaId(knightId_) == art.uid;
  row.setText("skillName", art.name);
  row.setText("skillLv", isKnown ? ClientTexts("skill_study_already") : "0/1");
  row.setText("learnNum", isKnown ? "" : std::to_string(costOf(art)) + ClientTexts("skill_text_xuedian"));
}

void HeroSkillStudyView::fillList() {
  const RowOptions options{.layout = ResDefine::SKILLSTUDYONEITEM_LAYOUT_PATH, .height = ROWS.rowHeight};
  ui.setRows("ScrollView_2", Cache::skillCache().getSkillXinFa(), options,
             [this](const Layout& row, const LearnedSkill&) {
               // The size is taken before the row is added, which makes it this row's own index.
               row.onTap("touchBtn", [this, index = rows_.size()] { updataSkillTowView(index); });
               rows_.push_back(row);
             });
}

void HeroSkillStudyView::createBigItem() {
  detail_ = Layout::load(ResDefine::SKILLSTUDYTWOITEM_LAYOUT_PATH);
  detail_.root()->setName("detail");
  detail_.root()->setVisible(false);
  // This dereferences `expanded_`, so the panel must be hidden whenever no row is unfolded.
  detail_.onTap([this] { updataSkillTowView(*expanded_); });
  detail_.setVisible("casting", false);  // inner arts are never cast, which leaves their text more room
  detail_.get("skillTipText")->setContentSize({528, 0});
  ui.get("ScrollView_2")->addChild(detail_.root());
}

void HeroSkillStudyView::updataSkillTowView(std::size_t index) {
  // Folding a row keeps it chosen. A first tap on row 2 sets both values to 2; a second tap
  // empties `expanded_` but leaves `chosen_` at 2, so the study button still works; a tap on row 3
  // then sets both to 3.
  chosen_ = index;
  expanded_ = expanded_ == index ? std::nullopt : chosen_;
  ROWS.arrange(*ui.get<pv::ScrollView>("ScrollView_2"), rows_, detail_, expanded_);
  if (expanded_) updateCurSkillItem(index);
}

void HeroSkillStudyView::updateCurSkillItem(std::size_t index) {
  const std::optional<LearnedSkill> art = listedArt(index);
  if (!art) return;
  const Skill* config = skillReader::getSkillConfig(art->uid);
  fillHeading(detail_, *art);
  detail_.setText("skillTipText", config ? config->layer().resultDesc : "");
}

void HeroSkillStudyView::study() {
  if (!chosen_) return MsgManager::showRollTipsMsg("请选择学习的技能");
  const std::optional<LearnedSkill> art = listedArt(*chosen_);
  // Empty if the knight has no record. In that case, or if the art has left the list, the tap is
  // ignored without a message.
  const std::optional<int> present = Cache::heroCache().getKnightXinFaId(knightId_);
  if (!art || !present) return;
  if (*present == art->uid) return MsgManager::showRollTipsMsg(ClientTexts("skill_study_already"));
  if (playerCache().getLilian() < costOf(*art)) return MsgManager::showRollTipsMsg("学点不足");
  // The id is copied now, so the request names the art that the question named, even if the list
  // changes before the player answers. Nothing is sent until the window calls back.
  const auto send = [this, skillId = art->uid] {
    dispatchEvent(EventType::HERO_KEUP_LEVEL, {.id = knightId_, .skillId = skillId});
  };
  PVUI::tipsWindowShow(
      {.text = ClientTexts("skill_study_tips", skillReader::getSkillName(*present), art->name),
       .btnNum = 2,
       .callfunc = owned(send)});
}
