#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/Pack/PackEvents.h"

using Define::EBagType;

static void queryBag(EBagType type) {
  EventDispatcher::dispatchEvent(EventType::PACK_QUERY_ITEM, {.type = type});
}

// The controller and the proxy are halves of the player's.
FEATURE(Pack) {
  // The main bag comes unasked.
  feature.requestAtEntry([] { queryBag(EBagType::ipFish); }, RequestOrder::fishBag);
  feature.requestAtEntry([] { queryBag(EBagType::ipTemp); }, RequestOrder::temporaryBag);
}
