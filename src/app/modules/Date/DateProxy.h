#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Date/DateEvents.h"

/// The remote calls of the love date. Their outcome comes as pushes, which the controller hears.
class DateProxy : public Proxy {
 public:
  /// Takes the quest; the server then proposes partners.
  void getLoveTask();
  void findPartner(const EventType::DateFindPartner& params);
  void invitePartner(const EventType::DateInvitePartner& params);
  void getInvitePartners();
  void partnerReply(const EventType::DatePartnerReply& params);
  void chooseFlowerCar(const EventType::DateChooseCarriage& params);
  void startCruise(const EventType::DateStartCurise& params);
  void jionCruise();
  void endCruise();
  void callPartnerStartCruise(const EventType::DateCallPartner& params);
  void replyCall(const EventType::DateReplyPartner& params);
  void giveUpCruise(pv::OwnedCallback<> onSuccess);
  void loveTaskInteractive(const EventType::DateInteractive& params, pv::OwnedCallback<> onSuccess);
  void telepathy(const EventType::DateTelepathy& params);
};
