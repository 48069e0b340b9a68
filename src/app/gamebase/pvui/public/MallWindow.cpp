/*
 * Builds a shop window and its tab bar and returns both. Each tab is drawn twice in advance, as a
 * normal and a selected face made of background, icon, caption picture and perhaps a red dot, and
 * the bar receives the two as a pair. The window has to exist before the tabs, because their
 * default place and height are taken from its size.
 */
#include "app/gamebase/pvui/public/MallWindow.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace UIPublic {
namespace {

Node::Ptr newTabPicture(const MallWindowParams& params, const char* name, double inset) {
  return PVUI::newImage({.width = params.itemWidth,
                         .height = params.itemHeight,
                         .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                         .style = {.src = ResManager::getRes(ResType::MALL, name),
                                   .scale9Rect = Insets{inset, inset, inset, inset}}});
}

// A factory runs once for each face, so twice per tab, and must return a new node each time, as a
// node has only one parent. It may return null for a tab without an icon.
Node::Ptr newIcon(const MallTab& tab) {
  if (const auto* path = std::get_if<std::string>(&tab.icon)) return PVUI::newSprite({.src = *path});
  return std::get<std::function<Node::Ptr()>>(tab.icon)();
}

Node::Ptr newFace(const MallWindowParams& params, const MallTab& tab, bool selected) {
  const double middle = params.itemWidth / 2;
  auto face = newTabPicture(params, selected ? "selected" : "normal", 10);
  if (const auto icon = newIcon(tab)) {
    icon->setAnchorPoint(PVUI::POINT_CENTER);
    icon->setPosition(middle, params.itemHeight / 2);
    if (params.scalePer) icon->setScale(*params.scalePer);
    face->addChild(icon);
  }
  face->addChild(
      PVUI::newSprite({.x = middle, .y = 5, .anchorPoint = PVUI::POINT_CENTER_BOTTOM, .src = tab.iconName}));
  // Added after the icon and the caption, so that it covers them on an unselected tab, but before
  // the red dot.
  if (!selected) face->addChild(newTabPicture(params, "mask", 5));
  // Both faces get a dot of their own with the same key, so it shows whether or not the tab is
  // selected.
  if (!tab.redDotKey.empty()) {
    const auto dot = newRedDot({.key = tab.redDotKey, .isTab = true, .isCircleOrDot = true});
    if (tab.redDotPos) dot->setPosition(*tab.redDotPos);
    face->addChild(dot);
  }
  return face;
}

// Takes the parameters by value, because the item size is overwritten in this copy.
std::shared_ptr<PVUI::TabBar> newTabs(MallWindowParams params, const PVUI::Window& window) {
  const auto& given = params.tabbarParams;
  // Settled before the faces are made, since they are drawn at this size: the tab bar's own value
  // wins over the window's.
  params.itemWidth = given.itemWidth.value_or(params.itemWidth);
  params.itemHeight = given.itemHeight.value_or(params.itemHeight);
  // Unset values are worked out from the window: with a height of 600 the bar's top is at 600 - 44
  // - 5 = 551.
  PVUI::TabBarParams tabs{.x = given.x.value_or(12 + 5),
                          .y = given.y.value_or(window.getContentSize().height - 44 - 5),
                          .width = given.width,
                          .height = given.height.value_or(window.getInnerBackSize().height - 9),
                          .anchorPoint = given.anchorPoint,
                          .direction = given.direction,
                          .itemWidth = params.itemWidth,
                          .itemHeight = params.itemHeight,
                          .itemGap = given.itemGap,
                          .selectedIndex = given.selectedIndex,
                          .ignoreAutoSelect = given.ignoreAutoSelect,
                          .tabBarKey = given.tabBarKey,
                          .style = given.style,
                          .isPlaySound = given.isPlaySound,
                          .onChange = given.onChange};
  for (const MallTab& tab : params.tabbarSrc) {
    // The caption is a picture on the face, so the text stays empty. The entry is still needed:
    // both lists must have one element per tab, in the same order.
    tabs.dataProvider.emplace_back("");
    tabs.barNode.push_back(
        {.normalNode = newFace(params, tab, false), .selectedNode = newFace(params, tab, true)});
  }
  auto bar = PVUI::newTabBar(tabs);
  // Red dots reach beyond their tabs, and the column cuts off what lies outside of it.
  if (bar->getDirection() == ScrollView::Vertical)
    bar->setContentSize({given.width.value_or(params.itemWidth + 6), *tabs.height});
  // Without a given width, a vertical bar is now 6 wider than its tabs, 118 for the default 112.
  // `tabs.height` can be read directly because it was filled in above.
  return bar;
}

}  // namespace

MallWindow newMallWindow(const MallWindowParams& params) {
  // A copy, as the border setting and a missing title icon are filled in here and the caller's
  // parameters are constant.
  PVUI::WindowParams frame = params.winParams;
  frame.isInnerBorderFrame = params.isInnerBorderFrame;
  if (frame.style.titleIcon.empty())
    frame.style.titleIcon = ResManager::getRes(ResType::PLAYER, "player_head");
  const auto window = PVUI::newWindow(frame);
  window->addChild(PVUI::newBorderFrame(1001));
  const auto tabBar = newTabs(params, *window);
  window->addChild(tabBar, 2);
  return {window, tabBar};
}

}  // namespace UIPublic
