/*
 * Builds a header strip from left to right, with a running width that places the captions and
 * dividers and at last gives the size of the bar and its backing.
 */
#include "app/gamebase/pvui/public/TitleMenuBar.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;
using namespace PVUI;

namespace UIPublic {

std::shared_ptr<PVUI::Widget> newTitleMenuBar(const TitleMenuBarParams& params) {
  auto bar = newWidget({.x = params.x, .y = params.y, .anchorPoint = params.anchorPoint});
  const TextStyle usual{.size = 20, .color = getColorType("text_title1")};
  const double height = params.height;
  double width = 0;
  for (const auto& column : params.dataProvider) {
    // `width` is still the left edge of this column here. Columns of 100 and 60 get their captions
    // at 50 and 130, and the bar becomes 160 wide.
    bar->addProtectedChild(newLabel({.x = width + column.width / 2,
                                     .y = height / 2,
                                     .anchorPoint = POINT_CENTER,
                                     .text = column.name,
                                     .style = column.style.value_or(usual)}),
                           1);
    width += column.width;
    // The loop takes references, so comparing addresses finds the last column even if two are
    // alike. No divider follows it.
    if (params.isHideFrame || &column == &params.dataProvider.back()) continue;
    const BorderFrame divider{
        .x = width, .w = 4, .h = height, .type = BorderFrame::VerticalLine, .style = 5, .opacity = 127.5};
    bar->addChild(newBorderFrame({divider}), 1);
  }
  bar->setContentSize({width, height});
  // Without the background the line along the bottom edge is left out too; captions and dividers
  // stay.
  if (params.isHideBg) return bar;

  const BorderFrame edge{
      .w = width, .h = 10, .type = BorderFrame::HorizontalLine, .style = 5, .anchorPoint = POINT_LEFT_CENTER};
  const SkinStyle backing{ResManager::getRes(ResType::PUBLIC, "title_back"), Insets{10, 10, 5, 5}};
  bar->addProtectedChild(
      newImage({.width = width, .height = height, .anchorPoint = POINT_LEFT_BOTTOM, .style = backing}));
  bar->addProtectedChild(newBorderFrame({edge}));
  return bar;
}

}  // namespace UIPublic
