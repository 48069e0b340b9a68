/*
 * Puts the shared activity widgets into the window layer of a running game, then checks how their
 * texts shape and renew them. put() places a widget and returns it with its own type, so a test
 * can go on changing it while it is shown. The last test lays many out together for one picture.
 */
#include "ActivityTest.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ToplistHeader.h"

using namespace ActivityComs;

namespace {

struct ActivityWidgets : ActivityTest {
  ActivityWidgets() { enterGame(); }

  template <class T>
  std::shared_ptr<T> put(const std::shared_ptr<T>& widget, double x, double y) {
    widget->setPosition(x, y);
    LayerManager::layers().windowLayer->addChild(widget);
    return widget;
  }
};
using ActivityWidgetScreens = ActivityWidgets;

std::string resource(std::string_view name) { return ResManager::getRes(ResType::ALL_ACTIVITY, name); }

}  // namespace

TEST_F(ActivityWidgets, FollowTheirTexts) {
  const auto head = put(newItemHeadTitle(), 0, 600);
  const double made = head->getContentSize().width;
  // Longer than the plate, so setString() has to widen it; the short text afterwards leaves that
  // width, because the plate follows growth alone.
  head->setString("一段比底图还要长得多的标题，它会把底图撑开来，一直撑到放得下为止");
  const double grown = head->getContentSize().width;
  EXPECT_GT(grown, made + 80);
  head->setString("短");
  EXPECT_EQ(head->getContentSize().width, grown) << "it never shrinks";

  const auto content = put(newActivityContent({.text = "内容"}), 0, 500);
  EXPECT_TRUE(content->getText().starts_with("<img"));
  // Text gets an image put in front of it; empty text must stay empty instead of showing the image
  // alone.
  content->setText("");
  EXPECT_EQ(content->getText(), "");

  const auto left = put(newLeftTime({.endDt = activity(2023).startDt + 86400 * 30}), 700, 400);
  const std::string before = left->getText();
  wait(2);
  EXPECT_NE(left->getText(), before);
  // The end is 30 days after the activity's start, so 40 more days go past it, and the countdown
  // has to stop at zero instead of turning negative.
  skipTime(86400 * 40);
  wait(1);
  EXPECT_EQ(left->getText(), "剩余0天0时0分0秒");
}

TEST_F(ActivityWidgetScreens, All) {
  const ActivityPtr sample = Cache::activityCache().getActivityById(2023);
  put(PVUI::newLayerColor({.color = pv::Color{40, 50, 60}}), 0, 0);
  put(newCommonTitle(*sample), 10, 1320);
  put(newVipGiftTitle(*sample, {.isBig = true}), 8, 1160);
  put(createKaiFuActivityTitle(*sample, {.height = 134, .description = "开服七天乐"}), 8, 400);
  put(newCommonTop({.description = "每日特惠"}), 8, 250);
  put(newTitile({.text = "冲级大礼"}), 180, 650);
  put(newItemHeadTitle({.text = "贵族三级礼包"}), 20, 600);
  put(newVipPrice({.price = 888, .isOriginal = true, .style = {.size = 24}}), 20, 520);
  put(newVipPrice({.price = 88, .style = {.size = 24}}), 220, 520);
  put(newWingItemCell({.reward = Reward{3, 21011, 1}}), 560, 600);
  put(newSpriteBtn({.dataSrc = {{"draw", resource("text_lottery")}, {"desc", resource("desc")}}}), 180, 460);
  put(newGetButton({}), 500, 460);
  put(newActivityTime({.text = "2026-01-01"}), 20, 200);
  put(newActivityContent({.text = "须知", .isNotice = true}), 20, 160);
  put(createActivityTitle({.text = "群英榜"}), 560, 180);
  wait(1);
  shoot("activity/widgets");
}
