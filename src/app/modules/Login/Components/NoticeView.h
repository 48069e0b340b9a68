// The game's announcements, in a window over the login screen.
#pragma once

#include "app/gamebase/mvc/View.h"

class NoticeView : public View {
 public:
  NoticeView();

 protected:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
