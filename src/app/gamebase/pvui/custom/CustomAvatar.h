// Another player's photo as a button, as used in the chat.
#pragma once

#include "app/gamebase/pvui/basic/Widget.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "schema/remote/gamepublic.h"

namespace PVUI {

class CustomAvatar;
using Proto::Public::SPublicMiniPlayer;

/// The picture of a player without a photo. A card names the hairstyle in `avatarId`.
std::string headOf(const SPublicMiniPlayer& player);
/// Photo, level and VIP mark of a player.
CustomPhoto::Info photoInfoOf(const SPublicMiniPlayer& player);

struct AvatarClick {
  CustomAvatar& sender;
  std::optional<SPublicMiniPlayer> miniPlayer;
};

struct CustomAvatarParams {
  double x = 0, y = 0;
  std::optional<SPublicMiniPlayer> miniPlayer = {};
  Callback<const AvatarClick&> onClick = {};
};

/// Grey while the player is offline.
class CustomAvatar : public Widget {
 public:
  static std::shared_ptr<CustomAvatar> create(CustomAvatarParams params = {});

  explicit CustomAvatar(CustomAvatarParams params) : params_(std::move(params)) {}
  void build() override;

  /// With `notUpdate` the display is not refreshed until `showCareerIcon`.
  void setPlayerData(std::optional<SPublicMiniPlayer> data, bool notUpdate = false);
  void showCareerIcon();
  const std::shared_ptr<CustomPhoto>& getPhoto() const { return photo_; }

 private:
  CustomAvatarParams params_;
  std::shared_ptr<CustomPhoto> photo_;
};

}  // namespace PVUI
