#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Method/MethodEvents.h"

/// Sends the requests about formations.
class MethodProxy : public Proxy {
 public:
  void GetBattleArrayInfo();
  void GetBattleArrayPosInfo(const EventType::MethodArrayposinfo& request);
  void SaveBattleArrayData(const EventType::MethodArraydata& request);
  void LearnBattleArray(const EventType::MethodLearn& request);
  void UpLevelBattleArray(const EventType::MethodPromote& request);
};
