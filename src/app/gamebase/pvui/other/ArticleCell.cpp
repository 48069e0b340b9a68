/*
 * Draws an item as a square background with an icon and a quality frame, both of which are
 * replaced whenever data is set.
 */
#include "app/gamebase/pvui/other/ArticleCell.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {

static constexpr double side = 70;

static Node::Ptr newSquare(const std::string& src, double size) {
  return PVUI::newSprite({.x = side / 2, .y = side / 2, .width = size, .height = size, .src = src});
}

void ArticleCell::build() {
  setContentSize({side, side});
  addChild(newSquare(ResManager::getRes(ResType::PUBLIC, "itemBg"), side));
}

// The old pictures go first, so an empty icon leaves just the background. The icon is 64 wide, 3
// less on each side than the frame that is added over it.
void ArticleCell::setData(const ArticleCellData& data) {
  removeNode(icon_);
  removeNode(frame_);
  if (data.icon.empty()) return;
  addChild(icon_ = newSquare(data.icon, side - 6));
  addChild(frame_ = newSquare(
               ResManager::getRes(ResType::PUBLIC, "cell_frame_" + std::to_string(data.quality)), side));
}

}  // namespace UIPublic
