/*
 * Places particle emitters along the edges of a node, or on a circle around it, and checks where
 * they stand after a given time. In a holder from newParticleSquare the children 0 to 7 line the
 * edges and those from 8 on run around; positions are measured from the holder's middle. The
 * moving ones are checked against distances worked out from speed and time.
 */
#include <numbers>

#include "Toolkit.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "engine/files/EngineUtil.h"

using namespace pv;

namespace {

ParticleSystem& emitter(const Node::Ptr& holder, std::size_t index) {
  // A wrong index or a child that is no emitter throws, which fails the test at once.
  return dynamic_cast<ParticleSystem&>(*holder->getChildren().at(index));
}

testing::AssertionResult standsAt(const Node& node, Point expected) {
  const Point at = node.getPosition();
  if (std::hypot(at.x - expected.x, at.y - expected.y) < 0.01) return testing::AssertionSuccess();
  return testing::AssertionFailure() << "stands at " << at.x << ", " << at.y;
}

}  // namespace

TEST_F(Toolkit, SparksLineTheEdgesOfANodeAndRunAroundItClockwise) {
  const auto node = put(PVUI::newNode({.width = 200, .height = 60, .anchorPoint = PVUI::POINT_CENTER}));
  const auto plain = PVUI::newParticleSquare({.node = node});
  const auto inset = PVUI::newParticleSquare({.node = node,
                                              .offsetT = 10,
                                              .offsetL = 40,
                                              .offset = {1, 2},
                                              .speed = 50,
                                              .starts = {PVUI::ParticleSquareParams::rt}});
  EXPECT_TRUE(standsAt(*plain, {100, 30}));
  // The offsets leave 160 by 50 of the 200 by 60 node, with its middle at 120, 25. Measured from
  // 100, 30 and moved by 1, 2 that is 21, -3; the top edge lies 25 higher, at 22.
  EXPECT_TRUE(standsAt(emitter(inset, 0), {21, 22}));
  EXPECT_TRUE(standsAt(emitter(inset, 7), {101, -3}));
  // The spread to either side is half the edge: 160 / 2 here, 50 / 2 for the right edge.
  EXPECT_EQ(emitter(inset, 2).getPosVar().x, 80);
  EXPECT_EQ(emitter(inset, 7).getPosVar().y, 25);
  EXPECT_EQ(emitter(inset, 2).getTotalParticles(),
            2 * make<ParticleSystem>(PVUI::DEFAULT_PARTICLE_CIRCLING_H2)->getTotalParticles());

  app.run(1);
  // From the corner -100, 30 it has gone 130 to the right. The way around is 2 * (200 + 60) = 520,
  // so after four seconds it is back at that corner.
  EXPECT_TRUE(standsAt(emitter(plain, 8), {30, 30}));
  EXPECT_TRUE(standsAt(emitter(plain, 9), {-30, -30}));
  // Starts at the right top corner 101, 22 and goes 50 down in the second.
  EXPECT_TRUE(standsAt(emitter(inset, 8), {101, -28}));
  app.run(3);
  EXPECT_TRUE(standsAt(emitter(plain, 8), {-100, 30}));
}

TEST_F(Toolkit, SparksSurviveANodeWithoutSizeAndAFileWithoutSpread) {
  // Neither the node nor the spread has an extent to scale the number of particles by, so the
  // file's 7 must stand.
  EngineUtil::write("update/point.json", R"({"max": 7, "variance": [0, 0]})");
  const auto holder = PVUI::newParticleSquare({.node = put(make<Node>()), .src_h1 = "point.json"});
  PVUI::newParticleCircular({.node = holder});
  app.run(1);
  EXPECT_EQ(emitter(holder, 0).getTotalParticles(), 7);
  EXPECT_TRUE(standsAt(emitter(holder, 8), {0, 0}));
}

TEST_F(Toolkit, SparksCircleANodeClockwise) {
  const auto node = put(PVUI::newNode({.width = 100, .height = 60}));
  // The radius is 50, half the longer side, so a lap of 100 pi takes four seconds.
  const auto holder = PVUI::newParticleCircular({.node = node, .speed = 25 * std::numbers::pi});
  EXPECT_TRUE(standsAt(*holder, {50, 30}));
  app.run(5);  // a lap and a quarter
  EXPECT_TRUE(standsAt(emitter(holder, 0), {0, 50}));
  EXPECT_TRUE(standsAt(emitter(holder, 1), {0, -50}));
}

TEST_F(Toolkit, AParticleCanWaitForItsStartAndLeaveWhenItIsOver) {
  const auto waiting = put(PVUI::newParticle({.src = PVUI::DEFAULT_PARTICLE_CIRCLING, .start = false}));
  const auto brief = put(PVUI::newParticle(
      {.src = PVUI::DEFAULT_PARTICLE_CIRCLING, .autoRemoveOnFinish = true, .duration = 0.2}));
  app.run(2);
  // The emitter leaves once it is over, but its holder stays and is empty.
  EXPECT_EQ(brief->getChildrenCount(), 0u);
  EXPECT_EQ(emitter(waiting, 0).getParticleCount(), 0u);
  // Until this call the waiting emitter has made no particle, although two seconds have passed.
  waiting->resetSystem();
  app.run(0.2);
  EXPECT_GT(emitter(waiting, 0).getParticleCount(), 0u);
}
