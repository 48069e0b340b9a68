/*
 * Puts together a page from a scrolling body and two rows, the title and the gift package, which
 * reach the body by an event instead of a call. The body is created with the activity's id, and
 * the event has to carry the same id, or the body ignores it.
 */
#include "app/modules/Activity/ActivityGetPackageReward/ActivityGetPackageRewardLayerTemplate.h"
#include "app/modules/Activity/ActivityGetPackageReward/PackageRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

namespace {

/// Gift packages for a target that can be reached again: time online, or diamonds spent or recharged.
class ActivityGetPackageRewardLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override { addChild(pv::make<ActivityGetPackageRewardLayerTemplate>(activity().id)); }

  void shown() override {
    // The creators hold the activity itself and not the page, so they don't depend on the page
    // when they run.
    const ActivityPtr activity = shareActivity();
    EventDispatcher::dispatchEvent(
        EventType::ACTIVITY_UPDATE,
        {.id = activity->id,
         .itemData = {{.creator = [activity] { return ActivityComs::newCommonTitle(*activity); }},
                      {.creator = [activity] { return pv::make<PackageRow>(activity); }}}});
  }
};

ACTIVITY_PAGE(ActivityGetPackageRewardLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateGetRewardReachTarget});

}  // namespace
