/*
 * Builds the banner that some activities show in place of the common title, with a countdown that
 * keeps itself up to date. `hasUpgradeHeader` tells for which codes it is meant, and
 * `newUpgradeHeader` puts it together from pictures, the activity's heading and the clock. Nothing
 * keeps a reference to the activity afterwards, since the clock copies what it needs.
 */
#include "app/modules/Activity/ActivityLevel/UpgradeHeader.h"

#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"

using ActivityComs::picture;

namespace {

constexpr pv::Size SIZE{723, 75};

pv::Node::Ptr newClock(const ActivityInfo& activity) {
  const auto plate =
      PVUI::newImage({.x = SIZE.width - 100, .y = SIZE.height / 2, .style = {.src = picture("time")}});
  const pv::Size size = plate->getContentSize();
  const auto label = PVUI::newLabel(
      {.x = size.width / 2, .y = size.height / 2, .anchorPoint = PVUI::POINT_CENTER, .style = {.size = 24}});
  // The label owns this function through its handler and schedule, so it is captured as a raw
  // pointer; a shared one would make the label keep itself alive. The id and the end are copies,
  // so the activity may go first.
  const auto tick = [label = label.get(), id = activity.id, endDt = activity.serverValue.endDt] {
    // Asked again at each tick, so the countdown follows if the current end moves.
    const std::int64_t end = ActivityComs::currentEndOf(id, endDt);
    const GlobalUtil::Span left = GlobalUtil::getTime(GlobalUtil::getLeftTime(end));
    // hours, minutes, seconds
    label->setText(langReader::getString(2071008, left.hours, left.min, left.sec));
  };
  label->on(pv::Node::Enter, tick);
  label->schedule(tick, 1);
  // Gives the label its first text at once, without waiting for the scene or the first interval.
  tick();
  plate->addChild(label);
  return plate;
}

}  // namespace

bool hasUpgradeHeader(EActiveType code) {
  // The seven-day activity is named apart because it has this header without having to be a
  // contest.
  return code == EActiveType::EActiveTypeAccumulateForSevenDay || Contests::ofCode(code);
}

pv::Node::Ptr newUpgradeHeader(const ActivityInfo& activity) {
  const auto header = PVUI::newNode({.width = ActivityComs::itemWidth, .height = SIZE.height});
  const auto banner = PVUI::newImage({.width = SIZE.width,
                                      .height = SIZE.height,
                                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                      .style = {.src = picture("desc2")}});
  ActivityComs::keepProportions(*banner);
  const double middle = SIZE.height / 2;
  banner->addChild(PVUI::newSprite({.x = 45, .y = middle, .src = picture("desc")}));
  const auto title = PVUI::newBMFontLabel({.x = 90,
                                           .y = middle,
                                           .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                           .text = activity.activityName,
                                           .style = {.font = UIPublic::artFont("active_title")}});
  banner->addChild(title);
  // The title starts at 90, so this picture stands 30 beyond its end: a title 200 wide puts it at
  // 320. The title must therefore exist before it can be placed.
  banner->addChild(PVUI::newSprite(
      {.x = 120 + title->getContentSize().width, .y = middle, .src = picture("desc3"), .scale = 0.5}));
  // The clock goes at 723 - 100 = 623, whatever the length of the title.
  banner->addChild(newClock(activity));
  header->addChild(banner);
  return header;
}
