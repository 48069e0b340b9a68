// The login screen.
#pragma once

#include "app/gamebase/mvc/View.h"

class LoginModule : public View {
 public:
  LoginModule();

 protected:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
