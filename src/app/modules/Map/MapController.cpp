#include "app/modules/Map/MapController.h"

#include "app/modules/Map/EntityData/EntityEvents.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Map/MapModule.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"

std::shared_ptr<View> MapController::_initViewClass() { return pv::make<MapModule>(); }

MapModule& MapController::view() const { return static_cast<MapModule&>(*getView()); }

void MapController::_onInit() {
  listen(&MapController::onCreateMainActor);
  listen(&MapController::onActorEnterScene);
  listen(&MapController::onPlayerPropertyUpdate);
}

template <auto operation, class Payload>
void MapController::forward(const Payload& event) {
  (view().*operation)(event);
}

void MapController::_onShow(const std::any&) {
  using namespace EventType;
  listen(MAP_ENTER_MAP, &MapController::enterMapHandler);
  listen(MAP_CLEAR_ALL, &MapController::clearAllHandler);
  listen(MAP_UPDATE_CAMERA_POSITION, &MapController::updateCameraPositionHandler);
  listen(MAP_CHANGE_SELECTED_ENTITY, &MapController::changeSelectedEntityHandler);
  listen(MAP_CREATE_ENTITY, &MapController::forward<&MapModule::createEntity, MapCreateEntity>);
  listen(MAP_REMOVE_ENTITY, &MapController::forward<&MapModule::removeEntity, MapRemoveEntity>);
  listen(MAP_ADD_NODE_TO_MAP, &MapController::forward<&MapModule::addNodeToMap, MapAddNodeToMap>);
  listen(MAP_SET_LAYER_VISIBLE_TO_MAP,
         &MapController::forward<&MapModule::setLayerVisibleToMap, MapSetLayerVisibleToMap>);
  listen(MAP_ZOOM, &MapController::forward<&MapModule::mapZoom, MapZoom>);
}

void MapController::enterMapHandler(const EventType::MapEnterMap& event) { view().enterMap(event.mapId); }

void MapController::clearAllHandler() { view().clearAll(); }

void MapController::updateCameraPositionHandler() { view().updateCameraPosition(); }

void MapController::changeSelectedEntityHandler(const EventType::MapChangeSelectedEntity& change) {
  Cache::mapCache().selectedEntityData = change.entity;
}

void MapController::onCreateMainActor(const Protos::ServerCreateMainActor& actor) {
  Cache::playerCache().setLoginGameReturn(actor);
}

void MapController::onActorEnterScene(const Protos::ServerActorEnterScene& place) {
  if (!isShow()) return;  // no role is in the game
  Cache::mapCache().enterMap({.sceneId = static_cast<int>(place.sceneId),
                              .x = static_cast<double>(place.x),
                              .y = static_cast<double>(place.y),
                              .tiles = place.tiles});
  Cache::playerCache().setIsFirstLogin(place.firstLogin == 1);
}

void MapController::onPlayerPropertyUpdate(const Protos::ServerActorPropertyChange& change) {
  PlayerCache& player = Cache::playerCache();
  for (const auto& [propId, value] : change.propertyList) {
    const Define::PropertyIndex property{propId};
    player.setProperty(property, value);
    EventDispatcher::dispatchEvent(EventType::ACTOR_NATURE, {property, value});
    // TODO(map): pass the property to the player's entity data, and move the title's handling there.
    if (property == Define::PropActor::P_JINGJIE_TITLE) {
      player.getEntityInfo().jingjieTitle = static_cast<int>(value);
      player.setHeroTitleEquip(static_cast<int>(value));
      EventDispatcher::dispatchEvent(EventType::PUBLIC_VIEW_UPDATE,
                                     {UIMap::HERO_NAME_INFO, TitleViewUpdate::marks});
    }
  }
}
