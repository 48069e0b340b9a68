/*
 * Draws a VIP level in three ways: as a label on a fixed badge, as a label beside an icon, and as
 * a row of digit pictures. The first two hand new text to a label made in their constructor, while
 * the third rebuilds its pictures when the level changes.
 */
#include "app/gamebase/pvui/public/VipNode.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/core/Utf8.h"

using namespace pv;
using ResManager::getRes;

namespace UIPublic {

VipNode::VipNode(const VipNodeParams& params)
    : level_(newVipLabel({.x = 22.5, .y = 18, .anchorPoint = PVUI::POINT_CENTER, .text = params.text},
                         "vip_title", -6)) {}

void VipNode::build() {
  setContentSize({41, 22});
  addChild(
      PVUI::newImage({.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .style = {getRes(ResType::PUBLIC, "vip_bk")}}));
  addChild(level_);
}

std::shared_ptr<VipNode> newVipNode(const VipNodeParams& params) { return PVUI::newControl<VipNode>(params); }

MainUIVipNode::MainUIVipNode(const PVUI::Text& text)
    : Box(Row, PVUI::centeredRow(0)),
      level_(newVipMainLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER, .text = text})) {}

void MainUIVipNode::build() {
  addChild(PVUI::newImage({.style = {getRes(ResType::MAIN_UI, "icon_vip")}}));
  addChild(level_);
  forceDoLayout();
}

void MainUIVipNode::setString(const PVUI::Text& str) {
  level_->setText(str);
  // A longer level widens the label, so the row has to be arranged again.
  forceDoLayout();
}

std::shared_ptr<MainUIVipNode> newMainUIVipNode(const PVUI::Text& text) { return make<MainUIVipNode>(text); }

void MainUIVipLabelNode::setString(const PVUI::Text& num) {
  const std::string level = num.toNumber() ? num.text() : "0";
  // `shown_` starts empty, so a first "0" still counts as a change and gets drawn.
  if (std::exchange(shown_, level) == level) return;
  removeAllChildren();
  // Comes after the removal, so that going from 3 to 0 clears the old pictures.
  if (isNotNeedZero_ && level == "0") return;
  addChild(PVUI::newImage({.style = {getRes(ResType::MAIN_UI, "vip_text")}}));
  // One picture for each character: "12" adds those for "1" and "2" after the word.
  for (const auto& digit : utf8Chars(level))
    addChild(PVUI::newImage({.style = {ResManager::getMainUiFontIcon(digit)}}));
  forceDoLayout();
}

std::shared_ptr<MainUIVipLabelNode> newMainUIVipLabelNode(const MainUIVipLabelParams& params) {
  auto node = PVUI::newControl<MainUIVipLabelNode>(params);
  node->setString(params.text);
  return node;
}

}  // namespace UIPublic
