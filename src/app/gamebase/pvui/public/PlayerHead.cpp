/*
 * Shows career portraits, alone or in a frame with a level and a VIP sign, and the player's own
 * photo. The framed head keeps its parameters until build(), which sizes the frame and creates the
 * parts from them. Later changes come as a HeadInfo, which updateByInfo hands on to the portrait,
 * the level and the VIP sign. The portrait exists only from build() on, so updates have to follow
 * it.
 */
#include "app/gamebase/pvui/public/PlayerHead.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/PlayerCache.h"

using namespace pv;

namespace UIPublic {

PlayerHeadNode::PlayerHeadNode(const PlayerHeadNodeParams& params)
    : Sprite({.src = params.career ? ResManager::getCareerHeadIcon(*params.career) : ""}) {}

void PlayerHeadNode::updateByInfo(const HeadInfo& info) {
  if (info.career) setSource(ResManager::getCareerHeadIcon(*info.career));
}

std::shared_ptr<PlayerHeadNode> newPlayerHeadNode(const PlayerHeadNodeParams& params) {
  return PVUI::newControl<PlayerHeadNode>(params);
}

// The label is created here but not added as a child: its position is in the coordinates of the
// common parent. For a decoration at 42, 8 the text starts at 14, 7, and moving the decoration
// later does not move it.
HeadLevelNode::HeadLevelNode(const HeadLevelNodeParams& params)
    : Sprite({.src = params.bkSrc.value_or(ResManager::getRes(ResType::PUBLIC, "head_role_dec1"))}) {
  const PVUI::TextStyle usual{
      .size = 18, .color = PVUI::getColorType("text_sp1"), .outline = 1, .outlineColor = PVUI::COLOR_BLACK};
  label_ = PVUI::newLabel({.x = params.x - 28,
                           .y = params.y - 1,
                           .anchorPoint = PVUI::POINT_LEFT_CENTER,
                           .style = params.style.value_or(usual)});
  updateByInfo({.level = params.level});
}

void HeadLevelNode::updateByInfo(const HeadInfo& info) {
  if (info.level) label_->setText(*info.level);
}

HeadLevel newHeadLevelNode(const HeadLevelNodeParams& params) {
  const auto decoration = PVUI::newControl<HeadLevelNode>(params);
  return {decoration, decoration->getLabel()};
}

PlayerHeadNodeWithBg::PlayerHeadNodeWithBg(const PlayerHeadNodeWithBgParams& params)
    : Image(
          {.style = {.src = ResManager::getRes(ResType::PUBLIC, "head_role_1")}, .onClick = params.onClick}),
      params_(params) {}

void PlayerHeadNodeWithBg::build() {
  Image::build();
  const double width = getContentSize().width * params_.scale,
               height = getContentSize().height * params_.scale;
  // Has to come before fillFrame and showVip, which read the scaled size back from the node.
  setSize(width, height);
  addChild(head_ = newPlayerHeadNode({.x = width / 2, .y = height / 2 + 4, .career = params_.career}));
  fillFrame();
  showVip(params_.vip != 0);
  // Without a level here level_ stays null, and updateLevel then does nothing for the life of the
  // node.
  if (!params_.level) return;
  const auto [decoration, label] = newHeadLevelNode(
      {.x = width / 2 - 8 + params_.levelOffset.x, .y = 8 + params_.levelOffset.y, .level = params_.level});
  // The lower order puts the decoration behind the portrait, while the label, added last, lies
  // over it.
  addChild(level_ = decoration, -1);
  addChild(label);
}

// The order matters: the new portrait may have another height, so it is scaled again first, and
// its y then uses that scale. With a frame 90 high and a portrait of 60 the scale is 1.5 and y is
// 45 + 6 = 51. Unlike career and level, vip has no unset state: an info that leaves it at 0 hides
// the sign.
void PlayerHeadNodeWithBg::updateByInfo(const HeadInfo& info) {
  head_->updateByInfo(info);
  updateLevel(info);
  fillFrame();
  head_->setPositionY(getContentSize().height / 2 + 4 * head_->getScale());
  showVip(info.vip != 0);
}

void PlayerHeadNodeWithBg::updateLevel(const HeadInfo& info) {
  if (level_) level_->updateByInfo(info);
}

// Fits the portrait by height alone; its width follows in proportion. The check avoids a division
// by zero while the portrait has no picture size.
void PlayerHeadNodeWithBg::fillFrame() {
  if (const double own = head_->getContentSize().height; own > 0)
    head_->setScale(getContentSize().height / own);
}

// The sign is created when first needed and afterwards only shown or hidden, so a head that never
// has VIP gets no extra node.
void PlayerHeadNodeWithBg::showVip(bool isShow) {
  if (isShow && !vip_)
    addChild(vip_ = PVUI::newSprite({.x = getContentSize().width / 2,
                                     .y = getContentSize().height / 2 + 36,
                                     .src = ResManager::getRes(ResType::PUBLIC, "dec_vip")}));
  if (vip_) vip_->setVisible(isShow);
}

std::shared_ptr<PlayerHeadNodeWithBg> newPlayerHeadNodeWithBg(const PlayerHeadNodeWithBgParams& params) {
  return PVUI::newControl<PlayerHeadNodeWithBg>(params);
}

// Identity, photo and the default picture are all read from the player cache, so it has to be
// filled before this call.
std::shared_ptr<PVUI::CustomPhoto> newKingHead(const KingHeadParams& params) {
  PlayerCache& cache = Cache::playerCache();
  const auto& player = cache.getEntityInfo();
  return PVUI::CustomPhoto::createCircular({.x = params.x,
                                            .y = params.y,
                                            .isKingNode = true,
                                            .defaultSrc = cache.getHeadPath(),
                                            .actorId = player.actorId,
                                            .serverId = player.serverId,
                                            .photo = player.photo,
                                            .maskStyle = {.src = ""}});
}

}  // namespace UIPublic
