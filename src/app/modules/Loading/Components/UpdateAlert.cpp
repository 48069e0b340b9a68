/*
 * Assembles the update's dialog from back to front: background, ornament, inner frame, title, text
 * and then the buttons. Coordinates start at the lower left corner of the alert, and the helpers
 * place their parts by its content size. The buttons take the alert off the screen before they run
 * the caller's action, so that action can put up another dialog.
 */
#include "app/modules/Loading/Components/UpdateAlert.h"

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Loading/UpdateDescription.h"

namespace {

void addPanel(pv::Node& alert, const char* name, pv::Rect place, pv::Insets borders) {
  alert.addChild(PVUI::newScale9Sprite({.x = place.x,
                                        .y = place.y,
                                        .width = place.width,
                                        .height = place.height,
                                        .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                        .style = {ResManager::getUIRes(UIType::WINDOW, name), borders}}));
}

void addPicture(pv::Node& alert, const std::string& src, double y) {
  alert.addChild(PVUI::newSprite(
      {.x = alert.getContentSize().width / 2, .y = y, .anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = src}));
}

std::shared_ptr<PVUI::Label> newText(const std::string& text, double width, pv::HAlign align) {
  const PVUI::TextStyle style{
      .size = PVUI::FONT_SIZE_BIG, .color = pv::Color{0xCF, 0xDB, 0xF7}, .halign = align};
  // Short lines keep their own width, so that they stand in the middle.
  auto label = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER, .text = text, .style = style});
  // The first label had no width and so showed the text's natural size. Text that is too wide is
  // built again with a fixed width, which makes it wrap.
  if (label->getContentSize().width > width)
    label = PVUI::newLabel({.width = width, .anchorPoint = PVUI::POINT_CENTER, .text = text, .style = style});
  return label;
}

void addText(pv::Node& alert, const std::string& text) {
  const auto [width, height] = alert.getContentSize();
  // Without a "#", `cut` is `npos`, and `substr(0, cut)` below takes the whole text as the
  // heading.
  const auto cut = text.find('#');
  const auto heading = newText(text.substr(0, cut), width - 50, pv::HAlign::Center);
  // The middle of the space between 75, above the buttons, and 40 below the top edge. A height of
  // 290 gives 75 + 175 / 2 = 162.5.
  const double middle = 75 + (height - 115) / 2;
  heading->setPosition(width / 2, middle);
  alert.addChild(heading);
  if (cut == text.npos) return;
  const auto body = newText(text.substr(cut + 1), width - 80, pv::HAlign::Left);
  // Raising the heading by half the body's height centres the two as one block. With a heading 24
  // high and a body 60 high, the block reaches from 42 above the middle to 42 below it.
  heading->setPosition(width / 2, middle + body->getContentSize().height / 2);
  body->setAnchorPoint(PVUI::POINT_CENTER_TOP);
  body->setPosition(width / 2, heading->getPositionY() - heading->getContentSize().height / 2);
  alert.addChild(body);
}

void addButton(const pv::Node::Ptr& alert, double x, const std::string& caption,
               std::function<void()> onClick) {
  const PVUI::StateStyle white{.label = {.color = PVUI::COLOR_WHITE}};
  // The handler holds a plain pointer to the alert. The alert owns the button and the button owns
  // the handler, so a shared pointer would close a circle and keep them all alive.
  alert->addChild(PVUI::newButton({.x = x,
                                   .y = 57,
                                   .width = PVUI::BUTTON_SIZE.width,
                                   .text = caption,
                                   .style = {.normal = white, .selected = white},
                                   .onClick = [alert = alert.get(), onClick = std::move(onClick)] {
                                     const auto click = onClick;  // goes with the alert
                                     alert->removeFromParent();
                                     // Without an action, a tap merely closes the alert.
                                     if (click) click();
                                   }}));
}

}  // namespace

pv::Node::Ptr UpdateAlert::createAlert(const Params& params) {
  const double w = params.width, h = params.height;
  const auto alert = pv::make<pv::Node>();
  // The size must be set before any picture or text is added, since `addPicture` and `addText`
  // read it to find the centre.
  alert->setContentSize({w, h});
  alert->setAnchorPoint(PVUI::POINT_CENTER);
  alert->setPosition(params.x, params.y);
  addPanel(*alert, "win_bg2", {0, 0, w, h}, {35, 35, 65, 30});
  addPicture(*alert, ResManager::getUIRes(UIType::WINDOW, "win_bg_dec3"), h - 12);
  addPanel(*alert, "border_frame23", {13, 13, w - 26, h - 59}, {10, 10, 10, 10});
  addPicture(*alert, ResManager::getUIRes(UIType::TITLE, "reminder"), h - 49);
  addText(*alert, params.text);

  const auto orElse = [](const std::string& text, int number) {
    // An empty caption falls back to a numbered text of the update.
    return text.empty() ? UpdateDescription(number) : text;
  };
  // A lone button stands in the middle. With a cancel button and a width of 440, the two stand at
  // 132 and 308.
  addButton(alert, params.addCancel ? w * 0.3 : w / 2, orElse(params.confirmText, 304), params.onConfirm);
  if (params.addCancel) addButton(alert, w * 0.7, orElse(params.cancelText, 305), params.onCancel);
  return alert;
}
