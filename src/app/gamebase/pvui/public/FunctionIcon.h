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
  std::string textIcon = {};               // the caption's picture; default: the icon's own
  std::string defaultIcon = {};            // fallback for both if either picture is missing
  std::string tipKey = {};                 // the prompt that red dot and circling light follow
  bool notCreateCircleEffectNode = false;  // the dot alone
};

/// An icon with its caption over the lower edge, and a light between them. Functions such as
/// `removeAllChildren` don't affect any of them.
class FunctionIcon : public PVUI::Widget {
 public:
  struct IconAndText {
    std::shared_ptr<PVUI::Sprite> icon, text;
  };

  explicit FunctionIcon(FunctionIconParams params) : params_(std::move(params)) {}
  void build() override;

  /// Affects icon and caption, not the circling light.
  void setOpacity(double value) override;
  double getOpacity() const override { return parts_.icon->getOpacity(); }
  const IconAndText& getIconAndText() const { return parts_; }
  // No-ops: only prompts light an icon, but screens may call these.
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
