/*
 * Places a network icon and the server's time side by side, and rewrites the time on each second
 * event of the server time cache.
 */
#include "app/modules/MainUI/Components/Wifi.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"

void Wifi::setUp() {
  setName("wifi");
  setPositionX(5);
  addChild(PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_CENTER,
                            .src = ResManager::getRes(ResType::MAIN_UI, "icon_wifi_wifi")}));
  addChild(clock_ =
               PVUI::newLabel({.x = 36, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.outline = 2}}));
  // The label is created without text, so it is filled now rather than at the next second.
  showTime();
  listen(Cache::serverTimeCache().seconds(), ServerTimeCache::SECOND, &Wifi::showTime);
}

void Wifi::showTime() { clock_->setText(Cache::serverTimeCache().getServerTimeFormat("hh:mm:ss")); }
