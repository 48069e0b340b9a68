#pragma once

#include "app/gamebase/mvc/Component.h"

/// The thin bar along the bottom edge: the experience towards the next level, with a glow at its end.
class ExpBar : public Component {
 public:
  ExpBar();

  void updataHeroExp();
  /// Shows the experience. Without a maximum the bar is empty.
  void setValue(std::int64_t value, std::int64_t max);
  double getExpBarHeight() const { return ui.get("main_exp_bg")->getContentSize().height; }

 private:
  void setUp() override;

  pv::Node::Ptr glow_;
};
