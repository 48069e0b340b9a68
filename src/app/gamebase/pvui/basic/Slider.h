// A slider from 0 to 100.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/Slider.h"

namespace PVUI {

SkinStyle SLIDER_BG_SKIN();
SkinStyle SLIDER_PROGRESS_SKIN();
SkinStyle SLIDER_THUMB_SKIN();

class Slider;

struct SliderParams {
  struct Style {
    SkinStyle bgSkin = {}, progressSkin = {}, thumbSkin = {};  // the track uses the fill's borders
  };
  double x = 0, y = 0, width = 200, height = 100;
  pv::Point anchorPoint = POINT_CENTER;
  double percent = 0;  // fractions are truncated
  bool enabled = true;
  Style style = {};
  Callback<Slider&, int> onChange = {};
};

/// Calls `onChange` for every change, by the player or by code.
class Slider : public pv::Slider {
 public:
  explicit Slider(const SliderParams& params) : params_(params), told_(params.percent) {}
  void build() override;

  void setPercent(double percent);

 private:
  void report();

  SliderParams params_;
  double told_;
};
std::shared_ptr<Slider> newSlider(const SliderParams& params = {});

}  // namespace PVUI
