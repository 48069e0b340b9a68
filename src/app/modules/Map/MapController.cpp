#include "app/modules/Map/MapController.h"

#include "app/modules/Map/MapView.h"
#include "app/modules/Player/PlayerCache.h"

std::shared_ptr<View> MapController::_initViewClass() { return std::make_shared<MapView>(); }

void MapController::_onInit() {
  listen(&MapController::onCreateMainActor);
  listen(&MapController::onActorEnterScene);
}

void MapController::onCreateMainActor(const Protos::ServerCreateMainActor& actor) {
  Cache::playerCache().setLoginGameReturn(actor);
}

void MapController::onActorEnterScene(const Protos::ServerActorEnterScene& place) {
  if (const auto view = getView()) view->updateView(place);
}
