// A touch area with a colour or without. It is also the way to keep touches from what lies beneath.
#pragma once

#include <optional>

#include "engine/scene/Node.h"

namespace PVUI {

/// Where the finger is relative to the layer: `OutBound` stands for all that happens outside.
enum class LayerTouch { Began, Moved, Ended, Cancelled, OutBound };

class TouchLayer : public pv::Node {
 public:
  using OnTouch = std::function<void(pv::Point onScreen, LayerTouch phase)>;

  void setTouchFunc(OnTouch function) { onTouch_ = std::move(function); }
  /// Changes nothing without a size.
  void setContentSizeEx(const std::optional<pv::Size>& size);
  void draw(pv::Canvas& canvas, const pv::DrawState& state) override;

 private:
  friend std::shared_ptr<TouchLayer> newTouchLayer(const struct TouchLayerParams& params);
  bool covers(pv::Point onScreen) const;
  void tell(pv::Point onScreen, LayerTouch phase);

  OnTouch onTouch_;
  pv::Color showColor_;
  bool notBound_ = false;
};

struct TouchLayerParams {
  double x = 0, y = 0, width = 100, height = 100;
  std::optional<pv::Point> anchorPoint = {};
  pv::Color showColor = {0, 0, 0, 0};
  std::optional<double> opacity = {};
  bool swallowTouch = true;
  bool notBound = false;  // what happens outside counts as inside
  TouchLayer::OnTouch onTouch = {};
};
/// Without a callback it still claims the touches that begin on it.
std::shared_ptr<TouchLayer> newTouchLayer(const TouchLayerParams& params = {});

struct LayerGestureParams {
  double x = 0, y = 0, width = 100, height = 100;
  std::optional<pv::Point> anchorPoint = {};
  bool showColor = false;    // to see it while placing it
  double sensitivity = 625;  // the square of what one step of the finger has to cover
  std::function<void()> slideLeft = {}, slideRight = {}, slideUp = {}, slideDown = {};
};
/// A touch area for swipes: one quick step of the finger makes a swipe, however far a slow one goes.
std::shared_ptr<TouchLayer> newLayerGesture(const LayerGestureParams& params);

}  // namespace PVUI
