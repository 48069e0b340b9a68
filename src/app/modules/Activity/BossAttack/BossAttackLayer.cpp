/*
 * Shows which items a raid's bosses carry and a line of text about when they come. The panel is
 * built once, from the drop codes in the view data. Each showing then writes the line at once and
 * again on a schedule: it says that the bosses are out while the cached state equals ALIVE, and
 * otherwise counts down to the next of today's times.
 */
#include <algorithm>

#include "app/common/TimeUtil.h"
#include "app/common/langReader.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/GiftPanel.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "config/BossDrops.h"

using langReader::getString;

namespace {

constexpr int ALIVE = 0;

/// The times of day at which the bosses come, in seconds and in order.
std::vector<std::int64_t> timesOf(const pv::Json& texts) {
  std::vector<std::int64_t> times;
  for (const pv::Json& text : texts.list()) {
    // A text such as "12:30:00" becomes 12 * 3600 + 30 * 60 + 0 = 45000. One without exactly three
    // parts is dropped.
    const auto parts = ActivityJson::numbersOf(text, ":");
    if (parts.size() == 3) times.push_back(pv::Json(parts[0] * 3600 + parts[1] * 60 + parts[2]).toInteger());
  }
  // showStatus searches the times with upper_bound, which needs them in ascending order.
  std::ranges::sort(times);
  return times;
}

/// What the bosses of a raid carry, and when they come next.
class BossAttackLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(newGiftGround());
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::viewHeight}));
    const double middle = ActivityComs::itemWidth / 2;
    addChild(newGiftCaption(getString(120411), {middle, 378}));  // they carry
    const BossDrop* drop = nullptr;                              // the last one counts
    // Each lookup overwrites the one before, so an unknown last code leaves drop null and the
    // panel empty, even if earlier codes were found.
    for (const pv::Json& id : viewData()["drop"].list())
      drop = T_boss_drop::getInfoByCode(ActivityJson::intOf(id));
    addChild(newGiftPanel({.x = middle,
                           .y = 230,
                           .size = {586, 221},
                           .items = drop ? T_boss_drop::itemsOf(*drop) : std::vector<Reward>()}));
    status_ = PVUI::newLabel(
        {.x = middle, .y = 70, .anchorPoint = PVUI::POINT_CENTER, .style = {.size = 28, .outline = 2}});
    addChild(status_);
  }

  void shown() override {
    schedule([this] { showStatus(); }, 1);
    // Writes the text now, without relying on the schedule for the first one.
    showStatus();
  }

  void showStatus() {
    if (Cache::activityCache().bossAttackInfo == ALIVE)
      return status_->setText(getString(120463));  // they are out now
    const std::int64_t now = Cache::serverTimeCache().todayTime();
    const auto times = timesOf(viewData()["refresh_dt"]);
    // Finds the first time strictly after now. With times 43200 and 72000 and now at 43200 it is
    // 72000, so 28800 seconds are left. After the last time of the day there is no next one and
    // the text is empty.
    const auto next = std::ranges::upper_bound(times, now);
    // the leader comes in %s
    status_->setText(next == times.end() ? "" : getString(120462, TimeUtil::getFormatTime(*next - now)));
  }

  std::shared_ptr<PVUI::Label> status_;
};

ACTIVITY_PAGE(BossAttackLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateBossRaid});

}  // namespace
