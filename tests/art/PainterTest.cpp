/*
 * Tests the painter that makes up pictures from a name and a description. Painter::describe turns
 * the two into a kind, a size, a subject and a caption, and Painter::paint draws the result. The
 * tests walk the catalogue to see that each kind and motif draws something, and check that
 * pictures with different meanings look different.
 */
#include <gtest/gtest.h>

#include "art/Catalogue.h"
#include "art/Painter.h"

using namespace pv;

namespace {

/// How much of a picture is covered, from 0 to 1.
double covered(const Pixels& pixels) {
  double sum = 0;
  // Only the alpha bytes are added, the fourth of each pixel. Two pixels, one solid and one clear,
  // give 0.5.
  for (std::size_t i = 3; i < pixels.rgba.size(); i += 4) sum += pixels.rgba[i];
  return sum / 255 / (static_cast<double>(pixels.width) * pixels.height);
}

}  // namespace

TEST(Painter, EveryKindShowsSomethingAndTheSameNameTheSamePicture) {
  for (const art::Kind& known : art::Catalogue::get().kinds()) {
    const std::string kind(known.name);
    // The size of a single pixel is there to see that tiny pictures can be painted and keep their
    // size; how much they cover is not judged.
    for (const Size size : {Size{60, 90}, Size{1, 1}}) {
      const Painter::Picture picture{.kind = kind, .size = size, .caption = "水"};
      const Pixels pixels = Painter::paint("folder/name_3.png", picture);
      ASSERT_EQ(pixels.width, size.width) << kind;
      EXPECT_TRUE(covered(pixels) > 0.01 || size.width == 1 || kind == "blank") << kind;
      EXPECT_EQ(pixels, Painter::paint("folder/name_3.png", picture)) << kind;
    }
  }
}

TEST(Painter, EveryMotifCanBeDrawnAndIsFoundByItsFirstWord) {
  for (const art::Motif* motif : art::Catalogue::get().motifs()) {
    // Words are separated by spaces. For a motif with a single word find returns npos, and substr
    // then keeps all of it.
    const std::string word(motif->words.substr(0, motif->words.find(' ')));
    // Compares addresses: the lookup must return this very motif, so a first word that leads to
    // another motif fails here.
    EXPECT_EQ(&art::motifFor("Icon/Item/" + word), motif) << word;
    art::Sheet sheet(16, 16);
    sheet.frame({}, 0.25f);
    EXPECT_NO_THROW(art::draw(sheet, motif->shapes)) << word;
    EXPECT_GT(covered(sheet.finish()), 0.1) << word;
  }
}

TEST(Painter, NamesTellWhatIsPainted) {
  struct Case {
    const char *name, *description, *kind;
    Size size;
    const char *about, *caption;
  };
  // Without a description the name alone decides kind and size, as for btn_go; a size or a kind in
  // the description overrides the default.
  const Case cases[] = {{"btn_go", "", "button", {140, 48}, "", ""},
                        {"btn_close3", "40x40", "close", {40, 40}, "", ""},
                        {"logo", "400x160 words 汀 上", "words", {400, 160}, "", "汀 上"},
                        {"coin", "40x40 emblem:ingot", "emblem", {40, 40}, "ingot", ""},
                        {"tab_sp_sel1", "", "tab", {130, 48}, "", ""},
                        {"empty", "", "blank", {4, 4}, "", ""}};
  for (const Case& test : cases) {
    const auto picture = Painter::describe(std::string("UI/x/") + test.name + ".png", test.description);
    EXPECT_EQ(picture.kind, test.kind) << test.name;
    EXPECT_EQ(picture.size, test.size) << test.name;
    EXPECT_EQ(picture.about, test.about) << test.name;
    EXPECT_EQ(picture.caption, test.caption) << test.name;
  }
  // A size of zero and an unknown kind are errors, not something to be painted with defaults.
  EXPECT_THROW(Painter::describe("a", "0x5"), Error);
  EXPECT_THROW(Painter::describe("a", "5x5 nonsense"), Error);
}

TEST(Painter, StatesAndColoursOfAButtonCanBeToldApart) {
  std::vector<Color> seen;
  for (const char* name : {"btn", "btn_press", "btn_sel", "btn_disabled", "btn_blue", "btn_orange"}) {
    const Pixels pixels = Painter::paint(name, {.kind = "button", .size = {120, 40}});
    const std::uint8_t* p = pixels.at(60, 20);
    for (const Color other : seen)
      EXPECT_GT(std::abs(p[0] - other.r) + std::abs(p[1] - other.g) + std::abs(p[2] - other.b), 20) << name;
    seen.push_back({p[0], p[1], p[2], p[3]});
  }
}

TEST(Painter, PlayersInACarriageCanBeToldApart) {
  std::vector<Pixels> seen;
  // The second and the third hold the same riders in swapped seats, so the order in the name has
  // to show in the picture.
  for (const char* riders :
       {"boy_hair2 boy_hair2", "boy_hair3 boy_hair2", "boy_hair2 boy_hair3", "girl_hair2 boy_hair2"}) {
    const Pixels pixels = Painter::paint("ride_1 " + std::string(riders) + ".png",
                                         {.kind = "dateCarriage", .size = {240, 220}});
    EXPECT_EQ(std::ranges::count(seen, pixels), 0) << riders;
    seen.push_back(pixels);
  }
}
