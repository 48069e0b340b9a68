#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Method/MethodEvents.h"
#include "schema/binary/battlearray.h"

/// Sends the requests about formations.
class MethodProxy : public Proxy {
 public:
  using OnLineUp = pv::OwnedCallback<const Protos::ServerRetBattleArrayPosInfo&>;

  void GetBattleArrayInfo();
  void GetBattleArrayPosInfo(const EventType::MethodArrayposinfo& request, const OnLineUp& onLineUp);
  /// The answer is the line-up that the server has then.
  void SaveBattleArrayData(const EventType::MethodArraydata& request, const OnLineUp& onSaved,
                           const pv::OwnedCallback<>& onFailed);
  void LearnBattleArray(const EventType::MethodLearn& request);
  void UpLevelBattleArray(const EventType::MethodPromote& request);
};
