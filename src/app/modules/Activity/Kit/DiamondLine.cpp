/*
 * Sets a label and a diamond side by side. The diamond's place follows the width of the text, so
 * `setText` moves it, and `width` reads the total from where the diamond ends.
 */
#include "app/modules/Activity/Kit/DiamondLine.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

void DiamondLine::build() {
  label_ = PVUI::newLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 24, .outline = 2}});
  diamond_ = PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_CENTER,
                              .src = ResManager::getRes(ResType::PUBLIC, "icon_money_diamond")});
  addChild(label_);
  addChild(diamond_);
}

void DiamondLine::setText(const std::string& text) {
  label_->setText(text);
  diamond_->setPositionX(label_->getContentSize().width + 10);
}

// The label starts at 0, so the diamond's right edge is the length of the whole line.
double DiamondLine::width() const { return diamond_->getPositionX() + diamond_->getContentSize().width; }
