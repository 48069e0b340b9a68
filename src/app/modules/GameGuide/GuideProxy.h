#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/common.h"

/// Tells the server which guides have ended.
class GuideProxy : public Proxy {
 public:
  void addGuide(int id) {
    // `sendProto` would keep the next tap away from this place, where the next step may be.
    PimNetEngine::send(Protos::ClientReqAddGuide{.guideId = static_cast<std::uint32_t>(id)});
  }
};
