#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Player/PlayerCache.h"
#include "schema/binary/achieve.h"
#include "schema/binary/bag.h"
#include "schema/binary/common.h"

using Define::EBagType;
using PimNetEngine::sendProto;

static void queryBag(EBagType type) {
  sendProto(Protos::ClientQueryItem{.type = static_cast<std::uint8_t>(type)});
}

FEATURE(Player) {
  feature.cache(Cache::playerCache, CacheOrder::playerCache);
  // TODO(player): send these through the controller: ACHIEVEMENT_DATA, PACK_QUERY_ITEM and `_sendServerTime`.
  feature.requestAtEntry([] { sendProto(Protos::ClientReqAchieveList{}); }, RequestOrder::achievements);
  feature.requestAtEntry([] { queryBag(EBagType::ipFish); }, RequestOrder::fishBag);
  feature.requestAtEntry([] { queryBag(EBagType::ipTemp); }, RequestOrder::temporaryBag);
  feature.requestAtEntry([] { sendProto(Protos::ClientGetServerTime{}); }, RequestOrder::serverTime);
}
