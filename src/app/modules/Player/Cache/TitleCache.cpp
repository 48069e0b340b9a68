/*
 * Holds the owned titles with the active and the displayed one, and refreshes the title window
 * while a timed title counts down. Each change of the list ends in startTickerIfNeeded, which
 * starts at most one timer.
 */
#include "app/modules/Player/Cache/TitleCache.h"

#include <algorithm>

#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Items.h"

void TitleCache::setHeroTitleData(HeroTitleData data) {
  titles_ = std::move(data);
  startTickerIfNeeded();
}

void TitleCache::setSendTitle(const OwnedTitle& title) {
  auto& list = titles_.title_list;
  // An owned title is overwritten in place, which keeps ids unique and the list order unchanged.
  if (const auto owned = std::ranges::find(list, title.id, &OwnedTitle::id); owned != list.end())
    *owned = title;
  else
    list.push_back(title);
  startTickerIfNeeded();
}

void TitleCache::setLostTitle(int titleId) {
  std::erase_if(titles_.title_list, [titleId](const OwnedTitle& title) { return title.id == titleId; });
  // A lost title must not stay active or displayed, so either reference falls back to 0.
  if (titles_.title_active == titleId) titles_.title_active = 0;
  if (titles_.title_equip == titleId) titles_.title_equip = 0;
  startTickerIfNeeded();
}

bool TitleCache::getTitleIsPossess(std::int64_t wItemId) const {
  const ItemRow* item = srditemReader::getItemConfig(wItemId);
  // An unknown item gives false; for a known one, its effect is the title id.
  return item && std::ranges::count(titles_.title_list, item->effect, &OwnedTitle::id) > 0;
}

void TitleCache::startTickerIfNeeded() {
  const auto isCountingDown = [now = Cache::serverTimeCache().getServerTime()](const OwnedTitle& title) {
    // Time 0 means no expiry and needs no countdown.
    return title.time > 0 && ServerTimeCache::secondTimeToTime(title.time) >= now;
  };
  if (ticker_.isRunning() || std::ranges::none_of(titles_.title_list, isCountingDown)) return;
  const auto tick = [] { refreshView(UIMap::HERO_NAME_INFO, TitleViewUpdate::countdown); };
  ticker_ = schedule(tick, 1);
}
