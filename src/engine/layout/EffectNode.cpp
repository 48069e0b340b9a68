#include "engine/layout/EffectNode.h"

#include <charconv>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/nodes/SPXSprite.h"
#include "engine/scene/Action.h"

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
  addChild(picture_);
  if (!timeline_) return;
  timeline_->onLastFrame([this] { roundOver(); });
  timeline_->onEvent([this](const std::string& event) {
    constexpr std::string_view word = "shake ";
    double strength = 0;
    if (!event.starts_with(word) || !shake_) return;
    std::from_chars(event.data() + word.size(), event.data() + event.size(), strength);
    const auto call = shake_;
    call(strength);
  });
}

void EffectNode::startEffect() {
  started_ = true;
  rounds_ = 0;
  if (timeline_) {
    timeline_->play(0, true);
    return picture_->runAction(timeline_, clock);
  }
  const auto round = Act::sequence({Act::delay(standInSeconds), Act::call([this] { roundOver(); })});
  picture_->runAction(Act::repeatForever(round), clock);
}

void EffectNode::roundOver() {
  if (++rounds_ < maxLoop_ || maxLoop_ <= 0) return;
  picture_->stopActionByTag(clock);
  finish();
}

void EffectNode::finish() {
  if (!std::exchange(started_, false) || !end_) return;
  const auto self = weak_from_this().lock();
  const auto call = end_;
  guard(call);
}

void EffectNode::cleanedUp() { finish(); }

}  // namespace pv
