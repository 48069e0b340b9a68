/*
 * Builds a short and a detailed tooltip from the same skill input. Both use one head, made of the
 * framed icon, the name and a subtitle, which is the level in the short form and the added power
 * in the detailed one. The description follows as a label, and the detailed form ends with a panel
 * that has one line for each effect. Head and panel are handed over as functions that own a copy
 * of the skill, so they don't depend on the caller's object.
 */
#include "app/modules/ToolTip/Skill/SkillTips.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace {

constexpr double ICON_SCALE = 0.88;
constexpr double DETAIL_WIDTH = 218, EFFECT_HEIGHT = 36;
const TextStyle DESCRIPTION{.size = 18, .color = Color{0x86, 0xb2, 0xda}};

struct Subtitle {
  std::string text;
  TextStyle style;
};

/// The icon with its texts. The node is as large as the icon; the texts reach beyond it.
Node::Ptr newHead(const SkillTip& skill, const Subtitle& subtitle, double raise) {
  const auto icon = PVUI::newSprite({.src = ResManager::getSkillIcon(skill.skillIcon), .scale = ICON_SCALE});
  const Size size = icon->getContentSize();
  // The icon and both texts are placed from this point, so raise lifts them together while the
  // size of the node stays the same.
  const Point centre{ICON_SCALE * size.width / 2, ICON_SCALE * size.height / 2 + raise};
  icon->setPosition(centre);
  // As a child of the icon, the frame is placed in the icon's unscaled size and shares its scale.
  icon->addChild(
      PVUI::newSprite({.x = size.width / 2,
                       .y = size.height / 2,
                       .src = ResManager::getResSub(ResType::COPY, "copydefense", "skill_icon_frame")}));

  // For a picture 100 wide the scaled width is 88, so the texts are placed 88 - 14 = 74 right of
  // the centre, which is 30 past the icon's edge at 44.
  const Point name = centre + Point{ICON_SCALE * size.width - 14, 5};
  const auto head = PVUI::newNode({.width = size.width, .height = size.height});
  head->addChild(icon);
  head->addChild(PVUI::newLabel({.x = name.x, .y = name.y, .text = skill.skillName}));
  head->addChild(PVUI::newLabel({.x = name.x,
                                 .y = name.y - 10,
                                 .anchorPoint = PVUI::POINT_LEFT_TOP,
                                 .text = subtitle.text,
                                 .style = subtitle.style}));
  return head;
}

// Going byte by byte is fine for UTF-8, as no byte of a multi-byte character equals a bracket.
// Each bracket is replaced on its own, without a check for its partner, so the text must hold them
// in pairs.
std::string highlightBrackets(std::string_view effect) {
  std::string markup;
  for (const char letter : effect) {
    if (letter == '[')
      markup += formatText("<font style={color='%s'}>", PVUI::getColorTypeEx("text_normal2"));
    else if (letter == ']')
      markup += "</font>";
    else
      markup += letter;
  }
  return markup;
}

Node::Ptr newEffects(const SkillTip& skill) {
  const auto effects = StringUtil::split(skill.effectDesc, "#");
  // Three effects give a height of 20 + 3 * 36 = 128. The level line then stands at 98, and the
  // effects at 72, 36 and 0, so the last one ends on the panel's lower edge.
  const double height = 20 + EFFECT_HEIGHT * static_cast<double>(effects.size());
  const auto panel = PVUI::newNode({.width = DETAIL_WIDTH, .height = height});
  panel->setName("effects");
  panel->addChild(PVUI::newLabel(
      {.x = DETAIL_WIDTH / 2,
       .y = height - 30,
       .anchorPoint = PVUI::POINT_CENTER_BOTTOM,
       .text = langReader::getString(102302) + std::to_string(skill.skillLevel),  // current level
       .style = tipStyle("text_title1", PVUI::FONT_SIZE_NORMAL)}));

  PVUI::RichTextStyle style = richTipStyle("text_normal1");
  style.outline = 0;
  double bottom = height - 20;
  for (const std::string& effect : effects) {
    bottom -= EFFECT_HEIGHT;
    panel->addChild(PVUI::newRichText({.x = 10,
                                       .y = bottom,
                                       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                       .text = highlightBrackets(effect),
                                       .style = style}));
  }
  return panel;
}

}  // namespace

void TooltipSkill::fill(const SkillTip& skill, ToolTipProvider& tip) {
  const Subtitle level{formatText("Lv.%d", skill.skillLevel), {.size = 18}};
  tip.head.add([skill, level] { return newHead(skill, level, /*raise=*/0); });
  tip.content.label({.width = skill.descWidth, .text = skill.skillDescription, .style = DESCRIPTION});
}

void TooltipSkillex::fill(const SkillTip& skill, ToolTipProvider& tip) {
  const Subtitle power{langReader::getString(103549, skill.addCombat), tipStyle("text_title1")};  // power +%s
  const PVUI::ImageParams separator{
      .width = DETAIL_WIDTH, .height = 2, .style = PVUI::uiSkin(UIType::WINDOW, "sep_line12", {6, 6, 3, 3})};
  tip.head.add([skill, power] { return newHead(skill, power, /*raise=*/10); });
  tip.content.image(separator);
  tip.content.label({.width = DETAIL_WIDTH, .text = skill.skillDescription, .style = DESCRIPTION});
  tip.content.image(separator);
  tip.content.add([skill] { return newEffects(skill); });
}
