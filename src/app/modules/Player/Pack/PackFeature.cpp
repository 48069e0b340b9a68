#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "schema/binary/bag.h"

using Define::EBagType;

static void queryBag(EBagType type) {
  PimNetEngine::sendProto(Protos::ClientQueryItem{.type = static_cast<std::uint8_t>(type)});
}

FEATURE(Pack) {
  // TODO(bag): send these through the controller, with PACK_QUERY_ITEM.
  feature.requestAtEntry([] { queryBag(EBagType::ipFish); }, RequestOrder::fishBag);
  feature.requestAtEntry([] { queryBag(EBagType::ipTemp); }, RequestOrder::temporaryBag);
}
