#include "GameTest.h"

#include "app/MyApp.h"
#include "engine/files/EngineUtil.h"

GameTest::GameTest()
    : Headless({.startup =
                    [this, constructing = true]() mutable {
                      // The first call comes from the base's constructor, before our members exist.
                      if (std::exchange(constructing, false)) return;
                      settings() = given;
                      MyApp::startup();
                    }}),
      given(Settings::read(EngineUtil::assetFolder() + "../standin/settings.json")),
      server_({.port = given.LOGIN_PORT, .inMemory = true}) {
  given.IGNORE_UPDATE = true;
  answer("http://127.0.0.1", [](const pv::Http::Question&) { return pv::Http::Answer{.body = "{}"}; });
}

GameTest::~GameTest() { EXPECT_EQ(errors(), expectedErrors); }

void GameTest::start() {
  if (std::exchange(started_, true)) {
    PVEngine::purgeGame();
    step();
  } else {
    pv::App::current().start();
  }
}
