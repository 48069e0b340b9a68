/*
 * Finds the pictures of item cells and creates sprites and buttons centred in a square of one
 * common size.
 */
#include "app/gamebase/item/ItemCellParts.h"

#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

namespace ItemCellParts {

std::string picture(std::string_view name) { return ResManager::getRes(ResType::PUBLIC, name); }

std::string framePicture(int quality) { return picture("cell_frame_" + std::to_string(quality)); }

std::string selectionPicture() { return ResManager::getUIRes(UIType::WINDOW, "border_frame16"); }

std::shared_ptr<PVUI::Sprite> newMark(const std::string& name, const std::string& src) {
  auto mark = PVUI::newSprite({.x = middle, .y = middle, .src = src});
  mark->setName(name);
  return mark;
}

std::shared_ptr<PVUI::Sprite> newSquare(const std::string& name, const std::string& src) {
  auto square = newMark(name, src);
  // Replaces the picture's own size, which a plain mark keeps.
  square->setContentSize({side, side});
  return square;
}

// The size is read after the new source is set, since the scale depends on it. A picture of 124 by
// 100 gets 62 / 124 = 0.5; one of 40 by 40 keeps `scale`, because `room` itself takes part in the
// maximum.
void setIcon(PVUI::Sprite& icon, const std::string& src, double scale) {
  constexpr double room = 62;
  icon.setSource(src);
  const pv::Size size = icon.getContentSize();
  icon.setScale(scale * room / std::max({size.width, size.height, room}));
}

std::shared_ptr<PVUI::ControlButton> addButton(pv::Node& cell, PVUI::ControlButtonParams params) {
  // The caller's position, size and anchor are overwritten, in a copy of its parameters.
  params.x = params.y = middle;
  params.width = params.height = side;
  params.anchorPoint = PVUI::POINT_CENTER;
  auto button = PVUI::newControlButton(params);
  button->setCascadeColorEnabled(true);
  cell.setContentSize({side, side});
  cell.addChild(button);
  return button;
}

}  // namespace ItemCellParts
