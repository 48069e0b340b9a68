#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/common.h"

/// Tells the server which guides have ended.
class GuideProxy : public Proxy {
 public:
  void addGuide(int id) {
    PimNetEngine::sendProto(Protos::ClientReqAddGuide{.guideId = static_cast<std::uint32_t>(id)});
  }
};
