/*
 * Fills the mount tooltips with rows, reading mounts, souls and power through feature queries and
 * the config readers. Each fill method gets its input and an empty-handed provider, and adds its
 * rows from top to bottom, so the order of the calls is the order on screen. Drawn parts such as
 * the mount model are passed as functions that build the node, and these hold copies of what they
 * need. The helpers at the top turn attribute lists into rows and work out the hint for a soul
 * skill. Nothing here changes a mount: the one button sends an event.
 */
#include "app/modules/ToolTip/Mount/MountTips.h"

#include "app/common/GameDefConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/modules/ToolTip/Equipment/AttrSum.h"
#include "app/modules/ToolTip/Equipment/ReplaceList.h"
#include "app/modules/ToolTip/Mount/MountEvents.h"
#include "app/modules/ToolTip/SkillRow.h"
#include "config/Attrs.h"

using langReader::getString;
using SkillState = MountSoulQueries::SkillState;

namespace {

/// The attributes that a mount can have, in the order in which they are listed.
constexpr std::string_view MOUNT_ATTRIBUTES[] = {
    "maxLife", "physicalAttack", "physicalDefense", "physicalCrit", "hit", "armor", "jouk",
    "crit",    "hurt",           "toughness"};

// Takes the order from MOUNT_ATTRIBUTES, not from the input, and drops values of zero or less. The
// result can therefore be empty.
std::vector<UIPublic::KeyValueRow> rowsOf(const std::vector<AttrValue>& attributes) {
  std::vector<UIPublic::KeyValueRow> rows;
  for (const AttrValue& attribute : AttrSum(attributes).list(MOUNT_ATTRIBUTES))
    if (attribute.value > 0)
      rows.push_back({GameDefConfig::getAttribute(attribute.type), GameDefConfig::getAttrText(attribute)});
  return rows;
}

/// Two columns, filled by turns. The first attribute stands on the right.
void addAttributes(ToolTipProvider& tip, const std::vector<AttrValue>& attributes, double maxWidth) {
  // Serves as the pattern for both columns, so it must be complete, apart from its rows, before it
  // is copied.
  const UIPublic::VBoxLabelParams column{
      .margin = 0,
      .labelParams = {.keyTail = ":", .maxWidth = maxWidth, .style = {.key = tipStyle("text_normal1")}}};
  std::vector columns{column, column};
  std::size_t shown = 0;
  // The counter goes up before it is used: three rows go to columns 1, 0 and 1, so the right one
  // gets the first and third and the left one the second.
  for (const auto& row : rowsOf(attributes)) columns[++shown % 2].dataProvider.push_back(row);
  tip.content.vBoxLabelContainer({.margin = 16, .dataProvider = columns});
}

pv::Node::Ptr newMountArea(int mountCode, std::int64_t power) {
  auto area = PVUI::newWidget({.width = 280, .height = 280});
  const auto mount = UIPublic::newMountModel({.x = 140, .y = 80, .modelId = mountCode});
  mount->setScale(0.65);
  area->addChild(mount);
  area->addChild(UIPublic::newPowerInfo({.x = 140, .y = 250, .text = power, .ignoreAutoUpdate = true}));
  return area;
}

/// Empty if there is no next step.
std::string nextStepText(const MountSoulQueries::SkillItem& config, SkillState state) {
  // In this state there is no hint at all, and the caller then leaves out the divider too.
  if (state == SkillState::SKILL_STATE_NONE) return {};
  if (state == SkillState::SKILL_STATE_INACTIVE)
    return getString(106617, config.soulName);  // awaken %s first
  // Looks for the item that follows this level within the same type. At the last level there may
  // be none, which gives an empty text.
  const auto next = featureQueries<MountSoulQueries>().getMountSoulNextSkillItem(config.type, config.level);
  return next ? getString(106618, next->soulName, next->level) : "";  // improves when %s reaches level %s
}

}  // namespace

// Without a position there is nothing to look up, so the list is added with no sources.
void ToolTipMount::fill(const MountSlot& slot, ToolTipProvider& tip) {
  if (!slot.pos) return addReplaceList(tip, {});
  const int pos = *slot.pos;
  // Both functions keep their own copy of the position, so they don't depend on the slot that was
  // passed in.
  addReplaceList(tip, {[pos] { return featureQueries<MountQueries>().getReplaceEquipItem(pos); },
                       [pos] { return featureQueries<MountQueries>().canDressPosition(pos); }});
}

// For a mount card, the item's effect field holds the code of the mount, which also selects the
// model.
void ToolTipMountCard::fill(const ItemSource& source, ToolTipProvider& tip) {
  const ItemRow& card = source.info();
  tip.content.divider();
  // The code and the power are worked out now and copied, because card is a reference into the
  // source and the function that builds the node may outlive it.
  tip.content.add([code = card.effect,
                   power = propCfgsReader::getPower(card.attrs)] { return newMountArea(code, power); },
                  CENTERED);
  tip.content.divider();
  tip.content.label({.text = getString(106624), .style = tipStyle("text_title1")});  // the mount's attributes
  addAttributes(tip, card.attrs, 100);
  // Comes last so that the usual item rows stand below the mount's own.
  _getUseData(source, tip);
}

// One query feeds both the power and the columns. The power is taken from the whole list, while
// the columns leave out what is not above zero.
void ToolTipMountIllusion::fill(const MountLook& look, ToolTipProvider& tip) {
  const auto attributes = featureQueries<MountQueries>().getIllusionAtr(look.mountCode);
  tip.content.label({.text = getString(106604, propCfgsReader::getPower(attributes)),  // power: %s
                     .style = tipStyle("text_title1", 20)});
  addAttributes(tip, attributes, 135);
  tip.content.divider();
  // The suffix appears from level 1 on: a level of 3 adds +3 to the description, and 0 leaves it
  // bare.
  tip.content.richText(
      {.text = look.swallowLevel > 0 ? formatText("%s+%d", look.cardDesc, look.swallowLevel) : look.cardDesc,
       .style = richTipStyle("text_normal3")});
  // The closing hint names the stage that brings this look, so it is only for looks of type 0 that
  // are not active yet.
  if (look.mountType != 0 || look.isActive) return;
  tip.content.divider();
  tip.content.label(
      {.text = getString(106602, look.stageLevel), .style = tipStyle("text_normal2")});  // at stage %s
}

void ToolTipMountSoul::fill(const NoInput&, ToolTipProvider& tip) {
  tip.content.label(
      {.text = getString(106615), .style = tipStyle("text_title1", 24)});  // the soul's attributes
  tip.content.vBoxLabel(
      {.dataProvider = rowsOf(featureQueries<MountSoulQueries>().getMountSoulInfo().totalAtr),
       .labelParams = {.keyMinWidth = 80,
                       .style = {.key = tipStyle("text_normal1"), .value = tipStyle("text_green")}}});
}

// The state depends on type and level, the picture and texts on the skill id. Both must come from
// the same config item to match.
void ToolTipMountSoulSkill::fill(const MountSoulQueries::SkillItem& config, ToolTipProvider& tip) {
  const auto& soul = featureQueries<MountSoulQueries>();
  const auto skill = soul.getInfoBySkillId(config.skillId);
  const SkillState state = soul.getMountSoulSkillState(config.type, config.level);

  addSkillRow(tip.content, {.icon = skill.skillIcon,
                            .upper = skill.skillName,
                            .lower = getString(106620, skill.skillLevel),  // level %s
                            .upperColor = "text_title1",
                            .isUsed = soul.getMountSoulInfo().skillId == config.skillId,
                            .noActive = state == SkillState::SKILL_STATE_INACTIVE});
  tip.content.richText({.text = skill.skillDescription, .style = richTipStyle("text_normal1")}, {.top = 15});
  // The divider belongs to the hint and is added only together with it.
  if (const std::string next = nextStepText(config, state); !next.empty()) {
    tip.content.divider();
    tip.content.label({.text = next, .style = tipStyle("text_normal2")}, {.top = 10});
  }
  // Only a skill that is ready but not in use gets the button. For the one in use, or one still to
  // be awakened, the tooltip ends here.
  if (state != SkillState::SKILL_STATE_UNUSED) return;
  tip.fun.button(105505, [skillId = config.skillId] {  // use
    EventDispatcher::dispatchEvent(EventType::MOUNT_SOUL_SET_SKILL_RES, {skillId});
  });
}
