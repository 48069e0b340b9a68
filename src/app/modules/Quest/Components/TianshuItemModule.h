#pragma once

#include <functional>

#include "app/gamebase/mvc/Component.h"

/// One kind of heavenly book in the carousel, named "kind_<number>". It hangs lowest at the strip's centre.
class TianshuItemModule : public Component {
 public:
  static constexpr double STRIP_WIDTH = 750, STRIP_CENTRE = STRIP_WIDTH / 2;

  TianshuItemModule(int kind, std::function<void()> onTap);

  void setSelect(bool selected) { ui.setVisible("selectBg", selected); }
  void setItemPosition(double x);

 private:
  void setUp() override;

  int kind_;
  std::function<void()> onTap_;
  pv::Size layoutSize_;  // of the background
};
