/*
 * A text field inside a scroll view makes a multi-line input that grows with its content. The
 * field is a child of the scrolling container, and `fit` matches the container's size and the
 * field's place to the height of the text. It runs after the build, after `setText` and on every
 * field event, so the callbacks in the handler below see a layout that is up to date, except for
 * the two focus ones.
 */
#include "app/gamebase/pvui/basic/TextArea.h"

#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/gamebase/pvui/basic/TextInput.h"

using namespace pv;

namespace PVUI {
namespace {

/// The text itself. A tap anywhere on the area leaves it the keyboard.
class Lines : public TextField {
 public:
  using TextField::TextField;
  bool keepsFocus(Point onScreen) const override {
    // The field's parent is the scrolling container and that one's parent is the area, so the
    // visible frame is tested and not just the lines already written.
    const Node* const inside = getParent();
    return inside && inside->getParent() && inside->getParent()->hitTest(onScreen);
  }
};

}  // namespace

void TextArea::build() {
  const TextAreaStyle& style = params_.style;
  setUp(*this, {.x = params_.x,
                .y = params_.y,
                .width = params_.width,
                .height = params_.height,
                .anchorPoint = params_.anchorPoint,
                .direction = Vertical,
                .bounceEnabled = params_.bounceEnabled,
                .propagateTouchEvents = params_.propagateTouchEvents,
                .style = {style.bgColor, style.bgSkin.over(textInputSkin())}});

  field_ = make<Lines>(params_.placeHolder, newTextStyle(style.text));
  field_->updatePlaceHolderStyle({.color = style.placeHolder.color.value_or(COLOR_GRAY_9)});
  field_->setAnchorPoint(POINT_LEFT_BOTTOM);
  // The width is fixed and the height is left at 0, so that only the height follows the text.
  field_->setContentSize({params_.width - style.padding.left - style.padding.right, 0});
  addChild(field_);
  fit();

  onClick([this](pv::Widget&) { field_->attach(); });
  field_->onEvent([this](TextField&, TextField::Event event) {
    if (event == TextField::Attach) params_.onFocus();
    if (event == TextField::Detach) params_.onDetach(*this);
    fit();
    // Must come after `fit`, since the bottom moves when the container grows.
    if (event == TextField::Insert) jumpToBottom();
    params_.onChange(*this, event);
  });
}

void TextArea::setText(const std::string& text) {
  field_->setString(text);
  fit();
}

void TextArea::fit() {
  const Insets& padding = params_.style.padding;
  const double text = field_->getContentSize().height;
  const double inside = std::max(text + padding.top + padding.bottom, params_.height);
  setInnerContainerSize({params_.width, inside});
  // The text hangs from the top. With a height of 200 and paddings of 5, a text 30 high gives a
  // container of 200 and y = 165; one 300 high gives 310 and y = 5.
  field_->setPosition(padding.left, inside - padding.top - text);
}

std::shared_ptr<TextArea> newTextArea(const TextAreaParams& params) { return make<TextArea>(params); }

}  // namespace PVUI
