// The way from the account to the role.
#pragma once

#include "app/gamebase/mvc/Controller.h"

class LoginController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override;
  void _onShow(const std::any& values) override;
};
