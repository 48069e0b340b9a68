#pragma once

#include "app/gamebase/mvc/Component.h"

class MainUI;

/// The buttons for the offline hang-up and for speeding it up, and a toggle for the two. All are hidden until
/// the hang-up yields experience.
class HangButtons : public Component {
 public:
  explicit HangButtons(MainUI& view);

  void setHnagShow();
  void setExpTextShow();

 private:
  void setUp() override;
  void setUnfolded(bool unfolded);

  MainUI& view_;
  bool isUnfolded_ = false;
};
