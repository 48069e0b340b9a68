/*
 * Checks labels and the small widgets built from them: font presets, coloured proportions, ranks
 * in words, the player's name, key and value rows, plates, a progress bar and a passing banner.
 * Most tests compare final text, colour or geometry, since these widgets lay themselves out again
 * whenever their content changes. The name label depends on shared state: it reads the player
 * cache when its event arrives and when it comes on stage. The banner runs on time, so its tests
 * advance the clock and count how often it reports its end.
 */
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/other/VBoxLabel.h"
#include "app/gamebase/pvui/public/FadeInActionNode.h"
#include "app/gamebase/pvui/public/GalaxyText.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/LiveLabels.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/ProgressBars.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

using namespace pv;
using namespace UIPublic;

TEST_F(Toolkit, PresetsReplaceTheCallersFontUnlessTheyHonourIt) {
  // Both a font and a kerning are given, to show which of them a preset honours. The activity name
  // keeps arial but sets -2; the orange tab sets its font but keeps the 2, and uses -5 when none
  // is given.
  const PVUI::LabelParams own{.style = {.font = artFont("arial"), .additionalKerning = 2}};
  const struct {
    std::shared_ptr<PVUI::Label> label;
    const char* font;
    double kerning;
  } cases[] = {{newWindowTitleLabel(own), "title_ui", 0},
               {newActivityNameLabel(own), "arial", -2},
               {newMainUIPowerLabel(own, true), "power_num_minus", -4},
               {newVipLabel(own), "vip", -10},
               {newTarBarLabelOrange(own), "tab_sel_act", 2},
               {newTarBarLabelOrange(), "tab_sel_act", -5}};
  for (const auto& [label, font, kerning] : cases) {
    EXPECT_EQ(label->style().font, artFont(font));
    EXPECT_EQ(label->style().additionalKerning, kerning) << font;
  }
}

TEST_F(Toolkit, EachPairOfHaveAndNeedIsColouredByItself) {
  const auto less = [](std::string have) {
    return "<font style={color = PVUI.htmlColor2Rgb('#ff4949')}>" + have + "</font>";
  };
  const auto more = [](std::string have) {
    return "<font style={color = PVUI.htmlColor2Rgb('#1eba16')}>" + have + "</font>";
  };
  // Only the number before the slash is coloured, and equal counts as enough. Spaces around the
  // slash go, leading zeros stay, and a slash without a number on both sides leaves the text as it
  // was.
  const std::pair<std::string, std::string> cases[] = {
      {"芦苇3/5", "芦苇" + less("3") + "/5"},
      {"5/5", more("5") + "/5"},
      {"7 / 5个", more("7") + "/5个"},
      {"3/5 13/5 9/10", less("3") + "/5 " + more("13") + "/5 " + less("9") + "/10"},
      {"007/10", less("007") + "/10"},
      {"第3回 / 5 2/", "第3回 / 5 2/"}};
  for (const auto& [text, markup] : cases) EXPECT_EQ(newProportionLabel({.text = text})->getText(), markup);
  const auto label = put(newProportionLabel({.x = 50, .y = 50, .text = "3/5"}));
  EXPECT_EQ(app.find<Label>("3")->getColor(), PVUI::htmlColor2Rgb("#ff4949"));
}

TEST_F(Toolkit, RanksAreWrittenInOneOrTwoWords) {
  const auto rank = newGalaxyText();
  // Two words are the limit, so 25 becomes 二十; a negative number or a text that is no number
  // becomes 一.
  const std::pair<PVUI::Text, std::string> cases[] = {{14, "十四"}, {5, "五"},  {"12", "十二"},
                                                      {25, "二十"}, {-3, "一"}, {"x", "一"}};
  for (const auto& [value, words] : cases) {
    rank->setString(value);
    std::string shown;
    double right = 0;
    // One label serves all the values, so a word left over from 十四 must not count once 五 is shown.
    // The right edge must follow the words that can be seen.
    for (const auto& word : rank->getChildren())
      if (word->isVisible()) {
        shown += word->caption();
        right = word->screenRect().right();
      }
    EXPECT_EQ(shown, words);
    EXPECT_DOUBLE_EQ(right, rank->screenRect().right()) << words;
  }
}

TEST_F(Toolkit, TheNameLabelFollowsRenamesOnStageAndCatchesUp) {
  const auto rename = [](const char* name) {
    // The event carries no name, so the cache has to be written before it is dispatched.
    Cache::playerCache().getEntityInfo().entityName = name;
    EventDispatcher::dispatchEvent(EventType::PLAYER_NAME_UPDATE);
  };
  const auto label = put(newPlayerNameLabel({}, [](const std::string& name) { return name + "!"; }));
  rename("听雪");
  EXPECT_EQ(label->getText(), "听雪!");
  // Off stage the label misses the event and keeps its old text; putting it back makes it read the
  // cache.
  label->removeFromParent();
  rename("横舟");
  EXPECT_EQ(label->getText(), "听雪!");
  EXPECT_EQ(put(label)->getText(), "横舟!");
}

TEST_F(Toolkit, ValuesArePushedRightWithoutWideningTheirRow) {
  const auto row =
      newKeyValueLabel({.key = "攻击", .value = 100, .keyTail = ":", .valueHead = "+", .minWidth = 200});
  const auto &key = row->keyLabel(), &value = row->valueLabel();
  // The empty first argument leaves the value as it is. The new key still gets its tail and the
  // value its head, giving "防:" and "+100".
  row->setString({}, "防");
  EXPECT_EQ(key.getText() + value.getText(), "防:+100");
  // The value ends at the minimum width of 200 plus 8, but the row's own size still counts just
  // the two texts plus 16.
  EXPECT_DOUBLE_EQ(value.screenRect().right(), 208);
  EXPECT_DOUBLE_EQ(row->getContentSize().width,
                   key.getContentSize().width + value.getContentSize().width + 16);
  // The value starts after the key's minimum width, the 8 and the offset: 50 + 8 + 3 = 61.
  EXPECT_DOUBLE_EQ(newKeyValueLabel({.key = "防", .value = 1, .offset = 3, .keyMinWidth = 50})
                       ->valueLabel()
                       .screenRect()
                       .x,
                   61);
}

TEST_F(Toolkit, ListsOfValuesKeepTheirRows) {
  const auto columns =
      put(newVBoxLabelContainer({.dataProvider = {{.minWidth = 200, .dataProvider = {{"甲", 1}, {"乙", 2}}},
                                                  {.dataProvider = {{"丙", 3}}}}}));
  // An update fills the rows that exist and adds none: 戊 and the column with 己 are dropped. A row
  // without a key keeps the one it had, so 甲 stays beside 10, and the first column's second row is
  // untouched.
  columns->updateDataProvider({{{.value = 10, .style = {{.key = {{.color = PVUI::COLOR_RED}}}}}},
                               {{"丁", 4}, {"戊", 5}},
                               {{"己", 6}}});
  EXPECT_EQ(app.find("10")->getColor(), PVUI::COLOR_RED);
  EXPECT_TRUE(app.has("甲") && app.has("2"));
  EXPECT_FALSE(app.has("戊") || app.has("己"));
  // The second column begins after the first one's minimum width of 200 plus 8.
  EXPECT_EQ(app.find("丁")->screenRect().x, 208);
  EXPECT_GT(app.find("甲")->screenRect().y, app.find("乙")->screenRect().y);
}

TEST_F(Toolkit, PlatesKeepTheirWordsInTheMiddle) {
  const auto plate = newMainUIPowerLabel({.text = "+1"}, withBack);
  // The longer text makes the plate grow, keeping 25 on either side.
  plate->setString("+123456");
  const Rect text = plate->label().screenRect(), back = plate->screenRect();
  EXPECT_NEAR(text.x - back.x, 25, 1e-9);
  EXPECT_NEAR(back.right() - text.right(), 25, 1e-9);

  const auto badge = put(createHuaBiao({.text = "两件"}));
  // Grey wins over the colour given with it.
  badge->update({.text = "四件", .color = "#ff0000", .gray = true});
  EXPECT_FALSE(app.has("两件"));
  EXPECT_EQ(app.find("四件")->getColor(), PVUI::htmlColor2Rgb("#b1b7be"));
}

TEST_F(Toolkit, TheCollectingBarRoundsUpButNotBeyondTheTruth) {
  const auto bar = put(newCollectProgressBar({.height = 99}));
  EXPECT_EQ(bar->getContentSize().height, 30);
  // One of three is 33.3% and rounds up to 34%. Seven of a hundred comes out slightly above 7 in
  // floating point, so plain rounding up would show 8%. Nothing out of nothing counts as full.
  for (const auto& [value, max, text] : {std::tuple{1, 3, "34%"}, {7, 100, "7%"}, {0, 0, "100%"}}) {
    bar->refresh(value, max);
    EXPECT_TRUE(app.has(text)) << text;
  }
}

TEST_F(Toolkit, ABannerComesFromOutsideRestsInTheMiddleAndGoes) {
  // Two anchors, because the path must depend on the content's edges and not on where its anchor
  // lies.
  for (const Point anchor : {PVUI::POINT_CENTER, PVUI::POINT_LEFT_BOTTOM}) {
    const auto content = PVUI::newNode({.width = 100, .height = 40, .anchorPoint = anchor});
    int ends = 0;
    put(newFadeInActionNode({.width = 400,
                             .height = 60,
                             .itemTemplate = [&] { return content; },
                             .onEnd = scene->owned([&](Ending::Cause) { ++ends; })}));
    app.step(0.001);
    EXPECT_NEAR(content->screenRect().right(), 0, 2);
    app.run(1.4);
    // At rest the content is centred: (400 - 100) / 2 = 150. It starts with its right edge at 0
    // and leaves with its left edge at 400.
    EXPECT_NEAR(content->screenRect().x, 150, 1);
    app.run(2);
    EXPECT_EQ(content->screenRect().x, 400);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(scene->getChildrenCount(), 0u);
  }
}

TEST_F(Toolkit, ABannerThatIsRemovedEarlyStillEndsOnce) {
  for (const double shownFor : {0.0, 1.0}) {
    std::vector<Ending::Cause> ends;
    put(newFadeInActionNode({.itemTemplate = [] { return PVUI::newNode(); },
                             .onEnd = scene->owned([&](Ending::Cause cause) { ends.push_back(cause); })}));
    app.run(shownFor);
    scene->removeAllChildren();
    // Runs beyond the banner's whole course, so an end still pending after the removal would show
    // up as a second entry.
    app.run(4);
    EXPECT_EQ(ends, std::vector{Ending::Removed}) << shownFor;
  }
}
