/*
 * Builds a progress bar from a background, a main fill, an optional second fill and up to two
 * labels, and keeps them in step with a value and its maximum. The setters limit their input, skip
 * unchanged values and otherwise go through `show`, which updates the main fill and the percentage
 * label. The second fill is driven by `setValueByInfo` alone, and the layer count by
 * `setBloodNum`.
 */
#include "app/gamebase/pvui/basic/ProgressBar.h"

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/UIType.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Action.h"
#include "engine/widgets/LoadingBar.h"

using namespace pv;

namespace PVUI {
namespace {

constexpr std::int64_t flashTag = 1;

bool isGiven(const SkinStyle& skin) { return skin != SkinStyle{} && skin.src != ""; }

// A maximum of 0 counts as full, which avoids a division by zero and agrees with `getPercent`.
double percentOf(double value, double max) { return max > 0 ? value * 100 / max : 100; }

}  // namespace

// Any real remainder rounds up: 1 of 300 is 0.33 and reads "1%", while 0 stays "0%". The tiny
// factor only takes away noise just above a whole number.
std::string percentText(double value, double max) {
  // 100 * 0.07 is slightly above 7, and must not be rounded up to 8.
  return numberText(std::ceil(percentOf(value, max) * (1 - ROUNDING_ERROR))) + "%";
}

void ProgressBar::build() {
  ProgressBarStyle& style = params_.style;
  // This must be decided before the default pictures are merged in below; afterwards it could no
  // longer be told whether the caller had chosen any.
  const Point padding = params_.progressPadding.value_or(
      isGiven(style.bgSkin) || isGiven(style.progressSkin) ? Point{0, 0} : Point{6, 6});
  style.bgSkin = style.bgSkin.over(uiSkin(UIType::PROGRESS_BAR, "prog_bar_bg1", {10, 10, 10, 10}));
  style.progressSkin = style.progressSkin.over(uiSkin(UIType::PROGRESS_BAR, "prog_bar_item1", {5, 5, 5, 5}));
  if (params_.isFrame)
    for (SkinStyle* skin : {&style.bgSkin, &style.progressSkin, &style.addSkin})
      skin->resType = TextureType::Frame;

  const Skin ground = newSkin(style.bgSkin);
  const Size own = ground ? ground.size() : newSkin(style.progressSkin).size();
  const Size size{params_.width > 0 ? params_.width : own.width,
                  params_.height > 0 ? params_.height : own.height};
  // `newFill` and `buildLabels` read the content size, so it has to be set before they run.
  setContentSize(size);
  if (ground) {
    ground_ = make<pv::Sprite>();
    ground_->setTexture(ground.texture);
    ground_->setInsets(ground.insets);
    ground_->setContentSize(size);
    ground_->setAnchorPoint(POINT_LEFT_BOTTOM);
    addChild(ground_);
  }
  // `newFill` adds its bar as a child at once, so creating the second fill first puts it beneath
  // the main one.
  if (isGiven(style.addSkin)) {
    addFill_ = newFill(style.addSkin, params_.addProgressPadding, params_.addProgressOffset);
    addFill_->setPercent(0);
  }
  fill_ = newFill(style.progressSkin, padding, params_.progressOffset);
  buildLabels();
  // The maximum goes first because `setValue` clamps to it. For 300 of 500, the other order would
  // cut the value to the initial maximum of 100.
  setMaxValue(params_.maxValue);
  setValue(params_.value);
  if (params_.toRight) setDirection(true);
}

std::shared_ptr<LoadingBar> ProgressBar::newFill(const SkinStyle& skin, Point padding, Point offset) {
  const Size size = getContentSize();
  auto fill = make<LoadingBar>(newSkin(skin));
  // The padding counts on both sides: a bar 200 wide with padding 6 gets a fill 188 wide.
  fill->setContentSize({size.width - 2 * padding.x, size.height - 2 * padding.y});
  fill->setAnchorPoint(POINT_LEFT_BOTTOM);
  fill->setPosition(padding + offset);
  addChild(fill);
  return fill;
}

void ProgressBar::buildLabels() {
  const Size size = getContentSize();
  // `labelOffsetY` replaces the default position, while `labelPyy` only shifts it; the x values
  // work the same way.
  const double y = params_.labelOffsetY.value_or(size.height / 2 + params_.labelPyy);
  if (params_.showLabel) {
    label_ = newLabel({.x = params_.labelOffsetX.value_or(size.width / 2 + params_.labelPyx),
                       .y = y,
                       .anchorPoint = POINT_CENTER,
                       .text = "100%",
                       .style = params_.style.label.over({.size = FONT_SIZE_SMALL})});
    addChild(label_);
  }
  if (params_.showBlood) {
    const auto& own = params_.bloodStyle;
    // By default the right edge of the text lies a twentieth of the width inside the bar, at 190
    // for a width of 200. A given `bloodStyle` sets its own x and ignores this one.
    const double x = params_.labelOffsetX.value_or(size.width + params_.labelPyx - size.width / 20);
    blood_ = newLabel({.x = own ? own->x : x,
                       .y = y,
                       .anchorPoint = POINT_RIGHT_CENTER,
                       .text = "×1",
                       .style = {.size = own ? own->size : 15, .color = COLOR_WHITE, .outline = 1}});
    addChild(blood_, 10);
  }
}

void ProgressBar::setValue(double value) {
  value = std::clamp(value, 0.0, max_);
  if (value == value_) return;
  value_ = value;
  show();
}

void ProgressBar::setMaxValue(double value) {
  value = std::max(value, 0.0);
  if (value == max_) return;
  max_ = value;
  // Lowering the maximum takes the value with it: 80 of 100 becomes 50 of 50. Raising it leaves
  // the value alone, so the fill gets shorter.
  value_ = std::min(value_, max_);
  show();
}

void ProgressBar::setPercent(double part) { setValue(max_ * std::clamp(part, 0.0, 1.0)); }

void ProgressBar::setBloodNum(int layers) {
  layers_ = std::max(layers, 0);
  // The count is kept even when no label shows it.
  if (blood_) blood_->setText(formatText("×%d", layers_));
}

void ProgressBar::refresh(double value, double maxValue) {
  // Both fields are written before one `show`, which also runs when nothing has changed.
  max_ = maxValue;
  value_ = std::min(value, maxValue);
  show();
}

void ProgressBar::setValueByInfo(const Info& info) {
  if (info.bloodNum) setBloodNum(*info.bloodNum);
  // The maximum precedes the value here too, so that the value is clamped to the new limit.
  if (info.max) setMaxValue(*info.max);
  if (info.value) setValue(*info.value);
  if (!addFill_) return;
  add_ = info.add.value_or(add_);
  // With 70 of 100, an `add` of 20 puts the second fill at 90. An `add` of 40 is capped at 100 and
  // starts the flashing. An unset `add` keeps the amount from the last call.
  addFill_->setPercent(percentOf(std::min(value_ + add_, max_), max_));
  flash(value_ + add_ >= max_);
}

void ProgressBar::flash(bool on) {
  // Repeated calls with the same state do nothing, so a running animation isn't restarted.
  if (std::exchange(flashing_, on) == on) return;
  if (on) {
    addFill_->runAction(
        Act::repeatForever(Act::sequence({Act::fadeOut(1.5), Act::fadeIn(1.5), Act::delay(0.5)})), flashTag);
  } else {
    addFill_->stopActionByTag(flashTag);
    // The animation can be stopped in the middle of a fade, so full opacity has to be restored.
    addFill_->setOpacity(255);
  }
}

void ProgressBar::show() {
  fill_->setPercent(percentOf(value_, max_));
  updateLabels();
}

void ProgressBar::updateLabels() {
  if (!label_) return;
  label_->setText(params_.labelFormater ? params_.labelFormater(value_, max_) : percentText(value_, max_));
}

void ProgressBar::setDirection(bool toRight) {
  fill_->setDirection(toRight ? LoadingBar::Right : LoadingBar::Left);
}

void ProgressBar::updateStyle(const ProgressBarStyle& style) {
  // These names are references into `params_.style`, so a new picture is remembered for later
  // calls. Only the sources of the fill and background pictures are taken from the argument.
  auto& [label, ground, fill, add] = params_.style;
  if (style.progressSkin.src) {
    // The borders are read before the source changes, because they are put back on the new picture
    // below.
    const Insets borders = newSkin(fill).insets;
    fill.src = style.progressSkin.src;
    Skin skin = newSkin(fill);
    skin.insets = borders;
    fill_->setSkin(skin);
  }
  if (style.bgSkin.src && ground_) {
    ground.src = style.bgSkin.src;
    ground_->setTexture(newSkin(ground).texture);
  }
}

std::shared_ptr<ProgressBar> newProgressBar(const ProgressBarParams& params) {
  return newControl<ProgressBar>(params);
}

}  // namespace PVUI
