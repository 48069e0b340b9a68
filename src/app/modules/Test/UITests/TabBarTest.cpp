/*
 * Shows tab bars in four directions, two lying and two standing, and a slide tab bar made of
 * pictures. The style `art` is used by the bar at the bottom edge and the one at the left; it is
 * changed between the two, so the order of these steps matters.
 */
#include "app/gamebase/pvui/basic/TabBar.h"
#include "app/gamebase/pvui/extends/SlideTabBar.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"

using namespace pv;

namespace UITests {

Node::Ptr TabBarTest() {
  auto gallery = make<Gallery>();
  const std::string arial = ResManager::getResSub(ResType::FONT, FontType::FNT, "arial");
  // Both states name the same art font. The pressed one also sets a red label colour.
  PVUI::TabBarStyle art{.normal = {.artFont = arial},
                        .pressed = {.label = {.color = PVUI::COLOR_RED}, .artFont = arial}};

  gallery->frame("newTabBar: TABBAR_DIRECTION_HT", 60)
      ->addChild(PVUI::newTabBar(
          {.x = Gallery::WIDTH / 2, .y = 30, .dataProvider = {"标签一", "标签二", "标签三", "标签四"}}));
  gallery->frame("newTabBar: TABBAR_DIRECTION_HB", 60)
      ->addChild(PVUI::newTabBar({.x = Gallery::WIDTH / 2,
                                  .y = 30,
                                  .width = 300,
                                  .dataProvider = {"美好1", "美好2", "美好3", "美好4"},
                                  .direction = PVUI::TABBAR_DIRECTION_HB,
                                  .style = art}));

  auto frame = gallery->frame("newTabBar: TABBAR_DIRECTION_VL, VR; newSlideTabBar", 440);
  // Set only now, after the lying bar was built from `art`, so that bar keeps the default x.
  art.x = -4;  // the pictures of side tabs leave room for a point
  // The line breaks stack the characters, which suits tabs that are narrower than they are high.
  // Four tabs of 100 take 400 of the frame's 440, gaps aside.
  frame->addChild(PVUI::newTabBar({.x = Gallery::column(0, 3),
                                   .y = 220,
                                   .dataProvider = {"美\n好\n1", "美\n好\n2", "美\n好\n3", "美\n好\n4"},
                                   .direction = PVUI::TABBAR_DIRECTION_VL,
                                   .itemWidth = 60,
                                   .itemHeight = 100,
                                   .style = art}));
  // Takes just the x from `art`, so this bar lines up like the left one but shows the default
  // fonts and colours.
  frame->addChild(PVUI::newTabBar({.x = Gallery::column(1, 3),
                                   .y = 220,
                                   .dataProvider = {"标\n签\n一", "标\n签\n二", "标\n签\n三", "标\n签\n四"},
                                   .direction = PVUI::TABBAR_DIRECTION_VR,
                                   .itemWidth = 60,
                                   .itemHeight = 100,
                                   .style = {.x = art.x}}));
  // Each path becomes one tab, so the number of tabs follows from this list. The frame for the
  // selected tab is a single picture that serves them all.
  std::vector<std::string> pictures;
  for (const char* unit : {"icon_money_1", "icon_money_2", "icon_money_3"})
    pictures.push_back(ResManager::getRes(ResType::PUBLIC, unit));
  frame->addChild(
      PVUI::newSlideTabBar({.x = Gallery::column(2, 3),
                            .y = 430,
                            .normalRes = pictures,
                            .selectedRes = ResManager::getRes(ResType::PUBLIC, "selected_frame")}));
  return gallery;
}

}  // namespace UITests
