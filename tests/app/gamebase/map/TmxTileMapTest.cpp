/*
 * Drives a tile map with a moving camera and looks at the pieces it keeps loaded. The fixture
 * writes a small map file, puts the map into a running scene and names camera positions relative
 * to one piece. initCameraView loads the first set of pieces, updateCameraPosition then keeps or
 * replaces them, and clear lets them go. Textures arrive later, so tests that look at them settle
 * first.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/globalvar/Settings.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

/// A big map of 8 × 8 pieces, and a view that is a little smaller than one piece.
class TileMap : public testing::Test, public Headless {
 protected:
  TileMap() {
    // The file must exist before the map is made. 32 tiles of 128 pixels are 4096, which is 8
    // pieces of 512.
    EngineUtil::write(
        "update/Map/mapData/7.tmx",
        R"(<map orientation="orthogonal" width="32" height="32" tilewidth="128" tileheight="128">
<properties><property name="bigMap" value="true"/></properties></map>)");
    const auto scene = make<Scene>();
    Scene::run(scene);
    map = make<TmxTileMap>(7);
    scene->addChild(map);
    step();
  }

  /// The view's lower left corner lies this far from that of the piece in row 4 and column 3.
  static TmxTileMap::Camera camera(double x, double y) {
    // Rows count from the top but y from the bottom: below row 4 lie rows 5 to 7, so its lower
    // edge is at 3 * 512.
    const Point corner{3 * 512 + x, 3 * 512 + y};
    // The focus is slightly above the middle of the view. At an equal x and y within the piece,
    // the left and lower neighbours would be equally near and their order open.
    return {.viewRect = {corner.x, corner.y, 400, 400}, .focus = {corner.x + 200, corner.y + 210}};
  }

  std::vector<Node::Ptr> pieces() const { return map->getChildByName("pieces")->getChildren(); }

  /// Row and column of each piece, in the order of their loading.
  std::string places() const {
    std::string text;
    for (const auto& piece : pieces()) {
      // A piece is positioned by its upper left corner: y 2048 gives 8 - 4 = row 4. Column -1
      // shows as -1 only because its x is exactly -512.
      text += std::to_string(static_cast<int>(8 - piece->getPositionY() / 512));
      text += std::to_string(static_cast<int>(piece->getPositionX() / 512)) + " ";
    }
    return text;
  }

  std::shared_ptr<TmxTileMap> map;
};

TEST_F(TileMap, LoadsThePiecesAroundTheViewNearestFirst) {
  map->initCameraView(camera(10, 10));
  EXPECT_EQ(places(), "43 42 53 33 44 52 32 54 34 ");
  map->updateCameraPosition(camera(-3 * 512 + 10, -3 * 512 + 10));
  EXPECT_EQ(places(), "70 7-1 80 60 71 8-1 6-1 81 61 ");  // the country goes on beyond the border
  // Huge coordinates must stop at row and column 9 instead of overflowing.
  map->updateCameraPosition(camera(1e18, -1e18));
  EXPECT_EQ(places(), "99 ");  // but not for ever
}

TEST_F(TileMap, AStepKeepsItsPiecesAndAJumpLoadsAllAgain) {
  map->initCameraView(camera(10, 10));
  const Node::Ptr middle = pieces().front();
  map->updateCameraPosition(camera(10 + 512, 10 + 512));
  // The four pieces still in reach stay first, in their old order; the five new ones follow,
  // nearest first.
  EXPECT_EQ(places(), "43 33 44 34 24 35 23 45 25 ");
  EXPECT_TRUE(middle->isRunning());
  // From 522 to 9 is 513 pixels, just more than a piece. That counts as a jump, so even piece 43,
  // still in reach, is replaced.
  map->updateCameraPosition(camera(9, 10 + 512));
  EXPECT_EQ(pieces().size(), 9u);
  EXPECT_FALSE(middle->isRunning());
}

TEST_F(TileMap, APieceTakesItsTextureAlong) {
  map->initCameraView(camera(10, 10));
  settle();
  // A weak pointer, so that the test itself doesn't keep the texture alive. It expires only if
  // nothing else holds it after clear.
  std::weak_ptr<Texture> texture = std::static_pointer_cast<Sprite>(pieces().front())->texture();
  EXPECT_EQ(texture.lock()->path(), "Map/7/7_4_3.png");
  EXPECT_FALSE(has("(3, 4)"));
  map->clear();
  step();
  EXPECT_TRUE(texture.expired());

  map->initCameraView(camera(10, 10));
  // Holding the piece shows that a reading which ends after clear no longer changes it.
  const auto early = std::static_pointer_cast<Sprite>(pieces().front());
  map->clear();
  settle();
  EXPECT_EQ(early->texture()->path(), "");
}

TEST_F(TileMap, ABrokenPieceGivesWayToThePaintedOne) {
  // The file exists but can't be decoded, so reading fails only after the piece has been placed.
  EngineUtil::write("update/Map/7/7_4_3.png", "no picture");
  map->initCameraView(camera(10, 10));
  settle();
  EXPECT_FALSE(has("(3, 4)"));
}

TEST_F(TileMap, TheWindowDoesNotWaitForPieces) {
  App::current().setWatched(true);
  map->initCameraView(camera(-3 * 512 + 10, -3 * 512 + 10));
  pixels(0.1);
  // Drawing goes on although some pieces are still unread; settling then completes them.
  EXPECT_FALSE(TextureManager::finishReading(10));
  settle();
  for (const auto& piece : pieces())
    EXPECT_TRUE(std::static_pointer_cast<Sprite>(piece)->texture()->isRead());
  // The app is shared by way of current(), so the switch is put back.
  App::current().setWatched(false);
}

TEST_F(TileMap, TheGridComesWithTheNextMoveAndItsNumbersStayAtTheEdges) {
  map->initCameraView(camera(10, 10));
  EXPECT_FALSE(has("grid"));
  settings().SHOW_MAP_GRID = true;
  map->setScale(0.5);
  map->setPosition(-300, -400);
  // The setting alone draws nothing; the next camera update does. The labels make up for the map's
  // scale and position, so rows stay at the left edge of the window and columns at its top, 1334.
  map->updateCameraPosition(camera(10, 10));
  EXPECT_EQ(map->convertToWorldSpace(find("grid/rows")->getPosition()).x, 0);
  EXPECT_EQ(map->convertToWorldSpace(find("grid/columns")->getPosition()).y, 1334);
  // Row 31 is the lowest, with its middle at 64. Column 1 has its middle at 128 + 64 = 192, and
  // its number hangs half a tile below the edge.
  EXPECT_EQ(find("grid/rows/31")->getPosition(), (Point{64, 64}));
  EXPECT_EQ(find("grid/columns/1")->getPosition(), (Point{192, -64}));
  settings().SHOW_MAP_GRID = false;
  // Drawing an empty path refreshes the grid as well, which now removes it.
  map->drawAStarPath({}, {});
  EXPECT_FALSE(has("grid"));
}

TEST_F(TileMap, WhatAMapLacksIsLeftOut) {
  // This map has neither obstacles nor entities, so these calls must pass without effect.
  map->showObstacleLayer(true);
  map->generateByTiles("1,1:1");
  EXPECT_FALSE(map->getEntityLayer());
  EXPECT_FALSE(map->getRandSmallMap(1));

  map = make<TmxTileMap>(1102001, 3, 2);  // the cavern draws its ground itself
  map->generateByTiles("3,2:110011");
  map->initCameraView({.viewRect = {0, 0, 750, 1334}, .focus = {}});
  EXPECT_EQ(places(), "");
  EXPECT_FALSE(map->getLayer("obstacle")->isVisible());
  // Three by two tiles of 64 pixels at half size are 96 by 64.
  EXPECT_EQ(map->getRandSmallMap(0.5)->getContentSize(), (Size{96, 64}));
}

}  // namespace
