/*
 * Drives the invitation window through its callbacks, its update events and its buttons, and takes
 * one picture of the finished screen. The fixture shares one vector of invitations with the
 * windows it opens, so a test can change the list behind an open window and then choose how the
 * refresh comes about. Callbacks append words to `told`, and comparing that log as a whole checks
 * the order of the reports as well as their number.
 */
#include "BackEnd.h"
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/public/InviteListWind.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;
using Lines = std::vector<std::string>;

namespace {

class Invitations : public Toolkit {
 protected:
  // Windows leaving the stage call onExit, which writes to `told`. Members of this class are
  // destroyed before the base destructor runs, so clearing the scene there would be too late.
  ~Invitations() override { scene->removeAllChildren(); }  // while `told` is still there

  void invite(int id, const std::string& name) {
    data->push_back({{.entityId = {.id = id}, .name = name, .career = 1}, "同闯旧磨坊"});
  }
  InviteListWindParams params() {
    return {.data = data,
            .onAgree =
                [this](const Proto::Public::SEntityId& who) {
                  told.push_back("agree " + std::to_string(who.id));
                },
            .onRefuseAll = [this] { told.push_back("refuse"); },
            .onEnter = [this] { told.push_back("enter"); },
            .onExit =
                [this](std::optional<InviteListWindParams::Result> result) {
                  // The result is empty for a window without the tick box; otherwise it carries
                  // the box's last state.
                  told.push_back(!result ? "exit" : result->isShildNoFrd ? "exit ticked" : "exit unticked");
                }};
  }

  std::shared_ptr<std::vector<Invitation>> data = std::make_shared<std::vector<Invitation>>();
  Lines told;
};

}  // namespace

TEST_F(Invitations, AnAnswerIsToldAndClosesTheWindow) {
  invite(7, "甲");
  invite(8, "乙");
  // Held weakly, so that expiry shows the closed window was released and not just hidden.
  const std::weak_ptr window = put(newInviteListWind(params()));
  app.step();
  app.tap(app.find("乙")->getParent()->convertToWorldSpace({556, 38}));
  EXPECT_TRUE(window.expired());

  auto withBox = params();
  // The box starts ticked: closing at once tells "exit ticked", while a tap on its words first
  // gives "exit unticked".
  withBox.isCheckNoFrd = withBox.isShildNoFrd = true;
  put(newInviteListWind(withBox));
  app.tap("close");
  put(newInviteListWind(withBox));
  app.tap("屏蔽陌生人的邀请");
  app.tap("全部拒绝");
  // The refusal has closed the window already, so this call must not add a second "exit".
  hideWind();
  EXPECT_EQ(told,
            (Lines{"enter", "agree 8", "exit", "enter", "exit ticked", "enter", "refuse", "exit unticked"}));
}

TEST_F(Invitations, TheListFollowsItsEventsOnStageAndCatchesUpWhenItReturns) {
  auto given = params();
  given.updateEvent = {EventType::APP_ENTER_FOREGROUND, EventType::PLAYER_COMBAT_UPDATED};
  const auto window = put(newInviteListWind(given));
  const auto shows = [&](const char* name) {
    app.step();
    return app.has(name);
  };
  // A change of the shared data shows nothing by itself; the window redraws on one of its two
  // events.
  invite(1, "甲");
  EXPECT_FALSE(shows("甲"));
  EventDispatcher::dispatchEvent(EventType::APP_ENTER_FOREGROUND);
  EXPECT_TRUE(shows("甲"));
  invite(2, "乙");
  EventDispatcher::dispatchEvent(EventType::PLAYER_COMBAT_UPDATED, {.power = 5});
  EXPECT_TRUE(shows("乙"));

  hideWind();
  EXPECT_FALSE(EventDispatcher::hasEventListener(EventType::PLAYER_COMBAT_UPDATED));
  // Changed off stage and without an event, so the window has to read the data again when it is
  // put back.
  data->erase(data->begin());
  put(window);
  EXPECT_TRUE(shows("乙") && !shows("甲"));
}

TEST_F(Invitations, EachOfTwoWindowsClosesItself) {
  const auto older = put(newInviteListWind(params()));
  auto closing = params();
  // Here the callback itself closes the window, and the window closes on a refusal too, yet "exit"
  // may be told just once. The older window must close although the newer one was created after
  // it.
  closing.onRefuseAll = hideWind;
  const auto newer = newInviteListWind(closing);
  app.tap("全部拒绝");
  EXPECT_FALSE(older->isRunning());

  put(newer);
  invite(1, "甲");
  // These params name no update event, so the refresh is asked for directly.
  update();
  app.step();
  EXPECT_TRUE(app.has("甲"));
  app.tap("全部拒绝");
  EXPECT_EQ(told, (Lines{"enter", "refuse", "exit", "enter", "exit"}));
}

TEST(Screens, Invitations) {
  // Declared before the bench, so it outlives the bench when both are destroyed in reverse order.
  const BackEnd backEnd;
  Workbench bench;
  agentConfig().photoURL = backEnd.address() + "photo";
  LayerManager::init();
  LayerManager::add2WindowLayer(WidgetTests::PhotoTest());
  bench.app.tap("查看邀请");
  bench.app.run(0.5);
  bench.app.settle();
  EXPECT_EQ(bench.app.problems(), Lines{});
  bench.app.picture("widgets/invitations.png");
}
