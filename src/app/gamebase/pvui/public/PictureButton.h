// The buttons of activities: a picture with an art-font caption that zooms with it when pressed.
#pragma once

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"

namespace UIPublic {

struct PictureButtonParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  PVUI::Text text = "";
  PVUI::Callback<PVUI::ControlButton&> onClick = {};
};

class PictureButton : public PVUI::ControlButton {
 public:
  PictureButton(PVUI::ControlButtonParams params, std::shared_ptr<PVUI::Label> label)
      : ControlButton(std::move(params)), label_(std::move(label)) {}
  void setText(const PVUI::Text& text) { label_->setText(text); }

 private:
  std::shared_ptr<PVUI::Label> label_;
};

// A size scales picture and caption; the touch area and layout size stay those of the original picture.
std::shared_ptr<PictureButton> newButtonType1(const PictureButtonParams& params);
std::shared_ptr<PictureButton> newButtonType2(const PictureButtonParams& params);
std::shared_ptr<PictureButton> newButtonType3(const PictureButtonParams& params);
/// A nine-slice of any size, by default 150 × 50.
std::shared_ptr<PictureButton> newButtonType4(const PictureButtonParams& params);
/// Any size; if only one side is given, the other follows.
std::shared_ptr<PictureButton> newButtonType5(const PictureButtonParams& params);

struct ActivityButtonParams {
  double x = 0, y = 0, width = 170, height = 60;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<std::string> src = {};
  // The caption is the picture `textSrc`, else `text` if a font is given.
  std::string textSrc = {};
  std::string font = {};
  double additionalKerning = 0;
  PVUI::Text text = "";
  pv::Point textOffset = {};
  PVUI::Callback<PVUI::ControlButton&> onClick = {};
};

class ActivityFace : public PVUI::Image {
 public:
  explicit ActivityFace(const ActivityButtonParams& params);
  void build() override;

  // `setFace` changes a picture caption and `setText` a text caption; each ignores the other kind.
  void setFace(const std::string& src);
  void setText(const PVUI::Text& text);

 private:
  std::shared_ptr<PVUI::Sprite> picture_;
  std::shared_ptr<PVUI::Label> label_;
};

class ActivityButton : public PVUI::ControlButton {
 public:
  using ControlButton::ControlButton;
  /// Null while a custom face is shown.
  std::shared_ptr<ActivityFace> getActivityFace() const;
  void setText(const PVUI::Text& text);
};
std::shared_ptr<ActivityButton> newActivityButton(const ActivityButtonParams& params);

}  // namespace UIPublic
