/*
 * Passes two events on to the notice cache: an added notice goes in at the end or replaces the one
 * with its key, and a removal goes by key. The cache itself raises the event about the number.
 */
#include "app/modules/InfoTip/InfoTipController.h"

#include "app/modules/InfoTip/InfoTipCache.h"
#include "app/modules/InfoTip/InfoTipModule.h"

std::shared_ptr<View> InfoTipController::_initViewClass() { return pv::make<InfoTipModule>(); }

void InfoTipController::_onInit() {
  constexpr double priority = 10;
  listen(EventType::TIP_INFO_ADD, &InfoTipController::onAdd, priority);
  listen(EventType::TIP_INFO_REMOVE, &InfoTipController::onRemove, priority);
}

void InfoTipController::onAdd(const EventType::TipInfoAdd& notice) {
  Cache::infoTipCache().insertData(notice);
}

void InfoTipController::onRemove(const EventType::TipInfoRemove& notice) {
  // A key without a notice changes nothing.
  Cache::infoTipCache().removeDataByKey(notice.key);
}
