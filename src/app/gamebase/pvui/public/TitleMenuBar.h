// The captions above the columns of a list.
#pragma once

#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

struct TitleMenuBarParams {
  struct Column {
    PVUI::Text name = "";
    double width = 0;
    std::optional<PVUI::TextStyle> style = {};
  };
  double x = 0, y = 0, height = 42;  // as wide as its columns
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::vector<Column> dataProvider = {};
  bool isHideFrame = false;  // no lines between the columns
  bool isHideBg = false;
};
std::shared_ptr<PVUI::Widget> newTitleMenuBar(const TitleMenuBarParams& params = {});

}  // namespace UIPublic
