#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/common.h"

/// Tells the server which guides have ended.
class GuideProxy : public Proxy {
 public:
  void addGuide(int id) {
    // In the next frame, since a tap that sends a request keeps further taps away from its place, and the
    // next step may be there.
    onNextFrame([id] {
      PimNetEngine::sendProto(Protos::ClientReqAddGuide{.guideId = static_cast<std::uint32_t>(id)});
    });
  }
};
