/*
 * Puts the names, titles, bars, plates and rings that hang over map entities on a layer, changes
 * them through their setters and checks the nodes that result. SetUp builds the scene, add
 * attaches a fresh node to the shared layer, and find and has then search that scene by node name
 * or caption. Headwear setters only mark what has changed, so a test calls wait before it reads
 * the layout.
 */
#include "EntityViewTest.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/TitleView.h"
#include "app/modules/Map/Components/DragonProgressBar.h"
#include "app/modules/Map/Components/Headwear/HeadwearCollect.h"
#include "app/modules/Map/Components/Headwear/HeadwearNpc.h"
#include "app/modules/Map/Components/Headwear/HeadwearPlayer.h"
#include "app/modules/Map/Components/Headwear/HeadwearTelept.h"
#include "engine/nodes/ProgressTimer.h"
#include "engine/widgets/LoadingBar.h"

using namespace MapDefines;
using namespace pv;

namespace {

struct Headwear : EntityViewTest {
  void SetUp() override { begin(); }
  template <class T>
  std::shared_ptr<T> add() {
    auto node = make<T>();
    node->setPosition(300, 600);
    layer->addChild(node);
    return node;
  }
};
using MapProgressBar = Headwear;

// Counts the rebuilds of the name and still lets the base class do them, so the layout stays real.
struct Counting : HeadwearPlayer {
  void _undirtyName() override {
    ++rebuilds;
    HeadwearPlayer::_undirtyName();
  }
  int rebuilds = 0;
};

}  // namespace

TEST_F(Headwear, ANameIsBuiltOnceForAllChangesAndShownLiterally) {
  const auto head = add<Counting>();
  // The tags must come out as plain characters: the caption has to equal the whole string.
  const std::string name = "<b>石</b>";
  for (const std::string& text : {std::string("甲"), std::string("乙"), name}) head->setName(text);
  wait();
  EXPECT_EQ(head->rebuilds, 1);
  ASSERT_EQ(head->getChildrenCount(), 1u);
  EXPECT_EQ(head->getChildren()[0]->caption(), name);

  // Neither an equal name nor a change of life may cause another rebuild.
  head->setName(name);
  head->updateLife(5, 10);
  wait();
  EXPECT_EQ(head->rebuilds, 1);

  const double oneLine = head->getNameViewSize().height;
  // A line break in a name must not make it taller, or the lines above would shift.
  head->setName("上\n下");
  wait();
  EXPECT_EQ(head->getNameViewSize().height, oneLine);
}

TEST_F(Headwear, LinesCloseUpWhenOneGoes) {
  const auto head = add<HeadwearPlayer>();
  head->setName("石头");
  head->setTitle(1);
  head->setGuildWarGuildName("汀上会");
  head->setSpxStateSrc("Model/fox.sprite");
  head->setOfflineHangup(true);
  wait();
  const auto title = find("渡口新客");
  // Searched anew on each call; the caption's parent is the node that gets stacked, hence the step
  // up.
  const auto guildY = [this] { return find("汀上会/..")->getPositionY(); };
  EXPECT_EQ(title->getPositionY(), head->getNameViewSize().height);
  // The 50 is the room that the state sprite takes; once its source is empty, the guild sits right
  // on the title.
  EXPECT_EQ(guildY(), title->getPositionY() + title->getContentSize().height + 50);
  EXPECT_GT(find(langReader::getString(2074517))->getPositionY(), guildY());

  head->setNameShielded(true);
  head->setSpxStateSrc("");
  wait();
  EXPECT_FALSE(has("石头"));
  EXPECT_EQ(title->getPositionY(), 0);
  EXPECT_EQ(guildY(), title->getContentSize().height);

  // No title belongs to 999, so its line goes; with the name still shielded, no child is left.
  head->setTitle(999);
  head->setGuildWarGuildName("");
  head->setOfflineHangup(false);
  wait();
  EXPECT_EQ(head->getChildrenCount(), 0u);
}

TEST_F(Headwear, OnlyMonstersShowTheirLifeAsANumber) {
  const auto monster = add<HeadwearEntity>();
  monster->setLifeBarVisible(true);
  wait();
  EXPECT_EQ(find<LoadingBar>("greenBar")->getPercent(), 0);
  monster->updateLife(350, 1000);
  wait();
  EXPECT_EQ(find<LoadingBar>("greenBar")->getPercent(), 35);
  EXPECT_EQ(find("lifeNumber")->caption(), "350/1000");
  EXPECT_FALSE(has("blueBar"));
  // Life is held at 0 or more and the maximum at 1 or more, so -5 of 0 reads 0/1.
  monster->updateLife(-5, 0);
  wait();
  EXPECT_EQ(find("lifeNumber")->caption(), "0/1");
  // Hidden so that the search for lifeNumber below can't find the monster's.
  monster->setLifeBarVisible(false);

  const auto player = add<HeadwearPlayer>();
  // Values set before the bar is visible are kept: 1 of 4 shows as 25 percent.
  player->updateBlue(1, 4);
  player->setLifeBarVisible(true);
  player->setBlueBarVisible(true);
  wait();
  EXPECT_EQ(find<LoadingBar>("blueBar")->getPercent(), 25);
  EXPECT_FALSE(has("lifeNumber"));
}

TEST_F(Headwear, ATitlesPictureGivesItsSize) {
  const auto view = add<UIPublic::TitleView>();
  view->setTitle(1);
  // Held across the change to title 3, which shows that the same sprite gets a new texture.
  const auto image = std::static_pointer_cast<Sprite>(view->getChildren().at(0));
  view->setTitle(3);
  EXPECT_EQ(image->texture()->path(), "Icon/Title/3.png");
  EXPECT_EQ(view->getContentSize(), image->getContentSize());
  view->setTitle(999);
  EXPECT_EQ(view->getContentSize(), Size{});
  EXPECT_EQ(view->getChildrenCount(), 0u);
}

TEST_F(Headwear, PlatesFitTheirNames) {
  const auto npc = add<HeadwearNpc>();
  npc->setName("杜", false);
  npc->setTaskStatus(Define::QUEST_STATE_CANACCEPT);
  wait();
  // One character still gets a plate 121 wide; the long name below gets its own width plus 30.
  EXPECT_EQ(find("plate")->getContentSize(), (Size{121, 44}));
  EXPECT_EQ(find("taskIcon")->getPositionY(), 62);
  npc->setName("一个名字很长很长的人", false);
  npc->setTaskStatus(Define::QUEST_STATE_NULL);
  wait();
  EXPECT_EQ(find("plate")->getContentSize().width, npc->getNameViewSize().width + 30);
  EXPECT_FALSE(has("taskIcon"));
  npc->setName("牛大膀", true);
  wait();
  EXPECT_FALSE(has("plate"));

  const auto teleport = add<HeadwearTelept>();
  teleport->setName("白石坡上");
  wait();
  const Size column = teleport->getNameViewSize();
  // The four characters stand one above the other: narrower than 30, yet taller than 4 * 23 = 92.
  EXPECT_LT(column.width, 30);
  EXPECT_GT(column.height, 4 * 23);
  EXPECT_EQ(find("plate")->getContentSize(), (Size{40, column.height + 30}));
}

TEST_F(Headwear, TheRingCountsDownAndHides) {
  const auto head = add<HeadwearCollect>();
  const auto start = [&] {
    head->setLifeBarVisible(true);
    head->updateSchedule(5, 5);
  };
  start();
  wait(2.55);
  // After 2.55 of 5 seconds 49 percent is left, which is within 2.1 of 50.
  EXPECT_NEAR(find<ProgressTimer>("ring")->getPercentage(), 50, 2.1);
  wait(2.8);
  EXPECT_FALSE(has("ring"));

  start();
  wait();
  EXPECT_TRUE(has("ring"));
  // A schedule of zero hides the ring at once instead of waiting for the five seconds.
  head->updateSchedule(0, 0);
  wait(0.05);
  EXPECT_FALSE(has("ring"));
}

TEST_F(MapProgressBar, CompletesOnceAndMayStartAgainFromItsCallback) {
  const auto bar = add<DragonProgressBar>();
  int done = 0, updates = 0;
  // With no duration the callback runs inside run itself, so no wait is needed.
  bar->run(0, [&] { ++done; });
  EXPECT_EQ(done, 1);
  EXPECT_FALSE(bar->getIsRunning());

  // Replaced after 0.8 seconds, so its callback must never set done to 100.
  bar->run(1, [&] { done = 100; });
  wait(0.8);
  // Runs from the bar's own completion, so the bar must have finished its old run before it calls
  // back.
  const auto again = [&] { bar->run(1, [&] { ++done; }); };
  bar->run(2, again, "采集中", [&] { ++updates; });
  wait(0.2);
  EXPECT_TRUE(has("采集中"));
  wait(2);
  // Two seconds give about 120 updates, 60 a second; the run started by the callback adds none.
  EXPECT_NEAR(updates, 120, 2);
  EXPECT_TRUE(bar->getIsRunning());
  wait(1.5);
  EXPECT_EQ(done, 2);
  EXPECT_FALSE(bar->getIsRunning());
  EXPECT_FALSE(has("采集中"));

  again();
  bar->removeFromParent(false);
  EXPECT_FALSE(bar->getIsRunning());
}
