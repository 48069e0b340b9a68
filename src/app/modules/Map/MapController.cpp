#include "app/modules/Map/MapController.h"

#include "app/gamebase/pvui/public/LoadingView.h"
#include "app/modules/Map/MapView.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/ViewEvents.h"

std::shared_ptr<View> MapController::_initViewClass() { return std::make_shared<MapView>(); }

void MapController::_onInit() {
  listen(&MapController::onCreateMainActor);
  listen(&MapController::onActorEnterScene);
  listen(&MapController::onPlayerPropertyUpdate);
}

void MapController::onCreateMainActor(const Protos::ServerCreateMainActor& actor) {
  Cache::playerCache().setLoginGameReturn(actor);
}

void MapController::onActorEnterScene(const Protos::ServerActorEnterScene& place) {
  if (!isShow()) return;  // no role is in the game
  getView()->updateView(place);
  Cache::playerCache().setIsFirstLogin(place.firstLogin == 1);
  if (UIPublic::getIsFirstEnter()) return UIPublic::setIsFirstEnter(false);
  UIPublic::CreateLoadingView();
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
