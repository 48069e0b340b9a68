/*
 * Covers the pictures of items, achievements and titles, and the contents of the sample role's
 * bag. One test paints the item icons from their descriptions and compares them, and one lays out
 * the pictures on a single sheet for the eye. The bag test needs a role in the game, so it uses
 * another fixture.
 */
#include "GameTest.h"
#include "Toolkit.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "art/Painter.h"
#include "config/Achieves.h"
#include "config/Items.h"
#include "config/Resources.h"
#include "config/Titles.h"

using namespace pv;
using ItemIcons = Toolkit;
using ItemIconsScreens = Toolkit;
using DemoBag = GameTest;

TEST_F(ItemIcons, EveryItemHasAnIconThatCanBePaintedAndIsLikeNoOther) {
  std::map<std::string, Pixels> icons;
  config::record<config::Resources>().each([&](const config::Resources::Entry& entry) {
    if (!entry.path.starts_with("Icon/Item/")) return;
    const Pixels icon = Painter::paint(entry.path, Painter::describe(entry.path, entry.description));
    // Each new icon is compared with those painted before it, which covers every pair once.
    for (const auto& [path, other] : icons) EXPECT_FALSE(icon == other) << entry.path << " " << path;
    icons[entry.path] = icon;
  });
  // Each is taken out, so two items can't share one.
  for (const ItemRow& row : srditemReader::all())
    EXPECT_EQ(icons.erase("Icon/Item/" + std::to_string(row.icon) + ".png"), 1u) << row.name;
}

TEST_F(ItemIconsScreens, All) {
  put(make<ColorLayer>(Color{36, 42, 47, 255}, Size{750, 1334}));
  int place = 0;
  for (const ItemRow& row : srditemReader::all()) {
    // Twelve icons fill a line at steps of 62. Place 13 lands in column 1 of the second line: x =
    // 34 + 62 = 96, y = 1300 - 62 = 1238.
    put(newItemCell(
        {.x = 34.0 + place % 12 * 62, .y = 1300.0 - place / 12 * 62, .size = 58, .item = {row.id, 1}}));
    ++place;
  }
  place = 0;
  for (const auto& achieve : achieveReader::all())
    put(PVUI::newSprite(
        {.x = 70.0 + 90 * place++, .y = 140, .src = ResDefine::getAchievePath(achieve.icon)}));
  place = 0;
  for (const auto& title : titleReader::all())
    put(PVUI::newSprite({.x = 130.0 + 240 * place++, .y = 50, .src = ResManager::getTitleIcon(title.icon)}));
  app.picture("items/icons.png");
}

TEST_F(DemoBag, HoldsSamplesButNeitherBoatNorMoneyAndHasRoomForMore) {
  constexpr int SWORD = 21011, GEM = 25120, BOAT = 28131, COINS = 30310009;
  const standin::Bag& bag = standin::bagOf(demoRole());
  EXPECT_EQ(bag.count(SWORD), 1);
  EXPECT_GE(bag.count(GEM), 3);
  EXPECT_EQ(bag.count(BOAT) + bag.count(COINS), 0);
  // Strictly less, so at least one slot is free.
  EXPECT_LT(std::ssize(bag.stacks), standin::capacityOf(demoRole()));
}
