/*
 * Shows up to four arts of a knight as buttons, and the details of the selected one. Set-up
 * gathers the skills and then the inner art into one list, whose order decides both the button and
 * what counts as the inner art. `select` is the single path to the details, and it needs an index
 * whose entry is not null.
 */
#include "app/modules/Hero/Components/KnightMartialPage.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Skills.h"

using Cache::heroCache;
using Lang::ClientTexts;

namespace {

constexpr std::size_t BUTTONS = 4;

std::string buttonName(std::size_t index) { return "btn_martial_" + std::to_string(index + 1); }

void openStudy() {
  heroCache().setHeroFrameLayerShow(false);
  heroCache().setOpenView(TrainingPage::none);
  closeModule(ModuleType::HERO);
  openView(UIMap::SKILL_HERO, {.openType = Define::OPEN_WINDOWS_SCALE, .swallowTouch = false});
}

}  // namespace

KnightMartialPage::KnightMartialPage(Knight knight, std::function<void()> onPractice)
    : Component("0_UIEdit/heroframelayer_martial.layout"),
      knight_(std::move(knight)),
      onPractice_(std::move(onPractice)) {}

void KnightMartialPage::setUp() {
  for (const int id : knight_.row->skills) skills_.push_back(skillReader::getSkillConfig(id));
  // The inner art must be added last, since `isInnerArt` goes by position. This also means that
  // the list is never empty. With three skills the inner art falls on the fourth button.
  skills_.push_back(skillReader::getSkillConfig(knight_.xinfaSkillId));
  for (std::size_t index = 0; index < std::min(BUTTONS, skills_.size()); ++index) {
    // Without a config row the button gets no tap handler, which keeps `select` from dereferencing
    // null.
    if (!skills_[index]) continue;
    const Layout button = ui.in(buttonName(index));
    button.setPicture("skill_node", ResDefine::getSkillPath(skills_[index]->icon));
    button.onTap([this, index] { select(index); });
  }
  ui.onTap("btn_practice", onPractice_);
  ui.onTap("btn_replace", openStudy);
  if (skills_.front()) select(0);
}

void KnightMartialPage::select(std::size_t index) {
  selected_ = index;
  ui.setVisible("btn_practice", isInnerArt(index));
  ui.setVisible("btn_replace", isInnerArt(index));
  ui.get("chosen")->setPosition(ui.get(buttonName(index))->getPosition());
  showTitle();
  setSkillPropert(*skills_[index]);
}

void KnightMartialPage::showTitle() {
  const Skill* skill = skills_[selected_];
  if (!skill) return;
  // The inner art's level comes from the cache, because practice raises it while the page is open;
  // the other skills use the level in the knight's copy.
  const int level = isInnerArt(selected_) ? heroCache().getKnightXinFaData(knight_.id).level : knight_.level;
  ui.setText("martial_title", formatText("%s  %d%s", skill->name, level, ClientTexts("method_lv_text")));
}

void KnightMartialPage::setSkillPropert(const Skill& skill) {
  const auto textOf = [](const AttrValue& attr) {
    return formatText("%s+%d", Define::PLAYER_PROPERTY_NAME(attr.type), attr.value);
  };
  const std::vector<AttrValue>& attrs = skill.staticAttrs;
  ui.setText("cd_text", std::to_string(skill.layer().cd) + ClientTexts("common_combat_huihe"));
  ui.setText("effect_text", skill.layer().resultDesc);
  // The first and the last attribute are shown. With a single attribute these are the same, so the
  // second line stays blank.
  ui.setText("propert_1", attrs.empty() ? "" : textOf(attrs.front()));
  ui.setText("propert_2", attrs.size() < 2 ? "" : textOf(attrs.back()));
}
