/*
 * Runs a client and a server side by side and steers both from the test. `start` brings up the
 * client, `enterGame` sends the login requests without using the form, and the waiting methods
 * alternate between delivering answers and running frames. Client and test code may need different
 * config tables, so `runClient` swaps them around the client's code.
 */
#include "GameTest.h"

#include "Demo.h"
#include "ScreenCheck.h"
#include "Tampering.h"
#include "app/MyApp.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/managers/FlowManager.h"
#include "app/modules/Login/LoginCache.h"
#include "app/modules/Login/LoginProxy.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"
#include "engine/widgets/TextField.h"
#include "rules/Guides.h"

// `Headless` is built before `given` and `server_`, so the client can't start at once. `given`
// must stay declared before `server_`, which takes its port. The startup code copies `given` only
// when it runs, so a test may change it until `start`.
GameTest::GameTest()
    : Headless({.startup =
                    [this] {
                      settings() = given;
                      MyApp::startup();
                      TextureManager::addDownloadResEventHandler([](const std::string& picture) {
                        if (!picture.starts_with('/'))  // a file of the player's
                          pv::Log::error("no table of resources lists the picture " + picture);
                      });
                    },
                .startAtOnce = false}),
      given(Settings::read(EngineUtil::assetFolder() + "../standin/settings.json")),
      server_({.port = given.LOGIN_PORT, .inMemory = true}) {
  tables_.emplace();
  given.IGNORE_UPDATE = true;
  answer("http://127.0.0.1", [](const pv::Http::Question&) { return pv::Http::Answer{.body = "{}"}; });
}

GameTest::~GameTest() { EXPECT_EQ(errors(), expectedErrors); }

// While `tables_` is set, it serves the test's own code. It is dropped for the client's code and
// made again afterwards, even if that code throws. A nested call finds it empty and just runs the
// code.
void GameTest::runClient(const std::function<void()>& code) {
  if (!tables_) return code();
  struct Restorer {
    std::optional<config::ShippedTables>& tables;
    ~Restorer() { tables.emplace(); }
  } const restorer{tables_};
  tables_.reset();
  code();
}

void GameTest::start() {
  if (std::exchange(started_, true)) {
    runClient(PVEngine::purgeGame);
    step();
  } else {
    runClient([] { pv::App::current().start(); });
  }
}

void GameTest::enterGame(standin::Role& played) {
  if (!started_)
    start();
  else if (server_.hasClient())
    FlowManager::backToLogin();
  settle();
  roleId_ = played.id();
  played.place.firstLogin = 0;

  auto& cache = Cache::loginCache();
  cache.setUserName(played.account);
  cache.setPassword(PASSWORD);
  cache.setLoginServerInfo({pv::Json().set("serverid", given.SRV_ID)});
  auto* const login = GameProxy::getProxy<LoginProxy>(ModuleType::LOGIN);
  if (!login) throw pv::Error("the client did not start");
  login->connectServer();
  // The connection has to stand before the role is asked for.
  settle();
  login->reqEnterGame(played.id());
  settle();
  if (!played.isOnline()) throw pv::Error(played.name() + " can't enter the game");
  while (has("scene_loading")) step(0.5);
  step();
}

standin::Role& GameTest::role() {
  if (roleId_ == 0) roleId_ = newRole("试剑").id();
  // Looked up by id each time, so a role deleted in between gives an error and not a dangling
  // reference.
  standin::Role* const played = server_.world.findRole(roleId_);
  if (!played) throw pv::Error("the role has been deleted");
  return *played;
}

standin::Role& GameTest::demoRole() { return standin::demoRole(server_.world); }

standin::Role& GameTest::newRole(const std::string& name) {
  const std::string account = "player" + std::to_string(server_.world.newId());
  standin::Role* const created = server_.world.createRole({.account = account, .name = name});
  if (!created) throw pv::Error("the name " + name + " is taken");
  standin::finishGuides(*created);
  return *created;
}

// A list keeps the returned reference valid when further players join.
OtherPlayer& GameTest::join(standin::Role& other) { return others_.emplace_back(*this, other, PASSWORD); }

void GameTest::wait(double seconds) {
  settle();
  run(seconds);
  settle();
}

void GameTest::loseAnswerTo(const std::function<void()>& action) {
  auto& tampering = server_.transient<standin::Tampering>();
  tampering.delayOf = [](pv::RecordRef) { return std::nullopt; };
  action();
  // Has to end before the reconnect, whose own answers must get through.
  tampering = {};
  server_.drop();
  wait();
  press("快速重连", 6);
}

bool GameTest::runUntil(const std::function<bool()>& condition, double patience) {
  // Counts a sixtieth of a second per frame, so a patience of 30 allows about 1800 frames. The
  // condition is checked once more after the last.
  for (double waited = 0; waited < patience; waited += 1.0 / 60) {
    settle();
    if (condition()) return true;
    step();
  }
  return condition();
}

void GameTest::waitUntil(const std::function<bool()>& condition, double patience) {
  if (!runUntil(condition, patience)) throw pv::Error("what the test waits for does not happen");
}

void GameTest::waitFor(std::string_view path, double patience) {
  if (!runUntil([&] { return has(path); }, patience))
    throw pv::Error("\"" + std::string(path) + "\" does not appear");
}

void GameTest::skipTime(double seconds) {
  // Answers under way still arrive at the old time. The frame of length 0 then lets the client
  // notice the new one.
  settle();
  pv::Clock::advance(seconds);
  step(0);
  settle();
}

void GameTest::typeInto(std::string_view field, std::string_view text) {
  find<pv::TextField>(field)->setString("");
  tap(field);
  type(text);
  type("\n");
}

void GameTest::writeTable(const std::string& file, const std::string& content) {
  EngineUtil::write(EngineUtil::updateFolder() + "tables/" + file, content);
  tables_.reset();
}

void GameTest::shoot(const std::string& name) {
  EXPECT_EQ(problems(), std::vector<std::string>{}) << name;
  EXPECT_EQ(pv::ScreenCheck::deadButtons(), std::vector<std::string>{}) << name;
  picture(name + ".png");
}
