/*
 * Lets sprites, skeletons and particle systems play on the scene of a headless app and compares
 * what they report with the time that has passed. Files are written below update/ and asked for
 * without that prefix; some are left out on purpose to see what stands in for them. Handlers write
 * into Stage::told while the app is stepped, or directly within a call such as setAnimation. Where
 * told is cleared, the next comparison covers only what came since.
 */
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/files/EngineUtil.h"
#include "engine/nodes/ParticleSystem.h"
#include "engine/nodes/SPXSprite.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

struct Stage {
  Headless app;
  std::shared_ptr<Scene> scene = make<Scene>();
  std::vector<std::string> told;
  Stage() { Scene::run(scene); }

  /// Writes down every frame that the sprite shows, and ends as "end".
  void watch(SPXSprite& sprite) {
    // Frame -1 stands for the end of a play, and its handler gets the index of the last frame. It
    // is registered first, yet "dive 1" comes before "dive end 1", as the playback sets the order.
    for (int frame = -1; frame < 3; ++frame) {
      sprite.addFrameEventHandler(
          [this, frame](SPXSprite&, const std::string& action, int index) {
            told.push_back(action + (frame < 0 ? " end " : " ") + std::to_string(index));
          },
          "", frame);
    }
  }
};

// Both ends of a frame range count, so dive has two pictures of 0.1 s and fly has three of 0.05 s.
// Handlers get indices from 0: dive_1.png is frame 0.
constexpr const char* gull = R"({"folder":"gull/","actions":{
  "dive":{"fps":10,"frames":["dive_%d.png",1,2],"foot":[32,4]},"fly":{"fps":20,"frames":["fly_%d.png",1,3]}}})";

}  // namespace

TEST(Motion, ASpriteTellsEveryFrameInOrderAlsoWhenLate) {
  Stage stage;
  EngineUtil::write("update/Model/gull.sprite", gull);
  const auto sprite = make<SPXSprite>("Model/gull.sprite");
  stage.watch(*sprite);
  stage.scene->addChild(sprite);
  EXPECT_EQ(sprite->getAction(), "dive");
  // A single step of 0.25 s passes the frame times 0 and 0.1 and the end at 0.2, and lands in the
  // next play. Each of them must be told, not just the frame it stops at.
  stage.app.step(0.25);
  EXPECT_EQ(stage.told, (std::vector<std::string>{"dive 0", "dive 1", "dive end 1", "dive 0"}));

  // Two plays, then it rests on the last frame; double speed.
  stage.told.clear();
  sprite->setAction("fly");
  sprite->setLoopCount(2);
  sprite->setPlayRate(2);
  // At double speed a frame of fly lasts 0.025 s and a play 0.075 s, so 0.08 s ends just inside
  // the second play.
  stage.app.run(0.08);
  EXPECT_EQ(stage.told, (std::vector<std::string>{"fly 0", "fly 1", "fly 2", "fly end 2", "fly 0"}));
  stage.app.run(3);
  EXPECT_EQ(std::count(stage.told.begin(), stage.told.end(), "fly end 2"), 2);
  EXPECT_EQ(sprite->getCurrentFrame(), 2);
  EXPECT_FALSE(sprite->isPlaying());

  // A handler may take the sprite away: nothing more is called.
  stage.told.clear();
  // The watching handler for frame 0 was added earlier and still writes its line. The local
  // pointer keeps the sprite alive once the scene has let go of it.
  sprite->addFrameEventHandler([](SPXSprite& self, const std::string&, int) { self.removeFromParent(); },
                               "dive", 0);
  sprite->setAction("dive");
  stage.app.step(1);
  EXPECT_EQ(stage.told, std::vector<std::string>{"dive 0"});
}

TEST(Motion, AMissingSpriteStandsInUntilTheFileIsThere) {
  Stage stage;
  const auto sprite = make<SPXSprite>("Model/gull.sprite");
  sprite->setAction("fly");
  stage.watch(*sprite);
  stage.scene->addChild(sprite);
  stage.app.run(1.1);
  EXPECT_EQ(std::count(stage.told.begin(), stage.told.end(), "fly end 9"),
            1);  // whoever waits for the end still hears of it
  EngineUtil::write("update/Model/gull.sprite", gull);
  // The sprite takes up the file without being made again. Three frames are those of fly, so the
  // action chosen before the file existed was kept; dive would give two.
  stage.app.run(1);
  EXPECT_EQ(sprite->getFrameCount(), 3);

  EngineUtil::write("update/Model/broken.sprite", R"({"actions":{"fly":{"frames":["fly.png",1,3]}}})");
  make<SPXSprite>("Model/broken.sprite");
  EXPECT_EQ(stage.app.errors(),
            std::vector<std::string>{"Model/broken.sprite: the frames of \"fly\" must read "
                                     "[\"name_%d.png\", first, last]"});
}

TEST(Motion, ASinglePlayOfASkeletonEndsOnceWhateverHappens) {
  Stage stage;
  EngineUtil::write("update/EntityModel/crab_0.json", R"({
    "bones":[["root","",0,0,0],["claw","root",10,40,0]],"slots":[["claw","claw",1,"claw"]],
    "attachments":{"claw":["claw.png",0,0,0]},
    "animations":{"idle":{"length":1},"attack":{"length":0.4,"claw":{"rotate":[[0,0],[0.4,90]]}}}})");
  const auto crab = make<SkeletonAnimation>("EntityModel/crab_0.json", "EntityModel/crab/");
  crab->onComplete(
      [&](SkeletonAnimation&, const std::string& name) { stage.told.push_back(name + " complete"); });
  crab->onEnd([&](SkeletonAnimation& self, const std::string& name) {
    stage.told.push_back(name + " end");
    self.setAnimation(0, "idle", true);
  });
  stage.scene->addChild(crab);
  crab->setAnimation(0, "attack", false);
  stage.app.run(0.5);
  EXPECT_EQ(stage.told, (std::vector<std::string>{"attack complete", "attack end"}));
  EXPECT_EQ(crab->getAnimation(), "idle");

  stage.told.clear();
  crab->setAnimation(0, "attack", false);
  stage.app.run(0.2);
  // The attack that is cut off gets an end but no complete. Its handler asks for idle in the
  // middle of this call, and bite must win all the same.
  crab->setAnimation(0, "bite", false);  // replaces the first, and is unknown
  EXPECT_EQ(stage.told, std::vector<std::string>{"attack end"});
  EXPECT_EQ(crab->getAnimation(), "bite");
  // An unknown animation still finishes, somewhere between 0.45 and 0.55 s, so code that waits for
  // its end goes on.
  stage.app.run(0.45);
  EXPECT_EQ(stage.told.size(), 1u);
  stage.app.run(0.1);
  EXPECT_EQ(stage.told, (std::vector<std::string>{"attack end", "bite complete", "bite end"}));
  EXPECT_FALSE(crab->isHaveAnimation("bite"));
}

TEST(Motion, SkeletonsChangePartsAndAlwaysHaveASize) {
  Stage stage;
  const auto painted = make<SkeletonAnimation>("EntityModel/none_0.json", "EntityModel/none/");
  const Rect box = painted->getBoundingBox();
  EXPECT_GT(box.height, 100);
  painted->setScale(0.5);
  EXPECT_NEAR(painted->getBoundingBox().height, box.height / 2, 1e-9);
  for (const char* name : {"idle", "move", "sit", "die", "attack", "attacked", "fight_idle", "skill_attack"})
    EXPECT_TRUE(painted->isHaveAnimation(name)) << name;

  EngineUtil::write("update/EntityModel/axe.json",
                    R"({"folder":"axe/","attachments":{"claw":["axe.png",0,20,90]}})");
  EngineUtil::write("update/EntityModel/bad_0.json", R"({"bones":[["arm","root",0,0,0]]})");
  const auto bad = make<SkeletonAnimation>("EntityModel/bad_0.json", "");
  EXPECT_FALSE(bad->getBoundingBox().empty());
  EXPECT_EQ(stage.app.errors(),
            std::vector<std::string>{"EntityModel/bad_0.json: the bone \"arm\" hangs on \"root\", "
                                     "which must stand before it"});
  EXPECT_TRUE(bad->changeAllAttachment("EntityModel/axe.json", 1));
  EXPECT_TRUE(painted->changeAllAttachment("EntityModel/none_body1.json", 2));
  // The same part file was accepted for none_0 just above and is refused for badger_0, so the
  // answer depends on the skeleton that asks.
  const auto badger = make<SkeletonAnimation>("EntityModel/badger_0.json", "");
  EXPECT_FALSE(badger->changeAllAttachment("EntityModel/none_body1.json", 2));
}

TEST(Motion, ParticlesFlyTheirTimeAndGo) {
  Stage stage;
  EngineUtil::write(
      "update/Effect/dust.json",
      R"({"max":40,"duration":1,"life":[0.5,0],"speed":[100,0],"angle":[0,0],"variance":[0,0]})");
  const auto dust = make<ParticleSystem>("Effect/dust.json");
  dust->setAutoRemoveOnFinish(true);
  stage.scene->addChild(dust);
  stage.app.run(0.8);
  EXPECT_NEAR(static_cast<double>(dust->getParticleCount()), 40, 2);
  stage.app.pixels();
  // At 1.3 s emission has been over for 0.3 s, but the last particles live until 1.5 s. The
  // removal seen at 1.6 s must have waited for them.
  stage.app.run(0.5);
  EXPECT_GT(dust->getParticleCount(), 0u);
  stage.app.run(0.3);
  EXPECT_EQ(dust->getParent(), nullptr);

  // One that was stopped emits nothing until it is reset.
  const auto sparks = make<ParticleSystem>("Effect/none.json");
  sparks->stopSystem();
  stage.scene->addChild(sparks);
  stage.app.run(1);
  EXPECT_EQ(sparks->getParticleCount(), 0u);
  sparks->resetSystem();
  stage.app.run(1);
  EXPECT_GT(sparks->getParticleCount(), 10u);
}
