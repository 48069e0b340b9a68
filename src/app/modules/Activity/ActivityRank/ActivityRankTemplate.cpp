#include "app/modules/Activity/ActivityRank/ActivityRankTemplate.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/ActivityComs.h"

using ActivityComs::picture;
using langReader::getString;

namespace {

constexpr double FOOT = 96, MODEL_WIDTH = 216;

std::shared_ptr<PVUI::RichText> newLine(double y = 0) {
  return PVUI::newRichText({.x = 12, .y = y, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = 22}});
}

}  // namespace

void ActivityRankTemplate::setUp() {
  setContentSize({ActivityComs::itemFullWidth, ActivityComs::listHeight});
  addChild(newToplistHeader(*activity_, params_.header));
  addChild(
      PVUI::newImage({.width = ActivityComs::itemFullWidth,
                      .height = FOOT,
                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                      .style = {.src = picture("bottom_bg"), .scale9Rect = pv::Insets{20, 20, 20, 20}}}));
  tip_ = newLine();
  tip_->setText(getString(params_.tipId));
  addChild(tip_);

  content_ = PVUI::newNode();
  addChild(content_);
  double left = 0;
  if (params_.header.hasModel) {
    if (const auto model = newToplistModel(*activity_)) {
      model->setPosition(MODEL_WIDTH / 2, FOOT + params_.listHeight / 2);
      content_->addChild(model);
      left = MODEL_WIDTH;
    }
  }
  if (!params_.list) {
    list_ = pv::make<PacedList>(pv::Size{ActivityComs::itemFullWidth - left, params_.listHeight});
    params_.list = list_;
  }
  params_.list->setPosition(left, params_.listTop - params_.listHeight);
  content_->addChild(params_.list);
  standing_ = PVUI::newHBox(PVUI::centeredRow(40, 12, 0, PVUI::POINT_LEFT_CENTER));
  standing_->addChild(rank_ = newLine());
  standing_->addChild(value_ = newLine());
  content_->addChild(standing_);
  notice_ = newLine(48);
  content_->addChild(notice_);
  showNotice(activity_->notice);
  if (params_.onButton)
    content_->addChild(PVUI::newButton({.x = ActivityComs::itemFullWidth - 80,
                                        .y = FOOT / 2,
                                        .width = PVUI::BUTTON_SIZE.width,
                                        .height = PVUI::BUTTON_SIZE.height,
                                        .text = params_.buttonText,
                                        .isOrangeStyle = true,
                                        .onClick = params_.onButton}));
}

void ActivityRankTemplate::entered() {
  // Until the ranking has come; after the end of the activity nobody asks for it.
  const ActivityPtr now = Cache::activityCache().getActivityById(activity_->id, ActivityCache::ignoreLevel);
  if (now && !now->isNotWork) content_->setVisible(false);
  listen(EventType::ACTIVITY_UPDATE, &ActivityRankTemplate::update);
}

void ActivityRankTemplate::exited() { cancelAll(); }

void ActivityRankTemplate::update(const EventType::ActivityUpdate& update) {
  if (update.id != activity_->id) return;
  content_->setVisible(true);
  const std::string& missed = update.noReachText;
  // my rank: none
  rank_->setText(update.isReach ? update.myRankText : missed.empty() ? getString(120206) : missed);
  value_->setText(update.myValueText);
  standing_->setAutoSize(true);
  standing_->forceDoLayout();
  if (const ActivityPtr now =
          Cache::activityCache().getActivityById(activity_->id, ActivityCache::ignoreLevel))
    showNotice(now->notice);
  if (list_) list_->setRows(update.itemData);
}

/// Shows the activity's notice. Without one the lines above and below it move together.
void ActivityRankTemplate::showNotice(const std::string& notice) {
  notice_->setText(notice);
  standing_->setPositionY(notice.empty() ? 64 : 76);
  tip_->setPositionY(notice.empty() ? 32 : 20);
}
