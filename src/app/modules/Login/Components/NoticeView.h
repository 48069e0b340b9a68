// The game's announcements, in a window over the login screen.
#pragma once

#include "app/gamebase/mvc/Screen.h"

class NoticeView : public Screen {
 public:
  NoticeView();

 private:
  void setUp(const std::any& values) override;
};
