/*
 * Each setter stores its message whole and only then raises its event, which carries no data, so a
 * listener that reads the cache on the event finds the new values.
 */
#include "app/modules/Copy/GoldCopyCache.h"

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/EventType.h"

void GoldCopyCache::setInfo(const Proto::Game::SGoldCopyInfo& info) {
  info_ = info;
  EventDispatcher::dispatchEvent(EventType::COPY_GOLDCOPY_INFO);
}

void GoldCopyCache::setDetail(const Proto::Game::SGoldCopyDetail& detail) {
  detail_ = detail;
  EventDispatcher::dispatchEvent(EventType::COPY_GOLDCOPY_DETAIL);
}

void GoldCopyCache::setTimeInfo(const Proto::Game::SGoldCopyStart& times) {
  times_ = times;
  EventDispatcher::dispatchEvent(EventType::COPY_GOLDCOPY_TIMEINFO);
}
