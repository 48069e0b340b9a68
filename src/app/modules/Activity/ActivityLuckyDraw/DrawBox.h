#pragma once

#include <optional>

#include "app/gamebase/mvc/Component.h"
#include "config/GiftBags.h"

/// The offer to draw once, or ten times.
class DrawBox : public Component {
 public:
  struct Offer {
    int times = 1;
    std::string caption;
    std::optional<Reward> reward;
    std::int64_t price = 0;
  };
  DrawBox(Offer offer, std::function<void()> onDraw);

  /// The middle of the reward, on the screen.
  pv::Point rewardPoint() const { return ui.get("reward")->convertToWorldSpace({}); }

 private:
  void setUp() override;

  Offer offer_;
  std::function<void()> onDraw_;
};
