/*
 * Opens or closes one tooltip, by asking `ToolTipManager` whether its id is showing; the toggle
 * keeps no open state itself.
 */
#include "app/modules/MainUI/ToolTipToggle.h"

#include "app/common/UIDUtil.h"
#include "app/managers/ToolTipManager.h"
#include "engine/scene/Scene.h"

using namespace pv;

// The number keeps toggles with equal prefixes apart. A copy of a toggle shares its id.
ToolTipToggle::ToolTipToggle(const std::string& idPrefix, ToolTipType tipType, Point corner)
    : id_(idPrefix + std::to_string(UIDUtil::getUID())), tipType_(tipType), corner_(corner) {}

void ToolTipToggle::toggle(Node& button, const Node::Ptr& father) const {
  if (ToolTipManager::isShow(id_)) return ToolTipManager::hide(id_);
  // In world coordinates, with x capped below at the window's width: in a window 720 wide, 750
  // becomes 720.
  const Point corner = button.convertToWorldSpace(corner_);
  ToolTipManager::show({.tipType = tipType_,
                        .data = std::monostate(),  // without data it would show its last content
                        .rect = Rect{std::min(corner.x, winSize().width), corner.y, 0, 0},
                        .referNode = button.shared_from_this(),
                        .id = id_,
                        .father = father,
                        .onShow = [](TopTipManager::Phase) { return true; }});
}
