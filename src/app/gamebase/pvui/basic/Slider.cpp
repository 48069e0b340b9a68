/*
 * Wraps the engine's slider so that the caller hears of a value only when it differs from the last
 * one told. Moves by the player and calls from code both end in `report`, which compares whole
 * percentages.
 */
#include "app/gamebase/pvui/basic/Slider.h"

#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace PVUI {

SkinStyle SLIDER_BG_SKIN() { return uiSkin(UIType::SLIDER, "bg_default", {10, 10, 5, 5}); }
SkinStyle SLIDER_PROGRESS_SKIN() { return uiSkin(UIType::SLIDER, "progress_default", {10, 10, 10, 10}); }
SkinStyle SLIDER_THUMB_SKIN() { return uiSkin(UIType::SLIDER, "thumb_default"); }

void Slider::build() {
  const auto& [bgSkin, progressSkin, thumbSkin] = params_.style;
  const Skin fill = newSkin(progressSkin.over(SLIDER_PROGRESS_SKIN()));
  Skin track = newSkin(bgSkin.over(SLIDER_BG_SKIN()));
  track.insets = fill.insets;
  setSkins(track, fill, newSkin(thumbSkin.over(SLIDER_THUMB_SKIN())));
  setContentSize({params_.width, params_.height});
  pv::Slider::onChange([this](pv::Slider&, int) { report(); });
  // `told_` starts with this same value, so a whole starting percentage causes no call.
  setPercent(params_.percent);
  setEnabled(params_.enabled);
}

void Slider::setPercent(double percent) {
  pv::Slider::setPercent(percent);
  report();
}

void Slider::report() {
  // Read back from the engine, so the caller gets the value the slider really holds. `told_` is
  // renewed before the call; a handler that sets the percentage again is compared with the current
  // value.
  const int percent = getPercent();
  if (std::exchange(told_, percent) != percent) params_.onChange(*this, percent);
}

std::shared_ptr<Slider> newSlider(const SliderParams& params) { return newControl<Slider>(params); }

}  // namespace PVUI
