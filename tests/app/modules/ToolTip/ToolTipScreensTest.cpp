// Shows every sample of a tooltip. A new kind is covered from its first day.
#include "GameTest.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/queries/FeatureQueries.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ToolTipManager.h"
#include "app/modules/InfoTip/InfoTipCache.h"

namespace {

// The parameter is a feature's name. It picks the samples, prefixes the picture files and becomes
// the last part of the test's name.
struct ToolTipScreens : GameTest, testing::WithParamInterface<std::string> {};
using ToolTipGallery = GameTest;

}  // namespace

TEST_P(ToolTipScreens, ShowsItsSamples) {
  const auto samples = Features::describe(GetParam()).toolTipSamples;
  // A feature without tooltips passes here, before the cost of entering the game.
  if (samples.empty()) return;
  enterGame(demoRole());
  // Counted before the sample queries are switched on, so the last check compares the player's own
  // notices with themselves.
  const int notices = Cache::infoTipCache().getInfoLength();
  useSampleQueries(true);
  for (const auto& [caption, tipType, input] : samples) {
    SCOPED_TRACE(caption);
    ToolTipManager::show(
        {.tipType = tipType, .data = input(), .rect = pv::Rect{10, 1200, 0, 0}, .id = caption});
    wait();
    ASSERT_TRUE(ToolTipManager::isShow(caption));
    // The anchor stands at x = 10 with no width, so a wide tip has to be moved or limited to stay
    // between 0 and 750.
    const pv::Rect area = ToolTipManager::getCurToolTip()->screenRect();
    EXPECT_TRUE(area.x >= 0 && area.right() <= 750) << "it is " << area.width << " wide";
    shoot("tooltips/" + GetParam() + "_" + caption);
    ToolTipManager::hide();
  }
  EXPECT_EQ(Cache::infoTipCache().getInfoLength(), notices) << "samples leave the player's notices alone";
}

// Test names must be unique and may hold only letters, digits and underscores, so the feature
// names must keep to that too.
INSTANTIATE_TEST_SUITE_P(Every, ToolTipScreens, testing::ValuesIn(Features::names()),
                         [](const auto& test) { return test.param; });

TEST_F(ToolTipGallery, HasASampleOfEveryKind) {
  start();
  const auto& all = Features::all();
  // A kind is compared with the `tipType` of the samples of all features together, so one sample
  // anywhere is enough for it.
  for (const auto& [tipType, make] : all.toolTips)
    EXPECT_GT(std::ranges::count(all.toolTipSamples, tipType, &Features::ToolTipSample::tipType), 0)
        << "kind " << static_cast<int>(tipType);
}

TEST_F(ToolTipGallery, AbsentFeaturesAnswerOnlyWhileItIsOpen) {
  enterGame();
  ModuleManager::showView(UIMap::TOOLTIP_GALLERY);
  tap(Features::all().toolTipSamples.front().caption);
  EXPECT_TRUE(ToolTipManager::getCurToolTip()->isRunning());
  EXPECT_TRUE(usesSampleQueries());
  ToolTipManager::hide();
  // Hiding the tip is not enough: the sample queries end with the gallery itself, and the wait
  // lets its closing finish first.
  tap("close");
  wait();
  EXPECT_FALSE(usesSampleQueries());
}
