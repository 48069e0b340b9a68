#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Shares the game through the channel's SDK. Its last two targets have no SDK call and do nothing.
class ShareView : public Screen {
 public:
  ShareView();

 private:
  void setUp(const std::any& values) override;
};
