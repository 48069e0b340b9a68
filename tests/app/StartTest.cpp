/*
 * Drives the start of the game, often several times within one process, and the ways between the
 * login and the game. Where a test changes `given`, it does so before the start() that is to see
 * it; FlowManager then moves between the screens, while settle() and run() let requests and time
 * go by. What the client reports to the back end is collected in `reports`, so that steps and
 * error codes can be compared in order. The last test restarts many times and watches the heap.
 */
#include <gmock/gmock.h>

#include "GameTest.h"
#include "app/common/LeakDetection.h"
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Listener.h"
#include "app/managers/FlowManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/core/Clock.h"
#include "engine/device/UserSystemManager.h"
#include "engine/files/Digest.h"
#include "engine/files/KeyValueStore.h"

/// Of the address sanitiser, with which the tests are built.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Start : GameTest {
  std::vector<std::string> reports;  // "step=1", "code=1"

  Start() {
    answer(given.agent.centerURL + "?action=report", [this](const pv::Http::Question& question) {
      // The end of the address tells which of the two fields to look for in the body.
      const auto at = question.body.find(question.url.ends_with("step") ? "step=" : "code=");
      // Cuts one field out: "step=4&x=1" gives "step=4". Without a following & find returns npos,
      // and substr takes all that is left.
      reports.push_back(question.body.substr(at, question.body.find('&', at) - at));
      return pv::Http::Answer{.body = "{}"};
    });
  }
};

struct Ear : Listener {
  int heard = 0;
  void hear() { ++heard; }
};

}  // namespace

// The login must stand when start() returns, before settle(). The reports are compared only
// afterwards, because they travel as requests.
TEST_F(Start, ReachesTheLoginWithinItsCall) {
  start();
  EXPECT_TRUE(has("login"));
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::LOGIN));
  settle();
  EXPECT_THAT(reports, ElementsAre("step=1", "step=4", "step=5"));
}

TEST_F(Start, WaitsForTheUpdate) {
  given.IGNORE_UPDATE = false;
  given.platform = pv::Device::Platform::Desktop;  // has nothing to compare
  start();
  // With the update switched on, start() returns before the login is there. That is the difference
  // from the test above.
  EXPECT_FALSE(has("login"));
  settle();
  run(5);
  EXPECT_TRUE(has("login"));
}

TEST_F(Start, RestoresWhatTheBackEndDecidedAndThePlayerChose) {
  namespace Store = pv::KeyValueStore;
  start();
  EXPECT_FALSE(settings().IN_AUDITING);
  EXPECT_EQ(SoundManager::getMusicVolume(), 50);

  settings().IN_AUDITING = true;
  settings().AGENT_LOGIN = "reed";
  storeSwitches();
  Store::setBool(pv::Device::id() + "_silence", true);
  Store::setInteger(pv::Device::id() + "_musicVolume", 80);
  // Two stored volumes compete. The 80 under the device's id ends in the settings cache, but the 0
  // in musicNum is what SoundManager plays with.
  Store::setInteger("musicNum", 0);
  start();
  EXPECT_TRUE(settings().IN_AUDITING);
  EXPECT_EQ(settings().AGENT_LOGIN, "reed");
  EXPECT_TRUE(SoundManager::getIsSilence());
  EXPECT_EQ(Cache::settingCache().native.musicVolume, 80);
  EXPECT_EQ(SoundManager::getMusicVolume(), 0) << "the slider has the last word";
}

// An answer counts only if its sign is the MD5 of body plus log key and its time is the one the
// question carried. Each bad case breaks one of these or is no list of switches at all; the login
// must come all the same.
TEST_F(Start, TakesOnlySignedAndFreshSwitches) {
  given.START_CHECK = true;
  struct {
    std::string text, key;
    bool taken;
  } const cases[] = {
      {"CLOSE_TRADE=1&RUN=rm&time=NOW", given.agent.logkey, true},
      {"CLOSE_TRADE=1&time=1", given.agent.logkey, false},
      {"CLOSE_TRADE=1&time=NOW", "another key", false},
      {"CLOSE_TRADE=1&time=NOW", "", false},
      {"-2", given.agent.logkey, false},
  };
  for (const auto& [text, key, taken] : cases) {
    answer(given.agent.centerURL + "?action=start_check", [&](const pv::Http::Question& question) {
      // NOW stands for the time in the question's own address, which is known only when the
      // question arrives. It has to be filled in before signing, as the sign covers the whole
      // body.
      std::string body = text;
      const auto time = question.url.find("time=") + 5;
      if (const auto at = body.find("NOW"); at != body.npos)
        body.replace(at, 3, question.url.substr(time, question.url.find('&', time) - time));
      return pv::Http::Answer{.body = body + "&sign=" + pv::PVMD5(body + key)};
    });
    // The first case stores a taken switch. Without this removal the next start would restore it,
    // and the refused answers would seem to have been taken.
    pv::KeyValueStore::remove("__CLOSE_TRADE__");
    // No case names this switch, so the stored value must survive taken and refused answers alike.
    pv::KeyValueStore::setText("__AGENT_LOGIN__", "reed");
    start();
    EXPECT_FALSE(has("login"));
    settle();
    run(0.2);
    EXPECT_TRUE(has("login")) << "an answer ends the wait";
    EXPECT_EQ(settings().CLOSE_TRADE, taken) << text;
    EXPECT_EQ(settings().AGENT_LOGIN, "reed");
  }
}

// The start check is on, but what it gets is status 0. The wait for it must still end in the
// login, here within a second.
TEST_F(Start, GoesOnWithoutABackEnd) {
  given.START_CHECK = true;
  answer("http://127.0.0.1", [](const pv::Http::Question&) { return pv::Http::Answer{.status = 0}; });
  start();
  run(1);
  EXPECT_TRUE(has("login"));
}

// No frame runs between backToLogin() and the checks: the dialog is gone, the login stands and the
// stop of the downloads has been announced once, all within the call.
TEST_F(Start, TheWayBackClearsTheScreen) {
  start();
  Ear ear;
  ear.listen(EventType::RES_DOWNLOAD_STOP_REQ, &Ear::hear);
  FlowManager::enterGameScene();
  EXPECT_FALSE(has("login"));
  const auto dialog = pv::make<pv::Node>();
  LayerManager::add2TopLayer(dialog);
  FlowManager::backToLogin();
  EXPECT_FALSE(dialog->isRunning());
  EXPECT_TRUE(has("login"));
  EXPECT_EQ(ear.heard, 1);
}

TEST_F(Start, ALogoutOfTheChannelForgetsTheAccount) {
  start();
  Cache::loginCache().setPassword("secret");
  FlowManager::enterGameScene();
  pv::UserSystemManager::getInstance().logout();
  run(0.1);
  EXPECT_TRUE(has("login"));
  EXPECT_FALSE(Cache::loginCache().isPasswordValid());
}

// The first half brackets the limit: nothing after 4.9 seconds, the login after 5.1. The second
// half enters the game 2 seconds into the wait and runs 5 more, well past the limit, to show that
// entering calls the wait off.
TEST_F(Start, AFastLoginGivesUpAfterFiveSeconds) {
  start();
  Ear ear;
  ear.listen(EventType::LOGIN_COMMON, &Ear::hear);
  FlowManager::enterGameScene();
  FlowManager::fastLogin();
  EXPECT_EQ(ear.heard, 1);
  run(4.9);
  EXPECT_FALSE(has("login"));
  run(0.2);
  EXPECT_TRUE(has("login"));

  FlowManager::fastLogin();
  run(2);
  FlowManager::enterGameScene();
  run(5);
  EXPECT_FALSE(has("login")) << "the game has the player back";
}

// A role is the pair of server and id. The same pair keeps its 42 across the login, while server
// 21 with the same id 5 starts from 0, so comparing ids alone would not be enough.
TEST_F(Start, AnotherRoleFindsNothingOfTheLast) {
  start();
  // Fetches the cache anew on each call, so no reference is kept across a change of role, and
  // returns a reference so that the test can assign through it.
  const auto handle = []() -> auto& { return Cache::playerCache().getEntityInfo().handle; };
  FlowManager::enterGameScene({.server = 20, .id = 5});
  handle() = 42;
  FlowManager::backToLogin();
  FlowManager::enterGameScene({.server = 20, .id = 5});
  EXPECT_EQ(handle(), 42);
  FlowManager::enterGameScene({.server = 21, .id = 5});
  EXPECT_EQ(handle(), 0);
}

TEST_F(Start, AsksForWhatEveryScreenNeeds) {
  start();
  // The line has to be up before the game is entered, because a message sent without one is not
  // sent at all.
  PimNetEngine::connect(given.LOGIN_IP, given.LOGIN_PORT);
  run(0.1);
  FlowManager::enterGameScene();
  run(0.1);
  std::string asked;
  for (const auto& message : server().received) asked += pv::Record::text(*message) + " ";
  // The whole text is compared, so a message too many, one too few or another order fails the
  // test.
  EXPECT_EQ(
      asked,
      "ClientReqAchieveList{} ClientQueryItem{.type = 3} ClientQueryItem{.type = 4} ClientReqLifeSkillInfo{} "
      "ClientGetServerTime{} ClientGuildInfo{} ");
}

// Traces the limits on reports. "one" comes too soon after the start; five seconds later "two" is
// reported, and the second "two" and "three" follow too closely. After five more seconds "three"
// is still held back: it counts as repeated although its first time was never reported.
TEST_F(Start, ErrorsAreReportedOnceAndNotTooOften) {
  given.KVT_DEBUG = true;
  start();
  const auto fail = [&](const char* text) {
    pv::guard([&] { throw pv::Error(text); });
    expectedErrors.push_back(text);
    settle();
  };
  settle();
  // Drops the step reports of the start, which would otherwise stand before the codes.
  reports.clear();
  fail("one");
  EXPECT_THAT(reports, ElementsAre()) << "right after the start";
  run(5);
  fail("two");
  fail("two");
  fail("three");
  EXPECT_THAT(reports, ElementsAre("code=1"));
  run(5);
  fail("three");
  EXPECT_EQ(reports.size(), 1U) << "the same as before";
}

TEST_F(Start, ErrorsShowOnTheScreenOfADebugBuild) {
  const auto fail = [&](const std::string& text) {
    pv::guard([&] { throw pv::Error(text); });
    expectedErrors.push_back(text);
    run(0.1);
  };
  start();
  fail("in a release");
  EXPECT_FALSE(has("error_window"));

  given.KVT_DEBUG = true;
  start();
  fail("the first");
  // The angle brackets must reach the screen as they are and not be read as markup.
  fail("index <3> is out of range");
  EXPECT_THAT(find("error_text")->caption(), HasSubstr("PIM ERROR"));
  EXPECT_THAT(find("error_text")->caption(), HasSubstr("index <3> is out of range"));
  picture("test/error.png");
  tap("error_close");
  EXPECT_FALSE(has("error_window"));
  // The same text as before the window was closed: an error that repeats must open it again.
  fail("index <3> is out of range");
  EXPECT_TRUE(has("error_window")) << "also when it is not logged again";
}

// Compares the heap after 5 restarts with that after 100 more. The first five let whatever is made
// once come into being, so that it does not look like growth.
TEST_F(Start, AHundredRestartsLeaveNothingBehind) {
  start();
  const auto restart = [&](int times) {
    std::size_t bytes = SIZE_MAX;
    for (int i = 1; i <= times; ++i) {
      start();
      run(0.1);
      settle();
      // These two records grow with each start. Left alone they would be measured as a leak of the
      // game.
      journal().clear();
      reports.clear();
      // Of the last ones the least: a worker may still hold what it is about to give back.
      if (i > times - 5) bytes = std::min(bytes, __sanitizer_get_current_allocated_bytes());
    }
    return std::pair(snapShot(), bytes);
  };
  auto before = restart(5), after = restart(100);
  EXPECT_EQ(after.first, before.first);
  // Now and then the heap grows once by some hundred bytes. A leak grows in every round.
  for (int round = 0; round < 2 && after.second >= before.second + 100; ++round) {
    // Up to two more rounds, each measured against the one before it. A single growth drops out
    // this way, whereas 16 bytes lost in each restart make 1600 in every round and still fail.
    before = after;
    after = restart(100);
  }
  EXPECT_LT(after.second, before.second + 100) << "not even a byte for each";
}
