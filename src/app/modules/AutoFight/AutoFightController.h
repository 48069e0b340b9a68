#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "schema/binary/common.h"
#include "schema/binary/hangup.h"

/// Carries the messages of the hang-up: its rates, its place, speed-ups and the offline reward.
class AutoFightController : public Controller {
 public:
  // Two requests and the handlers of their replies. Nothing is wired to them: the server pushes the same.
  void requestSpeedUpInfo();
  void onSpeedUpInfo(const Protos::ServerSendHungUpInfo& reply);
  void requestLoadData();
  void onLoadData(const Protos::ServerSendHungUpInfo& reply);

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void setPlace(const EventType::AutoUploaddata& place);
  void buySpeedUp(const EventType::AutoSpeedup& order);
  void claimReward();
  void requestHangUpInfo();

  void onHangUpInfo(const Protos::ServerSendHungUpInfo& info);
  void onReward(const Protos::ServerSendHangupReward& reward);
  void onPlaceSet(const Protos::ServerRetSetOutlineHungUp& answer);
  void onWorldLevel(const Protos::ServerSendWorldLevel& push);
};
