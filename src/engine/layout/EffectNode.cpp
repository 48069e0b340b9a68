/*
 * Shows the animated layout of an effect and reports its end. build() makes the picture and its
 * timeline, startEffect() sets them going, and an Ending that is given the length of all loops
 * calls finish(). The timeline isn't told the number of loops; the time given to Ending stands for
 * it. build() must come before startEffect(), which needs the picture.
 */
#include "engine/layout/EffectNode.h"

#include <charconv>

#include "engine/core/Limits.h"
#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/nodes/SPXSprite.h"
#include "engine/scene/Ending.h"

namespace pv {
namespace {

constexpr double standInSeconds = 1;
constexpr int clock = 1;  // tag of the action that moves the effect

}  // namespace

EffectNode::EffectNode(const std::string& file) : file_(file) {}

void EffectNode::build() {
  if (EngineUtil::exists(file_)) {
    try {
      picture_ = LayoutFile::load(file_);
      picture_->setAnchorPoint({0.5, 0.5});
      timeline_ = LayoutFile::timeline(file_);
    } catch (const Error& error) {
      Log::error(error.what());
      picture_ = nullptr;
    }
  }
  if (!picture_) picture_ = make<SPXSprite>("");
  setCascadeOpacityEnabled(true);
  addChild(picture_);
  if (!timeline_) return;
  timeline_->onEvent([this](const std::string& event) {
    constexpr std::string_view word = "shake ";
    double strength = 0;
    if (!event.starts_with(word) || !shake_) return;
    // "shake 8" gives 8. If no number follows the word, strength stays 0.
    std::from_chars(event.data() + word.size(), event.data() + event.size(), strength);
    // A copy, since the callback may replace shake_ while it runs.
    const auto call = shake_;
    if (Limit::number.contains(strength)) call(strength);
  });
}

void EffectNode::entered() {
  // A clean-up has stopped it, but an endless effect is as much alive as a picture when it is added again.
  if (started_ && maxLoop_ <= 0 && picture_->runningActions() == 0) move();
}

void EffectNode::move() {
  if (!timeline_) return;
  timeline_->play(0, true);
  picture_->runAction(timeline_, clock);
}

void EffectNode::startEffect() {
  started_ = true;
  move();
  // A start while the last Ending still exists reuses it; a second one would call finish() once
  // more.
  if (const auto ending = ending_.lock()) return ending->startOver();
  ending_ = Ending::watch(shared_from_this(), duration(), [this](Ending::Cause) { finish(); });
}

void EffectNode::setMaxLoop(int count) {
  maxLoop_ = count;
  if (const auto ending = ending_.lock()) ending->setSeconds(duration());
}

double EffectNode::duration() const {
  // Three loops of a timeline of 1.5 seconds last 4.5 seconds; without a timeline they last 3.
  return maxLoop_ > 0 ? maxLoop_ * (timeline_ ? timeline_->seconds() : standInSeconds) : Ending::NEVER;
}

void EffectNode::finish() {
  if (timeline_ && maxLoop_ > 0) {
    timeline_->pauseAt(timeline_->frames());
    picture_->stopActionByTag(clock);
  }
  if (removesItself_) removeFromParent();
  const auto call = end_;  // it may set another
  call();
}

}  // namespace pv
