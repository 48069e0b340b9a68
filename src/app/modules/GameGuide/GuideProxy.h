#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/common.h"

/// Tells the server which guides have ended.
class GuideProxy : public Proxy {
 public:
  void addGuide(int id) {
    // Not as a part of the tap that ends a lesson, or the next one at its place would be ignored.
    onNextFrame([id] {
      PimNetEngine::sendProto(Protos::ClientReqAddGuide{.guideId = static_cast<std::uint32_t>(id)});
    });
  }
};
