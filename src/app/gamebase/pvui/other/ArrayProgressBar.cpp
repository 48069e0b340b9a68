/*
 * Draws a value as a row of stars, each a bright picture with a grey one on top that is cropped
 * from the left. A new value is either shown at once or goes through a burst: an interim value is
 * shown, an effect plays on one star, and the final value follows when the effect ends. During a
 * burst the stored value is the interim one, and later calls compare against that.
 */
#include "app/gamebase/pvui/other/ArrayProgressBar.h"

#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {

static std::shared_ptr<PVUI::Sprite> newStarPicture(const std::string& given, const char* usual) {
  return PVUI::newSprite(
      {.anchorPoint = PVUI::POINT_LEFT_BOTTOM,
       .src = given.empty() ? ResManager::getUIRes(UIType::SMALL_COMPONENT, usual) : given});
}

ArrayProgressImage::ArrayProgressImage(const ArrayProgressImageParams& params)
    : bright_(newStarPicture(params.bright_res, "star_bright")),
      grey_(newStarPicture(params.normal_res, "star_gray")) {
  PVUI::place(*this, params);
}

void ArrayProgressImage::build() {
  setContentSize(bright_->getContentSize());
  addChild(bright_);
  addChild(grey_);
}

// The grey picture loses its left part and moves right by the same amount, so the rest stays in
// place. At 0.25 and a width of 40 it shows its columns from 10 on, at x 10. From 1 upwards
// nothing of it would remain, so it is hidden instead.
void ArrayProgressImage::setBrightPercent(double percent) {
  percent_ = percent;
  const auto [width, height] = grey_->texture()->size();
  const double lit = std::max(percent, 0.0) * width;
  grey_->setVisible(lit < width);
  if (!grey_->isVisible()) return;
  grey_->setTextureRect({lit, 0, width - lit, height});
  grey_->setPositionX(lit);
}

std::shared_ptr<ArrayProgressImage> newArrayProgressImage(const ArrayProgressImageParams& params) {
  return make<ArrayProgressImage>(params);
}

ArrayProgressBar::ArrayProgressBar(const ArrayProgressBarParams& params)
    : Box(Row, PVUI::centeredRow(params.margin)), params_(params) {}

void ArrayProgressBar::build() {
  Box::build();
  for (int i = 0; i < params_.starNum; ++i) {
    stars_.push_back(
        newArrayProgressImage({.normal_res = params_.normal_res, .bright_res = params_.bright_res}));
    addChild(stars_.back());
  }
  forceDoLayout();
}

void ArrayProgressBar::setBrightPercent(const PVUI::Text& percent, bool isAction) {
  const double value = percent.toNumber().value_or(0);
  const Star star = getFirstUnBrightNode();
  // Going from 2 to 3 shows 2 during a burst on the third star, then 3. A reset shows -1
  // meanwhile, which `show` draws as an all-grey row. If no star is fully grey there is nothing to
  // burst on, and the value is shown at once.
  if (isAction && star && value != value_ && (value - value_ >= 1 || value == 0))
    burst(star, value, value - 1, value);
  else
    setPlainly(value);
}

// Only a whole number within the row names a star that can burst. In a row of 10, the value 0
// lights all ten, bursts the tenth and then shows 0.
void ArrayProgressBar::setBrightPercent2(const PVUI::Text& percent, bool isAction) {
  const double value = percent.toNumber().value_or(0), target = value == 0 ? params_.starNum : value;
  const bool isStar = target >= 1 && target <= params_.starNum && target == std::floor(target);
  if (isAction && isStar && value != value_)
    burst(getNodeByIndex(static_cast<int>(target)), target, target, value);
  else
    setPlainly(value);
}

// For 3.25 the first three stars are full, the fourth is lit to 0.25 and the rest are grey. A
// value beyond the row fills all stars.
void ArrayProgressBar::show(double value) {
  value_ = value;
  const double whole = std::max(std::floor(value), 0.0), part = value - std::floor(value);
  double index = 0;
  for (const Star& star : stars_) {
    star->setBrightPercent(index < whole ? 1 : index == whole ? part : 0);
    ++index;
  }
}

void ArrayProgressBar::setPlainly(double value) {
  // An older burst would bring its own value back when it ends.
  if (value != afterwards_) removeNode(burst_);
  show(value);
}

// The final value is stored before the early return, so a running burst on the same target goes on
// but ends with the newest value. In a row of 10, `setBrightPercent2` with 10 and then 0 plays one
// burst and ends at 0.
void ArrayProgressBar::burst(const Star& star, double target, double meanwhile, double afterwards) {
  afterwards_ = afterwards;
  if (burst_ && target == target_) return;
  removeNode(burst_);
  target_ = target;
  show(meanwhile);
  const auto [width, height] = star->getContentSize();
  burst_ = GlobalUtil::playEffect(
      {.father = star, .x = width / 2, .y = height / 2, .endCallback = owned([this] { finishBurst(); })});
}

// Runs at the end of the effect and also from `cleanedUp`, so a bar cleaned up in mid-burst still
// gets its final value.
void ArrayProgressBar::finishBurst() {
  if (!burst_) return;
  removeNode(burst_);
  show(afterwards_);
}

ArrayProgressBar::Star ArrayProgressBar::getNodeByIndex(int index) const {
  return index >= 1 && index <= std::ssize(stars_) ? stars_[static_cast<std::size_t>(index - 1)] : nullptr;
}

// Looks for exactly 0, so a partly lit star is passed over: at 2.5 this is the fourth star.
ArrayProgressBar::Star ArrayProgressBar::getFirstUnBrightNode() const {
  const auto found = std::ranges::find(stars_, 0, &ArrayProgressImage::getBrightPercent);
  return found != stars_.end() ? *found : nullptr;
}

// Stars are lit from the left without holes, so their number is also the index of the last one.
// With none lit the index is 0, which gives null.
ArrayProgressBar::Star ArrayProgressBar::getLastBrightNode() const {
  const auto isLit = [](const Star& star) { return star->getBrightPercent() > 0; };
  return getNodeByIndex(static_cast<int>(std::ranges::count_if(stars_, isLit)));
}

std::shared_ptr<ArrayProgressBar> newArrayProgressBar(const ArrayProgressBarParams& params) {
  return PVUI::newControl<ArrayProgressBar>(params);
}

}  // namespace UIPublic
