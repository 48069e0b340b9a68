// The icons through which features are opened.
#pragma once

#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

struct FunctionIconParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::string icon = {};
  std::string textIcon = {};               // the caption; without one that of the icon
  std::string defaultIcon = {};            // for both, when one of the two pictures is missing
  std::string tipKey = {};                 // the prompt that red dot and circling light follow
  bool notCreateCircleEffectNode = false;  // the dot alone
};

/// A picture with its caption over the lower edge. Both are out of reach of the operations on children.
class FunctionIcon : public PVUI::Widget {
 public:
  struct IconAndText {
    std::shared_ptr<PVUI::Sprite> icon, text;
  };

  explicit FunctionIcon(FunctionIconParams params) : params_(std::move(params)) {}
  void build() override;

  /// Of icon and caption; the light keeps its own.
  void setOpacity(double value) override;
  double getOpacity() const override { return parts_.icon->getOpacity(); }
  const IconAndText& getIconAndText() const { return parts_; }
  // Prompts alone light an icon; screens may ask for it all the same.
  void showWarning() {}
  void hideWarning() {}

 private:
  FunctionIconParams params_;
  IconAndText parts_;
};
std::shared_ptr<FunctionIcon> newFunctionIcon(const FunctionIconParams& params);

/// A button with such an icon as its face.
std::shared_ptr<PVUI::ControlButton> newFunctionIconBtn(PVUI::ControlButtonParams params,
                                                        const FunctionIconParams& icon);

}  // namespace UIPublic
