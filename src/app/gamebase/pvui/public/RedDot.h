// The red dot on icons, tabs and buttons that need the player's attention.
#pragma once

#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

using PVUI::RedDotParams;

/// The picture of a red dot, which follows no prompt.
std::shared_ptr<PVUI::Sprite> createWarning();
/// Shows or hides such a picture on a tab, that far from its top right corner.
void markTab(pv::Node& tab, bool isShown, pv::Size inset = {12, 10});

/// Follows `PUBLIC_RED_DOT` for its key, and with `isCircleOrDot` also `PUBLIC_CIRCLE_EFFECT`. It has no
/// size: the picture is centred on its position.
class RedDot : public PVUI::Widget {
 public:
  explicit RedDot(RedDotParams params) : params_(std::move(params)) {}
  void build() override;

  void show(bool isShow);
  bool isShow() const { return picture_ && picture_->isVisible(); }
  /// Its look is unchanged until the next event for the new key.
  void setKey(std::string key) { params_.key = std::move(key); }

 protected:
  void entered() override;

 private:
  RedDotParams params_;
  Ptr picture_;  // created on first use
};
std::shared_ptr<RedDot> newRedDot(const RedDotParams& params = {});

}  // namespace UIPublic
