// An expand/collapse button whose icon is mirrored when it toggles.
#pragma once

#include "app/gamebase/pvui/basic/ControlButton.h"

namespace pv {
class Sprite;
}

namespace PVUI {

class FlipButton;
struct FlipChange {
  FlipButton& target;
  bool isOn;
};

struct FlipButtonParams {
  struct Style {
    SkinStyle bgSkin = {};  // optional
    SkinStyle contentSkin = {};
  };
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  bool isOn = true;
  bool isFlipY = false;  // top to bottom instead of left to right
  std::optional<double> bgWidth = {}, bgHeight = {};
  Style style = {};
  Callback<const FlipChange&> onChange = {};
  bool isTouchAction = true;
  double zoomScale = 0.1, zoomTime = 0.05;
  Callback<ControlButton&, pv::TouchPhase> onTouch = {};
  Callback<ControlButton&> onLongClick = {};
  Callback<const ControlTouch&> onControlTouch = {};
  bool isPlaySound = false;
};

class FlipButton : public ControlButton {
 public:
  explicit FlipButton(const FlipButtonParams& params);

  bool getIsON() const { return params_.isOn; }
  /// Calls `onChange`, even if the value is the same.
  void setIsON(bool value);

 private:
  pv::Node::Ptr newFace();
  void show();

  FlipButtonParams params_;
  std::shared_ptr<pv::Sprite> icon_;
};
std::shared_ptr<FlipButton> newFlipButton(const FlipButtonParams& params = {});

}  // namespace PVUI
