#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Hero/HeroCache.h"

/// Shows a knight's aptitude and the price of the next step, and asks for it. The server does the checking.
class KnightQualityPage : public Component {
 public:
  explicit KnightQualityPage(Knight knight);

  void hideTip();

 private:
  void setUp() override;
  void showAttribute();
  void showCost();
  void showHeroTipView();

  Knight knight_;
};
