/*
 * Chooses what stands on the stage page of a day: the shared UpgradePanel, set up for that day's
 * contest, or a plain notice if the contest's kind is 0. The ranking page uses the same notice.
 */
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/modules/Activity/ActivityLevel/UpgradePanel.h"
#include "app/modules/Activity/KaiFuSevenDay/Contests.h"
#include "app/modules/Activity/KaiFuSevenDay/SevenDayPages.h"

pv::Node::Ptr SevenDayPages::newUpgrade(int day) {
  const Contest contest = Contests::ofDay(day);
  if (contest.kind == 0) return newNoContest();
  return pv::make<UpgradePanel>(
      UpgradePanelParams{.kind = contest.kind, .activityType = TYPE, .day = day, .listHeight = 547});
}

pv::Node::Ptr SevenDayPages::newNoContest() {
  // The notice has the full page size, so its centred label sits where the middle of a real page
  // would be.
  const auto page = PVUI::newNode({.width = SIZE.width, .height = SIZE.height});
  page->addChild(PVUI::newLabel({.x = SIZE.width / 2,
                                 .y = SIZE.height / 2,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .text = langReader::getString(2071072),  // no contest on this day
                                 .style = {.size = 26, .outline = 2}}));
  return page;
}
