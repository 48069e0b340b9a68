#include "app/gamebase/pvui/basic/GradualLabel.h"

#include "engine/core/Utf8.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {
namespace {

RichTextParams withoutText(RichTextParams params) {
  params.text = "";
  return params;
}

}  // namespace

GradualLabel::GradualLabel(const GradualLabelParams& params)
    : RichText(withoutText(params.richTextParams)), params_(params) {}

void GradualLabel::setContent(const Text& text) {
  stop();
  content_ = text.text();
  tags_ = markupTags(content_);
  shown_ = tag_ = 0;
  pair_ = false;
  if (params_.delay <= 0) return reveal();
  waiting_ = Act::sequence({Act::delay(params_.delay), Act::call([this] { reveal(); })});
  runAction(waiting_);
}

void GradualLabel::reveal() {
  timer_ = schedule([this] { showNext(); }, params_.speed);
}

void GradualLabel::showNext() {
  for (; tag_ < tags_.size() && tags_[tag_].begin == shown_; ++tag_) {
    pair_ = !pair_ && !tags_[tag_].isEnd;
    shown_ = tags_[tag_].end;
  }
  if (shown_ >= content_.size()) return endAction();
  do ++shown_;
  while (shown_ < content_.size() && (content_[shown_] & 0xC0) == 0x80);  // the rest of the character
  setString(content_.substr(0, shown_) + (pair_ ? "</font>" : ""));
}

void GradualLabel::endAction() {
  stop();
  setString(content_);
  params_.callback();
}

void GradualLabel::stop() {
  timer_.stop();
  if (waiting_) stopAction(std::exchange(waiting_, nullptr));
}

std::shared_ptr<GradualLabel> createGradualLabel(const GradualLabelParams& params) {
  auto label = make<GradualLabel>(params);
  place(*label, params.richTextParams);
  return label;
}

}  // namespace PVUI
