/*
 * Writes the time, the gold and the drops of a run onto the plate, and reacts to the tap that ends
 * it. Each line reports where its text ends, so the coin and the reward list stand right behind
 * their captions however long the translated text or the number is.
 */
#include "app/modules/Copy/CopyEntrance/Gold/GoldCopyEndLayer.h"

#include "app/common/TimeUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEvents.h"

using langReader::getString;

void GoldCopyEndLayer::fill() {
  constexpr double LEFT = 60;
  setName("gold_result");
  const Ptr plate = ui.get("plate");
  // Returns where the line ends.
  const auto addLine = [&plate](double y, const std::string& text) {
    const auto label = PVUI::newLabel({.x = LEFT,
                                       .y = y,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .text = text,
                                       .style = {.size = 22, .color = PVUI::COLOR_WHITE}});
    plate->addChild(label);
    // The label is anchored at its left edge, so its end is its x plus its width: a text 140 wide
    // ends at 200, and the coin is then placed at 220.
    return LEFT + label->getContentSize().width;
  };

  addLine(184, getString(110814, TimeUtil::getFormatTime(end_.costSec)));     // time taken
  const double goldEnd = addLine(136, getString(110815, end_.totalGoldNum));  // gold won
  plate->addChild(PVUI::newSprite(
      {.x = goldEnd + 20, .y = 136, .src = ResManager::getRes(ResType::COPY, "icon_money_coin")}));

  std::map<int, int> amounts;
  // Equal ids become one stack: 7, 9, 7 turns into two of 7 and one of 9. The map also puts the
  // stacks in order of id.
  for (const int itemId : end_.itemIds) ++amounts[itemId];
  std::vector<CellItem> drops;
  for (const auto& [itemId, amount] : amounts) drops.emplace_back(itemId, amount);
  const double dropsEnd =
      addLine(68, getString(110816, drops.empty() ? getString(110810) : ""));  // drops: none
  const Ptr list = newRewardList(drops, 300);
  list->setPosition(dropsEnd + 8, 33);
  plate->addChild(list);
}

void GoldCopyEndLayer::onMaskTapped() {
  // The panel appears some time after the run has ended, so the player may have left by then. In
  // that case the tap only closes it.
  if (Cache::copyCache().isInCopy()) EventDispatcher::dispatchEvent(EventType::EXIT_COPY);
  removeFromParent();
}
