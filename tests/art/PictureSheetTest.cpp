/*
 * Makes pages for judging pictures by eye. The first test lays out all listed PNG files in a grid
 * with their names, and runs only when PICTURES is set. The second builds a whole inventory window
 * from sprites and labels, always runs, and fails if the app has reported errors. Both call
 * ResManager::init before they make a sprite, and build a scene completely before running it.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "app/managers/ResManager.h"
#include "art/Painter.h"
#include "config/Resources.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"

using namespace pv;

/// Every listed picture with its name, ninety to a page: for looking at them.
TEST(Screens, ListedPictures) {
  if (!std::getenv("PICTURES")) GTEST_SKIP();
  Headless app{{.size = {1200, 1200}}};
  ResManager::init();
  std::vector<config::Resources::Entry> all;
  config::record<config::Resources>().each([&](const auto& entry) {
    if (entry.path.ends_with(".png")) all.push_back(entry);
  });
  constexpr std::size_t columns = 10, page = 90;
  for (std::size_t from = 0; from < all.size(); from += page) {
    auto scene = make<Scene>();
    scene->addChild(make<ColorLayer>(Color{96, 108, 112, 255}, Size{1200, 1200}));
    for (std::size_t i = from; i < std::min(all.size(), from + page); ++i) {
      const auto column = static_cast<double>((i - from) % columns),
                 row = static_cast<double>((i - from) / columns);
      // The first picture is centred at (60, 1145) and the last row at 89, with its labels at 27,
      // so nine rows just fit on a page of 1200.
      const Point middle{60 + 120 * column, 1200 - 55 - 132 * row};
      auto sprite = make<Sprite>(all[i].path);
      const Size size = sprite->getContentSize();
      sprite->setPosition(middle.x, middle.y);
      // Large pictures shrink to fit into 112 by 96 and small ones keep their size: 224 by 96 is
      // drawn at half scale.
      sprite->setScale(std::min({1.0, 112 / size.width, 96 / size.height}));
      scene->addChild(sprite);
      // For a path without a slash rfind gives npos, and adding 1 wraps to 0, so the whole path is
      // the name. The four characters cut off below are the ".png" that the filter has ensured.
      const std::string name = all[i].path.substr(all[i].path.rfind('/') + 1);
      auto label = make<Label>(name.substr(0, name.size() - 4), TextStyle{.size = 11});
      label->setAnchorPoint({0.5, 0.5});
      label->setPosition(middle.x, middle.y - 62);
      scene->addChild(label);
    }
    Scene::run(scene);
    // Numbering from 10 gives the first ninety pages two digits, so they sort in their order.
    app.picture("listed/" + std::to_string(from / page + 10) + ".png");
  }
}

/// One window made of painted parts alone: what the game looks like before any artist has worked on it.
TEST(Screens, PaintedWindow) {
  Headless app;
  ResManager::init();
  auto scene = make<Scene>();
  // Places a picture by its lower left corner, while write below centres its text on the point. A
  // width of 0 would leave the sprite at its own size.
  const auto put = [&](const std::string& path, Rect place, Insets insets = {}) {
    auto sprite = make<Sprite>(path);
    sprite->setInsets(insets);
    sprite->setAnchorPoint({0, 0});
    sprite->setPosition(place.x, place.y);
    if (place.width > 0) sprite->setContentSize({place.width, place.height});
    scene->addChild(sprite);
  };
  const auto write = [&](const std::string& text, double x, double y, double size, const char* color,
                         const char* font = "") {
    auto label = make<Label>(text, TextStyle{.font = font, .size = size, .color = parseColor(color)});
    label->setAnchorPoint({0.5, 0.5});
    label->setPosition(x, y);
    scene->addChild(label);
  };
  put("UI/login/background.png", {0, 0, 750, 1334});
  put("UI/ui/window/win_bg3.png", {30, 150, 690, 1000}, {35, 35, 65, 30});
  write("背包", 375, 1122, 32, "#ffe6a8", "font/title_ui.fnt");
  put("UI/ui/button/btn_close3.png", {664, 1096, 48, 48});
  const char* tabs[] = {"全部", "装备", "丹药", "杂物"};
  for (int i = 0; i < 4; ++i) {
    // The first tab is the selected one. Writing 52.0 makes the sum a double, since an int
    // variable inside the braces would be a narrowing that does not compile.
    put(i ? "UI/ui/tabBar/tab_sp_normal1.png" : "UI/ui/tabBar/tab_sp_sel1.png",
        {52.0 + 162 * i, 1018, 156, 50}, {15, 15, 15, 15});
    write(tabs[i], 130 + 162 * i, 1043, 22, i ? "#b1b7be" : "#fff1cf");
  }
  put("UI/ui/window/border_frame1.png", {48, 370, 654, 636}, {10, 10, 10, 10});
  const char* things[] = {"铁剑",   "粗布包", "赤砂石", "碧波石", "葫芦", "残卷", "纸包点心", "竹筏",
                          "旧铜铃", "熟铁",   "霜糖",   "鲤鱼",   "玉佩", "棉袍", "斗笠",     "折扇",
                          "丹丸",   "令牌",   "花",     "灯笼",   "鼓",   "琴",   "茶",       "酒"};
  for (int i = 0; i < 35; ++i) {
    // Seven cells to a row, filled from the top: cell 23 is in column 2 of row 3, at (244, 618).
    const double x = 64 + 90 * (i % 7), y = 912 - 98 * (i / 7);
    put("UI/public/itemBg.png", {x, y, 82, 82});
    // There are 24 things for 35 cells; the rest stay empty, and going on would read past the end
    // of the list.
    if (i >= 24) continue;
    const std::string path = "Icon/Item/9" + std::to_string(i) + ".png";
    // The icon is described to the painter under its path before put() asks for that path; the
    // word in about tells what to draw.
    Painter::add(path, {.kind = "icon", .size = {80, 80}, .about = things[i]});
    put(path, {x + 3, y + 3, 76, 76});
    // Gives the frames 1, 6, 4, 2, 7, 5, 3 along a row, so each full row shows all seven and each
    // column repeats its own.
    put("UI/public/cell_frame_" + std::to_string(i * 5 % 7 + 1) + ".png", {x, y, 82, 82});
    // Every third thing has a number in its lower right corner: 7 on cell 1, 28 on cell 4.
    if (i % 3 == 1) write(std::to_string(i * 7), x + 64, y + 14, 16, "#ffffff");
  }
  put("UI/ui/window/sep_line.png", {75, 350, 600, 10});
  put("UI/player/pack_coin_back.png", {60, 290, 200, 38}, {18, 18, 18, 18});
  put("UI/public/icon_money_1.png", {62, 288, 40, 40});
  write("128,450", 180, 309, 20, "#ffffff");
  put("UI/player/pack_coin_back.png", {275, 290, 200, 38}, {18, 18, 18, 18});
  put("UI/public/icon_money_2.png", {277, 288, 40, 40});
  write("3,600", 395, 309, 20, "#ffffff");
  const char* buttons[][2] = {
      {"btn_base_blue", "整理"}, {"btn_base_orange", "出售"}, {"default_normal", "扩充"}};
  for (int i = 0; i < 3; ++i) {
    put(std::string("UI/ui/button/") + buttons[i][0] + ".png", {75.0 + 210 * i, 195, 180, 60},
        {30, 30, 12, 17});
    write(buttons[i][1], 165 + 210 * i, 227, 24, "#f5e7c6");
  }
  Scene::run(scene);
  EXPECT_TRUE(app.errors().empty());
  app.picture("painted_window.png");
}
