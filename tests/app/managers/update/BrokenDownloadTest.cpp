// What an update has brought may be damaged, on the way or by its maker.
#include "GameTest.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"
#include "engine/map/MapData.h"

using BrokenDownload = GameTest;

TEST_F(BrokenDownload, GivesWayToWhatTheGameShips) {
  const std::string layout = ResDefine::MAINVIEW_LAYOUT_PATH_MAINVIEW, map = "Map/mapData/1.tmx",
                    picture = "UI/login/background.png";
  start();
  // Taken from the shipped picture. The texture is then removed, so that the damaged file is
  // really read later on.
  const pv::Size size = TextureManager::size(picture);
  TextureManager::remove(picture);
  // The layout is well-formed but has wrong content, the map is cut off and the picture is no
  // picture at all.
  for (const auto& [file, content] :
       {std::pair{layout, "<layout><panel colour=\"1\"/></layout>"}, {map, "<map"}, {picture, "no picture"}})
    pv::EngineUtil::write(pv::EngineUtil::updateFolder() + "res/" + file, content);

  enterGame();
  EXPECT_TRUE(has("main_up_bg"));
  EXPECT_FALSE(pv::MapData::read(map)->things.empty());
  EXPECT_EQ(TextureManager::size(picture), size);
  EXPECT_FALSE(TextureManager::load(picture)->missing());

  // Three files are damaged, but two errors are reported.
  expectedErrors = errors();
  EXPECT_EQ(expectedErrors.size(), 2U) << "the makers of the release hear of it";
}
