/*
 * Assembles an avatar from parts that subclasses can replace through the `_create` methods, and
 * offers setters that tolerate a missing part. `setUp` stores each part in its member and adds it
 * as a child before any part is placed.
 */
#include "app/modules/MainUI/Components/AvatarBase.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

void AvatarBase::setUp() {
  const auto add = [this](const Ptr& part, int z = 0) {
    // A `_create` method may return null to leave its part out.
    if (part) addChild(part, z);
  };
  // Among children of equal z the later one is drawn on top, so this order is also the layering;
  // the level text gets 255 to stay above the rest.
  add(skin_ = _createSkin());
  add(hpBar_ = _createHPBar());
  add(manaBar_ = _createManaBar());
  add(nameLabel_ = _createNameLabel());
  add(avatar_ = _createAvatar());
  add(skin2_ = _createSkin2());
  add(levelBg_ = _createLevelBg());
  add(levelLabel_ = _createLevelLabel(), 255);
  // These two come last because the parts they work on must exist by then.
  hideCurrentSkin();
  _initViewPartPosition();
}

Node::Ptr AvatarBase::_createSkin2() {
  return PVUI::newSprite({.src = ResManager::getRes(ResType::MAIN_UI, "avatarSkin_a")});
}

std::shared_ptr<PVUI::RichText> AvatarBase::_createNameLabel() {
  return PVUI::newRichText({.style = {.size = 21, .outline = 1}});
}

Node::Ptr AvatarBase::_createLevelBg() {
  return PVUI::newSprite({.src = ResManager::getRes(ResType::MAIN_UI, "levelBG")});
}

std::shared_ptr<PVUI::Label> AvatarBase::_createLevelLabel() {
  return PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER, .style = {.size = 16, .outline = 1}});
}

void AvatarBase::setAvatarLv(int level) {
  if (levelLabel_) levelLabel_->setText(level);
}

void AvatarBase::setAvatarName(const std::string& name) {
  if (nameLabel_) nameLabel_->setText(literal(name));
}

void AvatarBase::setShown(const Ptr& part, bool shown) {
  if (part) part->setVisible(shown);
}
