#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Method/MethodEvents.h"
#include "schema/binary/battlearray.h"

/// Turns the events of the formation screens into requests, stores the answers, and refreshes those screens.
class MethodController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;

  void askForLineUp(const EventType::MethodArrayposinfo& request);
  void saveLineUp(const EventType::MethodArraydata& request);

  void onState(const Protos::ServerRetBattleArrayInfo& message);
  void onLineUp(const Protos::ServerRetBattleArrayPosInfo& message);
  void onFormation(const Protos::ServerSendBattleArrayInfo& message);
};
