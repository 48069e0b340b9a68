// A boss's health bar: several stacked bars that empty one after the other.
#pragma once

#include "app/gamebase/pvui/basic/ProgressBar.h"
#include "app/gamebase/pvui/basic/Sprite.h"

namespace PVUI {

struct MultiProgressBarParams {
  struct Bar {
    SkinStyle progressSkin = {};
    TextStyle label = {};
  };
  struct Layer {
    std::optional<double> rate = {};  // its share of the total; default: equal shares
    Bar bar1 = {};                    // the fill; the first layer's label is used for all
    Bar bar2 = {};                    // the trail that follows a decrease
  };
  struct Data {
    std::optional<Scale9SpriteParams> bg1 = {};  // the background
    std::vector<Layer> bar = {};                 // emptied from the first to the last
  };
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_CENTER;
  Data data = {};
  bool showLabel = false, showBlood = false;
  std::optional<ProgressBarParams::BloodStyle> bloodStyle = {};
  double value = 100, max = 100;
};

class MultiProgressBar : public pv::Widget {
 public:
  struct Info {
    double value = 0;
    std::optional<double> max = {};  // default: unchanged
  };

  explicit MultiProgressBar(const MultiProgressBarParams& params) : params_(params) {}
  void build() override;

  double getValue() const { return value_.value_or(0); }
  void setValue(double value) { setValueByInfo({value}); }
  /// A decrease animates the trail down to the fill; an increase shows immediately.
  void setValueByInfo(const Info& info);

 private:
  struct Place {
    std::size_t layer = 0;
    double part = 0, share = 1;  // shares of the total: the layer's rest, and the layer
  };
  double share(std::size_t layer) const;
  Place find(double part) const;
  void showNext(std::size_t layer);

  MultiProgressBarParams params_;
  std::shared_ptr<ProgressBar> front_, trail_;
  std::optional<double> value_;
  double max_ = 100;
  std::optional<std::size_t> layer_;
  std::shared_ptr<pv::Sprite> nextBar_;  // shown behind the current layer
};
std::shared_ptr<MultiProgressBar> newMultiProgressBar(const MultiProgressBarParams& params = {});

}  // namespace PVUI
