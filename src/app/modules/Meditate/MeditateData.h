#pragma once

#include <string>

#include "app/modules/Meditate/MeditateConfig.h"
#include "schema/remote/gamepublic.h"

/// A row of the meditation windows: an invitation that has come, or a player nearby who can be invited.
struct MeditateData {
  MeditateConfig::EMeditateModule type = MeditateConfig::EMeditateModule::EAskModule;
  Proto::Public::SPublicMiniPlayer miniPlayer = {};
  std::string inviteId = {};  // of an invitation

  bool operator==(const MeditateData&) const = default;
  /// Whoever invites again is answered by the new id.
  friend bool isSameEntry(const MeditateData& a, const MeditateData& b) {
    return a.miniPlayer.entityId == b.miniPlayer.entityId;
  }
  /// The caption of the row's button.
  std::string getOperateText() const;
  int getPlayerLevel() const;
  std::string getPlayerLevelName() const;
};
