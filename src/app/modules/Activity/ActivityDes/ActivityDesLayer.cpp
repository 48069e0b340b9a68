#include "app/modules/Activity/ActivityLevel/ActivityLevelTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

namespace {

/// Only the banner, with what the activity is about.
class ActivityDesLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override { addChild(pv::make<ActivityLevelTemplate>(activity().id)); }
  void shown() override {
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE,
                                   {.id = activity().id, .itemData = {{.itemData = shareActivity()}}});
  }
};

ACTIVITY_PAGE(ActivityDesLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateDescription, .asksProgress = false});

}  // namespace
