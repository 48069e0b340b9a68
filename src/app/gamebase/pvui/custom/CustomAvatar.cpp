/*
 * Turns a player's public record into what a `CustomPhoto` shows, and wraps such a photo in a
 * button. `build` fills the photo before it adds the button, because the button's x comes from the
 * size that `showCareerIcon` sets.
 */
#include "app/gamebase/pvui/custom/CustomAvatar.h"

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamedefine/client/ResDefine.h"

using namespace pv;

namespace PVUI {

std::string headOf(const SPublicMiniPlayer& player) {
  return ResDefine::getPlayerHead(player.sex, player.avatarId);
}

CustomPhoto::Info photoInfoOf(const SPublicMiniPlayer& player) {
  return {.actorId = MapDefines::EntityUtil::getActorId(player),
          .serverId = player.entityId.typeEx,
          .playerName = player.name,
          .photo = player.photo,
          .defaultSrc = headOf(player),
          .isVIP = player.vipLevel > 0,
          .level = player.level};
}

std::shared_ptr<CustomAvatar> CustomAvatar::create(CustomAvatarParams params) {
  return make<CustomAvatar>(std::move(params));
}

void CustomAvatar::build() {
  setPosition(params_.x, params_.y);
  photo_ = CustomPhoto::createSquare();
  showCareerIcon();
  addChild(newControlButton({.x = getContentSize().width / 2,
                             .anchorPoint = POINT_CENTER_BOTTOM,
                             .curFaceNode = photo_,
                             .onClick = [this] {
                               // Keeps the avatar alive during the callback, which gets a
                               // reference to it and may remove it.
                               const auto kept = shared_from_this();
                               params_.onClick({*this, params_.miniPlayer});
                             }}));
}

void CustomAvatar::setPlayerData(std::optional<SPublicMiniPlayer> data, bool notUpdate) {
  params_.miniPlayer = std::move(data);
  // Even with `notUpdate`, a tap already reports the new player while the old picture is still
  // shown.
  if (!notUpdate) showCareerIcon();
}

void CustomAvatar::showCareerIcon() {
  // Without a player the photo keeps what it showed last.
  if (const auto& player = params_.miniPlayer) {
    auto info = photoInfoOf(*player);
    info.isDiscolored = player->online == 0;
    photo_->updateInfo(info);
  }
  // The default photo of 72 by 72 gives 100 by 80.
  const Size photo = photo_->getContentSize();
  setContentSize({photo.width + 28, photo.height + 8});
}

}  // namespace PVUI
