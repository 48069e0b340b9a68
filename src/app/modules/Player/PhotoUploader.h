#pragma once

#include <string>

#include "app/modules/Player/PlayerEvents.h"
#include "engine/core/Owner.h"

/// Changes the player's head photo. The picture goes to the back end, which answers with its number; the
/// number then goes to the game server. After `cancelAll` an upload under way is ignored.
class PhotoUploader : public pv::Owner {
 public:
  /// Replaces an upload under way. An empty path chooses the default head. `report` gets the number to tell
  /// the game server; a failure is raised as `CUSTOM_PHOTO_UPLOAD_RES` instead.
  void upload(const std::string& path, pv::OwnedCallback<int> report);
  /// Shows the photo that the game server has confirmed, and tells the player the result.
  static void finish(const EventType::CustomPhotoUploadRes& result);
};
