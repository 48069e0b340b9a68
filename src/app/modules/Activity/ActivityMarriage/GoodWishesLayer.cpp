/*
 * Shows the gifts for wishing a couple well: a ground, the title, a caption and a panel with the
 * configured rewards. All of it is built once in `setUp`, and nothing is updated later.
 */
#include "app/common/langReader.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GiftPanel.h"

namespace {

/// What a couple's guests get for their good wishes.
class GoodWishesLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(newGiftGround());
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::viewHeight}));
    const double middle = ActivityComs::itemWidth / 2;
    // The activity's own description goes first; the general text stands in when there is none.
    const std::string banner =
        viewData()["description"].toText(langReader::getString(120650));  // wish them well
    addChild(newGiftCaption(banner, {middle, 310}));
    addChild(newGiftPanel(
        {.x = middle, .y = 180, .items = ActivityJson::rewardsOf(viewData()["data"]["rewards"])}));
  }
};

ACTIVITY_PAGE(GoodWishesLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateMarryBless, .asksProgress = false});

}  // namespace
