/*
 * Writes small layout files, loads them into a running scene and checks the nodes, error texts,
 * timelines and effects that result. The fixture supplies the app and the scene, and its loader
 * wraps each snippet in a layout tag of its own line, on which the expected line numbers depend.
 * Time passes only when a test steps or runs the app, so positions and callbacks can be worked out
 * exactly from the frame numbers in the file.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/files/EngineUtil.h"
#include "engine/layout/EffectNode.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ListView.h"

using namespace pv;

namespace {

struct LayoutTest : testing::Test {
  // Declared before the scene, so it is built first and destroyed last; the scene needs a running
  // app.
  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
  LayoutTest() { Scene::run(scene); }

  Node::Ptr show(const std::string& content) {
    EngineUtil::write("update/test.layout", "<layout w=\"750\" h=\"1334\">\n" + content + "\n</layout>");
    auto root = LayoutFile::load("test.layout");
    scene->addChild(root);
    return root;
  }
};

// Catches only Error; anything else reaches the test framework. The text for the quiet case makes
// a missing exception show up as a plain mismatch.
std::string errorOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const Error& error) {
    return error.what();
  }
  return "nothing was thrown";
}

}  // namespace

TEST_F(LayoutTest, BuildsWhatTheFileSays) {
  const auto root = show(R"(
    <panel name="box" x="375" y="667" w="600" h="300" ax="0.5" ay="0.5">
      <text name="hint" x="300" y="200" w="520" size="24" color="#594030" align="center">
        示例
      </text>
      <button name="yesBtn" x="300" y="60" w="160" h="60" title="确定" tag="9231287464"/>
      <button name="laterBtn" x="500" y="60" w="100" h="60" size="40"/>
      <list name="rows" x="0" y="0" w="100" h="100" gap="5">
        <panel w="100" h="80"/><panel name="second" w="100" h="80"><button name="yesBtn" w="20" h="20"/></panel>
      </list>
    </panel>)");
  const auto hint = LayoutFile::child<Label>("hint", root);
  EXPECT_EQ(hint->getString(), "示例");
  EXPECT_EQ(hint->getColor(), (Color{0x59, 0x40, 0x30}));
  EXPECT_EQ(hint->getContentSize().width, 520);
  // The panel is centred on 375 and 600 wide, so its left edge is at 75. The hint's middle, 260 of
  // its 520, sits at 300 within the panel: 75 + 300 = 375.
  EXPECT_EQ(hint->convertToWorldSpace({260, 0}).x, 375);

  // The nearest of a name wins, and a finger finds it.
  const auto yes = LayoutFile::child<Button>("yesBtn", root);
  // The tag does not fit into 32 bits.
  EXPECT_EQ(yes->getTag(), 9231287464);
  int clicks = 0;
  yes->onClick([&](Widget&) { ++clicks; });
  app.tap("确定");
  EXPECT_EQ(clicks, 1);
  // Searched from the root, the name gives the large button; searched from "second", it gives the
  // small one inside the list.
  EXPECT_EQ(LayoutFile::child<Button>("yesBtn", LayoutFile::child("second", root))->getContentSize(),
            (Size{20, 20}));
  const auto later = LayoutFile::child<Button>("laterBtn", root);
  // This button had no title in the file, yet its size of 40 must apply to a title set later.
  later->setTitleText("再说");
  EXPECT_EQ(later->getTitleRenderer()->textSize(), make<Label>("再说", TextStyle{.size = 40})->textSize());
  EXPECT_EQ(LayoutFile::child<ListView>("rows", root)->getItems().size(), 2u);

  // find() answers null for a missing node, while child() throws and tells a missing name from one
  // of the wrong type.
  EXPECT_EQ(LayoutFile::find<Button>("noBtn", root), nullptr);
  EXPECT_EQ(errorOf([&] { LayoutFile::child<Button>("noBtn", root); }),
            "test.layout: there is no Button \"noBtn\"");
  EXPECT_EQ(errorOf([&] { LayoutFile::child<Button>("hint", root); }),
            "test.layout: \"hint\" is a Label, not a Button");
}

TEST_F(LayoutTest, MistakesAreToldWithTheirLine) {
  const std::pair<const char*, const char*> cases[] = {
      {"<panel>\n<text colour=\"#fff\"/></panel>", "line 3: <text> has no attribute \"colour\""},
      {"<panle/>", "line 2: there is no kind of node <panle>"},
      {"<panel x=\"12px\"/>", "line 2: x=\"12px\" must be a number"},
      {"<panel src=\"a.png\" cap=\"1 2 3\"/>", "line 2: cap=\"1 2 3\" must be 4 numbers"},
      {"<panel visible=\"yes\"/>", "line 2: visible must be 0 or 1, not \"yes\""},
      {"<text color=\"brown\"/>", "line 2: not a colour: brown"},
      {"<panel>", "line 3: Start-end tags mismatch"},
  };
  for (const auto& [content, told] : cases) {
    EXPECT_EQ(errorOf([&] { show(content); }), std::string("test.layout, ") + told);
    // All cases share one file name, so what was loaded for one must not answer for the next.
    App::current().restart();  // forgets the file
    app.step();
  }
  EXPECT_EQ(errorOf([] { LayoutFile::load("none.layout"); }), "none.layout: there is no such file");
}

TEST_F(LayoutTest, TimelinesMoveTheirNodesAndTellTheLastFrameOnce) {
  const auto root = show(R"(<node name="sun" x="10" opacity="100"/>
    <timeline frames="30"><key node="sun" at="0" x="0"/><key node="sun" at="20" x="100"/>
      <key at="10" event="shake 0.5"/></timeline>)");
  const auto sun = LayoutFile::child("sun", root);
  const auto timeline = LayoutFile::timeline("test.layout");
  std::vector<std::string> told;
  timeline->onLastFrame([&] { told.push_back("last"); });
  timeline->onEvent([&](const std::string& event) { told.push_back(event); });
  timeline->play(0, false);
  root->runAction(timeline);
  // 60 frames make a second, so this reaches frame 10, halfway between the keys at 0 and 20.
  app.run(10.0 / 60);
  EXPECT_NEAR(sun->getPositionX(), 50, 1e-6);
  EXPECT_EQ(sun->getOpacity(), 100);  // has no keys
  app.run(2);
  // The 30 frames end after half a second. The remaining time must not report the last frame
  // again.
  EXPECT_EQ(told, (std::vector<std::string>{"shake 0.5", "last"}));
  timeline->pauseAt(5);
  // The position applies at once, without a step: 5 of 20 frames give 25.
  EXPECT_NEAR(sun->getPositionX(), 25, 1e-6);
  timeline->play(0, true);
  app.step(1.25);  // one long frame: two rounds and a half
  // 1.25 seconds are 75 frames: 30 + 30 + 15. That adds the shake three times and the last frame
  // twice to the two entries from before, and frame 15 puts the sun at 75.
  EXPECT_EQ(told.size(), 7u);
  EXPECT_NEAR(sun->getPositionX(), 75, 1e-6);
}

TEST_F(LayoutTest, AnEffectEndsExactlyOnce) {
  show(
      "<node name=\"a\"/><timeline frames=\"30\"><key node=\"a\" at=\"15\" event=\"shake 0.5\"/></timeline>");
  int ends = 0;
  std::vector<double> shakes;
  const auto play = [&](const std::string& file, int loops) {
    const auto effect = make<EffectNode>(file);
    effect->setMaxLoop(loops);
    effect->removeAtEnd();
    effect->setEndCallBack(scene->owned([&ends] { ++ends; }));
    effect->setShakeCallBack([&](double strength) { shakes.push_back(strength); });
    scene->addChild(effect);
    // The loops and callbacks are set before the start, so not even an early event is missed.
    effect->startEffect();
    return effect;
  };
  play("test.layout", 3);
  // Three rounds of 30 frames take 1.5 seconds, so the effect is still running here.
  app.run(1.4);
  EXPECT_EQ(ends, 0);
  app.run(1);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(shakes, (std::vector{0.5, 0.5, 0.5}));

  play("none.effect", 1);  // stands in for a second
  app.run(0.9);
  EXPECT_EQ(ends, 1);
  app.run(1);
  EXPECT_EQ(ends, 2);

  // With 0 loops it does not end by itself: 5 seconds are ten rounds. Taking it out of the scene
  // still counts as its one end.
  const auto endless = play("test.layout", 0);
  app.run(5);
  EXPECT_EQ(ends, 2);
  endless->removeFromParent();
  app.step();
  EXPECT_EQ(ends, 3);
}
