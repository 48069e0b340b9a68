// A touch area, optionally coloured. Also used to block touches from the nodes beneath.
#pragma once

#include <optional>

#include "engine/scene/Node.h"

namespace PVUI {

/// The touch phases. `OutBound` replaces any phase that happens outside the layer.
enum class LayerTouch { Began, Moved, Ended, Cancelled, OutBound };

class TouchLayer : public pv::Node {
 public:
  using OnTouch = std::function<void(pv::Point onScreen, LayerTouch phase)>;

  void setTouchFunc(OnTouch function) { onTouch_ = std::move(function); }
  /// Does nothing for `nullopt`.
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
  bool notBound = false;  // never reports `OutBound`
  TouchLayer::OnTouch onTouch = {};
};
/// Without a callback it still claims the touches that begin on it.
std::shared_ptr<TouchLayer> newTouchLayer(const TouchLayerParams& params = {});

struct LayerGestureParams {
  double x = 0, y = 0, width = 100, height = 100;
  std::optional<pv::Point> anchorPoint = {};
  bool showColor = false;    // makes the area visible, for debugging
  double sensitivity = 625;  // minimum squared distance of one touch move
  std::function<void()> slideLeft = {}, slideRight = {}, slideUp = {}, slideDown = {};
};
/// A swipe detector. It needs one fast move of the finger; slow drags are ignored whatever their length.
std::shared_ptr<TouchLayer> newLayerGesture(const LayerGestureParams& params);

}  // namespace PVUI
