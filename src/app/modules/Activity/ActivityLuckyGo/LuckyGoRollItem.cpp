/*
 * Builds a framed digit from a background image, a scrolling column of ten digits and a question
 * mark. updateByInfo() is the one place that changes what is shown: it uncovers the column to set,
 * roll or stop it, and covers it again on an empty update. The column's keys are one higher than
 * its digits, so each digit is shifted on the way in and back again in the cell.
 */
#include "app/modules/Activity/ActivityLuckyGo/LuckyGoRollItem.h"

#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"

using ActivityComs::picture;

namespace {

constexpr double RIM = 8;

PVUI::ImageParams backgroundOf(const LuckyGoRollItemParams& params) {
  const std::string usual = picture("buttomOnline");
  return {.x = params.x,
          .y = params.y,
          .width = params.width,
          .height = params.height,
          .anchorPoint = params.anchorPoint,
          .style = {.src = params.bgSrc.empty() ? usual : params.bgSrc,
                    .scale9Rect = pv::Insets{10, 10, 10, 10}}};
}

/// The keys of a column count from 1, digits from 0.
PVUI::Tile<int> newDigit(pv::Size size, double scale) {
  const auto cell = PVUI::newWidget({.width = size.width, .height = size.height});
  const auto digit = UIPublic::newLuckyGoLabel(
      {.x = size.width / 2, .y = size.height / 2, .anchorPoint = PVUI::POINT_CENTER});
  digit->setScale(scale);
  cell->addChild(digit);
  return {cell, [digit](int key) { digit->setText(key - 1); }};
}

}  // namespace

// The base class gets the background alone. The rest is kept, because the children are made later,
// in build().
LuckyGoRollItem::LuckyGoRollItem(const LuckyGoRollItemParams& params)
    : Image(backgroundOf(params)), params_(params) {}

void LuckyGoRollItem::build() {
  Image::build();
  const pv::Point middle{params_.width / 2, params_.height / 2};
  // Leaves the rim free on both sides: the default 160 by 205 gives cells of 144 by 189.
  const pv::Size window{params_.width - 2 * RIM, params_.height - 2 * RIM};
  column_ = UIPublic::newScrollActionNode(
      {.x = middle.x,
       .y = middle.y,
       .itemTemplate = [window, scale = params_.goLabelScale] { return newDigit(window, scale); },
       .itemNum = 10,
       .onEnd = [onEnd = params_.onEnd] { onEnd(); }});
  addChild(column_);
  question_ = PVUI::newSpxSprite({.x = middle.x,
                                  .y = middle.y,
                                  .src = ResManager::getRes(ResType::WELFARE, "zxjl"),
                                  .scale = params_.questionScale});
  addChild(question_);
  // Starts covered. The call needs both children, so it has to come after they are made.
  updateByInfo({});
}

void LuckyGoRollItem::updateByInfo(const Info& info) {
  // Tests whether a digit is given, not its value, so the digit 0 uncovers the column too.
  const bool isRevealed = info.num || info.action || info.actionTo;
  column_->setVisible(isRevealed);
  question_->setVisible(!isRevealed);
  // Digit 7 has key 8.
  if (info.num) column_->setCurKey(*info.num + 1);
  if (info.action) column_->startAction();
  // Comes after the start, so an update with both `action` and `actionTo` rolls first and is then
  // told where to stop.
  if (info.actionTo) column_->stopActionTo(*info.actionTo + 1);
  // An empty update also ends a roll that is under way, which would otherwise go on behind the
  // question mark.
  if (!isRevealed && isAction()) column_->stopAction();
}

std::shared_ptr<LuckyGoRollItem> createLuckyGoRollItem(const LuckyGoRollItemParams& params) {
  return PVUI::newControl<LuckyGoRollItem>(params);
}
