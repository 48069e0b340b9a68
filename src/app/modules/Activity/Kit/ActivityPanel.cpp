#include "app/modules/Activity/Kit/ActivityPanel.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Public/ViewEvents.h"

using ActivityComs::picture;

std::shared_ptr<UIPublic::WindowWithTabbar> newActivityPanel(const ActivityPanelParams& params) {
  constexpr pv::Rect page = ACTIVITY_PAGE_RECT;
  const auto window =
      UIPublic::newWindowWithTabbar({.winParams = {.title = params.title,
                                                   .titleLayout = PVUI::WinTitleLayout::CENTER,
                                                   .isBigInnerBorderFrame = true,
                                                   .onClose = [] { closeModule(ModuleType::ACTIVITY); }},
                                     .isInnerBorderFrame = false,
                                     .isOrangeStyle = true,
                                     .tabbarParams = {.tabarSrc = params.tabs,
                                                      .itemWidth = 156,
                                                      .itemHeight = 72,
                                                      .itemGap = 0,
                                                      .ignoreAutoSelect = true,
                                                      .redDotPos = pv::Point{138, 56}},
                                     .moduleType = ModuleType::ACTIVITY,
                                     .onChange = params.onChange});
  window->addChild(PVUI::newImage({.x = page.x,
                                   .y = page.y,
                                   .width = page.width,
                                   .height = page.height,
                                   .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                   .style = {.src = picture("buy_shape_sky")}}));
  window->addChild(
      PVUI::newBorderFrame({{.x = page.x, .y = page.y, .w = page.width, .h = page.height, .style = 35}}));
  params.pages->setPosition(page.x, page.y);
  window->addChild(params.pages);
  return window;
}
