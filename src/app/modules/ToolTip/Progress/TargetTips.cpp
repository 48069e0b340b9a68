/*
 * Fills two tooltips that advise the player. A daily target is described from two sources: the
 * input gives its name and icon, the config its time, text, stars and rewards, and the hundreds of
 * its type choose the wording. The combat target instead borrows the finished tooltip of an item
 * and changes its buttons. Pictures and rows of cells are added as functions that own copies of
 * their data.
 */
#include "app/modules/ToolTip/Progress/TargetTips.h"

#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/other/ArrayProgressBar.h"
#include "app/gamedefine/client/EventType.h"
#include "config/Targets.h"

using namespace pv;

namespace {

/// The hundreds of a target's type. All others are quests.
enum class Category { dungeon = 3, activity = 4 };

constexpr double DESCRIPTION_WIDTH = 330;

// The default is reached in normal use, since the category is made from a number and may have no
// name of its own in the enum.
std::string nameOf(Category category) {
  switch (category) {
    case Category::dungeon:
      return langReader::getString(118207);  // dungeons
    case Category::activity:
      return langReader::getString(118208);  // activities
    default:
      return langReader::getString(118209);  // quest
  }
}

/// A cell inside a tooltip, whose own tooltip opens above that.
class InnerRewardCell : public ItemCellReward {
 public:
  using ItemCellReward::ItemCellReward;
  bool onShow(TopTipManager::Phase) override { return false; }
};

Node::Ptr newHead(const DailyTargetTip& target) {
  const auto cell = newItemCellReward({.anchorPoint = PVUI::POINT_LEFT_BOTTOM});
  // At most one of these two tests succeeds. If the variant is empty, neither does, and the cell
  // gets no icon.
  if (const auto* src = std::get_if<std::string>(&target.iconSrc)) cell->setIconSrc(*src);
  if (const auto* reward = std::get_if<Reward>(&target.iconSrc)) cell->setReward(*reward);
  // This cell serves as a picture only, unlike the reward cells further down.
  cell->setEnabled(false);

  const int level = DailyTargetConfig::getLimitLevel(target.minType);
  const auto head = PVUI::newNode({.width = cell->getWidth(), .height = cell->getHeight()});
  head->addChild(cell);
  head->addChild(
      PVUI::newLabel({.x = 74, .y = 36, .text = target.name, .style = tipStyle("text_title1", 20)}));
  head->addChild(PVUI::newLabel({.x = 74,
                                 .y = 6,
                                 .text = std::to_string(level) + langReader::getString(118202),  // level
                                 .style = tipStyle("text_normal1")}));
  return head;
}

// Takes the time by value because it is changed in place: each # in the config text becomes a
// blank.
std::string timeLine(const std::string& category, std::string activeDt) {
  std::ranges::replace(activeDt, '#', ' ');
  return category + langReader::getString(118203) +  // time:
         HtmlUtil::formatString(activeDt, PVUI::getColorTypeEx("text_normal2"));
}

Node::Ptr newStars(int lit) {
  const auto caption = PVUI::newLabel(
      {.text = langReader::getString(118206), .style = tipStyle("text_title1")});  // recommended:
  // The caption must be measured first, because the stars start 4 to the right of its text and are
  // centred on its height.
  const Size size = caption->getContentSize();
  const auto stars = UIPublic::newArrayProgressBar({.x = size.width + 4,
                                                    .y = size.height / 2,
                                                    .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                                    .margin = -4,
                                                    .starNum = 5});
  stars->setName("stars");
  stars->setScale(0.9);
  stars->setBrightPercent(lit);
  // The stars hang on the caption, so returning the caption returns both, and they move together.
  caption->addChild(stars);
  return caption;
}

// The codes are one text with commas between them. Parts that are not numbers are skipped, and
// with no valid code only the caption remains.
Node::Ptr newRewards(const std::string& category, const std::string& itemCodes) {
  const auto row = PVUI::newHBox(PVUI::centeredRow(8));
  row->setName("rewards");
  row->addChild(PVUI::newLabel(
      {.text = category + langReader::getString(118205), .style = tipStyle("text_title1")}));  // rewards:
  for (const std::string& text : StringUtil::split(itemCodes, ","))
    if (const auto code = ItemData::toExNumber(text))
      row->addChild(PVUI::newControl<InnerRewardCell>(ItemCellParams{.item = *code}));
  // Lays the row out at once, so that it has its final size when it is handed over.
  row->forceDoLayout();
  return row;
}

}  // namespace

void ToolTipDailyTarget::fill(const DailyTargetTip& target, ToolTipProvider& tip) {
  const DailyTarget* known = DailyTargetConfig::getTargetPriorityInfo(target.minType);
  // A type missing from the config still gets a tooltip: two stars, and the defaults for all else.
  // The copy also spares the rows below a test for null.
  const DailyTarget info = known ? *known : DailyTarget{.star = 2};
  // The division drops the rest: 412 gives 4, an activity, 305 gives 3, a dungeon, and 103 gives
  // 1, which is treated as a quest.
  const Category category{target.minType / 100};
  const std::string categoryName = nameOf(category);

  tip.content.add([target] { return newHead(target); }, {.bottom = 12});
  // Only activities have a line for the time.
  if (category == Category::activity)
    tip.content.richText({.width = DESCRIPTION_WIDTH,
                          .text = timeLine(categoryName, info.activeDt),
                          .style = richTipStyle("text_normal1")});
  tip.content.label({.width = DESCRIPTION_WIDTH,
                     .text = categoryName + langReader::getString(118204) + info.desc,  // description:
                     .style = tipStyle("text_normal1")});
  tip.content.add([lit = info.star] { return newStars(lit); }, {.right = 220, .top = 15});
  tip.content.add([categoryName, codes = info.reward] { return newRewards(categoryName, codes); },
                  {.top = 8});
  // An empty row that adds space below the rewards.
  tip.content.label({}, {.top = 8});
}

void ToolTipCombatTarget::fill(const int& itemCode, ToolTipProvider& tip) {
  const ItemData item(itemCode);
  // Asks for the item's kind of tooltip without a comparison to other equipment.
  const auto itemKind = ToolTipManager::getTemplate(item.getTipType(ItemData::Compare::never));
  // The result may be another kind of data, and the cast then gives null. In that case the tip
  // keeps what it had and gets just the button below.
  if (const auto itemTip = std::dynamic_pointer_cast<ToolTipProvider>(itemKind->toToolTipData(item)))
    tip = *itemTip;

  // Has to follow the assignment, which replaces the whole tip and brings the item's own buttons
  // with it.
  tip.fun.clear();
  tip.content.button(
      {.text = langReader::getString(119049),  // get stronger
       .style = PVUI::OrangeStyle(),
       .onClick = [] { EventDispatcher::dispatchEvent(EventType::DAILY_TARGET_OPEN_STRONG_WIN); }},
      CENTERED);
}
