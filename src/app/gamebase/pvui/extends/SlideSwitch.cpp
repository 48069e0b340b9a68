/*
 * Runs a two-sided switch whose thumb slides between an "on" caption on the left and an "off"
 * caption on the right. Touches reach respond, which drags the thumb or starts slide towards a
 * side. target_ changes as soon as a slide starts, whereas left_, the caption colours and onChange
 * follow in arrive once the thumb gets there. setLeft takes the same path without the animation.
 */
#include "app/gamebase/pvui/extends/SlideSwitch.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/UIType.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace PVUI {
namespace {

constexpr std::int64_t slideTag = 1;

class Caption : public SwitchItem {
 public:
  Caption(const Text& data, Size size, const TextStyle& style) {
    setContentSize(size);
    // Created here rather than in build, so that setLabelColor has a label to colour at any time.
    label_ = newLabel({.x = size.width / 2,
                       .y = size.height / 2,
                       .anchorPoint = POINT_CENTER,
                       .text = data,
                       .style = style});
  }
  void build() override { addChild(label_); }
  using SwitchItem::setLabelColor;
  void setLabelColor(Color value) override { label_->setColor(value); }

 private:
  std::shared_ptr<Label> label_;
};

Node::Ptr picture(const SkinStyle& skin, Size size) {
  return newScale9Sprite(
      {.width = size.width,
       .height = size.height,
       .style = {.src = skin.src.value_or(""), .scale9Rect = skin.scale9Rect.value_or(Insets{})}});
}

SlideSwitchParams& complete(SlideSwitchParams& params) {
  auto& [padding, thumb, ground, text] = params.style;
  thumb = thumb.over(uiSkin(UIType::SWITCH, "switch_cover", {6, 6, 6, 6}));
  ground = ground.over(uiSkin(UIType::SWITCH, "switch_bg", {5, 5, 5, 5}));
  // arrive dereferences the colour of both text styles, so each needs a default here.
  text.normal = text.normal.over({.size = FONT_SIZE_BUTTON, .color = COLOR_GRAY_A});
  text.selected = text.selected.over({.size = FONT_SIZE_BUTTON, .color = COLOR_WHITE});
  if (!params.backNode) params.backNode = picture(ground, {params.width, params.height});
  if (!params.itemTemplate)
    params.itemTemplate = [](const auto&... values) { return make<Caption>(values...); };
  return params;
}

}  // namespace

// complete fills in the caller's gaps while the base is being initialised, so params is already
// whole when it moves into params_.
SlideSwitch::SlideSwitch(SlideSwitchParams params)
    : ControlButton({.isTouchAction = false, .curFaceNode = complete(params).backNode}),
      params_(std::move(params)) {}

void SlideSwitch::build() {
  ControlButton::build();
  const auto& [padding, thumb, ground, text] = params_.style;
  // Two equal cells share what padding and gap leave. For width 200, gap 4 and padding 3 a cell is
  // (200 - 4 - 6) / 2 = 95 wide, and the right one starts at 3 + 95 + 4 = 102.
  const Size cell{(params_.width - params_.itemGap - padding.left - padding.right) / 2,
                  params_.height - padding.top - padding.bottom};
  thumb_ = params_.slideNode ? params_.slideNode : picture(thumb, cell);
  thumb_->setAnchorPoint(POINT_LEFT_BOTTOM);
  addChild(thumb_);
  on_ = params_.itemTemplate(params_.textON, cell, text.normal);
  on_->setPosition(padding.left, padding.bottom);
  off_ = params_.itemTemplate(params_.textOFF, cell, text.normal);
  off_->setPosition(padding.left + cell.width + params_.itemGap, padding.bottom);
  addChild(on_);
  addChild(off_);
  // Makes left_ true first, so that a switch starting off gets past the check in arrive, colours
  // its captions and calls onChange. Thumb and captions must exist by now.
  setLeft(true);
  setLeft(params_.isOn);
}

double SlideSwitch::thumbX(bool left) const {
  const Insets& padding = params_.style.padding;
  const double right = getContentSize().width - padding.right - thumb_->getContentSize().width;
  // Uses the thumb's real size, as slideNode may differ from a cell. The lower bound keeps right
  // from falling below left, which std::clamp in respond requires.
  return left ? padding.left : std::max(padding.left, right);
}

void SlideSwitch::setLeft(bool value) {
  target_ = value;
  // A slide still running would otherwise move the thumb again and call arrive with its own side.
  thumb_->stopActionByTag(slideTag);
  thumb_->setPosition(thumbX(value), params_.style.padding.bottom);
  arrive(value);
}

void SlideSwitch::slide(bool left) {
  target_ = left;
  thumb_->runAction(Act::sequence({Act::moveTo(0.2, {thumbX(left), params_.style.padding.bottom}),
                                   Act::call([this, left] { arrive(left); })}),
                    slideTag);
}

void SlideSwitch::arrive(bool left) {
  if (left_ == left) return;
  left_ = left;
  const auto& text = params_.style.text;
  on_->setLabelColor(*(left ? text.selected : text.normal).color);
  off_->setLabelColor(*(left ? text.normal : text.selected).color);
  params_.onChange(*this, left);
}

/// Whether the thumb comes to rest on the left. To change sides its front edge has to pass the middle.
bool SlideSwitch::sideOfThumb() const {
  const Insets& padding = params_.style.padding;
  const double way = thumb_->getPositionX() - padding.left;
  const double middle = std::max(0.0, getContentSize().width - padding.left - padding.right) / 2;
  // With an inner width of 194 the middle is 97. A 95 wide thumb changes sides after more than 2
  // pixels either way: from the left once 2 + 95 is exceeded, from the right once its offset of 99
  // drops below 97.
  return isLeft() ? way + thumb_->getContentSize().width <= middle : way < middle;
}

void SlideSwitch::respond(TouchPhase phase) {
  const double x = convertToNodeSpace(getTouchEndPosition()).x;
  if (phase == TouchPhase::Moved) {
    moved_ = true;
    // Also drops the pending arrive of that slide; the slide begun on release reports instead.
    thumb_->stopActionByTag(slideTag);
    thumb_->setPositionX(std::clamp(thumb_->getPositionX() + x - fingerX_, thumbX(true), thumbX(false)));
  } else if (phase != TouchPhase::Began) {
    const bool tapped = phase == TouchPhase::Ended && !moved_;
    // A tap reverses target_, not left_, so it also turns round a thumb that is still moving.
    // After a drag the thumb's place decides, and moved_ is reset for the next touch. A touch that
    // ends otherwise without moving continues to target_.
    slide(tapped ? !target_ : std::exchange(moved_, false) ? sideOfThumb() : target_);
  }
  fingerX_ = x;
}

std::shared_ptr<SlideSwitch> newSlideSwitch(const SlideSwitchParams& params) {
  return newControl<SlideSwitch>(params);
}

}  // namespace PVUI
