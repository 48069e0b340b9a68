/*
 * Builds an NPC's name plate, title and quest icon. Setters store a value and mark dirty bits
 * through change, and the undirty methods rebuild the parts whose bits are set. _undirtyLayout
 * stacks whatever exists from the name upwards, so a change that can alter a height marks LAYOUT
 * as well.
 */
#include "app/modules/Map/Components/Headwear/HeadwearNpc.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"

using namespace pv;

namespace MapDefines {
namespace {

constexpr double NAME_Y = 10;
constexpr double PLATE_MIN_WIDTH = 121, PLATE_MARGINS = 30, PLATE_HEIGHT = 44;
constexpr double TASK_ICON_HEIGHT = 60;

}  // namespace

void HeadwearNpc::setName(const std::string& name, bool isMonster) {
  change(isMonster_, isMonster, NAME | LAYOUT);
  HeadwearBase::setName(name);
}

void HeadwearNpc::setTitle(const Title& title) {
  const auto* markup = std::get_if<std::string>(&title);
  change(title_, markup ? *markup : std::string(), TITLE | LAYOUT);
}

void HeadwearNpc::_undirtyViewPart(int dirty) {
  HeadwearBase::_undirtyViewPart(dirty);
  if (dirty & TITLE) {
    removeNode(titleView_);
    if (!title_.empty()) titleView_ = addMarkupLine(title_);
  }
  if (dirty & STATE) undirtyTaskStatus();
}

void HeadwearNpc::_undirtyName() {
  HeadwearBase::_undirtyName();
  // The plate goes before the check for a name, so that a hidden name leaves no empty plate
  // behind.
  removeNode(plate_);
  if (!nameView_) return;
  nameView_->setAnchorPoint(PVUI::POINT_CENTER);
  nameView_->setPositionY(NAME_Y);
  if (isMonster_) return;
  // A name 100 wide gets a plate of 130; one of 91 or less gets the minimum of 121.
  plate_ = PVUI::newImage({.y = NAME_Y,
                           .width = std::max(PLATE_MIN_WIDTH, getNameViewSize().width + PLATE_MARGINS),
                           .height = PLATE_HEIGHT,
                           .style = {.src = ResDefine::UNPACK_NPC_NAMEBG}});
  plate_->setName("plate");
  addLine(plate_, SHADE_Z);
}

void HeadwearNpc::undirtyTaskStatus() {
  removeNode(taskIcon_);
  if (taskStatus_ < Define::QUEST_STATE_CANACCEPT || taskStatus_ > Define::QUEST_STATE_FINISHING) return;
  // Image numbers are one below the state's value.
  taskIcon_ = PVUI::newSprite(
      {.src = formatText(ResDefine::NPC_IMAGE_STATE_FORMAT, taskStatus_ - 1), .isFrame = true});
  taskIcon_->setName("taskIcon");
  addLine(taskIcon_);
}

void HeadwearNpc::_undirtyLayout() {
  // The height at which the next part starts: 10 + 44 / 2 = 32 above a plate, 20 without a name.
  double y = 2 * NAME_Y;
  if (nameView_) y = NAME_Y + (plate_ ? PLATE_HEIGHT : getNameViewSize().height) / 2;
  y = stack(titleView_, y);
  if (taskIcon_) taskIcon_->setPositionY(y + TASK_ICON_HEIGHT / 2);
}

}  // namespace MapDefines
