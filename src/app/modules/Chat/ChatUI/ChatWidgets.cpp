/*
 * Small builders shared by the chat's views, each returning a node that the caller must add to a
 * parent. Pictures are looked up by name among the chat resources, except the news dot, which is a
 * public one. The dice and position buttons only dispatch an event, so they need no link to the
 * window that acts on it.
 */
#include "app/modules/Chat/ChatUI/ChatWidgets.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Chat/ChatEvents.h"

namespace ChatWidgets {

std::string chatPicture(const char* name) { return ResManager::getRes(ResType::CHAT, name); }

pv::Node::Ptr newPlate(const char* name, const pv::Rect& area, double border) {
  const auto plate = PVUI::newScale9Sprite(
      {.x = area.x,
       .y = area.y,
       .width = area.width,
       .height = area.height,
       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
       .style = {.src = chatPicture(name), .scale9Rect = {border, border, border, border}}});
  // The picture's name doubles as the node's name, so two plates of one picture under the same
  // parent need renaming to be told apart.
  plate->setName(name);
  return plate;
}

std::shared_ptr<PVUI::Button> newIconButton(const char* name, PVUI::Callback<> onClick) {
  const auto button = PVUI::newButton({.style = {.normal = {.skin = {chatPicture(name), pv::Insets{}}}},
                                       .onClick = [onClick] { onClick(); }});
  button->setName(name);
  return button;
}

std::shared_ptr<PVUI::Button> newDiceButton() {
  return newIconButton("dice2", [] { EventDispatcher::dispatchEvent(EventType::CHAT_THROW_DICE, {}); });
}

std::shared_ptr<PVUI::Button> newPositionButton() {
  return newIconButton("location_icon",
                       [] { EventDispatcher::dispatchEvent(EventType::CHAT_SEND_POSITION, {}); });
}

pv::Node::Ptr newNewsDot(pv::Point position) {
  const auto dot = PVUI::newSprite(
      {.x = position.x, .y = position.y, .src = ResManager::getRes(ResType::PUBLIC, "tips_redot")});
  dot->setName("news");
  return dot;
}

void fitWidth(pv::Node& node, double width) {
  // Only shrinks, and in both directions alike. For a width of 108, a node of 144 gets 0.75 and
  // one of 60 gets 1, which also undoes an earlier shrink when a label is reused. The width must
  // be above 0.
  node.setScale(width / std::max(width, node.getContentSize().width));
}

}  // namespace ChatWidgets
