/*
 * Types out rich text one character at a time. Setting the content cancels a running reveal,
 * prepares the text and its tags, and starts a repeating timer, after a delay action if one is
 * set. Each tick shows a longer prefix of the prepared text. The tick that finds nothing left puts
 * the original markup in place and calls the callback.
 */
#include "app/gamebase/pvui/basic/GradualLabel.h"

#include "app/gamedefine/client/ResDefine.h"
#include "engine/core/Utf8.h"
#include "engine/draw/EvenLines.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {
namespace {

RichTextParams withoutText(RichTextParams params) {
  params.text = "";
  return params;
}

/// Where the whole text wraps, it has a line break, so that no letter changes its line while others appear.
/// Text with tags stays as it is.
std::string withLineBreaks(const std::string& text, const RichTextParams& params) {
  if (params.width <= 0 || text.find('<') != std::string::npos) return text;
  const std::string& font = params.style.font;
  const TextMeasure measure(Font::open(font.empty() ? ResDefine::MINI_CHUHEI_TTF : font), params.style.size);
  const std::u32string letters = fromUtf8(text);
  std::string broken;
  for (const TextLine& line : breakParagraphs(measure, letters, params.width, params.width))
    broken += (line.begin > 0 ? "<br/>" : "") +
              toUtf8(std::u32string_view(letters).substr(line.begin, line.end - line.begin));
  return broken;
}

}  // namespace

GradualLabel::GradualLabel(const GradualLabelParams& params)
    : RichText(withoutText(params.richTextParams)), params_(params) {}

void GradualLabel::setContent(const Text& text) {
  stop();
  content_ = text.text();
  revealed_ = withLineBreaks(content_, params_.richTextParams);
  tags_ = markupTags(revealed_);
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
  // Tags at the current position are passed whole, so that no prefix ends inside one.
  for (; tag_ < tags_.size() && tags_[tag_].begin == shown_; ++tag_) {
    pair_ = !pair_ && !tags_[tag_].isEnd;
    shown_ = tags_[tag_].end;
  }
  if (shown_ >= revealed_.size()) return endAction();
  // A character of three bytes moves shown_ from 0 to 3. A prefix cut after byte 1 or 2 would be
  // invalid UTF-8.
  do ++shown_;
  while (shown_ < revealed_.size() && (revealed_[shown_] & 0xC0) == 0x80);  // the rest of the character
  setString(revealed_.substr(0, shown_) + (pair_ ? "</font>" : ""));
}

void GradualLabel::endAction() {
  // The timer stops first and the callback comes last, so a callback may call setContent without
  // its new reveal being stopped here.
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
