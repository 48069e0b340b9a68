/*
 * Creates the small map's window and, each time it is shown, subscribes to two events: a map being
 * entered and a request to jump to one. Both are passed to the view as an Update that holds the
 * reason and the map's id.
 */
#include "app/modules/SmallMap/SmallMapController.h"

#include "app/modules/Map/MapEvents.h"
#include "app/modules/SmallMap/SmallMapEvents.h"
#include "app/modules/SmallMap/SmallMapModule.h"

using Update = SmallMapModule::Update;

std::shared_ptr<View> SmallMapController::_initViewClass() { return pv::make<SmallMapModule>(); }

void SmallMapController::_onShow(const std::any&) {
  listen(EventType::MAP_ENTER_MAP, &SmallMapController::enterMapHandler);
  listen(EventType::SMALL_MAP_JUMP_TO_MAP, &SmallMapController::jumpToMapHandler);
}

void SmallMapController::enterMapHandler(const EventType::MapEnterMap& entered) {
  getView()->updateView(Update{Update::Reason::changeMap, entered.mapId});
}

void SmallMapController::jumpToMapHandler(const EventType::SmallMapJumpToMap& jump) {
  getView()->updateView(Update{Update::Reason::jumpToMap, jump.mapId});
}
