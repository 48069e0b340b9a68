// A thumb on a track, from 0 to 100.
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
    SkinStyle bgSkin = {}, progressSkin = {}, thumbSkin = {};  // the fill's borders hold for the track, too
  };
  double x = 0, y = 0, width = 200, height = 100;
  pv::Point anchorPoint = POINT_CENTER;
  double percent = 0;  // fractions are cut
  bool enabled = true;
  Style style = {};
  Callback<Slider&, int> onChange = {};
};

/// Reports each change, by a finger or by a call.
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
