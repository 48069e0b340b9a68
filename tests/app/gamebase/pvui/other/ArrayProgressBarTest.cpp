/*
 * Checks a row of stars, a single star and a title with its caption. The first test gives rows one
 * or two orders, with or without a burst, and reads them before and after a second has run; looks
 * turns a row into a string, so that a case compares two short texts. The tests after it read
 * brightness and positions directly.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/other/ArrayProgressBar.h"
#include "app/gamebase/pvui/other/LaceTitle.h"

using namespace pv;

namespace {

/// The brightness of each star; a "*" behind the one that bursts.
std::string looks(const UIPublic::ArrayProgressBar& row) {
  std::string text;
  for (int i = 1; const auto star = row.getNodeByIndex(i); ++i)
    text +=
        (i > 1 ? " " : "") + numberText(star->getBrightPercent()) + (star->getChildrenCount() > 2 ? "*" : "");
  return text;
}

}  // namespace

TEST_F(Toolkit, StarsAreLitAtOnceOrWithABurstAndTheLastOrderHolds) {
  enum How { Plain, First, Second };
  const struct {
    // With First the third star bursts before it is lit: an order of 3 reads "1 1 0* 0 0" and then
    // "1 1 1 0 0". Second lights the stars at once and bursts on the last lit one, as in "1 1 1 1*
    // 0" for 4.
    std::vector<std::pair<How, PVUI::Text>> orders;  // to a row that shows 2
    const char *atOnce, *later;
  } cases[] = {
      {{{Plain, "2.5"}}, "1 1 0.5 0 0", "1 1 0.5 0 0"},
      {{{Plain, 7}}, "1 1 1 1 1", "1 1 1 1 1"},
      {{{Plain, "many"}}, "0 0 0 0 0", "0 0 0 0 0"},
      {{{First, 2.5}}, "1 1 0.5 0 0", "1 1 0.5 0 0"},
      {{{First, 3}, {First, 3}}, "1 1 0* 0 0", "1 1 1 0 0"},
      {{{First, 3}, {First, 4}}, "1 1 1* 0 0", "1 1 1 1 0"},
      {{{First, 0}}, "0 0 0* 0 0", "0 0 0 0 0"},
      {{{First, 3}, {Plain, 1}}, "1 0 0 0 0", "1 0 0 0 0"},
      {{{Second, 4}, {Second, 4}}, "1 1 1 1* 0", "1 1 1 1 0"},
      {{{Second, 3.5}}, "1 1 1 0.5 0", "1 1 1 0.5 0"},
      {{{Second, 5}, {Second, 0}}, "1 1 1 1 1*", "0 0 0 0 0"},
  };
  for (const auto& [orders, atOnce, later] : cases) {
    const auto row = put(UIPublic::newArrayProgressBar({.starNum = 5}));
    row->setBrightPercent(2);
    for (const auto& [how, value] : orders)
      how == Second ? row->setBrightPercent2(value, true) : row->setBrightPercent(value, how == First);
    EXPECT_EQ(looks(*row), atOnce);
    app.run(1);
    EXPECT_EQ(looks(*row), later);
  }
}

TEST_F(Toolkit, StarsThatAreRemovedAmidABurstKeepTheirNewValue) {
  const auto row = put(UIPublic::newArrayProgressBar({.starNum = 3}));
  row->setBrightPercent(2, true);
  row->removeFromParent();
  // Removal has to take the burst's extra child away too, or the text would still hold a "*".
  EXPECT_EQ(looks(*row), "1 1 0");
  EXPECT_EQ(row->getLastBrightNode(), row->getNodeByIndex(2));
}

TEST_F(Toolkit, TheGreyOfAStarCoversWhatIsNotLit) {
  const auto star = UIPublic::newArrayProgressImage();
  star->setBrightPercent(0.25);
  const Rect grey = star->getChildren().back()->screenRect();
  EXPECT_EQ(grey.x, star->getContentSize().width / 4);
  EXPECT_EQ(grey.x + grey.width, star->getContentSize().width);
}

TEST_F(Toolkit, ALaceTitleStaysClearOfItsKnot) {
  const auto captionOf = [](const char* text) {
    const auto title = UIPublic::newLaceTitle({.anchorPoint = {}, .text = text});
    return title->getChildren().front()->screenRect();
  };
  EXPECT_NEAR(captionOf("武学").x + captionOf("武学").width / 2, 115, 0.01);
  // The short caption is centred on 115, whereas one of ten characters is held to a left edge of
  // 34.
  EXPECT_NEAR(captionOf("柳汀村里的旧事与新客").x, 34, 0.01);
}
