/*
 * Builds a vertical strip of picture tabs by laying a tab bar with invisible captions over a frame
 * of its own. The frame, with one light per field and lines between the fields, is made first, so
 * that it lies under the tabs and its lights exist before anything is selected. When the bar
 * reports a change, the caller's callback runs first and the lights are switched after it. Frame
 * and bar compute their positions separately from the same field height, so the two calculations
 * must stay in step.
 */
#include "app/gamebase/pvui/extends/SlideTabBar.h"

#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace PVUI {
namespace {

constexpr double pale = 127, light = 165, noLight = 63;  // opacities

}  // namespace

void SlideTabBar::build() {
  const double count = static_cast<double>(params_.normalRes.size());
  setContentSize({params_.itemWidth, params_.itemHeight * count});
  buildFrame();

  // The gap is split in half above and below the tabs. With three fields of 138 and a gap of 36,
  // the bar starts at 18 and is 378 high, which is three tabs of 102 and two gaps of 36.
  TabBarParams tabs{.x = params_.itemWidth / 2,
                    .y = params_.itemGap / 2,
                    .height = params_.itemHeight * count - params_.itemGap,
                    .anchorPoint = POINT_CENTER_BOTTOM,
                    .dataProvider = std::vector<Text>(params_.normalRes.size(), ""),
                    .direction = params_.direction,
                    .itemWidth = params_.itemWidth,
                    .itemHeight = params_.itemHeight - params_.itemGap,
                    .itemGap = params_.itemGap,
                    .ignoreAutoSelect = true};
  for (const std::string& picture : params_.normalRes) {
    const auto face = [&](double opacity) {
      const auto node = newNode({.width = params_.itemWidth, .height = *tabs.itemHeight});
      node->addChild(newSprite(
          {.x = params_.itemWidth / 2, .y = *tabs.itemHeight / 2, .src = picture, .opacity = opacity}));
      return node;
    };
    tabs.barNode.push_back({.normalNode = face(pale), .selectedNode = face(255)});
  }
  tabs.onChange = [this](TabBar& bar, int now, std::optional<int> last, const Key& key) {
    changed(bar, now, last, key);
  };
  bar_ = newTabBar(tabs);
  addChild(bar_);
  bar_->setSelectedIndex(1);
}

void SlideTabBar::buildFrame() {
  const Size size = getContentSize();
  addChild(newScale9Sprite(
      {.width = size.width,
       .height = size.height,
       .anchorPoint = POINT_LEFT_BOTTOM,
       .style = {.src = params_.bg.empty() ? ResManager::getRes(ResType::PUBLIC, "tabbarBg") : params_.bg,
                 .scale9Rect = {5, 5, 5, 5}}}));
  // Fields are counted from the top, like the tabs. With three fields of 138 the first has its
  // bottom at 276 and its light at 345; the last has its bottom at 0 and gets no line.
  for (std::size_t i = 0; i < params_.normalRes.size(); ++i) {
    const double bottom = size.height - static_cast<double>(i + 1) * params_.itemHeight;
    lights_.push_back(newSprite({.x = size.width / 2,
                                 .y = bottom + params_.itemHeight / 2,
                                 .src = params_.selectedRes,
                                 .opacity = noLight}));
    addChild(lights_.back());
    if (bottom > 0)
      addChild(newBorderFrame({{.y = bottom, .w = size.width, .h = 3, .type = BorderFrame::HorizontalLine}}));
  }
}

// Tab indices start at 1, while the lights are stored from 0. Code after the callback may use only
// the arguments and the local copy, not members.
void SlideTabBar::changed(TabBar& bar, int now, std::optional<int> last, const Key& key) {
  const auto lights = lights_;  // the callback may remove the strip
  params_.onChange(bar, now, last, key);
  lights[static_cast<std::size_t>(now - 1)]->setOpacity(light);
  if (last) lights[static_cast<std::size_t>(*last - 1)]->setOpacity(noLight);
}

std::shared_ptr<SlideTabBar> newSlideTabBar(const SlideTabBarParams& params) {
  return newControl<SlideTabBar>(params);
}

}  // namespace PVUI
