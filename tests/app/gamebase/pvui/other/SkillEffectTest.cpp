/*
 * Plays skill effects, particle emitters, frame animations and flying prizes in a small world
 * whose table and layout the tests write themselves. Four starters with one signature
 * (skillEffect, emitter, frames and prize) let the same checks run over unlike effects. The main
 * concern is the end callback: when it comes, that it comes once, and what happens when nodes are
 * removed, lose their holder or outlast the game. Further tests trace flights, delays and repeated
 * shots, check the shipped tables and draw the effects as pictures.
 */
#include "Toolkit.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamebase/pvui/other/SkillEffect.h"
#include "app/gamebase/pvui/public/AnimationUtil.h"
#include "app/gamedefine/client/ResDefine.h"
#include "config/SkillEffects.h"
#include "config/Skills.h"
#include "engine/files/EngineUtil.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/nodes/Label.h"

using namespace pv;
using UIPublic::playKVTEffect, UIPublic::SkillStage;

namespace {

// A case whose seconds are never expects no end at all while the effect is left in place.
constexpr double frame = 1.0 / 60, never = std::numeric_limits<double>::infinity();
constexpr const char* halfSecond = "0_UIEdit/animation/half.layout";

/// A layer, and a table whose effect 1 has the given columns. The layout "half" plays for half a second.
struct Arena : Workbench {
  explicit Arena(const std::string& columns = "", const std::string& layout = "half") {
    // Successive arenas write different text under the same names, so each write is followed by
    // forget; otherwise a case could read what an earlier one had left.
    const auto write = [](const std::string& name, const std::string& text) {
      EngineUtil::write(EngineUtil::updateFolder() + name, text);
      EngineUtil::forget(name);
    };
    // The dot moves from 0 to 30 in 30 frames, one point per frame, so its x tells how far a play
    // has come.
    write(halfSecond, R"(<layout><node name="dot"/><timeline frames="30">
                           <key node="dot" at="0" x="0"/><key node="dot" at="30" x="30"/></timeline></layout>)");
    // The columns are pasted in as raw JSON members, and the comma is added only when there are
    // some. With "cycleTime": 3 the row becomes {"id": 1, "effect": "half", "cycleTime": 3}.
    write(SkillEffect::FILE,
          R"([{"id": 1, "effect": ")" + layout + "\"" + (columns.empty() ? "" : ",") + columns + "}]");
  }
  // Since this runs for every arena, each case also checks that no error was recorded, even those
  // that name a missing layout.
  ~Arena() { EXPECT_EQ(app.errors(), std::vector<std::string>{}); }

  Node::Ptr layer = put(make<Node>());
};

using End = OwnedCallback<>;
using Start = Node::Ptr (*)(const Node::Ptr& layer, const End& end);

Node::Ptr skillEffect(const Node::Ptr& layer, const End& end) {
  return playKVTEffect(1, {.x = 300,
                           .y = 100,
                           .layer = layer,
                           .fristid = SkillStage::Flight,
                           .moveX = 300,
                           .moveY = 900,
                           .endCallFunc = end});
}

// A loop count of -1 runs without end. With missing set the source file does not exist, and the
// end is still expected, after one second.
template <int loops, bool missing = false>
Node::Ptr emitter(const Node::Ptr& layer, const End& end) {
  const auto node = PVUI::newParticleEmitter({.src = missing ? "none.effect" : halfSecond});
  // The start comes before the loop count, the callback and the parent are set, so the emitter has
  // to heed settings that arrive later.
  node->startEffect();
  node->setMaxLoop(loops);
  node->removeAtEnd();
  node->setEndCallBack(end);
  layer->addChild(node);
  return node;
}

// Two frames of 0.1 seconds in three loops make the 0.6 seconds that the table of effects expects.
Node::Ptr frames(const Node::Ptr& layer, const End& end) {
  const auto node = UIPublic::createOneAnimation({.frameName = ResDefine::ANIMATION_CAN_MOVE_FRAME,
                                                  .endIndex = 2,
                                                  .loopCount = 3,
                                                  .callfunc = end,
                                                  .isRemoveSelf = true});
  layer->addChild(node);
  return node;
}

Node::Ptr prize(const Node::Ptr& layer, const End& end) {
  AnimationUtil::bezierToAvatar("Light/star_gold.png", {400, 400},
                                {.delay = 0.2, .layer = layer, .callback = end});
  // The flying sprite is picked up as the first child of the layer, which therefore has to be
  // empty beforehand.
  return layer->getChildren().front();
}

// Goes down the whole branch, because an action left running on a child could still bring the end
// about and hide a dependence on actions.
void stopBranch(Node& node) {
  node.stopAllActions();
  for (const auto& child : node.branch()) stopBranch(*child);
}

}  // namespace

// Crosses 16 effects with 7 fates. A fate that destroys the effect brings its end forward to that
// step; one that merely takes it off stage or stops its actions leaves the end at its usual time.
TEST(Effects, ReportTheirEndExactlyOnceWhateverBecomesOfThem) {
  const struct {
    const char* name;
    Start start;
    // When the end is reported if nothing destroys the effect. Three plays of 0.5 give 1.5; a
    // dTime of 500 adds 0.5 to one play; a delayTime of 300 reports at 0.3, before the play is
    // over; a flight with cycleType 1 and bulletSpeed 800 takes 0.8, so that column works as
    // milliseconds.
    double seconds;
    const char *columns = "", *layout = "half";
    // With stays the effect remains on the layer after reporting, as the loop does at 1 second
    // after two plays. With waitsOut the report keeps its own time even when the effect is
    // destroyed first.
    bool stays = false, waitsOut = false;
  } effects[] = {
      {"one play", skillEffect, 0.5},
      {"three plays", skillEffect, 1.5, R"("cycleTime": 3)"},
      {"unseen at first", skillEffect, 1, R"("dTime": 500)"},
      {"short delay", skillEffect, 0.3, R"("delayTime": 300)"},
      {"long delay", skillEffect, 2, R"("delayTime": 2000)", "half", false, true},
      {"loop", skillEffect, 1, R"("cycleType": 1, "cycleTime": 2)", "half", true},
      {"flight", skillEffect, 0.8, R"("type": 5, "cycleType": 1, "bulletSpeed": 800)"},
      {"flight longer than its play", skillEffect, 0.5, R"("type": 5, "bulletSpeed": 800)"},
      {"upward past the target", skillEffect, 0.3, R"("type": 5, "bulletSpeed": 300, "bulletVanishType": 2)"},
      {"three shots", skillEffect, 0.5, R"("repeatCount": 2, "interval": 200)"},
      {"no layout", skillEffect, 1, "", "none"},
      {"emitter", emitter<2>, 1},
      {"emitter without file", emitter<1, true>, 1},
      {"endless emitter", emitter<-1>, never, "", "half", true},
      {"frames", frames, 0.6},
      {"prize", prize, 1.2},
  };
  const struct {
    const char* name;
    void (*strike)(Arena& arena, Node& effect);
    bool ends = false;  // else the effect is only held up
  } fates[] = {
      {"left alone", [](Arena&, Node&) {}},
      {"removed", [](Arena&, Node& effect) { effect.removeFromParent(); }, true},
      {"layer removed", [](Arena& arena, Node&) { arena.layer->removeFromParent(); }, true},
      {"scene replaced", [](Arena&, Node&) { Scene::run(make<Scene>()); }, true},
      {"taken off", [](Arena&, Node& effect) { effect.removeFromParent(false); }},
      {"layer off stage", [](Arena& arena, Node&) { arena.layer->removeFromParent(false); }},
      {"actions stopped", [](Arena& arena, Node&) { stopBranch(*arena.layer); }},
  };
  for (const auto& effect : effects) {
    for (const auto& fate : fates) {
      SCOPED_TRACE(std::string(effect.name) + ", " + fate.name);
      Arena arena(effect.columns, effect.layout);
      double now = 0;
      std::vector<double> ends;
      // The callback belongs to an owner outside the scene, so removing the layer or replacing the
      // scene does not silence it.
      Owner witness;
      auto node = effect.start(arena.layer, witness.owned([&] { ends.push_back(now); }));
      // 180 steps are three seconds, longer than the latest expected end at 2.
      for (int i = 1; i <= 180; ++i) {
        // The time is set before the strike and the step, so an end reported during either is
        // recorded with the number of that step.
        now = i * frame;
        if (i == 6) fate.strike(arena, *node);
        arena.app.step();
      }
      // For "one play" this gives 0.1 when removed and 0.5 when taken off; for "long delay" it
      // gives 2 in both cases.
      const double expected = fate.ends && !effect.waitsOut ? 6 * frame : effect.seconds;
      EXPECT_EQ(ends.size(), expected == never ? 0u : 1u);
      // Half a frame of tolerance means that the end has to fall on the very step expected.
      for (const double end : ends) EXPECT_NEAR(end, expected, frame / 2);
      EXPECT_TRUE(effect.stays || arena.layer->getChildrenCount() == 0);
      // Clearing the layer and dropping the last reference destroys what is left. The endless
      // emitter has to report now, and the others must not report a second time.
      arena.layer->removeAllChildren();
      node = nullptr;
      arena.app.step();
      EXPECT_EQ(ends.size(), 1u);
    }
  }
}

TEST(Effects, ThatNobodyHoldsAnyMoreReportAndLeaveNothingBehind) {
  Arena arena(R"("cycleType": 1, "repeatCount": 3, "interval": 300)");
  // Counted once the arena stands, so that its scene and layer belong to the baseline.
  const std::size_t nodes = Node::live();
  int ends = 0;
  Owner witness;
  const End countEnd = witness.owned([&] { ++ends; });
  // Each layer is a temporary that dies at the end of the statement, so the effect started on it
  // loses its holder at once.
  for (const Start start : {skillEffect, emitter<0>, frames, prize}) start(make<Node>(), countEnd);
  // Further shots would be due at 0.3, 0.6 and 0.9 seconds; two seconds show that none of them
  // leaves a node behind or reports an end of its own.
  arena.app.run(2);
  EXPECT_EQ(ends, 4);
  EXPECT_EQ(Node::live(), nodes);
}

TEST(Effects, DoNotCallIntoAGameThatHasRestartedOrEnded) {
  int ends = 0;
  // The witness outlives both arenas, so the silence expected below cannot come from a callback
  // whose owner is gone.
  Owner witness;
  const End countEnd = witness.owned([&] { ++ends; });
  // The first round purges the game and runs on past the delay of 2 seconds; the second lets the
  // arena go out of scope while the effects are still pending.
  for (const bool restart : {true, false}) {
    Arena arena(R"("delayTime": 2000)");
    for (const Start start : {skillEffect, emitter<0>, frames, prize}) start(arena.layer, countEnd);
    if (restart) {
      PVEngine::purgeGame();
      arena.app.run(3);
    }
  }
  EXPECT_EQ(ends, 0);
}

TEST(Effects, FlyFromEitherSideAndNeverBackwards) {
  const struct {
    int vanish;
    bool foe;
    Point target, halfway;
    double rotation, scale;
  } cases[] = {
      {0, false, {100, 300}, {250, 300}, 0, 0.8},       {0, true, {600, 100}, {500, 200}, 405, 0.8},
      {2, false, {300, 300}, {12.5, 300}, 0, 0.8},  // to half a screen beyond the edge
      {2, true, {500, 400}, {762.5, 662.5}, 315, -0.8}, {2, false, {500, 300}, {762.5, 300}, 180, 0.8},
      {2, false, {400, 900}, {400, 1150.5}, 90, 0.8},   {2, true, {400, 100}, {400, -183.5}, 450, -0.8},
  };
  for (const auto& [vanish, foe, target, halfway, rotation, scale] : cases) {
    SCOPED_TRACE(testing::Message() << target.x << " " << target.y);
    // An x of 390 and an offsetX of 10 start the flight at 400. It lasts 1000 milliseconds, so
    // half a second later the node is halfway.
    Arena arena(
        R"("type": 5, "scale": 80, "offsetX": 10, "cycleType": 1, "bulletType": 1, "bulletSpeed": 1000, "bulletVanishType": )" +
        std::to_string(vanish));
    const auto node = playKVTEffect(1, {.x = 390,
                                        .y = 300,
                                        .layer = arena.layer,
                                        .fristid = SkillStage::Flight,
                                        .moveX = target.x,
                                        .moveY = target.y,
                                        .foe = foe});
    arena.app.run(0.5);
    // With a vanish of 0 the flight ends at the target: from 400 to 100 the middle is 250. With 2
    // it goes on in the same direction: to the left it ends at -375, and the middle is 12.5.
    EXPECT_NEAR(node->getPositionX(), halfway.x, 0.01);
    EXPECT_NEAR(node->getPositionY(), halfway.y, 0.01);
    // The angle is 0 to the left and grows clockwise: 90 upwards, 180 to the right. A foe adds
    // 180, so down and to the right is 225 + 180 = 405.
    EXPECT_NEAR(node->getRotation(), rotation, 0.01);
    // The scale of 80 is a percentage, and it turns negative for a foe whose vanish is 2.
    EXPECT_EQ(node->getScale(), scale);
  }
}

TEST(Effects, WaitUnseenPlayAgainAndSendFurtherShots) {
  Arena arena(R"("dTime": 300, "cycleTime": 2, "repeatCount": 2, "interval": 200)");
  const auto first = playKVTEffect(1, {.layer = arena.layer, .foe = true});
  EXPECT_EQ(first->getRotation(), 180);
  arena.app.run(0.25);
  EXPECT_EQ(first->getOpacity(), 0);
  // The second shot started at 0.2 seconds, although the first is still waiting out its 0.3
  // unseen.
  EXPECT_EQ(arena.layer->getChildrenCount(), 2u);
  arena.app.run(0.8);
  EXPECT_EQ(first->getOpacity(), 255);
  // At 1.05 seconds, less 0.3 of waiting and 0.5 for the first play, the second play is 0.25
  // seconds in, which puts the dot at 15.
  EXPECT_NEAR(first->findByName("dot")->getPositionX(), 15, 1);
  EXPECT_EQ(arena.layer->getChildrenCount(), 3u);
}

TEST_F(Toolkit, ASkillWithoutSuchAnEffectStartsAndReportsNothing) {
  int ends = 0;
  const auto play = [&](int skill, int layer, SkillStage stage) {
    return UIPublic::playSkillEffect({.layer = scene,
                                      .animationId = skill,
                                      .skillLayer = layer,
                                      .fristid = stage,
                                      .endCallFunc = scene->owned([&] { ++ends; })});
  };
  // A refused play returns null and does not call back, so a caller must not wait for its end. The
  // layer may lie outside the skill's list on either side, and the stage may be outside the enum.
  EXPECT_FALSE(play(9, 0, SkillStage::Cast));
  EXPECT_FALSE(play(35003, 2, SkillStage::Cast));
  EXPECT_FALSE(play(35003, -1, SkillStage::Cast));
  EXPECT_FALSE(play(35003, 0, SkillStage::Flight));
  EXPECT_FALSE(play(35003, 0, SkillStage{4}));
  EXPECT_EQ(scene->getChildrenCount(), 0u);
  EXPECT_TRUE(play(35003, 1, SkillStage::Flight));
  app.run(3);
  EXPECT_EQ(ends, 1);
}

TEST_F(Toolkit, EverySkillHasItsEffectsAndEveryEffectItsLayout) {
  // An effect id of 0 means that the stage has none; any other id must be found in the table.
  for (const Skill& skill : skillReader::all())
    for (const Skill::Layer& layer : skill.subLayer)
      for (const int id : {layer.castEffect, layer.bulletEffect, layer.behitEffect})
        EXPECT_TRUE(id == 0 || skillEffectsReader::getSkillEffectsConfig(id)) << skill.id;
  for (const SkillEffect& row : skillEffectsReader::all()) {
    const std::string file = ResDefine::ANIMATION_LAYOUT_PATH + row.effect + ".layout";
    put(LayoutFile::load(file));
    EXPECT_TRUE(LayoutFile::timeline(file)) << file;
  }
}

TEST_F(Toolkit, AFrameAnimationRunsThroughItsFramesAndRestsOnTheFirst) {
  EXPECT_FALSE(UIPublic::createOneAnimation({.endIndex = 2}));
  EXPECT_FALSE(UIPublic::createOneAnimation({.frameName = "%d.png"}));
  const auto sprite = put(UIPublic::createOneAnimation({.pListName = "animation/bornEffect.plist",
                                                        .frameName = "0000%d.png",
                                                        .beginIndex = 2,
                                                        .endIndex = 4,
                                                        .loopCount = 2}));
  std::string seen;
  // Half a frame ahead, so that the samples below fall in the middle of each 0.1 second frame and
  // not on a change.
  app.run(0.05);
  // std::size counts the closing zero of the literal, so the index skips one more character than
  // the text shown and lands on the digit that differs, the 2 in "00002.png".
  for (int i = 0; i < 8; ++i, app.run(0.1))
    seen += sprite->texture()->path().at(std::size("animation/bornEffect/000"));
  // Frames 2 to 4 run twice, and the last two samples show the rest on the first frame.
  EXPECT_EQ(seen, "23423422");
}

TEST_F(Toolkit, APrizeWaitsAndThenFliesToTheHeadIconWhereverItsLayerLies) {
  const auto layer = put(make<Node>()), cell = make<Node>();
  layer->setPosition(30, 50);
  layer->setScale(2);
  AnimationUtil::SpriteFlyToAvatar(cell, {400, 300}, {.delay = 0.5, .layer = layer});
  app.run(0.5);
  // The start is given in screen coordinates, so the layer's offset and its scale of 2 must not
  // shift it.
  EXPECT_NEAR(cell->screenRect().y, 300, 0.01);
  // Stops one step before the flight of one second is over, hence the wide tolerance of 30 below.
  app.run(1 - frame);
  EXPECT_NEAR(cell->screenRect().x, AnimationUtil::avatarPoint().x, 30);
  EXPECT_NEAR(cell->screenRect().y, AnimationUtil::avatarPoint().y, 30);
}

/// Each effect as a strip of film, on dark and on bright ground.
TEST(Screens, EffectStrips) {
  constexpr int shots = 8;
  constexpr double cell = 250;
  std::vector<std::string> files = {"UI/activity/ui_tbss.effect",       "UI/public/effect_stars.effect",
                                    "UI/public/effect_levelup1.effect", "UI/public/effect_levelup2.effect",
                                    "UI/map/boss_born.effect",          "UI/map/boss_dead.effect",
                                    ResDefine::CLICKFLOOR_LAYOUT_PATH};
  Workbench bench({shots * cell, 6 * cell});
  for (const SkillEffect& row : skillEffectsReader::all())
    files.push_back(ResDefine::ANIMATION_LAYOUT_PATH + row.effect + ".layout");
  for (std::size_t i = 0; i < files.size(); ++i) {
    // Rows are filled from the top: the first of six is centred at 1375 in a stage 1500 high, the
    // last at 125.
    const double y = (5.5 - static_cast<double>(i % 6)) * cell;
    for (int shot = 0; shot < shots; ++shot) {
      const auto ground =
          bench.put(make<ColorLayer>(shot % 2 ? Color{150, 165, 130} : Color{32, 40, 46}, Size{cell, cell}));
      ground->setPosition(shot * cell, y - cell / 2);
      const auto still = LayoutFile::load(files[i]);
      still->setPosition((shot + 0.5) * cell, y);
      // The higher order keeps a still that spreads beyond its cell from being covered by the
      // ground of the next one.
      bench.scene->addChild(still, 1);
      const auto timeline = LayoutFile::timeline(files[i]);
      timeline->start(*still);
      // Each shot shows the middle of its eighth of the timeline, from 1/16 to 15/16, which avoids
      // the blank first and last moments an effect may have.
      timeline->pauseAt(timeline->frames() * (2 * shot + 1) / (2 * shots));
    }
    // A picture is taken when its six rows are full or the files run out, and the scene is then
    // emptied for the next one.
    if (i % 6 != 5 && i + 1 != files.size()) continue;
    bench.app.picture("effects/strips_" + std::to_string(i / 6 + 1) + ".png");
    bench.scene->removeAllChildren();
  }
  EXPECT_EQ(bench.app.errors(), std::vector<std::string>{});
}
