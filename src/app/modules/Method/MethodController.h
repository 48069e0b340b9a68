#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Method/MethodProxy.h"

/// Turns the events of the formation screens into requests, stores the answers, and refreshes those screens.
class MethodController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void askForLineUp(const EventType::MethodArrayposinfo& request);
  void saveLineUp(const EventType::MethodArraydata& request);

  /// What the answer to a request for that line-up does.
  MethodProxy::OnLineUp storeLineUp(LineUpType type);
  void onLineUp(const Protos::ServerRetBattleArrayPosInfo& message);
  void onState(const Protos::ServerRetBattleArrayInfo& message);
  void onFormation(const Protos::ServerSendBattleArrayInfo& message);
};
