#pragma once

#include "app/gamebase/mvc/Component.h"

/// The panel of eight function buttons at the right edge, above the bottom bar. Each button only raises
/// events, so a feature needs nothing of the main interface to be opened from here.
class RightIconBox : public Component {
 public:
  explicit RightIconBox(double downHeight);
  void setRightActicityShow(bool collapsed);

 private:
  void setUp() override;

  double downHeight_;
};
