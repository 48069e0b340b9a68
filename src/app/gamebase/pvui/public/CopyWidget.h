// The titles and medals of a dungeon's result screen.
#pragma once

#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

/// Titles have no size and are centred on their position, by default a little above the screen centre.
struct WinTitleParams {
  std::optional<double> x = {}, y = {};
};
pv::Node::Ptr createWinTitle(const WinTitleParams& params = {});

struct FailTitleParams {
  std::optional<double> x = {}, y = {};
  std::optional<std::string> bkSrc = {}, titleSrc = {};
};
pv::Node::Ptr createFailTitle(const FailTitleParams& params = {});

struct HolisomMedalParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  int tollgateIndex = 1;            // the stage of the expedition
  int maxLevel = 7;                 // stages for each medal
  double offsetX = 0, offsetY = 0;  // of the medal's centre, from the widget's lower left corner
};
std::shared_ptr<PVUI::Widget> newHolisomMedal(const HolisomMedalParams& params = {});

}  // namespace UIPublic
