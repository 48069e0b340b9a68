/*
 * Keeps the notices in a shared list, finds them by key and raises `TIP_UPDATE_NUMBER` after an
 * insertion or a removal.
 */
#include "app/modules/InfoTip/InfoTipCache.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/managers/Cache.h"

void InfoTipCache::insertData(Notice notice, int pos) {
  // Position 0 means that the key is new. An update in place leaves the number as it was, so no
  // event follows.
  if (const int known = positionOf(notice.key)) return list_->update(std::move(notice), known);
  list_->insert(std::move(notice), pos);
  EventDispatcher::dispatchEvent(EventType::TIP_UPDATE_NUMBER);
}

void InfoTipCache::removeData(int pos) {
  // Also catches the 0 that `positionOf` gives for an unknown key.
  if (!list_->has(pos)) return;
  list_->remove(pos, /*isAction=*/true);
  EventDispatcher::dispatchEvent(EventType::TIP_UPDATE_NUMBER);
}

void InfoTipCache::open(Notice notice) {
  // Removal comes first, so a notice that the action adds under the same key survives.
  if (notice.autoRemove) removeDataByKey(notice.key);
  if (notice.onClick) notice.onClick();
}

int InfoTipCache::positionOf(const std::string& key) const {
  const auto& notices = list_->getData();
  const auto found = std::ranges::find(notices, key, &Notice::key);
  return found == notices.end() ? 0 : static_cast<int>(found - notices.begin()) + 1;
}

InfoTipCache& Cache::infoTipCache() { return ofRole<InfoTipCache>(); }
