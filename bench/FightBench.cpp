// A fight of six against six, from the entry on, in which every stage of every skill is played for the first
// time. No frame may take over 16 ms.
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "Headless.h"
#include "WindowFrame.h"
#include "app/MyApp.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Combat/CombatCache.h"
#include "app/modules/Combat/CombatEvents.h"
#include "config/Skills.h"
#include "engine/files/EngineUtil.h"

using namespace pv;
using Cache::combatCache;

namespace {

constexpr int SIDE = 6;
// Indexed by handle: the first six entries are one side, the last six the other.
constexpr std::uint32_t MODELS[2 * SIDE] = {1001,  1011,  1012,  1013,  1014,  1015,
                                            30001, 30002, 30003, 30004, 30005, 30006};

void startOffline() {
  // Reading replaces the whole settings object, so the two flags must be set after it, and before
  // startup runs with them.
  settings() = Settings::read(EngineUtil::assetFolder() + "../standin/settings.json");
  settings().IGNORE_UPDATE = true;
  settings().IGONRE_LOGIN = true;
  MyApp::startup();
}

// Handles run through both sides, and the side and place follow from them. Handle 7 gets model
// 30002, standPoint 1 and posIdx 7 % 6 + 1 = 2; places count from 1.
void enterFight() {
  EventDispatcher::dispatchEvent(EventType::COMBAT_ENTER_FIGHT_SCENE);
  for (int handle = 0; handle < 2 * SIDE; ++handle) {
    combatCache().addOnceEntityInfo({.handle = handle,
                                     .modelId = MODELS[handle],
                                     .entityName = "侠客" + std::to_string(handle),
                                     .standPoint = handle >= SIDE,
                                     .posIdx = static_cast<std::uint8_t>(handle % SIDE + 1),
                                     .hp = 1000,
                                     .maxHp = 1000,
                                     .attackSpeed = 500});
  }
}

/// A new round, and a critical blow that hits a whole side.
void strike(int turn, int skillId, std::size_t layer) {
  Protos::ServerSendTurnBaseRound round;
  for (int handle = 0; handle < 2 * SIDE; ++handle) round.entityInfoList.push_back({handle, 0});
  combatCache().setTurnBaseNum(round);

  // The sender goes round all twelve handles and hits the side opposite. Turn 14 gives sender 2,
  // who hits 6 to 11 with 7 as the target; turn 20 gives sender 8, who hits 0 to 5 with 1 as the
  // target.
  const int sender = turn % (2 * SIDE);
  const int first = sender < SIDE ? SIDE : 0;
  CombatCache::Attack blow{.senderHandle = sender,
                           .targetHandle = first + 1,
                           .skillId = static_cast<std::uint32_t>(skillId),
                           .layer = static_cast<std::uint16_t>(layer)};
  for (int handle = first; handle < first + SIDE; ++handle) {
    blow.hitHandleList.push_back(handle);
    // The marks cycle through 1 to 3 along the side, and the number grows with the turn, so
    // successive blows show different texts.
    combatCache().entityShowFont(handle, MapDefines::FightMark{1 + handle % 3}, 100 + turn);
    combatCache().entityChangeHP(handle, -100 - turn);
  }
  combatCache().setEntityAttack(blow);
}

void fightSixAgainstSix(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  Headless app({.startup = startOffline});
  App::current().setWatched(true);
  WindowFrame frame;
  for (int i = 0; i < 200; ++i) {  // the map behind it
    frame.run([&] { app.step(); });
    app.settle();
  }

  // Runs in real time, so that the workers paint as they would in a window. Returns the slowest frame.
  const auto play = [&](const std::function<void()>& messages, int frames) {
    double slowest = 0;
    for (int i = 0; i < frames; ++i) {
      // Taken before the frame runs, so the sleep only fills up what is left: after a frame of 5
      // ms it lasts about 11 ms, after one of 20 ms it returns at once.
      const auto due = Clock::now() + std::chrono::milliseconds(16);
      slowest = std::max(slowest, frame.run([&] {
        // The messages are handled inside the measured call, so their cost counts towards the
        // first frame.
        if (i == 0) messages();
        app.step();
      }));
      std::this_thread::sleep_until(due);
    }
    return slowest;
  };
  for (auto _ : state) {
    const double entry = play(enterFight, 60);
    double blows = 0;
    // Counts on across skills and layers, so that the sender changes with every blow instead of
    // starting over with each skill.
    int turn = 0;
    for (const Skill& skill : skillReader::all()) {
      // Every layer gets a blow of its own and 100 frames, at least 1.6 seconds, before the next
      // one.
      for (std::size_t layer = 0; layer < skill.subLayer.size(); ++layer)
        blows = std::max(blows, play([&] { strike(turn++, skill.id, layer); }, 100));
    }
    state.counters["entry_ms"] = entry;
    state.counters["worst_ms"] = blows;
  }
  state.counters["batches"] = frame.batches();
}

}  // namespace

// One iteration only: in a second one the skills would have been played before, and the first-time
// costs would be gone.
BENCHMARK(fightSixAgainstSix)->Iterations(1)->Unit(benchmark::kMillisecond);
