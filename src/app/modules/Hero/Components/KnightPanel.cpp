/*
 * Draws one knight in detail and sends the requests of its buttons. `show` records the id and the
 * status, resets what an earlier knight may have changed, and then fills the panel either with the
 * knight's data or with question marks. The recruit button acts on the recorded status, while the
 * conditions can be refreshed on their own from the cache. Tips and gift bubbles are opened by
 * taps and closed through `closeTips`.
 */
#include "app/modules/Hero/Components/KnightPanel.h"

#include "app/common/Lang.h"
#include "app/common/langReader.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Models.h"
#include "config/Skills.h"
#include "engine/nodes/DrawNode.h"

using namespace EventType;
using Cache::heroCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr int SKILL_SLOTS = 4, INNER_ART_SLOT = 2, GIFT_SLOTS = 3;
constexpr int FLOWERS = 25, FLOWERS_A_STAGE = 5;
constexpr int FIRST_GRADE_NAME = 102069;
constexpr pv::Color MET{38, 155, 45}, UNMET{137, 98, 29};

std::string numbered(const char* prefix, int number) { return prefix + std::to_string(number); }

/// Null for a slot without a skill.
const Skill* skillInSlot(const Knight& knight, int slot) {
  // The inner art sits between the skills, so the slots after it are shifted by one: slot 1 shows
  // skills[0], slot 3 skills[1] and slot 4 skills[2].
  const std::vector<int>& skills = knight.row->skills;
  if (slot == INNER_ART_SLOT) return skillReader::getSkillConfig(knight.xinfaSkillId);
  const auto index = static_cast<std::size_t>(slot < INNER_ART_SLOT ? slot - 1 : slot - 2);
  return index < skills.size() ? skillReader::getSkillConfig(skills[index]) : nullptr;
}

std::vector<int> likedGiftTypes(const KnightRow& row) {
  std::vector<int> types;
  // Gifts of the first two degrees are joined in that order, so the best liked degree in the row's
  // order fills the places first. Rows with fewer degrees are allowed.
  for (std::size_t degree = 0; degree < 2 && degree < row.DegreeOfPreference.size(); ++degree)
    std::ranges::copy(row.DegreeOfPreference[degree].gifts, std::back_inserter(types));
  return types;
}

const char* stagePicture(int friendLevel) {
  using namespace ResDefine;
  static constexpr const char* pictures[] = {HERO_FRIENDLY_1, HERO_FRIENDLY_2, HERO_FRIENDLY_3,
                                             HERO_FRIENDLY_4, HERO_FRIENDLY_5, HERO_FRIENDLY_6};
  // Rounds up to stages of five levels: levels 1 to 5 give stage 1, level 6 gives (6 + 4) / 5 = 2,
  // and level 25 gives 5. A stage outside the table, such as 0 for a stranger, falls back on the
  // first picture.
  const int stage = (friendLevel + FLOWERS_A_STAGE - 1) / FLOWERS_A_STAGE;
  return pictures[stage >= 1 && stage <= std::ssize(pictures) ? stage - 1 : 0];
}

}  // namespace

KnightPanel::KnightPanel(std::function<void()> onComments)
    : Component("0_UIEdit/herolayer_panel.layout"), onComments_(std::move(onComments)) {}

void KnightPanel::setUp() {
  ui.onTap("btn_evaluate", onComments_);
  ui.onTap("btn_recruit", [this] { recruit(); });
  // The id is read at the tap, so the window opens for the knight shown at that moment.
  ui.onTap("btn_give_gift", [this] {
    const View::Mask mask{.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true};
    openView(UIMap::HERO_GIVE_GIFT_VIEW, mask, knightId_);
  });
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot)
    ui.onTap(numbered("aptitude_", slot), [this, slot] { skillBtnTipShow(slot); });
  for (int slot = 1; slot <= GIFT_SLOTS; ++slot)
    ui.onTap(numbered("gift_btn_", slot), [this, slot] { showGitContent(slot); });
}

void KnightPanel::show(int knightId) {
  const Knight* knight = heroCache().getKnight(knightId);
  knightId_ = knightId;
  isStranger_ = !knight;
  // A stranger is given the status `known` as a placeholder; its recruit button is hidden all the
  // same, because `setPropertyShow` also looks at whether there is a record.
  knightInTeam_ = knight ? knight->inTeam : KnightStatus::known;
  const bool isInTeam = knightInTeam_ == KnightStatus::inTeam;
  // These nodes are switched on again here because `showConditions` hides some of them for a
  // knight with fewer than two conditions. It also overwrites the caption, which is why that is
  // reset below.
  for (const char* name : {"team_condition", "amity_degree", "amity_degree_text", "fame_bg", "fame_text"})
    ui.setVisible(name, !isInTeam);
  ui.setText("missing_friendship", "");
  ui.setVisible("enqueueText", isInTeam);
  ui.setText("amity_degree", "友好度");
  ui.setChild("hero_node",
              newKnightFigure(knightId, knight != nullptr, modelResReader::getModelUIScale(knightId)));
  // This has to follow the change of `knightInTeam_`, which it reads, and come before
  // `showKnight`, which hides the skill pictures of empty slots again.
  setPropertyShow(knight != nullptr);
  if (knight)
    showKnight(*knight);
  else
    showStranger();
}

void KnightPanel::setPropertyShow(bool show) {
  for (const char* name :
       {"btn_evaluate", "hero_level_text", "hero_xiuwei_text", "hero_xiuwei", "btn_give_gift"})
    ui.setVisible(name, show);
  ui.setVisible("btn_recruit", show && knightInTeam_ != KnightStatus::inTeam);
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot)
    ui.in(numbered("aptitude_", slot)).setVisible("skill_img", show);
}

void KnightPanel::showStranger() {
  for (const char* name : {"name_text", "aptitude_text"}) ui.setText(name, " ?\n ?\n ?");
  for (const char* name : {"graph_text", "amity_degree_text", "fame_text"}) ui.setText(name, "???");
  for (const char* name : {"amity_degree_text", "fame_text"}) ui.setColor(name, UNMET);
  // Takes away the chart of the knight shown before.
  ui.setChild("chart", nullptr);
  showFlowers(0);
  ui.setText("friendly_name", "");
  showLikedGifts({});
}

void KnightPanel::showKnight(const Knight& knight) {
  const KnightRow& row = *knight.row;
  ui.setText("name_text", row.name);
  // Grades count from 1 and their names lie in a row: grade 1 reads text 102069, grade 3 reads
  // 102071.
  ui.setText("aptitude_text", langReader::getString(FIRST_GRADE_NAME + row.grade - 1));
  ui.setText("graph_text", formatText("%d/%d", knight.quality, row.maxQuality));
  ui.setText("hero_level_text", numbered("LV.", knight.level));
  ui.setText("hero_xiuwei_text", knight.fightValue);
  ui.setText("btn_recruit", knight.inTeam == KnightStatus::known ? "招募" : "入队");
  const int next = HeroCache::getKnightFriendLevel(knight.friendly);  // 0 beyond the last one
  const auto* reached = HeroCache::getKnightFriendLy(knight.friendly);
  // A 0 means that the last level has been passed, so the number of levels in the table is used
  // instead. Passing the 0 on would show no flowers for the friendliest knights.
  showFlowers(next > 0 ? next : static_cast<int>(knighterrantconfig::get().friendlys.size()));
  ui.setText("friendly_name", reached ? reached->name : "");
  showLikedGifts(likedGiftTypes(row));
  showConditions(knight);
  showChart(row.dimension);
  for (int slot = 1; slot <= SKILL_SLOTS; ++slot) {
    const Layout place = ui.in(numbered("aptitude_", slot));
    const Skill* skill = skillInSlot(knight, slot);
    place.setVisible("skill_img", skill != nullptr);
    if (skill) place.setPicture("skill_img", ResDefine::getSkillPath(skill->icon));
  }
}

void KnightPanel::showFlowers(int friendLevel) {
  ui.setPicture("hero_friendly_img", stagePicture(friendLevel));
  for (int flower = 1; flower <= FLOWERS; ++flower)
    ui.setVisible(numbered("flower_", flower), flower <= friendLevel);
}

void KnightPanel::showLikedGifts(const std::vector<int>& giftTypes) {
  for (int slot = 1; slot <= GIFT_SLOTS; ++slot) {
    // Places beyond the end of the list look up type 0. A place whose type has no name is hidden,
    // and gifts after the third are not shown.
    const int type = slot <= std::ssize(giftTypes) ? giftTypes[static_cast<std::size_t>(slot - 1)] : 0;
    const auto name = HeroCache::getKnightLoveItemName(type);
    const Layout place = ui.in(numbered("love_item_", slot));
    place.root()->setVisible(name.has_value());
    if (!name) continue;
    place.setPicture("gift_img", formatText("%shero_img_love_%d.png", ResDefine::HERO_PATH, type));
    place.setText("gift_content_text", *name);
  }
}

void KnightPanel::updateConditions() {
  const Knight* knight = heroCache().getKnight(knightId_);
  // A knight met since the last `show` is still drawn as a stranger, so its conditions are left
  // alone until the panel is drawn as a whole. This keeps real values from appearing among
  // question marks.
  if (knight && !isStranger_) showConditions(*knight);
}

void KnightPanel::showConditions(const Knight& knight) {
  const std::vector<Cond>& conds = knight.row->conds;
  // Both conditions are read by position, friendliness first and renown second, so a shorter list
  // counts as having none.
  if (conds.size() < 2) {
    ui.setText("amity_degree", "无");
    for (const char* name : {"amity_degree_text", "fame_text", "fame_bg"}) ui.setVisible(name, false);
    return;
  }
  const std::int64_t friendly = conds[0].value, renown = conds[1].value;
  const auto* level = HeroCache::getKnightFriendLy(friendly);
  ui.setText("amity_degree_text", level ? level->name : "");
  ui.setColor("amity_degree_text", knight.friendly >= friendly ? MET : UNMET);
  // The shortfall is shown just for a knight not yet recruited. If 300 is needed and the knight
  // stands at 240, the text names 60; at 300 or more it is blank and the colour changes to `MET`.
  const bool isMissing = knight.inTeam == KnightStatus::known && knight.friendly < friendly;
  ui.setText(
      "missing_friendship",
      isMissing ? formatText(Lang::ClientTexts("hero_missing_friendship"), friendly - knight.friendly) : "");
  ui.setText("fame_text", renown);
  ui.setColor("fame_text", Cache::playerCache().getRenown() >= renown ? MET : UNMET);
}

void KnightPanel::showChart(const std::vector<int>& dimension) {
  static constexpr pv::Point axes[] = {{-91, 18}, {0, 84}, {91, 18}, {55, -84}, {-55, -84}, {-84, 20}};
  std::vector<pv::Point> fan{{0, 0}};  // from the origin, since the shape may be concave
  for (std::size_t axis = 0; axis < std::size(axes); ++axis) {
    // Each value moves its corner along its axis: half of `MAX_DIMENSION` on the second axis gives
    // (0, 42). The index wraps round, so with five values the sixth corner takes the first value
    // again and closes the fan beside the first corner. The list must not be empty, as its size is
    // the divisor.
    const double share = static_cast<double>(dimension[axis % dimension.size()]) / KnightRow::MAX_DIMENSION;
    fan.push_back({axes[axis].x * share, axes[axis].y * share});
  }
  const auto chart = pv::make<pv::DrawNode>();
  chart->drawPolygon(std::move(fan), {255, 248, 202});
  ui.setChild("chart", chart);
}

void KnightPanel::recruit() {
  // The status decides the request: a knight who is merely known is recruited, and a recruited one
  // is asked into the team. A knight in the team matches neither test. The status is the one
  // recorded by `show`, in step with the button's caption.
  if (knightInTeam_ == KnightStatus::known) dispatchEvent(HERO_RECRUIT_HERO, {knightId_});
  if (knightInTeam_ == KnightStatus::recruited) dispatchEvent(HERO_RECRUIT_KNIGHT, {knightId_});
}

void KnightPanel::closeTips() {
  ui.setChild("skillTip", nullptr);
  for (int slot = 1; slot <= GIFT_SLOTS; ++slot)
    ui.in(numbered("love_item_", slot)).setVisible("gift_content", false);
}

void KnightPanel::showGitContent(int slot) {
  // Closing first means that no more than one gift bubble is open, and that a skill tip does not
  // stay beside it.
  closeTips();
  ui.in(numbered("love_item_", slot)).setVisible("gift_content", true);
}

void KnightPanel::skillBtnTipShow(int slot) {
  const Knight* knight = heroCache().getKnight(knightId_);
  // The knight is looked up again at the tap. A stranger or an empty slot yields no skill, and a
  // tip that is already open then stays.
  const Skill* skill = knight ? skillInSlot(*knight, slot) : nullptr;
  if (!skill) return;
  const Layout tip = Layout::load(ResDefine::HEROSKILLSTATE_LAYOUT_PATH);
  tip.setText("Text_1", skill->name);
  tip.setText("cdCount", skillReader::getSkillCommonCd(skill->id));
  tip.setText("skillInfo", skill->desc);
  tip.root()->setAnchorPoint({0.5, 0.5});
  // The tip moves 90 to the right for each slot, so slot 1 puts it at 0 and slot 3 at 180.
  tip.root()->setPosition(90 * (slot - 1), 0);
  ui.setChild("skillTip", tip.root());
}
