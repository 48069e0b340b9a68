#include "app/modules/Activity/ActivityVipGift/VipGiftRow.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Activity/Kit/PacedList.h"
#include "schema/remote/command.h"

namespace {

constexpr int BEFORE_ROWS = 1;

/// A gift for each VIP level. Which there are is told by the first progress that comes while the page is
/// shown; those that follow only change them.
class ActivityVipGiftLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    addChild(ActivityComs::newVipGiftTitle(
        activity(), {.y = ActivityComs::listHeight, .anchorPoint = PVUI::POINT_LEFT_TOP}));
    list_ = pv::make<PacedList>(pv::Size{ActivityComs::itemFullWidth, 707});
    addChild(list_);
  }

  void shown() override {
    if (!hasRows_)
      listen(Proto::Command::EGateCommand::ECmdGateActiveMsg, &ActivityVipGiftLayer::onProgress, BEFORE_ROWS);
  }

  void onProgress(const Proto::Public::SActiveMsg& message) {
    if (message.activeId != activity().id || hasRows_ || progress().isNull()) return;
    hasRows_ = true;
    std::vector<ActivityRow> rows;
    for (const pv::Json& gift : progress().list())
      rows.push_back({.creator = [activity = shareActivity(), level = gift["vip_level"].toInteger()] {
        return pv::make<VipGiftRow>(activity, level);
      }});
    list_->setRows(rows);
  }

  std::shared_ptr<PacedList> list_;
  bool hasRows_ = false;
};

ACTIVITY_PAGE(ActivityVipGiftLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateVipPrivilegeReward,
                                     .height = ActivityComs::listHeight});

}  // namespace
