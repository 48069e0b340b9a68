/*
 * Checks how a shift of xoffset is written into a text font file. A test writes a small font,
 * loads it, sets offsetXChange, saves and compares the file as plain text. Loading has to come
 * before saving, which works from the loaded content.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Headless.h"
#include "app/modules/Test/OtherTests/FntMetrics.h"
#include "engine/files/EngineUtil.h"

using namespace pv;
using OtherTests::FntMetrics;

namespace {

struct FontFile : testing::Test {
  void write(const std::string& text) { ASSERT_TRUE(EngineUtil::write("my.fnt", text)); }
  std::string text() const { return EngineUtil::read(path); }

  // Members are built in this order, so Headless is up before path asks the engine for its folder.
  Headless app;
  const std::string path = EngineUtil::writablePath("my.fnt");
  FntMetrics metrics;
};

}  // namespace

TEST_F(FontFile, NumbersAreShiftedAndNamesAreNot) {
  // With a shift of 1.5, 12 becomes 13.5 and 13.5 becomes 15. A 0, a number with a leading 0, an
  // empty value and text within quotes stay as they are.
  const std::pair<const char*, const char*> cases[] = {
      {"char id=1 xoffset=12 width=3", "char id=1 xoffset=13.5 width=3"},
      {"xoffset=-3\nxoffset=0 xoffset=05", "xoffset=-1.5\nxoffset=0 xoffset=05"},
      {"xoffset=13.5 xoffset=-13.5", "xoffset=15 xoffset=-12"},  // from an earlier shift
      {"face=\"a\" xoffset=1\nfile=\"xoffset=1.png\"", "face=\"a\" xoffset=2.5\nfile=\"xoffset=1.png\""},
      {"letter=\"\"\"\nxoffset=1", "letter=\"\"\"\nxoffset=2.5"},
      {"xoffset=", "xoffset="}};
  metrics.offsetXChange = 1.5;
  for (const auto& [before, after] : cases) {
    write(before);
    metrics.loadContent(path);
    // The second save shifts what was loaded, not what the first has written.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(metrics.saveContent(path, false));
    EXPECT_EQ(text(), after);
  }
}

TEST_F(FontFile, AFailedSaveLeavesTheFontAlone) {
  namespace fs = std::filesystem;
  write("xoffset=1");
  metrics.loadContent(path);
  metrics.offsetXChange = 1;
  // The save goes to the ".new" file first, so its failure there must leave the font untouched.
  fs::create_symlink("/dev/full", path + ".new");  // a full disk
  EXPECT_FALSE(metrics.saveContent(path, false));
  EXPECT_EQ(text(), "xoffset=1");
  EXPECT_FALSE(metrics.saveContent("", false));
  EXPECT_FALSE(metrics.saveContent(EngineUtil::writableFolder(), false));

  const std::string link = EngineUtil::writablePath("link.fnt");
  fs::create_symlink(path, link);
  // Saving through a link must change the font behind it and keep the link.
  EXPECT_TRUE(metrics.saveContent(link, false));
  EXPECT_TRUE(fs::is_symlink(link));
  EXPECT_EQ(text(), "xoffset=2");
}
