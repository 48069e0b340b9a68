/*
 * Makes a button look and behave like a text link, with one style each for rest, press and
 * disabled. Touches, text changes and enabling all end in one step that applies a style, renews
 * the underline and fits the size to the text. The style last applied is remembered so that its
 * outline can be removed.
 */
#include "app/gamebase/pvui/basic/LinkLabel.h"

#include "app/gamebase/pvui/basic/Label.h"

using namespace pv;

namespace PVUI {

LinkLabel::LinkLabel(const LinkLabelParams& params) : params_(params) {
  auto& [normal, pressed, disabled] = params_.style;
  normal = newTextStyle(normal.over({.color = COLOR_WHITE}));
  pressed = newTextStyle(pressed.over({.color = COLOR_RED}));
  disabled = newTextStyle(disabled.over({.color = COLOR_GRAY_3}));
}

void LinkLabel::build() {
  if (params_.zoomScale) setZoomScale(*params_.zoomScale);
  setText(params_.text);
  onTouch([this](pv::Widget&, TouchPhase phase) {
    params_.onTouch(*this, phase);
    if (phase == TouchPhase::Ended) params_.onClick(*this);
    // The callbacks above may have taken the link off the stage or disabled it. Hence the check
    // for isRunning, and hence resting is asked only now.
    if (phase == TouchPhase::Began && isRunning())
      apply(params_.style.pressed);
    else if (phase != TouchPhase::Moved)
      apply(resting());
  });
  setEnabled(params_.enabled);
}

void LinkLabel::exited() {
  Button::exited();
  // A link that leaves the stage under the finger never hears the end of that touch.
  if (shown_ != resting()) apply(resting());
}

void LinkLabel::setText(const Text& content) {
  setTitleText(content.text());
  apply(resting());
}

void LinkLabel::setEnabled(bool on) {
  if (on == isEnabled()) return;
  Button::setEnabled(on);
  apply(resting());
}

void LinkLabel::setContentSize(Size) {
  // The argument is ignored. Without text the old size stays.
  if (!getTitleText().empty()) Button::setContentSize(getTitleRenderer()->getContentSize());
}

void LinkLabel::apply(const TextStyle& style) {
  if (getTitleText().empty()) return;
  changeStyle(*getTitleRenderer(), std::exchange(shown_, style), style);
  getTitleRenderer()->setFlags(params_.hideLine ? 0 : Underline);
  setContentSize({});
}

std::shared_ptr<LinkLabel> newLinkLabel(const LinkLabelParams& params) {
  auto label = make<LinkLabel>(params);
  place(*label, params);
  const Size text = label->getContentSize();
  if (params.width > 0 || params.height > 0)
    label->Button::setContentSize(
        {params.width > 0 ? params.width : text.width, params.height > 0 ? params.height : text.height});
  return label;
}

}  // namespace PVUI
