// A switch with a thumb that is dragged or tapped from one side to the other. On is left.
#pragma once

#include "app/gamebase/pvui/basic/ControlButton.h"

namespace PVUI {

class SlideSwitch;

/// One of the two captions.
class SwitchItem : public pv::Node {
 public:
  virtual void setLabelColor(pv::Color value) = 0;
  void setLabelColor(std::string_view htmlColor) { setLabelColor(htmlColor2Rgb(htmlColor)); }
};

struct SlideSwitchParams {
  struct Style {
    struct Labels {
      TextStyle normal = {}, selected = {};  // selected: the caption of the current state
    };
    pv::Insets padding = {2, 2, 2, 2};
    SkinStyle thumbSkin = {}, bgSkin = {};
    Labels text = {};
  };
  double x = 0, y = 0, width = 200, height = 52;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  double itemGap = 4;  // between the captions
  bool isOn = true;
  Text textON = "ON", textOFF = "OFF";
  Style style = {};
  /// Makes a caption of the given size.
  std::function<std::shared_ptr<SwitchItem>(const Text& data, pv::Size size, const TextStyle& labelStyle)>
      itemTemplate = {};
  pv::Node::Ptr backNode = {}, slideNode = {};  // replace the background and thumb pictures
  /// Called when the thumb has arrived. The first call, with true, comes before the factory returns.
  Callback<SlideSwitch&, bool> onChange = {};
};

class SlideSwitch : public ControlButton {
 public:
  explicit SlideSwitch(SlideSwitchParams params);
  void build() override;

  /// Switches without animation. Calls `onChange` if the value changes.
  void setOn(bool value) { setLeft(value); }
  /// While the thumb moves this is still the old state.
  bool isOn() const { return isLeft(); }
  void setLeft(bool value);
  bool isLeft() const { return left_ == true; }
  pv::Point getSlidePosition() const { return thumb_->getPosition(); }

 protected:
  void respond(pv::TouchPhase phase) override;

 private:
  double thumbX(bool left) const;
  void slide(bool left);
  void arrive(bool left);
  bool sideOfThumb() const;

  SlideSwitchParams params_;
  pv::Node::Ptr thumb_;
  std::shared_ptr<SwitchItem> on_, off_;
  std::optional<bool> left_;
  bool target_ = true, moved_ = false;
  double fingerX_ = 0;
};
std::shared_ptr<SlideSwitch> newSlideSwitch(const SlideSwitchParams& params);

}  // namespace PVUI
