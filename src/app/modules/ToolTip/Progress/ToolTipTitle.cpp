/*
 * Fills the tooltip of an item whose effect value is the key of a title row. The power comes
 * first, then the picture and the title's attributes, and below the second divider the blocks
 * inherited from the item tooltip, in the order of the calls. A key without a row still gives a
 * tooltip, with only the lower picture and no attributes.
 */
#include "app/modules/ToolTip/Progress/ToolTipTitle.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "config/Titles.h"

static pv::Node::Ptr newTitleOnStand(const Title* title) {
  constexpr pv::Size area{300, 150};
  const auto block = PVUI::newNode({.width = area.width, .height = area.height});
  // Both pictures are centred at x = 150 and stand on their bottom edge, the icon 60 above the
  // stand's.
  const auto addPicture = [&](const std::string& src, double y) {
    block->addChild(
        PVUI::newSprite({.x = area.width / 2, .y = y, .anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = src}));
  };
  addPicture(ResManager::getRes(ResType::PUBLIC, "dec_ride1"), 0);
  if (title) addPicture(ResManager::getTitleIcon(title->icon), 60);
  return block;
}

void ToolTipTitle::fill(const ItemSource& source, ToolTipProvider& tip) {
  const Title* title = titleReader::find(source.item.getEffect());
  ToolTipComs::getPowerParams(source, tip);
  tip.content.divider();
  // The function keeps only the pointer, so the title row must still exist whenever the node is
  // built.
  tip.content.add([title] { return newTitleOnStand(title); }, CENTERED);
  if (title && !title->active.empty()) {
    ToolTipComs::addHeading(tip, langReader::getString(105507));  // attributes
    ToolTipComs::get2ColAtrParams(tip, title->active);
  }
  tip.content.divider();

  _getHeadItemParams(source, tip);
  _getDesParams(source, tip);
  ToolTipComs::getSrcParams(source, tip);
  _getBtnParams(source, tip);
  _getSellParams(source, tip);
  followCell(source, tip);
}
