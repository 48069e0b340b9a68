/*
 * Packs a purchase into a message and sends it, without waiting for a reply.
 */
#pragma once

#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Proxy.h"
#include "schema/binary/store.h"

/// Sends the shop's request.
class ShopProxy : public Proxy {
 public:
  void reqBuyItem(int storeType, int shopId, std::int64_t count) {
    // The casts narrow silently: a shop type of 256 would arrive as 0, and a negative count as a
    // huge one.
    PimNetEngine::sendProto(Protos::ClientReqBuyItem{.storeType = static_cast<std::uint8_t>(storeType),
                                                     .shopId = static_cast<std::uint32_t>(shopId),
                                                     .count = static_cast<std::uint32_t>(count)});
  }
};
