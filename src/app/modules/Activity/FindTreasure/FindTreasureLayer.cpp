/*
 * Frames a TreasureBoard as an activity page and hands refreshes on to it. The content is built in
 * shown() rather than in setUp(), and replaces what an earlier showing left behind.
 */
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/FindTreasure/TreasureBoard.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

using ActivityComs::picture;

namespace {

/// A ring of prizes. Players earn digs by recharging, or by spending.
class FindTreasureLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {}

  /// Each showing begins with a new board.
  void shown() override {
    removeAllChildren();
    addChild(
        PVUI::newImage({.width = ActivityComs::itemWidth,
                        .height = ActivityComs::viewHeight,
                        .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                        .style = {.src = picture("activity_bg"), .scale9Rect = pv::Insets{20, 20, 20, 20}}}));
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::viewHeight}));
    board_ = pv::make<TreasureBoard>(shareActivity());
    addChild(board_);
    // Comes after the board is made, because the refresh that follows new progress works on
    // `board_`.
    EventDispatcher::dispatchEvent(EventType::ACTIVITY_MSG_RES, {.activeCode = activity().code});
  }

  // Relies on shown() having run first, since that is where the board is made.
  void refresh() override { board_->refresh(); }

  std::shared_ptr<TreasureBoard> board_;
};

ACTIVITY_PAGE(FindTreasureLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateFindTreasure});

}  // namespace
