// Files that ask for too much: each is refused with a plain error, and the game goes on.
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "Headless.h"
#include "Release.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "engine/files/Package.h"
#include "engine/layout/EffectNode.h"
#include "engine/map/TMXTiledMap.h"
#include "engine/nodes/ParticleSystem.h"
#include "engine/nodes/SPXSprite.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/scene/Scene.h"

using namespace pv;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

std::string repeat(const std::string& text, int count) {
  std::string all;
  for (int i = 0; i < count; ++i) all += text;
  return all;
}

std::string layout(const std::string& content) { return "<layout>" + content + "</layout>"; }

// A square map that counts as a big one. `content` follows the properties, so a caller can add
// tilesets and layers.
std::string map(int tiles, int tileSide, const std::string& content = "") {
  const std::string side = std::to_string(tiles), pixels = std::to_string(tileSide);
  return "<map orientation='orthogonal' width='" + side + "' height='" + side + "' tilewidth='" + pixels +
         "' tileheight='" + pixels + "'><properties><property name='bigMap' value='true'/></properties>" +
         content + "</map>";
}

/// A tree of that size on every tile.
std::string forest(int tiles, const std::string& size) {
  // The tileset starts at 1, so each "1" in the layer means tile 0, the tree. The number of things
  // is therefore tiles × tiles: 150 gives 22,500. `size` goes in as text, which lets a test pass
  // "nan".
  return map(tiles, 64,
             "<tileset firstgid='1'><tile id='0'><properties><property name='thing' value='tree'/>"
             "<property name='size' value='" +
                 size +
                 "'/></properties></tile></tileset>"
                 "<layer><data encoding='csv'>" +
                 repeat("1,", tiles * tiles) + "</data></layer>");
}

// The numbers are pasted in as text, so values at the edge of 64 bits reach the reader unchanged.
std::string frames(const std::string& first, const std::string& last) {
  return R"({"actions": {"run": {"frames": ["run_%d.png", )" + first + "," + last + "]}}}";
}

/// Shows the file as the kind of node that its name tells.
void show(const std::string& name, const std::string& content) {
  // The name has no extension and serves twice: as the file to load and as the choice of node
  // below. Nothing is returned; a refusal shows in the errors of the app.
  EngineUtil::write("update/" + name, content);
  const auto scene = make<Scene>();
  Scene::run(scene);
  if (name == "layout") scene->addChild(make<EffectNode>(name));
  if (name == "map") scene->addChild(make<TMXTiledMap>(name));
  if (name == "sprite") scene->addChild(make<SPXSprite>(name));
  if (name == "particles") scene->addChild(make<ParticleSystem>(name));
  if (name == "skeleton") scene->addChild(make<SkeletonAnimation>(name, ""));
}

}  // namespace

TEST(Limits, AFileBeyondThemIsRefusedWithItsName) {
  // Some values aim at the checks themselves. "nan" fails every comparison, so a test for "too
  // large" alone would let it pass. 512 tiles of 256 pixels are each allowed, but their product,
  // 131,072, is not. The frames that end at 9223372036854775807 are only two, yet counting one
  // further would overflow.
  const struct {
    // `file` also picks the kind of node, and `error` is only a part of the expected message.
    std::string file, content, error;
  } cases[] = {
      {"map", forest(2, "1e18"), "line 1: size must be from 0 to 8, not 1e+18"},
      {"map", forest(2, "nan"), "size must be from 0 to 8"},
      {"map", forest(150, "1"), "the number of things must be"},
      {"map", map(4096, 4096), "width must be from 1 to 512, not 4096"},
      {"map", map(512, 256), "a side in pixels must be"},
      {"layout", layout(repeat("<node>", 50'000) + repeat("</node>", 50'000)),
       "the depth of nesting must be"},
      {"layout", layout(repeat("<node/>", 50'000)), "the number of tags must be"},
      {"layout", layout(std::string(9 << 20, ' ')), "the size must be"},
      {"layout", layout("<text outline='100000'>a</text>"), "outline must be from 0 to 20"},
      {"layout", layout("<text size='1e5'>a</text>"), "size must be from 1 to 400"},
      {"layout", layout("<atlas src='UI/public/empty.png' cell='0.001 0.001'/>"), "cell must be"},
      {"layout", layout("<node x='1e300'/>"), "x must be"},
      {"layout", layout("<node tag='1e19'/>"), "tag must be"},
      {"layout", layout("<field max='1e10'/>"), "max must be"},
      {"layout", layout("<timeline><key at='-2147483648' x='1'/></timeline>"), "at must be from 0"},
      {"layout", layout("<sprite src='/usr/share/a.png'/>"), "src must name one of the game's files"},
      {"sprite", frames("9223372036854775806", "9223372036854775807"), "the first frame must be"},
      {"sprite", frames("1", "5000"), "the number of frames must be"},
      {"particles", R"({"size": [1e9, 1e9]})", "size must be from 0 to 512"},
      {"particles", R"({"speed": [1e308, 1e308]})", "speed must be"},
      {"particles", R"({"picture": ")" + std::string(70'000, 'a') + "\"}", "the length of a text must be"},
      {"particles", "[" + repeat("0,", 1'000'000) + "0]", "the number of values must be"},
      {"skeleton", R"({"bones": [["root", "", 1e308, 0, 0]]})", "a number must be"},
      {"skeleton", R"({"bones": [)" + repeat("[],", 300) + "[]]}", "the number of bones must be"},
  };
  for (const auto& [file, content, error] : cases) {
    // A new app for each case, so its list of errors holds nothing from the case before.
    Headless app;
    show(file, content);
    app.run(0.1);
    // Exactly one error is allowed, and it must begin with the name of the file. A second one
    // would mean that the broken content was used further.
    EXPECT_THAT(app.errors(), ElementsAre(testing::AllOf(testing::StartsWith(file), HasSubstr(error))));
  }
}

TEST(Limits, WhatIsJustAllowedCanBeDrawn) {
  Headless app;
  // Magnified, this outline would be 2,000 pixels wide.
  show("layout", layout("<text size='1' outline='20' scale='100'>a</text>"));
  app.step();
  // The pixels themselves are not compared. Asking for them forces the drawing, and the check at
  // the end shows that it raised no error.
  app.pixels();

  // 8 is the upper end of the allowed range for a tree.
  show("map", forest(2, "8"));
  EXPECT_TRUE(TextureManager::load("Map/map/map_0_0.png")->region());
  // 4194304 × 512 is 2^31, so the offset of this row in pixels no longer fits into a signed 32-bit
  // integer. It must count as missing and not wrap round to a valid piece.
  EXPECT_FALSE(TextureManager::exists("Map/map/map_4194304_0.png"));
  // Covers both files shown above, as they share one app.
  EXPECT_THAT(app.errors(), ElementsAre());
}

TEST(Limits, APictureOutsideTheGamesFoldersIsMissing) {
  // A valid picture is used throughout, so only its place can be the reason for a refusal.
  const std::string picture = encodePng(Pixels(3, 3));
  const std::string outside =
      std::filesystem::temp_directory_path() / ("outside-" + std::to_string(getpid()));
  std::ofstream(outside, std::ios::binary) << picture;
  Headless app;
  const std::string& own = EngineUtil::writableFolder();
  EngineUtil::write("photo.png", picture);
  // The same bytes load from the writable folder, which shows that full paths as such are
  // accepted.
  EXPECT_FALSE(TextureManager::load(own + "photo.png")->missing());
  EXPECT_TRUE(TextureManager::load(outside)->missing());
  // This path begins with the writable folder but climbs out of it, so comparing the beginning of
  // the text would not be enough.
  EXPECT_TRUE(TextureManager::load(own + "../.." + outside)->missing());
  // The file lies outside the app's folders, so the test removes it itself.
  std::filesystem::remove(outside);
}

TEST(Limits, AnArchiveBeyondThemIsNotUnpacked) {
  Headless app;
  const std::string archive = EngineUtil::writableFolder() + "a.zip",
                    out = EngineUtil::writableFolder() + "out/";
  // Each case breaks one limit only: the first has a path of 1,001 characters and a single byte of
  // content, the second a short name and one byte more than maxSize.
  for (const auto& [name, size] : {std::pair{repeat("a/", 500) + "x", 1}, {"x", 1001}}) {
    EngineUtil::write(archive, zipped({{name, std::string(size, 'x')}}));
    EXPECT_FALSE(unzip(archive, out, {.maxSize = 1000})) << size;
    // A refused archive leaves no file behind, and the next case starts from the same empty
    // folder.
    EXPECT_THAT(EngineUtil::filesBelow(out), ElementsAre());
  }
  EngineUtil::write(archive, zipped({{"wanted", "x"}, {"other", std::string(5000, 'x')}}));
  // With a member named, the others are neither written nor counted: "other" alone has five times
  // the allowed size.
  EXPECT_TRUE(unzip(archive, out, {.maxSize = 1000, .member = "wanted"}));
  EXPECT_THAT(EngineUtil::filesBelow(out), ElementsAre(out + "wanted"));
}
