#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/hangup.h"

/// The second way to claim the offline reward. The controller sends the other requests of the hang-up.
class AutoFightProxy : public Proxy {
 public:
  void obtainHangupReward() { PimNetEngine::sendProto(Protos::ClientobtainHangupReward{}); }
};
