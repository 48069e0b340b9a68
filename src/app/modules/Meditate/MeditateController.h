#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Map/MapEvents.h"
#include "app/modules/Meditate/MeditateEvents.h"
#include "schema/remote/zazenpublic.h"

class MeditateProxy;

/// Asks the server to start and end meditation, relays invitations, walks the player to a partner, and tells
/// the main interface which panel to show. The server decides everything. On the beach, which has a
/// meditation of its own, only the start is passed on.
class MeditateController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any&) override;
  MeditateProxy& proxy();

  void startMeditate();
  void endMeditate();
  void disposeMeditateChange(const EventType::ZazenStatusChange& change);
  void recordMount(const EventType::MeditateRecordMountEvent& event);

  void meditateInvitePushDown(const Proto::Public::SApplyZazen& apply);
  void forgetInvitationOf(const EventType::MapRemoveEntity& removal);
  void forgetInvitations();
  void rejectAllMeditate();
  void meditateDoubleCanMovePushDown(const Proto::Public::SApplyZazen& apply);
  void meditateDoublePushDown(const Proto::Public::SPublicMiniPlayer& partner);

  void openMeditateInvite();
  void openMeditateAsk();
  void removeEntityUpdate(const EventType::MapRemoveEntity& removal);
};
