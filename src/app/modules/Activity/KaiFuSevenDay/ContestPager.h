#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/PageView.h"
#include "app/modules/Activity/ActivityEvents.h"
#include "app/modules/Activity/KaiFuSevenDay/ContestPage.h"

/// The content of a window with a page for each contest. Two arrows turn the pages.
class ContestPager : public Component {
 public:
  static constexpr double WIDTH = ContestPage::SIZE.width;

 protected:
  /// `footHeight` is the room that the window has below the pages.
  ContestPager(double pageHeight, double footHeight, std::int64_t stagesId)
      : pageHeight_(pageHeight), footHeight_(footHeight), stagesId_(stagesId) {}

  void setUp() override;
  /// Called when the window has opened.
  virtual void load() = 0;
  /// What the pages show, by the caches and in the order of the days. Called after each answer and each
  /// progress.
  virtual std::vector<ContestPage::State> newPages() = 0;
  /// Whether `newPages` knows enough to tell which contest is today's.
  virtual bool knowsAll() const { return true; }
  virtual std::shared_ptr<ContestPage> newPage() = 0;
  /// `currentPage` is that of the running contest; 0 without one.
  virtual void shown(const std::vector<ContestPage::State>& /*pages*/, int /*currentPage*/) {}
  virtual void pageTurned(int /*page*/) {}

  /// After an answer: shows the news, and turns to the page that was asked for, else to that of the day.
  void update();
  /// Fetches the toplist of a contest, and before it the activities if need be.
  void fetch(int day, const Contest& contest, bool isOutdated);
  void turnTo(int page) { pages_->scrollToPage(page); }
  /// Loads everything, as after the opening.
  void begin();

  void entered() override;
  void exited() override { cancelAll(); }

 private:
  void markToday(std::vector<ContestPage::State>& pages);
  void showNews();
  void turned(int page);

  double pageHeight_, footHeight_;
  std::int64_t stagesId_;  // the stages to begin with; 0: those of the day
  int today_ = 0;          // the kind of the running contest. An answer may change its page
  int currentPage_ = 0;
  std::vector<std::shared_ptr<ContestPage>> shown_;
  std::vector<std::int64_t> ids_;  // of the stages on each page
  std::shared_ptr<PVUI::PageView> pages_;
  Ptr previous_, next_;
};

/// The window around the pages of contests. Its close button closes the module.
pv::Node::Ptr newContestWindow(const std::shared_ptr<ContestPager>& pager);
/// The activity that the opening names; 0 for none.
std::int64_t stagesIdOf(const ActivityOpening& opening);

/// The stages and the toplist of a contest, as far as the client has them.
ContestPage::State newContestState(const Contest& contest, int day);
