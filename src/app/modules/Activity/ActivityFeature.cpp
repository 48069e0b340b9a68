/*
 * Registers the controllers, the proxy and the test rows of the activity module, all of it only if
 * the settings allow remote calls. The test rows are handed over as a function instead of a
 * finished list: newTestRows reads the activity cache when it is called, so its rows match what
 * the cache holds at that moment.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityController.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeController.h"
#include "app/modules/Activity/ActivityProxy.h"
#include "app/modules/Public/ViewEvents.h"

namespace {

/// A row for each type that the server has sent, and one that asks for all of its samples.
std::vector<Features::TestRow> newTestRows() {
  std::vector<Features::TestRow> rows = {
      {"活动：全部样品", [] { EventDispatcher::dispatchEvent(EventType::ACTIVITY_MSG_RES); }}};
  const ActivityCache& cache = Cache::activityCache();
  for (const auto& [type, activities] : cache.getActivityInfo()) {
    const std::string title = cache.getActivityTitleByType(type);
    // A type without a title is listed under the type itself. The lambda copies the type, because
    // the loop's reference is gone by the time somebody picks the row.
    rows.push_back({"活动：" + (title.empty() ? type : title),
                    [type] { openModule(ModuleType::ACTIVITY, {.values = ActivityOpening{type}}); }});
  }
  return rows;
}

}  // namespace

FEATURE(Activity) {
  if (!settings().REMOTE_CALLS) return;
  feature.controller<ActivityController>(ModuleType::ACTIVITY);
  feature.proxy<ActivityProxy>(ModuleType::ACTIVITY);
  feature.controller<PromotionBuyShapeController>(ModuleType::PROMOTION_BUY_SHAPE);
  feature.testRow("限时特卖", ModuleType::PROMOTION_BUY_SHAPE);
  feature.testRows(newTestRows);
  feature.onEntry([] { ActivityController::get().reset(); });
}
