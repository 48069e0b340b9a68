#pragma once

#include "app/gamebase/mvc/Screen.h"

/// All faces. A tap on a learned one offers to put it on; any other opens its tip.
class ChangeFaceView : public Screen {
 public:
  ChangeFaceView();

 private:
  void setUp(const std::any&) override;
  void packRows();
  void select(std::size_t index, int faceId, pv::Point tapped);

  std::vector<Layout> cards_;
};
