#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "schema/remote/zazenpublic.h"

/// The remote calls of meditation. A failure is only logged.
class MeditateProxy : public Proxy {
 public:
  void sendStartMeditate(pv::OwnedCallback<> onStarted);
  void sendEndMeditate();
  void sendInviteMeditate(const Proto::Public::SEntityId& entityId);
  /// The server chooses whom to invite.
  void sendQuickInviteMeditate();
  /// Agrees to an invitation. The server then says where to sit down.
  void sendCanDoubleMeditate(const std::string& applyId);
  /// The final answer, once the player stands beside the partner.
  void sendReplyMeditate(const std::string& applyId, Proto::Public::EZazenResult result);
  void sendRejectAllMeditate(pv::OwnedCallback<> onRejected);
};
