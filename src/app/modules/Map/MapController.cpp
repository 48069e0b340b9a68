#include "app/modules/Map/MapController.h"

#include "app/managers/SoundManager.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Map/MapView.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"

std::shared_ptr<View> MapController::_initViewClass() { return std::make_shared<MapView>(); }

void MapController::_onInit() {
  listen(&MapController::onCreateMainActor);
  listen(&MapController::onActorEnterScene);
}

void MapController::onCreateMainActor(const Protos::ServerCreateMainActor& actor) {
  Cache::playerCache().setLoginGameReturn(actor);
}

void MapController::onActorEnterScene(const Protos::ServerActorEnterScene& place) {
  if (!isShow()) return;  // no role is in the game
  getView()->updateView(place);
  const auto begin = [music = std::to_string(place.sceneId)] {
    SoundManager::playMusic(music);
    EventDispatcher::dispatchEvent(EventType::LOAD_SCENE_COMPLETE);
  };
  if (!place.firstLogin || std::exchange(storyTold_, true)) return begin();
  EventDispatcher::dispatchEvent(EventType::PUBLIC_OPEN_VIEW,
                                 {.viewPath = UIMap::PROLOGUE_LAYER,
                                  .mask = {.openType = Define::OPEN_WINDOWS_NORMAL, .isAddAlertBg = true},
                                  .values = Prologue{begin}});
}
