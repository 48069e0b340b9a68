/*
 * Drives its displays with two kinds of clock: an action that interpolates a number over time, and
 * a countdown in whole seconds. Time rows, rolling labels and footprints pass a display function
 * to `countAction`; `GeneralDownTime` and time rows that run down to 0 in real time use
 * `countDown` instead. The dots have a repeating action of their own.
 */
#include "app/gamebase/pvui/public/Counters.h"

#include "app/common/GlobalUtil.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {

// The clamp keeps the cast defined, since 9e18 lies just below the largest 64-bit integer. The
// cast cuts towards zero, so 4.9 is shown as 4.
Action::Ptr countAction(double seconds, double from, double to, std::function<void(std::int64_t)> show) {
  return Act::value(seconds, from, to, [show = std::move(show)](double value) {
    show(static_cast<std::int64_t>(std::clamp(value, -9e18, 9e18)));
  });
}

std::shared_ptr<KeyValueLabel> newTimeRollNode(const KeyValueLabelParams& params, const TimeRoll& roll) {
  auto row = newKeyValueLabel(params);
  if (roll.fromTime == 0 && roll.toTime == 0) return row;
  // Holds the row by reference: the row runs what calls this, so an owning pointer would make it
  // keep itself alive.
  const auto show = [&shown = *row, roll](std::int64_t seconds) {
    const auto time = GlobalUtil::getTime(seconds);
    shown.setString(roll.format ? roll.format(seconds)
                                : formatText(roll.baseText, time.hours, time.min, time.sec));
  };
  // `fromTime` 90 alone counts down 90 real seconds; with an `actionTime` of 2, the action below
  // rolls from 90 to 0 in two seconds.
  if (!roll.actionTime && roll.toTime == 0) {
    // By the clock: an action would stand still while the device sleeps.
    const auto left = static_cast<std::int64_t>(roll.fromTime);
    show(left);
    row->countDown(left, show);
    return row;
  }
  row->runAction(countAction(roll.actionTime.value_or(roll.fromTime), roll.fromTime, roll.toTime, show));
  return row;
}

// Stops the previous roll first, or both would write to the label. The new one starts at the
// number last shown: a roll from 0 to 100 that is interrupted at 40 by 10 goes on from 40 down to
// 10.
void RollLabel::setText(const PVUI::Text& number) {
  const auto to = number.toNumber();
  if (!to) return;
  stopAllActions();
  runAction(countAction(actionTime_, static_cast<double>(shown_), *to,
                        [this](std::int64_t now) { setString(formatText(format_, shown_ = now)); }));
}

std::shared_ptr<RollLabel> createRollLabel(const PVUI::LabelParams& labelData, double actionTime,
                                           std::string textEx) {
  return make<RollLabel>(labelData, actionTime, std::move(textEx));
}

// 2.3 starts at 3, and zero or less at 0. The tick drops 0 because `callFun` reports the end.
void GeneralDownTime::startTime(double value) {
  const auto tick = [tell = params_.timeOperate](std::int64_t left) {
    if (left > 0) tell(left);
  };
  clock_ = countDown(value > 0 ? static_cast<std::int64_t>(std::ceil(value)) : 0, tick, params_.callFun);
}

std::shared_ptr<GeneralDownTime> createGeneralDownTime(const GeneralDownTimeParams& params) {
  return make<GeneralDownTime>(params);
}

std::shared_ptr<PVUI::Box> newDotNode(const DotNodeParams& params) {
  auto row = PVUI::newHBox(PVUI::centeredRow(0, params.x, params.y, params.anchorPoint));
  std::vector<Node::Ptr> dots;
  for (int i = 0; i < params.num; ++i) {
    dots.push_back(
        PVUI::newImage({.style = {ResManager::getResSub(ResType::COPY, ResType::GUILD_WAR, "guild_dot")}}));
    dots.back()->setVisible(false);
    row->addChild(dots.back());
  }
  row->forceDoLayout();
  // The count lives in the lambda and runs through one more state than there are dots: with 5 dots
  // it goes 1, 2, 3, 4, 5, 0, so a blank second precedes each new round.
  const auto grow = [dots, count = std::size_t{0}]() mutable {
    count = (count + 1) % (dots.size() + 1);
    for (std::size_t i = 0; i < dots.size(); ++i) dots[i]->setVisible(i < count);
  };
  row->runAction(Act::repeatForever(Act::sequence({Act::delay(1), Act::call(grow)})));
  return row;
}

static std::string footPrint() { return ResManager::getResSub(ResType::COPY, "copySweep", "foot_point"); }

void FootPrintNode::build() {
  setContentSize({params_.width, params_.height});
  for (const Point place : params_.data)
    addProtectedChild(
        prints_.emplace_back(PVUI::newSprite({.x = place.x, .y = place.y, .src = footPrint()})));
  showFootPrint(params_.isHide);
}

// With three footprints and a count of 2, the comparisons see 2, 1 and 0, so the third stays
// hidden. The order is that of `data`.
void FootPrintNode::showFirst(std::int64_t count) {
  for (const auto& print : prints_) print->setVisible(count-- > 0);
}

// A walk still in progress would change the visibility again, so it is stopped first.
void FootPrintNode::showFootPrint(bool isHide) {
  stopAllActions();
  showFirst(isHide ? 0 : std::ssize(prints_));
}

void FootPrintNode::startAction(const PVUI::Callback<FootPrintNode&>& onEnd) {
  if (prints_.empty()) return onEnd(*this);
  showFootPrint(true);
  // With 5 footprints the count goes from 1 to 5 in half a second, so a new one appears about
  // every 0.125 seconds.
  runAction(Act::sequence({countAction(0.5, 1, static_cast<double>(prints_.size()),
                                       [this](std::int64_t count) { showFirst(count); }),
                           Act::call([this, onEnd] {
                             params_.onEnd(*this);
                             onEnd(*this);
                           })}));
}

void FootPrintNode::setTexture(const std::optional<std::string>& src) {
  for (const auto& print : prints_) print->setSource(src.value_or(footPrint()));
}

std::shared_ptr<FootPrintNode> newFootPrintNode(const FootPrintParams& params) {
  return PVUI::newControl<FootPrintNode>(params);
}

}  // namespace UIPublic
