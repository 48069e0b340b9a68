#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/worship.h"

/// Sends the requests of worship.
class FeteSkyProxy : public Proxy {
 public:
  void getFeteSkyInFo() { PimNetEngine::sendProto(Protos::ClientReqWorshipInfo{}); }
  /// Kinds count from 1.
  void reqWorship(int type) {
    PimNetEngine::sendProto(Protos::ClientReqWorship{.type = static_cast<std::uint8_t>(type)});
  }
};
