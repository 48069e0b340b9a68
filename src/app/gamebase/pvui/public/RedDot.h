// The mark on icons, tabs and buttons behind which something waits for the player.
#pragma once

#include "app/gamebase/pvui/Marks.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

using PVUI::RedDotParams;

/// The picture alone.
std::shared_ptr<PVUI::Sprite> createWarning();

/// Follows `PUBLIC_RED_DOT` for its key. It has no size: the picture lies around its place.
class RedDot : public PVUI::Widget {
 public:
  explicit RedDot(RedDotParams params) : params_(std::move(params)) {}
  void build() override;

  void show(bool isShow);
  bool isShow() const { return picture_ && picture_->isVisible(); }
  /// It looks as before until it hears of that key.
  void setKey(std::string key) { params_.key = std::move(key); }

 protected:
  void entered() override;

 private:
  RedDotParams params_;
  Ptr picture_;  // most dots never need one
};
std::shared_ptr<RedDot> newRedDot(const RedDotParams& params = {});

}  // namespace UIPublic
