// The decorated frame of the login screens' panels.
#pragma once

#include "app/gamebase/pvui/basic/Window.h"

namespace UIPublic {

struct LoginWindowParams {
  std::optional<double> x = {}, y = {};  // default: the screen centre
  double width = 911, height = 636;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  bool blackScreen = false;
  bool innerBack = false;                      // adds an inner background
  std::optional<std::string> closeText = {};   // adds a button at the bottom
  PVUI::Callback<PVUI::Window&> onClose = {};  // default: removes the window
  std::optional<std::string> titleSrc = {};    // a picture
};
std::shared_ptr<PVUI::Window> newLoginWindow(const LoginWindowParams& params = {});

}  // namespace UIPublic
