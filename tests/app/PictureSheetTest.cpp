/*
 * Lays the .png entries of the Resources record out on sheets and saves each sheet as a picture.
 * Each round of the outer loop builds a scene of its own, fills a grid with sprites and their
 * captions, runs it and then photographs it.
 */
#include <gtest/gtest.h>

#include "app/managers/ResManager.h"
#include "config/Resources.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/test/Headless.h"

using namespace pv;

/// Every listed picture with its name, forty to a page: for looking at them.
TEST(Screens, ListedPictures) {
  if (!std::getenv("PICTURES")) GTEST_SKIP();
  Headless app{{.size = {1200, 1200}}};
  ResManager::init();
  std::vector<config::Resources::Entry> all;
  config::record<config::Resources>().each([&](const auto& entry) {
    if (entry.path.ends_with(".png")) all.push_back(entry);
  });
  // Ten columns of 120 fill the width and ninety pictures make nine rows: the last has its middle
  // at 1200 - 55 - 132 * 8 = 89 and its caption at 27, still on the sheet.
  constexpr std::size_t columns = 10, page = 90;
  for (std::size_t from = 0; from < all.size(); from += page) {
    auto scene = make<Scene>();
    scene->addChild(make<ColorLayer>(Color{96, 108, 112, 255}, Size{1200, 1200}));
    for (std::size_t i = from; i < std::min(all.size(), from + page); ++i) {
      const auto column = static_cast<double>((i - from) % columns),
                 row = static_cast<double>((i - from) / columns);
      const Point middle{60 + 120 * column, 1200 - 55 - 132 * row};
      auto sprite = make<Sprite>(all[i].path);
      const Size size = sprite->getContentSize();
      sprite->setPosition(middle.x, middle.y);
      // Shrinks to fit 112 by 96 but never enlarges: 224 by 96 gives min(1, 0.5, 1) = 0.5.
      sprite->setScale(std::min({1.0, 112 / size.width, 96 / size.height}));
      scene->addChild(sprite);
      const std::string name = all[i].path.substr(all[i].path.rfind('/') + 1);
      // Only paths ending in .png were collected, so the last four characters can go.
      auto label = make<Label>(name.substr(0, name.size() - 4), TextStyle{.size = 11});
      label->setAnchorPoint({0.5, 0.5});
      label->setPosition(middle.x, middle.y - 62);
      scene->addChild(label);
    }
    Scene::run(scene);
    app.picture("listed/" + std::to_string(from / page + 10) + ".png");
  }
}
