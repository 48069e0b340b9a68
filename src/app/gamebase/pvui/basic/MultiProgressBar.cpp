/*
 * Shows one value as several bars stacked in depth, where the first layer empties first and the
 * last one holds the lowest part of the value. An update finds the layer that the value falls in,
 * gives the two shared bars that layer's skins and puts the following layer behind them. The front
 * bar jumps to the new fill, while the trail slides down to it after a decrease.
 */
#include "app/gamebase/pvui/basic/MultiProgressBar.h"

#include "engine/scene/Action.h"
#include "engine/widgets/LoadingBar.h"

using namespace pv;

namespace PVUI {
namespace {

constexpr std::int64_t slideTag = 1;

}  // namespace

void MultiProgressBar::build() {
  if (params_.data.bg1) addChild(newScale9Sprite(*params_.data.bg1));
  if (!params_.data.bar.empty()) {
    const auto& [rate, bar1, bar2] = params_.data.bar.front();
    const SkinStyle none{.src = ""};
    const Size size = newSkin(bar1.progressSkin).size();
    trail_ = newProgressBar({.width = size.width,
                             .height = size.height,
                             .anchorPoint = POINT_LEFT_BOTTOM,
                             .style = {.bgSkin = none, .progressSkin = bar2.progressSkin}});
    front_ =
        newProgressBar({.anchorPoint = POINT_LEFT_BOTTOM,
                        .showLabel = params_.showLabel,
                        .showBlood = params_.showBlood,
                        .bloodStyle = params_.bloodStyle,
                        .style = {.label = bar1.label, .bgSkin = none, .progressSkin = bar1.progressSkin},
                        .labelFormater = [this](double, double) { return percentText(getValue(), max_); }});
    addChild(trail_, 2);
    addChild(front_, 2);
    // The size must be set before the first value, since the bar behind copies it.
    setContentSize(front_->getContentSize());
  }
  setValueByInfo({params_.value, params_.max});
}

double MultiProgressBar::share(std::size_t layer) const {
  return params_.data.bar[layer].rate.value_or(1.0 / static_cast<double>(params_.data.bar.size()));
}

MultiProgressBar::Place MultiProgressBar::find(double part) const {
  double below = 0;
  // Goes up from the last layer. For three equal layers and a part of 0.5, the last ends at 0.333,
  // so the middle one is found with 0.167 of its 0.333. A value right on a border counts as the
  // lower layer, full.
  for (std::size_t layer = params_.data.bar.size(); layer-- > 0; below += share(layer))
    if (part <= below + share(layer) + ROUNDING_ERROR) return {layer, part - below, share(layer)};
  // Reached when the shares add up to less than the part, as with 0.5 and 0.3 for 0.9. The first
  // layer is then shown full.
  return {0, share(0), share(0)};
}

void MultiProgressBar::setValueByInfo(const Info& info) {
  if (!front_) return;
  double value = std::max(info.value, 0.0);
  max_ = std::max(info.max.value_or(max_), 0.0);
  // A maximum of 0 would divide by zero below, so it becomes an empty bar of 100.
  if (max_ == 0) {
    max_ = 100;
    value = 0;
  }
  value = std::min(value, max_);
  // The first value has no predecessor, so it never animates.
  const bool falls = value_ && *value_ > value;
  value_ = value;

  const auto [layer, part, share] = find(value / max_);
  const bool other = layer_ != layer;
  if (other) {
    const auto& [rate, bar1, bar2] = params_.data.bar[layer];
    front_->updateStyle({.progressSkin = bar1.progressSkin});
    trail_->updateStyle({.progressSkin = bar2.progressSkin});
    showNext(layer + 1);
  }
  front_->setValueByInfo({.value = part * max_,
                          .max = share * max_,
                          .bloodNum = static_cast<int>(params_.data.bar.size() - layer)});
  // The whole value can change while the front bar's value and maximum do not: of 300 in three
  // equal layers, 200 and 100 both show 100 of 100.
  front_->updateLabels();

  // A new layer begins full, so that the trail never climbs.
  const auto fill = trail_->getFrontNode();
  // In the same layer the slide starts where the trail is now, even halfway through an earlier
  // slide.
  const double from = other ? 100 : fill->getPercent(), to = share > 0 ? part / share * 100 : 100;
  fill->stopActionByTag(slideTag);
  if (falls)
    fill->runAction(
        Act::ease(Act::value(0.3, from, to, [bar = fill.get()](double now) { bar->setPercent(now); }),
                  Ease::easeIn(2)),
        slideTag);
  else
    fill->setPercent(to);
  layer_ = layer;
}

void MultiProgressBar::showNext(std::size_t layer) {
  removeNode(nextBar_);
  // Nothing lies behind the last layer.
  if (layer >= params_.data.bar.size()) return;
  const SkinStyle& skin = params_.data.bar[layer].bar1.progressSkin;
  const Size size = getContentSize();
  nextBar_ = newScale9Sprite(
      {.width = size.width,
       .height = size.height,
       .anchorPoint = POINT_LEFT_BOTTOM,
       .style = {.src = skin.src.value_or(""), .scale9Rect = skin.scale9Rect.value_or(Insets{})}});
  // Order 1 puts it above the background and below the trail and the front, which have 2.
  addChild(nextBar_, 1);
}

std::shared_ptr<MultiProgressBar> newMultiProgressBar(const MultiProgressBarParams& params) {
  return newControl<MultiProgressBar>(params);
}

}  // namespace PVUI
