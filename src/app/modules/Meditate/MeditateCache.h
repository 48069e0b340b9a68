#pragma once

#include <optional>
#include <set>
#include <string>

#include "app/gamebase/pvui/basic/TileListData.h"
#include "app/modules/Meditate/MeditateData.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/zazenpublic.h"

/// The player's meditation, the invitations to meditate in pairs, and who can be invited. A window that is
/// bound to one of the two lists follows its changes.
class MeditateCache {
 public:
  using List = std::shared_ptr<PVUI::TileListData<MeditateData>>;

  /// The window that the module opens next.
  MeditateConfig::EMeditateModule currentMoudle = MeditateConfig::EMeditateModule::EAskModule;
  std::optional<Proto::Public::SPublicMiniPlayer> doubleMiniPlayer;  // the partner
  bool isStartMeditate = false;                                      // the server has confirmed the start
  bool isSendEndMeditate = false;                                    // the request to end is on its way
  bool isResumeMount = false;                                        // the player was riding
  std::set<std::string> acceptedUnasked;  // invitations that the setting has agreed to, until the push to go

  /// Forgets the partner and the three flags.
  void endMeditation();
  void clear();

  /// One invitation for each inviter, in the order of their first.
  const List& getAskMeditateListData() const { return asks_; }
  void addAskMeditateEntity(const Proto::Public::SApplyZazen& apply);
  /// Whether there was an invitation of that player.
  bool removeAskMeditateEntity(const Proto::Public::SEntityId& inviter);
  void clearAskMeditateEntity() { asks_->setData({}); }

  /// Both list the players on the map anew: friends first, then the nearest.
  const List& getCanMeditateListData();
  void updateCanMeditateListData();

  /// Whether that player is on the map and has that status.
  static bool judgePlayerState(const Proto::Public::SEntityId& entityId, Proto::Public::EMoveStatus state);

 private:
  List asks_ = std::make_shared<List::element_type>();
  List invitees_ = std::make_shared<List::element_type>();
};

namespace Cache {
MeditateCache& meditateCache();
}
