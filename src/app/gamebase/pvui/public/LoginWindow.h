// The decorated frame of the login screens' panels.
#pragma once

#include "app/gamebase/pvui/basic/Window.h"

namespace UIPublic {

struct LoginWindowParams {
  std::optional<double> x = {}, y = {};  // the middle of the screen
  double width = 911, height = 636;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  bool blackScreen = false;
  bool innerBack = false;                      // a ground for what lies inside
  std::optional<std::string> closeText = {};   // a button below
  PVUI::Callback<PVUI::Window&> onClose = {};  // instead of removing the window
  std::optional<std::string> titleSrc = {};    // a picture
};
std::shared_ptr<PVUI::Window> newLoginWindow(const LoginWindowParams& params = {});

}  // namespace UIPublic
