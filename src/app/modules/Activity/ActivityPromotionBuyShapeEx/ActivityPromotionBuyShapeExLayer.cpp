/*
 * Puts the same offer layer that the window uses into an activity page. The layer listens and
 * reads the cache by itself, so the page passes it nothing.
 */
#include "app/modules/Activity/ActivityPromotionBuyShape/ActivityPromotionBuyShapeLayer.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

namespace {

/// The limited-time offer of looks as a page.
class ActivityPromotionBuyShapeExLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override { addChild(pv::make<ActivityPromotionBuyShapeLayer>()); }
};

ACTIVITY_PAGE(ActivityPromotionBuyShapeExLayer,
              {.activeTemplate = EActiveTemplate::EActiveTempLatePromotionShopBuyShape});

}  // namespace
