/*
 * Keeps a page view in step with the states that the subclass returns from `newPages`. `entered`
 * starts the loading, answers to `fetch` lead to `update`, and `update` calls `showNews` before it
 * turns to a page. `showNews` alone leaves the player on the page being read. Pages count from 1,
 * with 0 for none, while `shown_` and `ids_` count from 0 and share the same order.
 */
#include "app/modules/Activity/KaiFuSevenDay/ContestPager.h"

#include <algorithm>

#include "app/common/StringUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/KaiFuSevenDay/KaiFuSevenDayCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Rank/RankEvents.h"
#include "schema/remote/command.h"

using ActivityComs::picture;
using Cache::activityCache;
using Cache::sevenDayCache;
using EventDispatcher::dispatchEvent;

namespace {

constexpr pv::Point CORNER{12, 14};  // inside the window's frame
constexpr double TITLE = 54;

// The start belongs to the span and the end doesn't: with an end of 100, the contest is closed at
// 100. Without a toplist it counts as closed.
bool isOpenNow(const ContestPage::State& page) {
  const std::int64_t now = Cache::serverTimeCache().getServerTime();
  return page.toplist && page.toplist->serverValue.startDt <= now && now < page.toplist->serverValue.endDt;
}

pv::Node::Ptr newArrow(double x, double y, bool isLeft, std::function<void()> onTap) {
  const auto arrow = PVUI::newImage({.x = x,
                                     .y = y,
                                     .style = {.src = ResManager::getRes(ResType::MOUNT, "left_button")},
                                     .onClick = [onTap = std::move(onTap)](auto&&...) { onTap(); }});
  // Both arrows share the picture of the left one, mirrored here for the right.
  if (!isLeft) arrow->setScaleX(-1);
  return arrow;
}

}  // namespace

void ContestPager::setUp() {
  setContentSize({WIDTH, pageHeight_ + footHeight_});
  pages_ = PVUI::newPageView({.y = footHeight_,
                              .width = WIDTH,
                              .height = pageHeight_,
                              .showPagePoint = false,
                              .numPages = 0,
                              .onChange = [this](pv::PageView&, int page, int) { turned(page); }});
  addChild(pages_);
  // The arrows sit at half the height of the upper part, not of the whole page. With a page of 600
  // above a foot of 50, that is 50 + 600 - 182.5 = 467.5.
  const double y = footHeight_ + pageHeight_ - ContestPage::SIZE.height / 2;
  previous_ = newArrow(24, y, true, [this] { turnTo(pages_->getCurPageIndex() - 1); });
  next_ = newArrow(WIDTH - 24, y, false, [this] { turnTo(pages_->getCurPageIndex() + 1); });
  previous_->setName("previous");
  next_->setName("next");
  addChild(previous_);
  addChild(next_);
}

void ContestPager::begin() {
  // Forgets the running contest, so that `markToday` chooses it anew from what is loaded.
  today_ = 0;
  load();
}

void ContestPager::entered() {
  listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &ContestPager::showNews);
  // Loading waits for the next frame, when this method has finished setting up its listener and
  // timer.
  onNextFrame([this] { begin(); });
  // The new day's list may come before its first second.
  const auto showNewDay = [this, last = Cache::serverTimeCache().todayTime()]() mutable {
    // The time of day falls only when a new day begins. `last` is replaced on every run, so one
    // fall triggers one update.
    const std::int64_t now = Cache::serverTimeCache().todayTime();
    if (now < std::exchange(last, now)) showNews();
  };
  schedule(showNewDay, 1);
}

void ContestPager::update() {
  showNews();
  const auto asked = std::ranges::find(ids_, stagesId_);
  // Pages without stages have the id 0, so an opening that names none must not be looked up, or it
  // would match such a page. A match at index 2 means page 3.
  const bool isAsked = stagesId_ != 0 && asked != ids_.end();
  turnTo(isAsked ? static_cast<int>(asked - ids_.begin()) + 1 : currentPage_);
}

void ContestPager::markToday(std::vector<ContestPage::State>& pages) {
  const auto isToday = [this](const ContestPage::State& page) { return page.contest.kind == today_; };
  auto today = std::ranges::find_if(pages, isToday);
  // The remembered contest is kept while its toplist is open, even if an answer moves its page.
  // Otherwise a running one replaces it, but only if `knowsAll`, so that a partial list doesn't
  // settle the choice too early.
  if (today == pages.end() || !isOpenNow(*today)) {
    const auto running = std::ranges::find_if(pages, isOpenNow);
    if (knowsAll() && running != pages.end()) today_ = running->contest.kind;
    // `today_` may just have changed, so the page is looked up again.
    today = std::ranges::find_if(pages, isToday);
  }
  currentPage_ = today == pages.end() ? 0 : static_cast<int>(today - pages.begin()) + 1;
  // Without a current page, `today` is the end iterator and must not be read. If day 3 is running,
  // days 1 and 2 are marked as over.
  if (currentPage_ > 0)
    for (ContestPage::State& page : pages) page.isOver = page.day < today->day;
}

void ContestPager::showNews() {
  std::vector<ContestPage::State> states = newPages();
  // Sets `isOver` in the states, so it must run before they are shown.
  markToday(states);
  // Surplus pages go from the end, where the page number equals the size of `shown_`; the
  // remaining numbers stay valid.
  while (shown_.size() > states.size()) {
    pages_->removePageAtIndex(static_cast<int>(shown_.size()));
    shown_.pop_back();
  }
  ids_.clear();
  // `ids_` grows by one with each state, so its size is the index of the current one. A page is
  // created only when that index reaches the end of `shown_`; earlier ones are reused.
  for (const ContestPage::State& state : states) {
    if (ids_.size() == shown_.size()) {
      shown_.push_back(newPage());
      shown_.back()->setName("page_" + std::to_string(shown_.size()));
      shown_.back()->setPosition(0, pageHeight_ - ContestPage::SIZE.height);
      pages_->addPage()->addChild(shown_.back());
    }
    shown_[ids_.size()]->show(state);
    ids_.push_back(state.stages ? state.stages->id : 0);
  }
  shown(states, currentPage_);
  // The number of pages may have changed without a turn, so the arrows are set again.
  turned(pages_->getCurPageIndex());
}

void ContestPager::turned(int page) {
  // The page view exists before the arrows do. `next_` is made last, so testing it covers both.
  if (!next_) return;
  previous_->setVisible(page > 1);
  next_->setVisible(page < static_cast<int>(shown_.size()));
  pageTurned(page);
}

void ContestPager::fetch(int day, const Contest& contest, bool isOutdated) {
  // Takes the kind by value, because it may run after `contest` is gone.
  const auto askRanking = [this, kind = contest.ranking()] {
    dispatchEvent(EventType::RANK_GET_RANK_DATA_RES,
                  {.key = kind, .onSuccess = owned([this](const RankList&) { update(); })});
  };
  const ContestPage::State known = newContestState(contest, day);
  // With both activities known and current, only the ranking is asked for.
  if (!isOutdated && known.stages && known.toplist) return askRanking();
  sevenDayCache().fetch(day, contest, owned([this, askRanking] {
                          // The ranking is requested first, but the new activities are shown
                          // without waiting for it; its answer updates the pages once more.
                          askRanking();
                          update();
                        }));
}

ContestPage::State newContestState(const Contest& contest, int day) {
  return {.contest = contest,
          .day = day,
          .stages = activityCache().getActivityByCode(contest.code),
          .toplist = activityCache().getActivityByCode(contest.tCode)};
}

// An index that isn't a number also gives 0, which makes `update` turn to the running contest.
std::int64_t stagesIdOf(const ActivityOpening& opening) {
  return StringUtil::toNumber(opening.index).value_or(0);
}

pv::Node::Ptr newContestWindow(const std::shared_ptr<ContestPager>& pager) {
  // The window adds its frame to the pager's size: 726 + 2 * 12 = 750 wide, and 14 + 54 = 68
  // higher.
  const pv::Size size = pager->getContentSize();
  const auto window = PVUI::newWindow({.width = size.width + 2 * CORNER.x,
                                       .height = size.height + CORNER.y + TITLE,
                                       .title = langReader::getString(120465),  // the seven-day contest
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .isOrangeStyle = true,
                                       .isBigInnerBorderFrame = true,
                                       .onClose = [](PVUI::Window&) { closeModule(ModuleType::ACTIVITY); }});
  const auto sky = PVUI::newImage({.x = CORNER.x,
                                   .y = CORNER.y,
                                   .width = size.width,
                                   .height = size.height,
                                   .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                   .style = {.src = picture("buy_shape_sky")}});
  ActivityComs::keepProportions(*sky);
  // Added before the pager so that it lies behind the pages.
  window->addChild(sky);
  pager->setPosition(CORNER.x, CORNER.y);
  window->addChild(pager);
  return window;
}
