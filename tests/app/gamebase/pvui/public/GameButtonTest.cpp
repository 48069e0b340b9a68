/*
 * Presses the game's ready-made buttons and measures them: presets, help buttons with their tips,
 * reward, cool-down, picture and activity buttons, and lastly result titles and medals. Most tests
 * share a fixture whose countTap is handed over as the click callback, so the number of taps shows
 * which touches got through. The help test builds its own workbench, because it needs the layers
 * of LayerManager and ends in a picture. Sizes and positions are compared as exact numbers, so a
 * change to a preset shows up here.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/public/CopyWidget.h"
#include "app/gamebase/pvui/public/GameButton.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ToolTipManager.h"
#include "engine/nodes/ProgressTimer.h"

using namespace pv;
using namespace UIPublic;

namespace {

struct GameButtons : Toolkit {
  // Meant for nodes that are sprites; it names the picture by its path, which tells one face from
  // another.
  static std::string pictureOf(const Node::Ptr& node) {
    return std::dynamic_pointer_cast<pv::Sprite>(node)->texture()->path();
  }
  int taps = 0;
  std::function<void()> countTap = [this] { ++taps; };
};

}  // namespace

TEST_F(GameButtons, PresetsKeepTheirOwnSizesAndCaptions) {
  // The width of 200 is ignored by this preset, just as the next one ignores the given caption,
  // while the red button takes the width.
  EXPECT_EQ(newDefaultButton({.width = 200})->getContentSize(), (Size{132, 54}));
  EXPECT_EQ(newOkButton({.text = "好"})->getText(), "确定");
  // The preset's caption is 8 points wider than the plain text of the same word.
  EXPECT_EQ(newCancelButton()->getTitleRenderer()->getContentSize().width,
            newDefaultButton({.text = "取消"})->getTitleRenderer()->getContentSize().width + 8);
  EXPECT_EQ(newRedButton({.width = 200})->getContentSize(), (Size{200, 60}));
}

TEST(Screens, HelpButtonsExplainThemselves) {
  Workbench bench;
  Headless& app = bench.app;
  // The layers have to exist before anything is added to the window layer.
  LayerManager::init();
  const std::string text =
      "每日可免费探宝<font style={color='#3ecb5a'}>3</font>次，探得的宝物会直接放入背包。";
  int taps = 0;
  LayerManager::add2WindowLayer(
      newHelpButton({.x = 100, .y = 200, .text = text, .onClick = [&] { ++taps; }}));
  LayerManager::add2WindowLayer(newHelpButton({.x = 100, .y = 500, .text = text}));
  LayerManager::add2WindowLayer(newHelpButton({.x = 100, .y = 800, .width = 120, .text = text}));
  LayerManager::add2WindowLayer(newRedHelpButton({.x = 100, .y = 1100, .tipText = text}));
  app.tap({100, 200});
  EXPECT_EQ(taps, 1);
  // A button with its own onClick runs that and opens no tip.
  EXPECT_EQ(ToolTipManager::getCurToolTip(), nullptr);

  // The heights pick the three buttons without onClick. The middle one asks for a width of 120 and
  // gets it; the others use the widths of their kind, 230 and 310.
  for (const auto& [y, width] : {std::pair{500.0, 230.0}, {800, 120}, {1100, 310}}) {
    app.tap({100, y});
    app.run(0.4);
    const auto shown = ToolTipManager::getCurToolTip();
    const Rect tip = shown->screenRect();
    // The text is searched without its font tags, as it is shown.
    const Rect words = app.find("每日可免费探宝3次，探得的宝物会直接放入背包。")->screenRect();
    EXPECT_NEAR(shown->getContentSize().width, width, 0.01);
    // Two opposite corners inside the tip mean that the words lie wholly within it.
    EXPECT_TRUE(tip.contains({words.x, words.y}) && tip.contains({words.right(), words.top()}));
    EXPECT_EQ(app.problems(), std::vector<std::string>{});
  }
  app.picture("widgets/help.png");
  app.tap({700, 20});
  // A touch elsewhere takes the tip off the stage, but its template is still there to be asked.
  EXPECT_FALSE(ToolTipManager::getTemplate(ToolTipType::SIMPLE)->isRunning());
  EXPECT_EQ(app.errors(), std::vector<std::string>{});
}

TEST_F(GameButtons, AClaimedRewardShowsItsMarkInPlaceOfTheButton) {
  const auto claim = put(newGetButton({.x = 300,
                                       .y = 300,
                                       .text = "领取",
                                       .src = ResManager::getRes(ResType::PUBLIC, "text_word_done"),
                                       .onClick = countTap}));
  // The mark is the last child from the start and is merely shown or hidden.
  const auto mark = claim->getChildren().back();
  EXPECT_FALSE(mark->isVisible());
  claim->setIsGet(true);
  app.tap({300, 300});
  EXPECT_TRUE(mark->isVisible());
  claim->setIsGet(false);
  app.tap({300, 300});
  EXPECT_FALSE(mark->isVisible());
  // The tap on the claimed reward is not counted; the one after the claim is taken back is.
  EXPECT_EQ(taps, 1);
}

TEST_F(GameButtons, ACoolDownButtonWearsOneShadeAndIsEnabledAtItsEnd) {
  const auto button = put(newCircleCoolDownButton(
      {.x = 300, .y = 300, .width = 201, .height = 61, .text = "发送", .onClick = countTap}));
  app.tap("发送");
  EXPECT_EQ(button->getChildrenCount(), 0u);
  button->setCoolDownMaskEnable(true);
  // Starts the cool-down, since the mask is enabled by now; the first tap left no shade.
  app.tap("发送");
  app.run(30);
  app.tap("发送");
  // The shade does not block taps: the one made halfway counts as well, but neither adds a second
  // shade nor starts the time again.
  EXPECT_EQ(taps, 3);
  ASSERT_EQ(button->getChildrenCount(), 1u);
  const auto shade = std::static_pointer_cast<ProgressTimer>(button->getChildren().front());
  // Half the shade is left after 30 seconds, so the whole cool-down takes 60.
  EXPECT_NEAR(shade->getPercentage(), 50, 1);
  // A button of 201 by 61 around (300, 300) begins at 199.5 and has its top at 330.5; the shade is
  // expected on the whole points 200 and 330.
  EXPECT_NEAR(shade->screenRect().x, 200, 1e-6);
  EXPECT_NEAR(shade->screenRect().top(), 330, 1e-6);
  button->setEnabled(false);
  app.run(30.1);
  EXPECT_EQ(button->getChildrenCount(), 0u);
  // The end of the cool-down enables the button even though it was disabled in the meantime.
  EXPECT_TRUE(button->isEnabled());

  // The callback removes the button while its own tap is being handled, and the start of the
  // cool-down must cope with that.
  put(newCircleCoolDownButton(
      {.x = 300, .y = 600, .text = "离开", .onClick = [&] { scene->removeAllChildren(); }},
      {.isEnable = true}));
  app.tap("离开");
}

TEST_F(GameButtons, PictureButtonsTakeASizeEachInItsOwnWay) {
  const struct {
    std::shared_ptr<PictureButton> (*make)(const PictureButtonParams&);
    std::optional<double> width;
    // The size is that of the button itself, seen that of its face. Type 2 narrows the face to 80
    // and type 3 widens it to 320, both within a button that stays 160 wide; type 5 shrinks button
    // and face together, so 80 gives 80 by 28.
    Size size, seen;
    Point caption;
  } cases[] = {{newButtonType1, {}, {160, 56}, {160, 56}, {80, 28}},
               {newButtonType2, 80, {160, 56}, {80, 56}, {80, 28}},
               {newButtonType3, 320, {160, 56}, {320, 56}, {80, 28}},
               {newButtonType4, {}, {150, 50}, {150, 50}, {88, 21}},
               {newButtonType5, 80, {80, 28}, {80, 28}, {51, 10}}};
  for (const auto& [make, width, size, seen, caption] : cases) {
    const auto button = put(make({.x = 300, .y = 300, .width = width, .text = "前往", .onClick = countTap}));
    const Rect face = button->getCurFaceNode()->screenRect();
    EXPECT_EQ(button->screenRect(), (Rect{300, 300, size.width, size.height}));
    EXPECT_EQ((Size{face.width, face.height}), seen);
    button->setText("领取");
    EXPECT_EQ(app.find("领取")->getPosition(), caption);
    // Ten points in from the lower left corner, which is inside even the smallest button of 80 by
    // 28.
    app.tap({310, 310});
    button->removeFromParent();
  }
  EXPECT_EQ(taps, 5);
}

TEST_F(GameButtons, AnActivityButtonChangesTheKindOfCaptionThatItHas) {
  const auto word = [](const char* name) { return ResManager::getRes(ResType::PUBLIC, name); };
  ActivityButtonParams params{.font = artFont("button_desc3"), .text = "抽奖", .textOffset = {5, -2}};
  const auto written = put(newActivityButton(params));
  // The text is still set in these parameters, but the picture takes its place.
  params.textSrc = word("text_word_act");
  const auto painted = put(newActivityButton(params));
  for (const auto& button : {written, painted}) {
    button->setText("再抽");
    button->getActivityFace()->setFace(word("text_word_done"));
    // setText and setFace are called on both buttons, yet neither may gain a second caption: the
    // written one ignores the picture and the painted one the text.
    ASSERT_EQ(button->getCurFaceNode()->getChildrenCount(), 1u);
  }
  // The offset of (5, -2) is already included; without it the caption would stand at (85, 30).
  EXPECT_EQ(app.find("再抽")->getPosition(), (Point{90, 28}));
  EXPECT_EQ(pictureOf(painted->getCurFaceNode()->getChildren().front()), word("text_word_done"));
}

TEST_F(GameButtons, ResultTitlesStandInTheMiddleAndMedalsFollowTheStage) {
  EXPECT_EQ(createFailTitle()->getPosition(), (Point{375, 747}));
  EXPECT_EQ(createWinTitle({.y = 100})->getPosition(), (Point{375, 100}));
  // Seven stages share a ground: 8 is the first on ground 2 and 35 the seventh on ground 5. Stage
  // 36 moves on to ground 6, while its level picture begins again at 1_1.
  const struct {
    int stage;
    std::string ground, level;
  } cases[] = {{1, "1", "1_1"}, {7, "1", "1_7"}, {8, "2", "2_1"}, {35, "5", "5_7"}, {36, "6", "1_1"}};
  for (const auto& [stage, ground, level] : cases) {
    // The medal node is a temporary; the copied pointer keeps its first child alive for the checks
    // below.
    const auto medal = newHolisomMedal({.tollgateIndex = stage})->getChildren().front();
    EXPECT_EQ(pictureOf(medal), "Copy/HeroExpedition/bk_" + ground + ".png");
    EXPECT_EQ(pictureOf(medal->getChildren().front()), "Copy/HeroExpedition/level_" + level + ".png");
  }
}
