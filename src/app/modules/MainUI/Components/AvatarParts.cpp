/*
 * Builds the plates that target avatars are made of and fills them with data. `Plate` lays out the
 * background, head, touch area and name, and its two subclasses add a level and a life bar on top
 * of that. `addParts` has to run first in each `build`, because it creates the name label and sets
 * the size from which the bar is placed. `TargetPanel` has its bar from the start, while
 * `BossView` makes one when it first learns the life, and makes it anew when the number of layers
 * changes.
 */
#include "app/modules/MainUI/Components/AvatarParts.h"

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;
using ResManager::getRes;

namespace AvatarParts {
namespace {

constexpr double PHOTO_SIZE = 54, BOSS_HEAD_SIZE = 64;
constexpr double HEAD_X = 44, TEXT_X = 90;
// Upper limit for the layers that `newBar` creates, whatever number the boss data asks for.
constexpr int MAX_LAYERS = 999;

}  // namespace

std::string monsterHead() { return getRes(ResType::MAIN_UI, "icon_monster_head"); }

std::shared_ptr<PVUI::CustomPhoto> newPhoto(const std::string& defaultSrc) {
  return PVUI::CustomPhoto::createCircular(
      {.width = PHOTO_SIZE,
       .height = PHOTO_SIZE,
       .defaultSrc = defaultSrc,
       .backStyle = {.src = getRes(ResType::MAIN_UI, "head_back_common")},
       .maskStyle = {.src = getRes(ResType::MAIN_UI, "head_mask_common")}});
}

// The server id is taken from the `typeEx` part of the entity id.
PVUI::CustomPhoto::Info photoOf(const Proto::Public::SPublicMiniPlayer& player) {
  return {.actorId = MapDefines::EntityUtil::getActorId(player),
          .serverId = player.entityId.typeEx,
          .playerName = player.name,
          .photo = player.photo,
          .defaultSrc = PVUI::headOf(player)};
}

// Children are added from back to front: background, touch area, button, name. The plate ends up
// hidden, so whoever fills it must also show it.
void Plate::addParts(const std::string& back, const Ptr& head, PVUI::Callback<Node&> onHeadTap) {
  const auto ground = PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_BOTTOM, .src = back});
  addChild(ground);
  // The plate is as big as its background picture. The middle line below, the touch area and
  // `addBar` all depend on this size, so it must be set before them.
  setContentSize(ground->getContentSize());
  const double middle = getContentSize().height / 2;

  const auto button = PVUI::newControlButton({.x = HEAD_X,
                                              .y = middle,
                                              .anchorPoint = PVUI::POINT_CENTER,
                                              .curFaceNode = head,
                                              .onClick = [onHeadTap](Node& tapped) { onHeadTap(tapped); }});
  button->setName("head");
  // All of the plate answers, or a tap beside the head would send the player to the ground below.
  addChild(PVUI::newTouchLayer({.width = getContentSize().width,
                                .height = getContentSize().height,
                                .onTouch = [onHeadTap, &head = *button](Point, PVUI::LayerTouch phase) {
                                  // Reacts once, on release. The head button is passed on even if
                                  // the tap was beside it, so a menu opens at the same node either
                                  // way. The reference stays valid because the button is a child
                                  // of this same plate.
                                  if (phase == PVUI::LayerTouch::Ended) onHeadTap(head);
                                }}));
  addChild(button);
  // The text is a placeholder until `setDisplayName` replaces it. That method needs this label, so
  // it may be called only after `addParts`.
  name_ = PVUI::newLabel({.x = TEXT_X,
                          .y = middle + 15,
                          .anchorPoint = PVUI::POINT_LEFT_CENTER,
                          .text = "小怪物",
                          .style = {.size = 22, .color = PVUI::COLOR_YELLOW_FFF6BD, .outline = 1}});
  addChild(name_);
  setVisible(false);
}

void Plate::setDisplayName(const std::string& name) { name_->setText(name); }

std::shared_ptr<UIPublic::LevelLabel> Plate::addLevel() {
  const auto level = UIPublic::newLevelLabelWithBg({.x = 16, .y = 16, .level = 100});
  addChild(level);
  return level;
}

// The bar shares its left edge with the name and lies 29 lower: on a plate 80 high the name is at
// y = 55 and the bar at y = 26.
void Plate::addBar(const Ptr& bar) {
  bar->setName("life");
  bar->setAnchorPoint(PVUI::POINT_LEFT_CENTER);
  bar->setPosition(TEXT_X, getContentSize().height / 2 - 14);
  addChild(bar);
}

void TargetPanel::build() {
  setName("targetPanel");
  addParts(params_.back, params_.head, params_.onHeadTap);
  level_ = addLevel();
  life_ =
      PVUI::newProgressBar({.width = 200,
                            .height = 18,
                            .showLabel = true,
                            .style = {.label = {.size = params_.lifeLabelSize, .outline = 1},
                                      .bgSkin = {.src = ""},
                                      .progressSkin = PVUI::uiSkin(UIType::PROGRESS_BAR, "monster_blood")}});
  addBar(life_);
}

void TargetPanel::fill(const Proto::BroadCast::SEntityInfo& record) {
  setDisplayName(record.entityName);
  setLife(record.hp, record.maxHp);
  level_->setLevel(record.level);
}

// Full life is drawn as 100 of 100, and a dash stands in place of the level. `fill` overwrites
// both when a player or pet follows on the same panel.
void TargetPanel::fillNpc(const std::string& name) {
  setDisplayName(name);
  setLife(100, 100);
  level_->setText("—");
}

void BossView::build() {
  setName("bossView");
  // The image sits inside a node of fixed size. `updateByInfo` scales only the image, so the
  // button's face keeps its 64 by 64.
  const auto face = PVUI::newNode({.width = BOSS_HEAD_SIZE, .height = BOSS_HEAD_SIZE});
  head_ = PVUI::newImage({.x = BOSS_HEAD_SIZE / 2,
                          .y = BOSS_HEAD_SIZE / 2,
                          .width = BOSS_HEAD_SIZE,
                          .height = BOSS_HEAD_SIZE,
                          .style = {.src = skin_.head}});
  face->addChild(head_);
  addParts(skin_.back, face);
  level_ = addLevel();
}

void BossView::updateByInfo(const Info& info) {
  // A bar is built for a fixed number of layers, so a new number means a new bar. The test of
  // `bar_` further down builds it only if `removeNode` has left the pointer empty.
  if (info.bloodNum && *info.bloodNum != bloodNum_) {
    bloodNum_ = *info.bloodNum;
    removeNode(bar_);
  }
  if (info.head) {
    head_->setSource(info.head->src);
    head_->setScale(info.head->scale);
  }
  if (info.level) level_->setLevel(*info.level);
  if (info.name) setDisplayName(*info.name);
  // Life and maximum are used only as a pair; one without the other is ignored. If the number of
  // layers changes without them, there is no bar until an update brings both.
  if (!info.life || !info.maxLife) return;
  // Built this late so that a `bloodNum` in the same update already counts for `newBar`.
  if (!bar_) addBar(bar_ = newBar());
  bar_->setValueByInfo({.value = static_cast<double>(*info.life), .max = *info.maxLife});
}

// With `bloodNum_` = 6 the layers use colours 0, 1, 2, 3, 0, 1. Zero or less gives one layer for
// each of the four colours, and 5000 is cut to 999.
std::shared_ptr<PVUI::MultiProgressBar> BossView::newBar() const {
  const std::size_t colors = skin_.layers.size();
  const std::size_t count =
      bloodNum_ > 0 ? static_cast<std::size_t>(std::min(bloodNum_, MAX_LAYERS)) : colors;
  PVUI::MultiProgressBarParams params{.showBlood = true};
  for (std::size_t layer = 0; layer < count; ++layer) {
    const auto& [fill, trail] = skin_.layers[layer % colors];
    params.data.bar.push_back(
        {.bar1 = {.progressSkin = {.src = fill}}, .bar2 = {.progressSkin = {.src = trail}}});
  }
  return PVUI::newMultiProgressBar(params);
}

}  // namespace AvatarParts
