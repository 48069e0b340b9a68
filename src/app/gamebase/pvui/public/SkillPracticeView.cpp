/*
 * Fills a layout with one learned skill and turns taps on its two offers into events. Setting up
 * writes what stays fixed for the skill, then calls the refresh, which rewrites the level, effect
 * and cost texts and reads the conditions of the next breakthrough into `needs_`. Both the colour
 * of the breakthrough button and the check at the tap judge by `needs_`, so it has to be rebuilt
 * when the skill or the bag changes. No method here raises the level or stage itself: new values
 * come in through `updataPracticeView`.
 */
#include "app/gamebase/pvui/public/SkillPracticeView.h"

#include "app/common/Lang.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Skill/SkillEvents.h"
#include "config/Skills.h"
#include "engine/scene/Action.h"

using namespace Define;
using EventDispatcher::dispatchEvent;
using Lang::ClientTexts;

namespace {

constexpr std::size_t MAX_TAGS = 4;
constexpr double ITEM_WIDTH = 104, ITEM_HEIGHT = 108;
constexpr double EFFECT_WIDTH_WITHOUT_AREA = 528;
constexpr pv::Color ENOUGH{0x9f, 0xe8, 0xa8}, LACKING{0xff, 0x8a, 0x76};

// Grades count from 1, so grade 6 reads `keys[5]`. A grade outside 1 to 6 gives an empty caption
// instead of a read past the array.
std::string gradeCaption(int grade) {
  static constexpr const char* keys[] = {"skill_class_name8", "skill_tips_rumen",     "skill_tips_jingyao",
                                         "bag_skill_text",    "skill_knowledge_text", "skill_tips_aoyi"};
  return grade >= 1 && grade <= std::ssize(keys) ? ClientTexts(keys[grade - 1]) : "";
}

std::int64_t countInBag(int itemId) { return Cache::packCache().rolePackCache.getItemAllCount(itemId); }

void showTip(const char* key) { MsgManager::showRollTipsMsg(ClientTexts(key)); }

// With 3 owned and 5 needed the row reads "3/5" in the lacking colour; at 5 of 5 it turns to the
// other. The tap handler copies the id and counts the bag again, because the stock may have
// changed since the row was filled.
void fillItem(const Layout& row, const Cond& need) {
  const std::int64_t owned = countInBag(need.id);
  const auto showDetails = [itemId = need.id](ItemCell&) {
    PVUI::itemUseView({.isHave = countInBag(itemId) > 0, .wItemId = itemId});
    return true;  // no tooltip
  };
  row.setChild("icon", newItemCell({.size = 76, .item = {need.id, 1}, .onClick = showDetails}));
  row.setText("count", std::to_string(owned) + "/" + std::to_string(need.value));
  row.setColor("count", owned >= need.value ? ENOUGH : LACKING);
}

}  // namespace

// Goes through every cell, not just the struck ones, so that a grid used before for another skill
// keeps no old marks.
void showStruckCells(const Layout& grid, const std::set<int>& cells) {
  for (int cell = 1; cell <= FORMATION_CELLS; ++cell)
    grid.setVisible("Image_method_" + std::to_string(cell), cells.contains(cell));
}

std::shared_ptr<SkillPracticeView> SkillPracticeView::create(Params params) {
  return pv::make<SkillPracticeView>(std::move(params));
}

SkillPracticeView::SkillPracticeView(Params params)
    : Component(ResDefine::SKILLPRACTICELAYER_LAYOUT_PATH), params_(std::move(params)) {}

void SkillPracticeView::setUp() {
  setName("practice");
  setAnchorPoint({0.5, 0.5});
  ui.get("dusk")->runAction(pv::Act::fadeIn(0.2));  // so that the start of a drag does not flash
  ui.onTap("close", [this] { close(); });
  ui.onTap("levelUp", [this] { levelUp(); });
  ui.onTap("breakThrough", [this] { breakThrough(); });

  const LearnedSkill& skill = params_.skill;
  const Skill* config = skillReader::getSkillConfig(skill.uid);
  ui.setText("name", skill.name);
  ui.setPicture("icon", ResDefine::getSkillPath(skill.icon));
  ui.setText("desc", config ? config->desc : "");
  ui.setText("cd", std::to_string(skillReader::getSkillCommonCd(skill.uid)) + "回合");
  showTags(config ? config->features : std::vector<int>{});
  showStruckCells(ui, SkillCache::getSkillAttackPos(CENTER_CELL, skill.uid));
  for (const char* ofCast : {"coolDown", "area"}) ui.setVisible(ofCast, isActiveSkill(skill.skillClass));
  if (skill.skillClass == ESkillMethodType::smMethodQingGong) showLightSkill();
  // Has to follow both steps that can hide the area, the one for skills that are not active and
  // the one for light skills. The effect text then takes over the free width.
  if (!ui.get("area")->isVisible()) ui.get("effect")->setContentSize({EFFECT_WIDTH_WITHOUT_AREA, 0});
  // `skill` refers to the stored skill, so the assignment in there changes nothing this time. The
  // call is made for the texts and for `needs_`, which the button needs before its first tap.
  updataPracticeView(skill);
  listen(EventType::PACK_INFO, &SkillPracticeView::setScrollwItem);
  listen(EventType::ACTOR_NATURE, &SkillPracticeView::showBreakThrough);
}

// The order is grade, class, then features, and the cut to `MAX_TAGS` drops from the end: of three
// features the third is not shown. Each tag is centred in its quarter of the row, so a width of
// 400 gives the positions 50, 150, 250 and 350. Tags without a caption are hidden.
void SkillPracticeView::showTags(const std::vector<int>& features) {
  std::vector<std::string> captions{gradeCaption(params_.skill.grade),
                                    SKILL_CLASS_NAME[params_.skill.skillClass]};
  for (const int feature : features) captions.push_back(SKILL_FEATURE_NAME[feature]);
  captions.resize(std::min(captions.size(), MAX_TAGS));
  const double step = ui.get("tags")->getContentSize().width / static_cast<double>(MAX_TAGS);
  for (std::size_t i = 0; i < MAX_TAGS; ++i) {
    const Layout tag = ui.in("tag_" + std::to_string(i + 1));
    tag.root()->setVisible(i < captions.size());
    if (i >= captions.size()) continue;
    tag.root()->setPositionX(step * (static_cast<double>(i) + 0.5));
    tag.setText("caption", captions[i]);
  }
}

/// A light skill is only levelled.
void SkillPracticeView::showLightSkill() {
  for (const char* name : {"area", "stage", "breakOffer"}) ui.setVisible(name, false);
  ui.setVisible("lightNote", true);
  // With the breakthrough offer hidden, the level offer moves to the middle of the view.
  ui.get("levelOffer")->setPositionX(getContentSize().width / 2);
}

// Expects the same skill with a new level or stage: name, icon, tags and struck cells are written
// in `setUp` and stay as they are. The skill is stored first, because `levelUpCost` and
// `setScrollwItem` read it from `params_`.
void SkillPracticeView::updataPracticeView(const LearnedSkill& skill) {
  using skillReader::getSkillsubDesc;
  using skillReader::SubDesc;
  params_.skill = skill;
  ui.setText("level", "LV." + std::to_string(skill.level));
  ui.setText("effect", getSkillsubDesc(skill.uid, skill.level, SubDesc::level, skill.stage));
  ui.setText("stageText", getSkillsubDesc(skill.uid, skill.stage, SubDesc::stage));
  ui.setText("levelCost", ClientTexts("skill_expend_lilian", levelUpCost()));
  setScrollwItem();
}

// Also runs when the bag changes. It starts from empty needs and blank texts, since the conditions
// of the new stage may lack a kind that the last one had. A stage without conditions therefore
// leaves level 0, cost 0 and `hasItems` true, which passes the check.
void SkillPracticeView::setScrollwItem() {
  needs_ = {};
  ui.setText("breakCost", "");
  ui.setText("needLevel", "");
  std::vector<Cond> items;
  for (const Cond& need : skillReader::getSkillBreak(params_.skill.uid, params_.skill.stage)) {
    const auto kind = static_cast<ECondType>(need.cond);
    if (kind == ECondType::ctItem) {
      items.push_back(need);
      // One short item is enough: with 5 of 5 of the first and 1 of 2 of the second, `hasItems`
      // ends up false, whatever their order.
      if (countInBag(need.id) < need.value) needs_.hasItems = false;
    } else if (kind == ECondType::ctLilian) {
      needs_.lilian = need.value;
      ui.setText("breakCost", ClientTexts("skill_expend_lilian", need.value));
    } else if (kind == ECondType::ctLevel) {
      needs_.level = need.value;
      ui.setText("needLevel", ClientTexts("skill_need_level", need.value));
      ui.setColor("needLevel", params_.skill.level >= need.value ? ENOUGH : LACKING);
    }
  }
  // As many columns as items puts them all in one row. The minimum of 1 keeps the column count
  // from being 0 when no item is needed.
  const RowOptions cells{.layout = ResDefine::SKILLPRACTICEITEM_LAYOUT_PATH,
                         .height = ITEM_HEIGHT,
                         .columns = std::max<std::size_t>(items.size(), 1),
                         .width = ITEM_WIDTH};
  ui.setRows("items", items, cells, fillItem);
  showBreakThrough();
}

// The colour shows the state at the last refresh; `breakThrough` asks again at the tap and names
// what is missing.
void SkillPracticeView::showBreakThrough() {
  ui.get("breakThrough")->setDiscolored(whyNoBreakThrough() != nullptr);
}

// The price of going on from the current level, or 0 if the skill has no config.
std::int64_t SkillPracticeView::levelUpCost() const {
  const Skill* config = skillReader::getSkillConfig(params_.skill.uid);
  return config ? config->lilianCost(params_.skill.level) : 0;
}

void SkillPracticeView::levelUp() {
  const LearnedSkill& skill = params_.skill;
  const PlayerCache& player = Cache::playerCache();
  if (skill.uid <= 0) return;
  if (player.getLilian() < levelUpCost()) return showTip("skill_notlilian_tips");
  // A skill may run ahead of the player by `SKILL_LEVEL_LEAD` levels. If that were 5, a player of
  // level 30 could raise a skill from 34 to 35, but not from 35. The cost is checked first, so its
  // tip wins when both conditions fail.
  if (skill.level >= player.getLevel() + SKILL_LEVEL_LEAD) return showTip("skill_basics_tips");
  // A companion's request has to carry the companion's id as well; the player's own names just the
  // skill.
  if (params_.knightId != 0)
    dispatchEvent(EventType::HERO_KEUP_LEVEL, {.id = params_.knightId, .skillId = skill.uid});
  else
    dispatchEvent(EventType::SKILL_UPLEVEL_SKILL, {skill.uid});
}

// The first missing condition wins, in the order level, lilian, items. At skill level 10 of a
// needed 20 and with no items, the tip speaks of the level alone.
const char* SkillPracticeView::whyNoBreakThrough() const {
  if (params_.skill.level < needs_.level) return "skill_notlevel_tips";
  if (Cache::playerCache().getLilian() < needs_.lilian) return "skill_notlilian_tips";
  return needs_.hasItems ? nullptr : "skill_notitem_tips";
}

void SkillPracticeView::breakThrough() {
  const LearnedSkill& skill = params_.skill;
  if (skill.uid <= 0) return;
  if (const char* reason = whyNoBreakThrough()) return showTip(reason);
  if (params_.knightId != 0)
    dispatchEvent(EventType::HERO_EXERCISES, {.id = params_.knightId, .skillId = skill.uid});
  else
    dispatchEvent(EventType::SKILL_EXERCISES_SKILL, {skill.uid});
}

void SkillPracticeView::close() {
  removeFromParent();
  if (params_.onClose) params_.onClose();
}
