// The buttons of the activities: a picture, and a caption in an art font that grows with it under the finger.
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

// A size stretches picture and caption; for fingers and layouts the button stays as large as the picture was.
std::shared_ptr<PictureButton> newButtonType1(const PictureButtonParams& params);
std::shared_ptr<PictureButton> newButtonType2(const PictureButtonParams& params);
std::shared_ptr<PictureButton> newButtonType3(const PictureButtonParams& params);
/// Takes any size, at first 150 × 50, and keeps its rim.
std::shared_ptr<PictureButton> newButtonType4(const PictureButtonParams& params);
/// Takes any size; where one side is given, the other follows.
std::shared_ptr<PictureButton> newButtonType5(const PictureButtonParams& params);

struct ActivityButtonParams {
  double x = 0, y = 0, width = 170, height = 60;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<std::string> src = {};
  // The caption is a picture, else a text if there is a font for it.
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

  // Each changes its own kind of caption, and leaves the other kind alone.
  void setFace(const std::string& src);
  void setText(const PVUI::Text& text);

 private:
  std::shared_ptr<PVUI::Sprite> picture_;
  std::shared_ptr<PVUI::Label> label_;
};

class ActivityButton : public PVUI::ControlButton {
 public:
  using ControlButton::ControlButton;
  /// Null while it shows a face of the caller's.
  std::shared_ptr<ActivityFace> getActivityFace() const;
  void setText(const PVUI::Text& text);
};
std::shared_ptr<ActivityButton> newActivityButton(const ActivityButtonParams& params);

}  // namespace UIPublic
