#include "app/gamebase/mvc/EmptyModule.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Date/DateCache.h"
#include "app/modules/Date/DateController.h"
#include "app/modules/Date/DateProxy.h"

namespace {

/// Behind the button of the carriages' keeper: the server answers with the next step of a date.
class DateEntrance : public EmptyModule {
  void _showComplete() override {
    EventDispatcher::dispatchEvent(EventType::DATE_GET_LOVE_TASK);
    closeView();
  }
};

}  // namespace

FEATURE(Date) {
  // After a lost connection the server tells of the pair again.
  feature.onEntry([] { Cache::dateCache().clear(); });
  if (!settings().REMOTE_CALLS) return;
  feature.controller<DateController>(ModuleType::DATE);
  feature.proxy<DateProxy>(ModuleType::DATE);
  feature.view<DateEntrance>(UIMap::LOVE_DATE);
  feature.onEntry([] { DateController::get().reset(); });
  feature.onReturnToLogin([] { DateController::get().reset(); });
  feature.testRow("花车之约", [] { EventDispatcher::dispatchEvent(EventType::DATE_GET_LOVE_TASK); });
}
