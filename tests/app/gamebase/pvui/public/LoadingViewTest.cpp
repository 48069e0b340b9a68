/*
 * Plays a change of scene against the test server and watches the loading view that covers it. The
 * view runs for a fixed time, announces its start and completion as events, and holds back
 * messages until it has gone. A return to the login takes it away before it completes, and the
 * next entry must still open it.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "Heard.h"
#include "app/gamebase/pvui/public/LoadingView.h"
#include "app/managers/FlowManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/widgets/LoadingBar.h"
#include "rules/Chat.h"
#include "schema/remote/gamedef.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int HILL = 1100001;

struct LoadingView : GameTest {
  void enterHill() {
    server().push(Protos::ServerActorEnterScene{.sceneId = HILL, .x = 288, .y = 1248});
    settle();
  }
  double percent() { return find<pv::LoadingBar>("Loading_Bar")->getPercent(); }
};
using LoadingViewScreens = LoadingView;

TEST_F(LoadingView, CoversAChangeOfSceneForItsFixedTime) {
  enterGame();
  EXPECT_FALSE(UIPublic::getIsFirstEnter());
  Heard closed(EventType::PUBLIC_CLOSE_MODULE);
  HeardNames heard(EventType::LOAD_SCENE_START, EventType::LOAD_SCENE_COMPLETE);
  enterHill();
  // The offset of a quarter second puts the samples between the steps of the bar.
  run(0.25);
  for (const double expected : {0, 10, 20, 40, 80}) {
    EXPECT_EQ(percent(), expected);
    if (expected == 20) UIPublic::CreateLoadingView();  // restarts nothing
    run(0.5);
  }
  EXPECT_FALSE(has("scene_loading"));
  // The second call announces a start again, but the bar went on to 40 and 80 and completion comes
  // once.
  EXPECT_THAT(heard.take(), ElementsAre("LOAD_SCENE_START", "LOAD_SCENE_START", "LOAD_SCENE_COMPLETE"));
  ASSERT_EQ(closed.size(), 2u);
  EXPECT_EQ(closed[0].moduleType, ModuleType::SMALL_MAP);
}

TEST_F(LoadingView, LetsMessagesWaitUntilTheyAreSeen) {
  enterGame();
  enterHill();
  for (const char* tip : {"头一句", "第二句"}) MsgManager::showRollTipsMsg(tip);
  announce(server().world,
           {.content = "江湖传闻", .area = Define::number(Proto::Public::EShowArea::EShowAreaMiddle)});
  waitUntil([this] { return !has("scene_loading"); });
  EXPECT_TRUE(has("头一句"));
  // The tips queue up: the second follows the first about a second later.
  EXPECT_FALSE(has("第二句"));
  wait(1);
  EXPECT_TRUE(has("第二句"));
  EXPECT_TRUE(has("江湖传闻"));
}

TEST_F(LoadingView, OpensAgainAfterAReturnToTheLoginHasRemovedIt) {
  enterGame();
  enterHill();
  HeardNames heard(EventType::LOAD_SCENE_COMPLETE);
  FlowManager::backToLogin();
  // Longer than the view's whole time, so a timer that survived the removal would have reported.
  wait(3);
  EXPECT_THAT(heard.take(), IsEmpty());
  enterGame();
  EXPECT_THAT(heard.take(), ElementsAre("LOAD_SCENE_COMPLETE"));
}

TEST_F(LoadingViewScreens, HalfWay) {
  enterGame();
  enterHill();
  run(1.7);
  shoot("map/loading");
}

}  // namespace
