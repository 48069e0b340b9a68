/*
 * A page without interaction: a picture as large as the list area, and over it a template that
 * receives one row through `ACTIVITY_UPDATE`. That row has no creator, only the activity, from
 * which the header is made. Since no progress is displayed, the page does not ask for any.
 */
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityLevel/ActivityLevelTemplate.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

namespace {

/// Only the banner, with what the activity is about, above a picture.
class ActivityDesLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(PVUI::newImage({.width = ActivityComs::itemWidth,
                             .height = ActivityComs::listHeight,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = ResManager::getRes(ResType::ALL_ACTIVITY, "preview_scene")}}));
    // Added after the picture, so that it is drawn above it.
    addChild(pv::make<ActivityLevelTemplate>(activity().id));
  }
  void shown() override {
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_UPDATE,
                                   {.id = activity().id, .itemData = {{.itemData = shareActivity()}}});
  }
};

ACTIVITY_PAGE(ActivityDesLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateDescription,
                                 .height = ActivityComs::listHeight,
                                 .asksProgress = false});

}  // namespace
